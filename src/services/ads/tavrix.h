#pragma once
#include "prelude.h"

struct StoreProduct;

// The network in which the maker's games speak of one another. Its library is a Java class: the game calls it by the
// names of its operations, and it answers with messages to the scene object "Tavrix".
namespace TavrixSDK {

enum class AdError { ErrorNone, ErrorNoAds, ErrorNoFreeDiskSpace, ErrorNoConnectionToServer, InternalError };
void Describe(EnumNames<AdError>& names);

// For having installed another game.
struct MotivatedRewardInfo {
    std::string RewardId, AppName;
    int AmountOfReward = 0;
};

class Tavrix : public Component {
public:
    static void Describe(ClassInfo<Tavrix>& c);

    static constexpr const char* AndroidClassPath = "com.tavrix.tavrixorbis.TavrixOrbis";
    using JavaCall =
        std::function<Any(const std::string& classPath, const std::string& method, const Params& arguments)>;
    // The library. On this machine its films are cards of the notice-board.
    static JavaCall java;

    // ---- Calls. Before Initialize they only complain.
    static void Initialize(const std::string& appId);
    static void CacheVideo(const std::string& placementName);
    static void ShowVideo(const std::string& placementName);
    static bool IsReadyVideo(const std::string& placementName);
    // At any time: the account is known before the network starts, which then hears of it.
    static void SetAppUserId(const std::string& id);
    static void RequestMotivatedRewards();
    static void RemoveMotivatedRewards(const std::vector<std::string>& rewardIds);
    static void SetLogEnable(bool enable); // at any time
    static void PurchaseEventAndroid(double price, const std::string& currency, const std::string& receipt,
                                     const std::string& signature);
    static void PurchaseEvent(const StoreProduct* product);

    // ---- What it tells, with the film's placement
    static inline Event<std::string> VideoDidCache, VideoWindowWillDisplay, VideoWindowDidDisplay, VideoDidDismiss,
        VideoWindowWillClose, VideoWindowDidClose, VideoPostViewDidClick, VideoReceiveReward;
    static inline Event<std::string, AdError> VideoDidFailToLoad;
    // Whether somebody has taken them: then the library forgets them.
    static inline engine::Question<bool, std::vector<MotivatedRewardInfo>> ReceiveMotivatedRewards;
    static inline Event<AdError> FailedRequestMotivatedRewards;

    // A message of the library: the operation below that it is for, and its text.
    static void Receive(const std::string& method, const std::string& message);

    void OnCreated() override;

private:
    static bool IsReady(const char* operation);
    static void GetInstance();
    static inline Ref<Tavrix> instance;
    static inline bool initialized = false;
    static inline std::string appUserId;

    void videoDidCacheEvent(std::string name) { VideoDidCache.Raise(name); }
    void videoDidFailToLoadEvent(std::string message);
    void videoWindowWillDisplayEvent(std::string name) { VideoWindowWillDisplay.Raise(name); }
    void videoWindowDidDisplayEvent(std::string name) { VideoWindowDidDisplay.Raise(name); }
    void videoDidDismissEvent(std::string name) { VideoDidDismiss.Raise(name); }
    void videoWindowWillCloseEvent(std::string name) { VideoWindowWillClose.Raise(name); }
    void videoWindowDidCloseEvent(std::string name) { VideoWindowDidClose.Raise(name); }
    void videoPostViewDidClickEvent(std::string name) { VideoPostViewDidClick.Raise(name); }
    void videoReceiveRewardEvent(std::string name) { VideoReceiveReward.Raise(name); }
    void receiveMotivatedRewardsEvent(std::string data);
    void failedRequestMotivatedRewardsEvent(std::string code);
};

} // namespace TavrixSDK

using TavrixSDK::Tavrix;
