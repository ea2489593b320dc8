#pragma once
#include "analytics/core/complete_ho.h"
#include "core/singletons/mono_singleton.h"
#include "economy/booster_type.h"
#include "sdk/core/level_attempt_info.h"

struct DTOWindowOpen {
    std::string name, previousLocation = "none";
    int pcEventId = 0;
};
struct DTOSession {};
struct DTOReward {
    std::string source;
};
struct DTOLoadingStage {
    int bundleVersion = 0;
    std::string stage;
    int coinsBalance = 0, keyBalance = 0, lastCompletedQuest = 0, gameDay = 0, totalKeys = 0, totalAttempts = 0;
};
struct DTOTutorial {
    int bundleVersion = 0, tutorialId = 0, lastCompletedQuest = 0, gameDay = 0, totalKeys = 0, totalAttempts = 0;
};
// Which save the player kept: 0 the device's, 1 the server's.
struct DTOSyncProgress {
    int bundleVersion = 0, gameDay = 0, newGameDay = 0, progress = 0;
    std::string abTest, abGroup;
};
struct DTOBoostersSpend {
    std::string name, hoName = "none";
    int difficulty = 0, winStreak = 0, chestId = 0, attemptHO = 0, keysHO = 0, attempt = 0, sequenceNumber = 0;
};

// ---- What outlets may care for.
struct IEnterAnalyticsHandler {
    virtual ~IEnterAnalyticsHandler() = default;
    virtual void Login() {}
    virtual void SetUserID(int64_t id) {}
};
struct IGeneralAnalyticsHandler {
    virtual ~IGeneralAnalyticsHandler() = default;
    virtual void SessionOn(const DTOSession& record) {}
    virtual void RewardCollect(const DTOReward& record) {}
    virtual void WindowOpen(const DTOWindowOpen& record) {}
    virtual void LoadingStage(const DTOLoadingStage& record) {}
    virtual void TutorialNew(const DTOTutorial& record) {}
};
struct IHOAnalyticsHandler {
    virtual ~IHOAnalyticsHandler() = default;
    virtual void HOCompleteNew(const DTOCompleteHO& record) {}
    virtual void CMHOComplete(const DTOCompleteHO& record) {}
    virtual void VXHOComplete(const DTOCompleteHOVX& record) {}
};
struct IIngameSpendingsAnalyticsHandler {
    virtual ~IIngameSpendingsAnalyticsHandler() = default;
    virtual void BoostersSpend(const DTOBoostersSpend& record) {}
};
struct ISocialAnalyticsHandler {
    virtual ~ISocialAnalyticsHandler() = default;
    virtual void SyncProgress(const DTOSyncProgress& record) {}
};
// Tells advertisers what their players do.
struct AppsFlyerController {
    virtual ~AppsFlyerController() = default;
    virtual void BankPress() {}
};
// The maker's back office.
struct QuillonBackOfficeController {
    virtual ~QuillonBackOfficeController() = default;
    virtual void EventLevelAttempts(const LevelAttemptInfo& record) {}
};

namespace AnalyticsUtils {
// With the common fields filled from the player's state.
inline DTOWindowOpen GetWindowOpen() { return {}; }
inline DTOSession GetSessionData() { return {}; }
inline DTOReward GetDTOReward() { return {}; }
inline DTOBoostersSpend GetDTOBoostersSpend() { return {}; }
inline void UseBooster(BoosterType type) {}
inline int SequenceNumber = 0;
inline int BundleVersion() { return 0; }
inline int GameDay() { return 0; }
// How a level ended, as a number.
inline int GetCompleteType(std::string_view result) {
    return result == "Complete" ? 1 : result == "Fail" ? 2 : result == "Quit" ? 3 : result == "AppClose" ? 4 : 0;
}
} // namespace AnalyticsUtils

// Hands what happens to every outlet that cares for it:
//     AnalyticsController::Call<IGeneralAnalyticsHandler>([&](auto& handler) { handler.WindowOpen(record); });
class AnalyticsController : public MonoSingleton<AnalyticsController> {
public:
    void Init() override { Object().KeepAcrossScenes(); }
    bool DisableStatus = false; // nobody hears anything meanwhile
    // An outlet implements the interfaces of what it wants to hear.
    void AddHandler(Ref<Component> handler) {
        if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
    }
    template <class Handler> static void Call(const std::function<void(Handler&)>& action) {
        if (!HasInstance() || Instance()->DisableStatus) return;
        const auto called = Instance()->handlers;
        for (const Ref<Component>& outlet : called)
            if (Handler* handler = dynamic_cast<Handler*>(outlet.Get()))
                engine::Guard(outlet.Get(), [&] { action(*handler); });
    }

private:
    std::vector<Ref<Component>> handlers;
};
