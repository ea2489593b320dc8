#pragma once
#include "engine/ui/control.h"
#include "ui/windows/base_dialog.h"

namespace IronSource {
struct Error;
}

// For testers: the calls of the network that has the notice-board's cards, one by one, and in the log what it answers.
class CheatsAdsWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<CheatsAdsWindow>& c);
    void OnEnabled() override;
    void OnDisabled() override;

    void ShowInterstitial();
    void ShowBanner();
    void DisplayBanner();
    void HideBanner();
    void DetroyBanner();
    void TestRequest(); // what was set from afar

    void InterstitialAdReadyEvent();
    void InterstitialAdLoadFailedEvent(IronSource::Error error);
    void InterstitialAdShowSucceededEvent();
    void InterstitialAdShowFailedEvent(IronSource::Error error);
    void InterstitialAdClickedEvent();
    void InterstitialAdOpenedEvent();
    void InterstitialAdClosedEvent();
    void BannerAdLoadedEvent();
    void BannerAdLoadFailedEvent(IronSource::Error error);
    void BannerAdClickedEvent();
    void BannerAdScreenPresentedEvent();
    void BannerAdScreenDismissedEvent();
    void BannerAdLeftApplicationEvent();

private:
    Ref<engine::Button> showInterstitial, showBanner;
};
