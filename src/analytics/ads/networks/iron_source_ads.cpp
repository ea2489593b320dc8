/*
 * Connects the ironSource SDK with the ads controller. The provider starts the SDK once a user id
 * is set and turns its video and interstitial events into controller calls that carry its
 * providerType; the broadcasters ask for a rewarded video, an interstitial or the banner. True
 * from ShowAdvertising means only that the request is under way, as the outcome arrives later by
 * event. Handlers are registered under their object, and RemoveAll with the same object takes them
 * off again.
 */
#include "analytics/ads/networks/iron_source_ads.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "engine/text/format.h"
#include "sdk/account/quillon_id.h"

namespace Agent = IronSource::Agent;
using IronEvents = IronSource::Events;

// Asked anew at each event, because the SDK may report while no game is running, and a new session
// can have another controller.
static Shared<AdsController> RunningAds() { return GameController::HasInstance() ? Game()->Ads() : nullptr; }

// ---- The network

void IronSourceAdsProvider::Describe(ClassInfo<IronSourceAdsProvider>& c) {
    c.Base<Asset>();
    FIELDS(c, ironSourceAndroidAppKey, providerType);
}

void IronSourceAdsProvider::SetCustomerUserId(const std::string& userId) {
    const auto& account = QuillonId::CurrentAccount();
    // Both ids in one text, with 0 when there is no account: user "abc" becomes "abc,0".
    const std::string id = userId + "," + std::to_string(account ? account->InternalUserId() : 0);
    Log::Info(engine::Format("SetCustomerUserId Ironsource set user id {0}", id));
    Agent::SetUserId(id);
    // Set before the call below, which would otherwise turn back at once.
    isUserIdSet = true;
    Initialize();
}

void IronSourceAdsProvider::Initialize() {
    // The order of the two tests matters: without a user id, initialized stays false, so that the
    // call from SetCustomerUserId can still get through. After that, further calls do nothing.
    if (!isUserIdSet || std::exchange(initialized, true)) return;
    // Handlers come before Init, so that no early event is missed.
    Subscribe();
    events = SceneObject::Create("IronSourceEvents");
    events->Add<IronEvents>();
    // Must outlive the scene in which the SDK was started, since ads are shown in later ones too.
    events->KeepAcrossScenes();
    const auto general = ResourceManager::GetGeneralSettings();
    const bool debug = general && general->DebugMode;
    DebugLog("Ironsource.Agent.start");
    if (debug) Agent::SetAdaptersDebug(true);
    IronSource::Config::SetClientSideCallbacks(true);
    if (debug) DebugLog("Ironsource.Agent.getAdvertiserId : " + Agent::GetAdvertiserId());
    DebugLog("Try to initialize Ironsource rewarded video: ");
    Agent::Init(ironSourceAndroidAppKey, {"rewardedvideo", "banner", "interstitial"});
    Agent::ShouldTrackNetworkState(true);
    if (debug) Agent::ValidateIntegration();
    // Asks for the first interstitial early, as loading takes time and IsAdAvailable says no until
    // one is ready.
    if (!Agent::IsInterstitialReady()) Agent::LoadInterstitial();
}

void IronSourceAdsProvider::Subscribe() {
    // Makes a handler that calls one controller method with this provider's type. It copies the
    // method pointer and the line, since it runs long after Subscribe has returned; a null line
    // means no log entry.
    const auto report = [this](void (AdsController::*operation)(int), const char* line) {
        return [this, operation, line] {
            if (line) DebugLog(std::string("Ironsource::") + line);
            if (const auto ads = RunningAds()) (*ads.*operation)(providerType);
        };
    };
    const auto closed = [this](const char* line) {
        return [this, line] {
            if (line) DebugLog(std::string("Ironsource::") + line);
            const auto ads = RunningAds();
            if (!ads) return;
            // The controller hears of the closing first, so that the update already finds this ad
            // over.
            ads->OnAdClosed(providerType);
            ads->UpdateAds();
        };
    };
    using Ads = AdsController;
    IronEvents::onRewardedVideoAdOpened.Add(this, report(&Ads::OnAdOpened, "OnVideoRewardedVideoAdOpened"));
    IronEvents::onRewardedVideoAdRewarded.Add(this, [this](const IronSource::Placement& placement) {
        DebugLog(engine::Format("Ironsource::OnVideoRewardedVideoAdRewarded {0} {1} {2}", placement.name,
                                placement.rewardAmount, placement.rewardName));
        // The placement's amount and name are only logged; the controller learns just which
        // provider's ad was viewed.
        if (const auto ads = RunningAds()) ads->OnAdViewed(providerType);
    });
    IronEvents::onRewardedVideoAdClosed.Add(this, closed("OnVideoRewardedVideoAdClosed"));
    IronEvents::onRewardedVideoAvailabilityChanged.Add(this, [](bool available) {
        DebugLog(std::string("Ironsource::OnVideoAvailabilityChanged ") + (available ? "True" : "False"));
        // Updates on both answers, as an ad that is no longer available changes the offers too.
        if (const auto ads = RunningAds()) ads->UpdateAds();
    });
    IronEvents::onRewardedVideoAdStarted.Add(this, [] { DebugLog("Ironsource::OnVideoStart"); });
    IronEvents::onRewardedVideoAdEnded.Add(this, [] { DebugLog("Ironsource::OnVideoEnd"); });
    const auto failed = [report](const char* line) {
        // Fits a report to events that carry an error, which is dropped here.
        return [tell = report(&Ads::OnAdFailed, line)](const IronSource::Error&) { tell(); };
    };
    IronEvents::onRewardedVideoAdShowFailed.Add(this, failed("OnVideoFailed"));

    // An interstitial counts as viewed as soon as it is shown, whereas a video has to reach its
    // reward event.
    IronEvents::onInterstitialAdShowSucceeded.Add(this, report(&Ads::OnAdViewed, nullptr));
    IronEvents::onInterstitialAdShowFailed.Add(this, failed(nullptr));
    IronEvents::onInterstitialAdOpened.Add(this, report(&Ads::OnAdOpened, nullptr));
    IronEvents::onInterstitialAdClosed.Add(this, closed(nullptr));

    IronEvents::onBannerAdClicked.Add(this, [] { Log::Info("BannerAdClickedEvent"); });
    IronEvents::onBannerAdScreenPresented.Add(this, [] { Log::Info("BannerAdScreenPresentedEvent"); });
    IronEvents::onBannerAdScreenDismissed.Add(this, [] { Log::Info("BannerAdScreenDismissedEvent"); });
    IronEvents::onBannerAdLeftApplication.Add(this, [] { Log::Info("BannerAdLeftApplicationEvent"); });
}

void IronSourceAdsProvider::Unitialize() {
    // Does nothing unless Initialize has run, and clears the flag so that it can run again. The
    // user id stays set, so it needn't be given anew.
    if (!std::exchange(initialized, false)) return;
    // Events without arguments share one type and go through the loop; the four that carry
    // something have types of their own and follow singly. A handler added in Subscribe has to be
    // removed here too, or it would be called twice after the next Initialize.
    for (Event<>* event :
         {&IronEvents::onRewardedVideoAdOpened, &IronEvents::onRewardedVideoAdClosed,
          &IronEvents::onRewardedVideoAdStarted, &IronEvents::onRewardedVideoAdEnded,
          &IronEvents::onInterstitialAdShowSucceeded, &IronEvents::onInterstitialAdOpened,
          &IronEvents::onInterstitialAdClosed, &IronEvents::onBannerAdClicked, &IronEvents::onBannerAdScreenPresented,
          &IronEvents::onBannerAdScreenDismissed, &IronEvents::onBannerAdLeftApplication})
        event->RemoveAll(this);
    IronEvents::onRewardedVideoAdRewarded.RemoveAll(this);
    IronEvents::onRewardedVideoAvailabilityChanged.RemoveAll(this);
    IronEvents::onRewardedVideoAdShowFailed.RemoveAll(this);
    IronEvents::onInterstitialAdShowFailed.RemoveAll(this);
    if (events) events->Destroy();
}

// ---- Films

void IronSourceAdsBroadcaster::Describe(ClassInfo<IronSourceAdsBroadcaster>& c) {
    c.Base<Asset>();
    FIELDS(c, placementId);
}

bool IronSourceAdsBroadcaster::ShowAdvertising() {
    DebugLog("IronSource show ad");
    Agent::ShowRewardedVideo(placementId); // the network reports a failure by itself
    return true;
}

// ---- Pictures

bool IronSourceInterstitialAdsBroadcaster::IsAdAvailable() {
    // The question itself starts a load: the first call may say no and begin one, calls during the
    // load say no, and a later one says yes if it succeeded.
    if (waitForLoad) return false;
    if (Agent::IsInterstitialReady()) return true;
    Log::Info("load interstitial");
    CacheAdvertising();
    return false;
}

bool IronSourceInterstitialAdsBroadcaster::ShowAdvertising() {
    Log::Info("show interstitial");
    Agent::ShowInterstitial();
    return true;
}

void IronSourceInterstitialAdsBroadcaster::CacheAdvertising() {
    // One load at a time, otherwise the handlers below would be added twice.
    if (std::exchange(waitForLoad, true)) return;
    IronEvents::onInterstitialAdReady.Add(this, [this] { OnLoaded(); });
    // A failed load ends the waiting just like a good one, so that the next question to
    // IsAdAvailable tries again.
    IronEvents::onInterstitialAdLoadFailed.Add(this, [this](const IronSource::Error&) { OnLoaded(); });
    Agent::LoadInterstitial();
}

void IronSourceInterstitialAdsBroadcaster::OnLoaded() {
    // Taken off after each load, because CacheAdvertising adds them afresh for the next.
    IronEvents::onInterstitialAdReady.RemoveAll(this);
    IronEvents::onInterstitialAdLoadFailed.RemoveAll(this);
    waitForLoad = false;
}

// ---- The banner

static void ReportBanner(bool active) {
    if (const auto ads = RunningAds()) ads->OnBannerActiveChangedHandler(active);
}

bool IronSourceBannerAdsBroadcaster::ShowAdvertising() {
    if (waitForLoad) return true; // the load under way decides
    hideBanner = false;
    // A banner once loaded is only displayed again, and it is reported at once because no load
    // event will follow.
    if (isLoaded) {
        Agent::DisplayBanner();
        ReportBanner(true);
        return true;
    }
    // The flag and the handlers are in place before the load starts, so that even an immediate
    // answer finds them.
    waitForLoad = true;
    IronEvents::onBannerAdLoaded.Add(this, [this] { OnLoadEnded(true); });
    IronEvents::onBannerAdLoadFailed.Add(this, [this](const IronSource::Error&) { OnLoadEnded(false); });
    Agent::LoadBanner(IronSource::BannerSize::SMART, IronSource::BannerPosition::BOTTOM);
    return true;
}

void IronSourceBannerAdsBroadcaster::OnLoadEnded(bool success) {
    IronEvents::onBannerAdLoaded.RemoveAll(this);
    IronEvents::onBannerAdLoadFailed.RemoveAll(this);
    waitForLoad = false;
    // After a failure isLoaded stays false, so the next ShowAdvertising loads anew.
    if (!success) return;
    isLoaded = true;
    ReportBanner(true);
    // Hide was called during the load: the listeners hear true and then false, and so end with no
    // banner.
    if (hideBanner) ReportBanner(false);
}

void IronSourceBannerAdsBroadcaster::Hide() {
    // Remembered for a load still under way, whose end looks at it.
    hideBanner = true;
    ReportBanner(false);
    // The SDK is asked to hide only what has been loaded or is on its way.
    if (isLoaded || waitForLoad) Agent::HideBanner();
}
