#pragma once
#include "economy/rewards/base_reward.h"
#include "engine/assets/asset.h"
#include "events/challenge/daily_challenge_history.h"

enum class DailyChallengeType { Unknown, Normal, Holiday };
// What keeps the player from it.
enum class DailyChallengeAvailabilty : int {
    Available = 0,
    InsufficientM3Level = 1,
    Expired = 4,
    RewardNotAvailable = 5,
    QuestConditionNotFulfilled = 6,
    BuildingAvailable = 7,
    Completed = 8,
};

// What one of its levels may pay.
struct RewardDataChallange {
    static void Describe(ClassInfo<RewardDataChallange>& c) { FIELDS(c, levelCount, rewards); }
    int levelCount = 0; // from 1
    std::vector<ChallengeRewardData> rewards;
};

// What a challenge is made of, as a settings asset under its id.
class DailyChallengeSO : public engine::Asset {
public:
    static void Describe(ClassInfo<DailyChallengeSO>& c);
    std::string titleTextKey, descriptionTextKey;     // of the sheet "Daily"
    std::string completedQuestId, needfullBuildingId; // without which it doesn't come
    std::string startActionName;                      // its first scene
    std::vector<int> levels;                          // of Maud's stall, in their order
    std::vector<RewardDataChallange> rewards;
};

// Match-3 levels in a row, some of which pay. A server says when there is one.
class DailyChallenge : public Watched {
public:
    std::string Id;
    DailyChallengeType Type = DailyChallengeType::Unknown;
    int MinMatch3Level = 0, MaxMatch3Level = 0; // 0: whatever
    int64_t StartTime = 0, EndTime = 0;         // 0: always
    bool Expired = false;
    Ref<DailyChallengeSO> DCSO;

    // Each date of a normal one begins it anew.
    void RecalculateExpired();
    bool IsTimedOffer() const { return EndTime > 0; }
    int GetSecondsLeft() const;
    DailyChallengeAvailabilty GetAvailability() const;
    bool IsAvailable() const { return GetAvailability() == DailyChallengeAvailabilty::Available; }

    // ---- Its levels; the player's place among them is saved
    DailyChallengeHistoryItem& Progress() const;
    int PassedLevels() const { return std::min(Progress().m3Index, Match3LevelListLength()); }
    int Match3LevelListLength() const { return int(DCSO->levels.size()); }
    bool IsRewardLevel(int levelNum) const;
    // Drawn from what the player hasn't yet; none where nothing is left.
    const ChallengeRewardData* GetRewardByLevelNumber(int levelNum) const;
};
