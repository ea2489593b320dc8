#pragma once
#include "economy/products/products_pack.h"
#include "events/pim/buddy_event_custom_data.h"
#include "events/special_events/special_event_item.h"

enum class BuildingTransitionType;

// So many rooms to win in a row, in a scene of its own and for energy of its own. Each win wakes one of the scene's
// places and plays a scene, a room that is lost or left puts all of them to sleep. The goal pays once; until it has, it
// is owed, whatever the time.
class BuddyEventItem : public SpecialEventItem {
public:
    static constexpr const char* REPAIRED_BUILDING_NAME = "repaired"; // the skin of a place that is awake
    static void Describe(ClassInfo<BuddyEventItem>& c);

    // ---- As content describes it
    std::string notJoinedPopupName, infoPopupName; // windows; the first until its opening scene has been seen
    Ref<Products::ProductsPack> Reward() const { return reward; }
    int StreakToWin() const { return streakToWin; }

    // ---- Where the player is
    int StreakValue = 0;     // won in a row
    int LastStreakValue = 0; // as the scene has shown it
    bool RewardCollected = false;
    BuddyEventCustomData CustomData;
    const BuddyEventCustomData::Preset& CurrentPreset() const { return CustomData.GetPreset(StreakValue + 1); }
    bool IsCompleted() const { return streakToWin > 0 && StreakValue >= streakToWin; }
    bool IsRewardOwed() const { return IsCompleted() && !RewardCollected; }
    bool IsPlayingHO() const;

    // ---- Rooms
    void SucsessGameComplete();
    void FailedGameComplete();        // lost or left
    void ProcessLeaveSessionFromHO(); // the app ended in one

    // ---- To its scene, unless it lacks something that has to be fetched first
    void TryLoadBuddyScene();
    void LoadBuddyScene();

    // ---- Its places, in its scene
    // After so many wins one more is awake, since the first only shows the way. After none all sleep.
    void RefreshProgressPoints(int wins, BuildingTransitionType transition) const;

    bool IsJoined() const override { return Started(); }
    void SetServerSettings(const SpecialEventDTO& dto) override;
    void StartEvent() override;
    void UpdatedPrepared() override;
    void EndEvent() override;
    void ResetEvent() override;
    void ActiveSceneChanged(const std::string& lastSceneName, const std::string& currentSceneName) override;
    void NotificationTimerEnd() override;
    void TryShowPopup() override;
    void OnIconClick() override;
    void Keep(EventRecord& record) override;

protected:
    bool StillCounts() const override { return !RewardCollected && !IsCompleted() && !CustomData.presets.empty(); }
    bool OwesPlayer() const override { return IsRewardOwed(); }

private:
    void ShowChange();
    void ShownChange();
    void ProcessReward();
    void ProcessRewardCompleted();
    void ProcessFailedEndEvent();
    void FillRequiredBundlesList() const;
    bool IsHOBundlesReady() const;
    bool NeedCheckOnline() const;
    bool IsOnline() const;

    Shared<Products::ProductsPack> reward;
    int streakToWin = 0;
    // Scenes by the length of the row: after a win from one on, and after the end of one.
    std::vector<std::string> buddyWinStageIds, buddyLoseStageIds;
    std::string lastStageId;                                // in the garden, after the reward
    std::vector<std::string> progressBuildingsIds;          // the places, in their order
    std::vector<std::string> dialogsOpenAvailableAfterLoad; // what may wait in the queue of windows on the way there
    bool LockShowFailedEndPopup = false;                    // its end was told in this run
};

// Tells analytics that the event began.
class BuddyEventAnalyticsPart : public EventPart {
public:
    void StartEvent() override;
};
