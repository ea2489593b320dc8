/*
 * Lets a tester make the interstitial and banner calls of IronSource by hand and read the answers
 * in the log. The window's calls go straight to the agent and return nothing; the outcome arrives
 * later through the shared events, which are subscribed to while the window is enabled. Two of the
 * answers do more than log: a ready interstitial unlocks its button, and a closed one asks for the
 * next.
 */
#include "devtools/cheats/cheats_ads_window.h"

#include "data/experiments/remote_config.h"
#include "services/ads/iron_source.h"

using AdsEvents = IronSource::Events;
namespace AdsAgent = IronSource::Agent;

// The six calls are listed by name; the event handlers are not, as OnEnabled binds them by
// pointer.
void CheatsAdsWindow::Describe(ClassInfo<CheatsAdsWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, showInterstitial, showBanner);
    METHODS(c, ShowInterstitial, ShowBanner, DisplayBanner, HideBanner, DetroyBanner, TestRequest);
}

void CheatsAdsWindow::OnEnabled() {
    using Self = CheatsAdsWindow;
    AdsEvents::onInterstitialAdReady.Add(this, &Self::InterstitialAdReadyEvent);
    AdsEvents::onInterstitialAdLoadFailed.Add(this, &Self::InterstitialAdLoadFailedEvent);
    AdsEvents::onInterstitialAdShowSucceeded.Add(this, &Self::InterstitialAdShowSucceededEvent);
    AdsEvents::onInterstitialAdShowFailed.Add(this, &Self::InterstitialAdShowFailedEvent);
    AdsEvents::onInterstitialAdClicked.Add(this, &Self::InterstitialAdClickedEvent);
    AdsEvents::onInterstitialAdOpened.Add(this, &Self::InterstitialAdOpenedEvent);
    AdsEvents::onInterstitialAdClosed.Add(this, &Self::InterstitialAdClosedEvent);
    // The handlers are added before this load, so that its answer finds them. Until
    // InterstitialAdReadyEvent comes, the button stays locked; when an interstitial is ready
    // already, nothing is loaded and the button is left alone.
    if (!AdsAgent::IsInterstitialReady()) {
        AdsAgent::LoadInterstitial();
        showInterstitial->SetInteractable(false);
    }
    AdsEvents::onBannerAdLoaded.Add(this, &Self::BannerAdLoadedEvent);
    AdsEvents::onBannerAdLoadFailed.Add(this, &Self::BannerAdLoadFailedEvent);
    AdsEvents::onBannerAdClicked.Add(this, &Self::BannerAdClickedEvent);
    AdsEvents::onBannerAdScreenPresented.Add(this, &Self::BannerAdScreenPresentedEvent);
    AdsEvents::onBannerAdScreenDismissed.Add(this, &Self::BannerAdScreenDismissedEvent);
    AdsEvents::onBannerAdLeftApplication.Add(this, &Self::BannerAdLeftApplicationEvent);
}

void CheatsAdsWindow::OnDisabled() {
    // Takes any number of events and drops this window from them one after another. The events
    // outlive the window, so an event added in OnEnabled has to be named below as well, or it
    // would go on calling a window that is closed.
    const auto leave = [this](auto&... events) { (events.RemoveAll(this), ...); };
    leave(AdsEvents::onInterstitialAdReady, AdsEvents::onInterstitialAdLoadFailed,
          AdsEvents::onInterstitialAdShowSucceeded, AdsEvents::onInterstitialAdShowFailed,
          AdsEvents::onInterstitialAdClicked, AdsEvents::onInterstitialAdOpened, AdsEvents::onInterstitialAdClosed);
    leave(AdsEvents::onBannerAdLoaded, AdsEvents::onBannerAdLoadFailed, AdsEvents::onBannerAdClicked,
          AdsEvents::onBannerAdScreenPresented, AdsEvents::onBannerAdScreenDismissed,
          AdsEvents::onBannerAdLeftApplication);
}

// ---- Calls

void CheatsAdsWindow::ShowInterstitial() { AdsAgent::ShowInterstitial(); }
// This starts a load; whether it worked is told by BannerAdLoadedEvent or BannerAdLoadFailedEvent.
void CheatsAdsWindow::ShowBanner() {
    AdsAgent::LoadBanner(IronSource::BannerSize::SMART, IronSource::BannerPosition::BOTTOM);
}
void CheatsAdsWindow::DisplayBanner() { AdsAgent::DisplayBanner(); }
void CheatsAdsWindow::HideBanner() { AdsAgent::HideBanner(); }
void CheatsAdsWindow::DetroyBanner() { AdsAgent::DestroyBanner(); }
// Logs a value of the remote config and asks the ad network for nothing.
void CheatsAdsWindow::TestRequest() { Log::Info(RemoteConfig::Instance()->GetString("IDFA_config")); }

// ---- Answers

void CheatsAdsWindow::InterstitialAdReadyEvent() {
    Log::Info("InterstitialAdReadyEvent");
    showInterstitial->SetInteractable(true);
}
void CheatsAdsWindow::InterstitialAdClosedEvent() {
    Log::Info("InterstitialAdClosedEvent");
    // An interstitial is used up once shown, so the next is requested here and reported by
    // InterstitialAdReadyEvent.
    AdsAgent::LoadInterstitial();
}
// The error itself is not logged, and no new load follows from here.
void CheatsAdsWindow::InterstitialAdLoadFailedEvent(IronSource::Error) { Log::Info("InterstitialAdLoadFailedEvent"); }
void CheatsAdsWindow::InterstitialAdShowSucceededEvent() { Log::Info("InterstitialAdShowSucceededEvent"); }
void CheatsAdsWindow::InterstitialAdShowFailedEvent(IronSource::Error) { Log::Info("InterstitialAdShowFailedEvent"); }
void CheatsAdsWindow::InterstitialAdClickedEvent() { Log::Info("InterstitialAdClickedEvent"); }
void CheatsAdsWindow::InterstitialAdOpenedEvent() { Log::Info("InterstitialAdOpenedEvent"); }
void CheatsAdsWindow::BannerAdLoadedEvent() { Log::Info("BannerAdLoadedEvent"); }
void CheatsAdsWindow::BannerAdLoadFailedEvent(IronSource::Error) { Log::Info("BannerAdLoadFailedEvent"); }
void CheatsAdsWindow::BannerAdClickedEvent() { Log::Info("BannerAdClickedEvent"); }
void CheatsAdsWindow::BannerAdScreenPresentedEvent() { Log::Info("BannerAdScreenPresentedEvent"); }
void CheatsAdsWindow::BannerAdScreenDismissedEvent() { Log::Info("BannerAdScreenDismissedEvent"); }
void CheatsAdsWindow::BannerAdLeftApplicationEvent() { Log::Info("BannerAdLeftApplicationEvent"); }
