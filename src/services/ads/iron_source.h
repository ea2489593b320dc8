#pragma once
#include "prelude.h"

// The network that chooses among many others, as its plug-in speaks with the game: films that pay, pictures between two
// scenes, and a banner. Here all three are cards of the notice-board.
namespace IronSource {

struct Error {
    int code = 0;
    std::string description;
};
struct Placement {
    std::string name;
    int rewardAmount = 0;
    std::string rewardName;
};

// What the plug-in tells. Nothing arrives without this component in a scene.
class Events : public Component {
public:
    static inline Event<> onRewardedVideoAdOpened, onRewardedVideoAdClosed, onRewardedVideoAdStarted,
        onRewardedVideoAdEnded;
    static inline Event<Placement> onRewardedVideoAdRewarded;
    static inline Event<bool> onRewardedVideoAvailabilityChanged;
    static inline Event<Error> onRewardedVideoAdShowFailed;

    static inline Event<> onInterstitialAdReady, onInterstitialAdShowSucceeded, onInterstitialAdClicked,
        onInterstitialAdOpened, onInterstitialAdClosed;
    static inline Event<Error> onInterstitialAdLoadFailed, onInterstitialAdShowFailed;

    static inline Event<> onBannerAdLoaded, onBannerAdClicked, onBannerAdScreenPresented, onBannerAdScreenDismissed,
        onBannerAdLeftApplication;
    static inline Event<Error> onBannerAdLoadFailed;

    static bool Arrive() { return bool(there); }
    void OnEnabled() override { there = this; }
    void OnDisabled() override {
        if (there == this) there = nullptr; // another one may have taken its place
    }

private:
    static inline Ref<Events> there;
};

enum class BannerSize { SMART };
enum class BannerPosition { BOTTOM };

struct Config {
    static inline bool clientSideCallbacks = false;
    static void SetClientSideCallbacks(bool value) { clientSideCallbacks = value; }
};

namespace Agent {
inline void SetUserId(const std::string& id) {} // the board has no use for it
void Init(const std::string& appKey, const std::vector<std::string>& adUnits);
bool IsInitialized();
inline void SetAdaptersDebug(bool enabled) {}
inline std::string GetAdvertiserId() { return {}; } // this machine has none
inline void ShouldTrackNetworkState(bool track) {}
inline void ValidateIntegration() {}
inline void OnApplicationPause(bool paused) {}

bool IsRewardedVideoAvailable();
void ShowRewardedVideo(const std::string& placement = {});

bool IsInterstitialReady();
void LoadInterstitial(); // answers in a later frame
void ShowInterstitial();

void LoadBanner(BannerSize size, BannerPosition position); // shows it, too, once it is there
void DisplayBanner();
void HideBanner();
void DestroyBanner();

// As if the network had been closed and opened again.
void Reset();
} // namespace Agent

} // namespace IronSource
