#pragma once
#include "analytics/ads/ad_unit.h"
#include "core/game/game_unit.h"
#include "shop/bank/bank_parameters.h"

struct AdsHistory;
class AdsSettings;
struct DTOAds;
struct IAdsAnalyticsHandler;

// Through it every feature learns whether its place has an ad, shows it, and hears how it ended. On this machine the
// ads are cards of the village's notice-board.
//     ads.OnAdsViewed.Add(this, &Door::Pay); // it was seen to the end; always before it is closed
//     ads.OnAdsClosed.Add(this, &Door::Stop);
//     ads.OnAdsFailed.Add(this, &Door::Stop);
//     ads.ShowAd(unit);
// Whoever listens stops in all three cases (RemoveListener); AdsHelper does it all for places that only want a yes or
// no. The sound is off while an ad is on the screen.
class AdsController : public BaseGameUnit {
public:
    // ---- What there is. Units are asked in the order in which the settings name them.
    bool IsAdAvailable(AdLocation location) const { return bool(GetAvailableUnit(location)); }
    virtual Ref<IAdUnit> GetAvailableUnit(AdLocation location) const;
    Ref<IAdUnit> GetWaitingUnit(AdLocation location) const; // the one that waits least
    enum class AdsType { IRON_SOURCE, TAVRIX };
    friend void Describe(EnumNames<AdsType>& names);
    // Anywhere; from that network, if one is given.
    bool HasAvailableUnit(std::optional<AdsType> network) const;

    // ---- Showing one that is available
    virtual void ShowAd(const Ref<IAdUnit>& unit, const SourceParameters& source);
    void ShowAd(const Ref<IAdUnit>& unit); // with its place as the source
    void HideAd(AdLocation location);
    void TrackAdAvailable(const Ref<IAdUnit>& unit); // its button is on the screen
    bool IsWatchingAd() const { return isWatchingAd; }
    const Ref<IAdUnit>& CurrentUnit() const { return currentUnit; }

    // ---- How it goes
    Event<> OnAdsOpened, OnAdsViewed, OnAdsClosed, OnAdsFailed;
    Event<> OnRewardWindowClose, OnRewardProcessDone; // of the window that shows what was earned
    Event<> OnAdsUpdated;                             // other ads may be on offer now
    Event<bool> OnBannerActiveChanged;
    bool IsBannerActive = false;
    void RemoveListener(const Watched* listener);
    void UpdateAds(); // tells everybody

    // ---- Networks report here, each with the number that its settings give it.
    void OnAdOpened(int providerType) { OnAdsOpened.Raise(); }
    void OnAdViewed(int providerType);
    void OnAdClosed(int providerType);
    void OnAdFailed(int providerType);
    void OnBannerActiveChangedHandler(bool value);

    // ---- The game's life
    void OnGameStart() override;
    void OnGameReset() override;
    void OnAppPause(bool paused);
    static void OnAppQuit();
    // Hands the account's number to the networks, now and whenever it changes.
    static void SetCustomerUserId(std::string userId);
    // Units and networks, once they are there; they outlive the session.
    static void LoadActiveAdUnits();
    static bool Initialized();
    static Ref<::AdsSettings> AdsSettings();
    static void UseSettings(const Ref<::AdsSettings>& settings); // instead of the shipped ones, for tests
    static const Shared<AdsHistory>& SaveData();

    int livesViewsBeforeLevel = 0; // watched for energy since the last match-3 level

private:
    void OnSceneChanged(std::string previous, std::string current);
    void SetWatching(bool value);
    void Track(void (IAdsAnalyticsHandler::*operation)(const DTOAds&), const std::string& placement, int network) const;
    void ShowUIRewardWindow(const std::string& windowId, const Shared<Products::ProductsPackAds>& reward);

    bool isWatchingAd = false;
    Ref<IAdUnit> currentUnit;
    SourceParameters sourceParams;
    Action<> showReward; // once the ad has gone
};
