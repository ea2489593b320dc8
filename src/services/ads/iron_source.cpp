/*
 * Plays the part of an ad network with cards from the game's own notice board, and reports what
 * happens through the network's events. Init must come first: before it, loads and shows end in
 * their failure events. Loads answer later, while shows raise their opening events at once and the
 * rest when the card is done. All of them share the one static state.
 */
#include "services/ads/iron_source.h"

#include "engine/base/background.h"
#include "services/ads/notice_board.h"

namespace IronSource::Agent {

static struct {
    bool initialized = false, interstitialReady = false, bannerLoaded = false, bannerHidden = false;
} network;

// The types come from the event alone, which lets callers pass a braced list such as a code with
// its text. If Events::Arrive says no, the event is dropped.
template <class... Args> static void Tell(Event<Args...>& event, std::type_identity_t<Args>... args) {
    if (Events::Arrive()) event.Raise(args...);
}
// What takes a real network a while takes this one a frame.
static void Later(std::function<void()> answer) {
    engine::Background::Run([] {}, std::move(answer));
}

void Init(const std::string&, const std::vector<std::string>&) { network.initialized = true; }
bool IsInitialized() { return network.initialized; }
// Answers still waiting in Later aren't cancelled; they find the cleared state and report failure
// unless Init has run again.
void Reset() { network = {}; }

// ---- Films

bool IsRewardedVideoAvailable() { return network.initialized && NoticeBoard::hasCard(); }

void ShowRewardedVideo(const std::string& placement) {
    if (!IsRewardedVideoAvailable()) return Tell(Events::onRewardedVideoAdShowFailed, {509, "there is no film"});
    Tell(Events::onRewardedVideoAdOpened);
    Tell(Events::onRewardedVideoAdStarted);
    // A film that breaks off ends in the failure event without a closing one, although its opening
    // was already told.
    const auto over = [](bool failed) {
        if (failed) return Tell(Events::onRewardedVideoAdShowFailed, {510, "the film broke off"});
        Tell(Events::onRewardedVideoAdClosed);
        Tell(Events::onRewardedVideoAvailabilityChanged, IsRewardedVideoAvailable());
    };
    // Copies the placement, since the caller's string may be gone when the card is read.
    const auto read = [placement] {
        Tell(Events::onRewardedVideoAdEnded);
        Tell(Events::onRewardedVideoAdRewarded, {placement, 1, "card"});
    };
    NoticeBoard::showCard({read, over});
}

// ---- Pictures between two scenes

bool IsInterstitialReady() { return network.interstitialReady && NoticeBoard::hasCard(); }

void LoadInterstitial() {
    Later([] {
        network.interstitialReady = network.initialized && NoticeBoard::hasCard();
        if (network.interstitialReady)
            Tell(Events::onInterstitialAdReady);
        else
            Tell(Events::onInterstitialAdLoadFailed, {508, "there is no picture"});
    });
}

void ShowInterstitial() {
    if (!IsInterstitialReady()) return Tell(Events::onInterstitialAdShowFailed, {509, "no picture is loaded"});
    // One load serves one show. Cleared before the events, so a listener that asks during them
    // hears that nothing is ready.
    network.interstitialReady = false;
    Tell(Events::onInterstitialAdOpened);
    NoticeBoard::showCard({{}, [](bool) { Tell(Events::onInterstitialAdClosed); }});
    Tell(Events::onInterstitialAdShowSucceeded);
}

// ---- The banner

void LoadBanner(BannerSize, BannerPosition) {
    network.bannerHidden = false;
    Later([] {
        if (!network.initialized || !NoticeBoard::hasCard())
            return Tell(Events::onBannerAdLoadFailed, {606, "there is no banner"});
        network.bannerLoaded = true;
        // HideBanner may have come since the load began. Then the banner counts as loaded but
        // stays out of sight until DisplayBanner.
        NoticeBoard::showBanner(!network.bannerHidden);
        Tell(Events::onBannerAdLoaded);
    });
}
void DisplayBanner() {
    network.bannerHidden = false;
    if (network.bannerLoaded) NoticeBoard::showBanner(true);
}
void HideBanner() {
    network.bannerHidden = true;
    NoticeBoard::showBanner(false);
}
void DestroyBanner() {
    // Leaves bannerHidden set, so a load still under way can't bring the banner back into view.
    HideBanner();
    network.bannerLoaded = false;
}

} // namespace IronSource::Agent
