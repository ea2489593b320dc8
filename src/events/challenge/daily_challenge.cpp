/*
 * Decides whether a challenge can be played now and what a level of it pays. The player's place is
 * kept in the save, in the record that Progress() finds by Id, while the challenge object holds
 * the dates, the level bounds and the asset. RecalculateExpired has to run before GetAvailability,
 * which reads the Expired flag it leaves behind.
 */
#include "events/challenge/daily_challenge.h"

#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "location/buildings/building.h"
#include "location/location_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"

void DailyChallengeSO::Describe(ClassInfo<DailyChallengeSO>& c) {
    c.Base<Asset>();
    FIELDS(c, titleTextKey, descriptionTextKey, completedQuestId, needfullBuildingId, startActionName, levels, rewards);
}

// Makes the record on first use, so even a const question such as PassedLevels() can add an entry
// to the save.
DailyChallengeHistoryItem& DailyChallenge::Progress() const {
    Shared<DailyChallengeHistoryItem>& item = Save()->DCHistory()->items[Id];
    if (!item) {
        item = MakeShared<DailyChallengeHistoryItem>();
        item->id = Id;
        item->endTime = int(EndTime);
    }
    return *item;
}

void DailyChallenge::RecalculateExpired() {
    if (DailyChallengeHistoryItem& saved = Progress(); Type == DailyChallengeType::Normal && saved.endTime < EndTime) {
        saved.currentState = DailyChallengeState::None;
        saved.endTime = int(EndTime);
    }
    // Without an EndTime nothing expires; with one, the second of EndTime itself already counts as
    // over.
    Expired = IsTimedOffer() && DateTimeUtils::GetServerTime() >= EndTime;
}

int DailyChallenge::GetSecondsLeft() const { return DateTimeUtils::GetSecondsLeftServer(EndTime); }

DailyChallengeAvailabilty DailyChallenge::GetAvailability() const {
    using enum DailyChallengeAvailabilty;
    const int level = Save()->Progress()->match3Level;
    // A MaxMatch3Level of 0 sets no upper bound: with bounds 20 and 0, level 19 is refused and
    // level 500 passes.
    if (level < MinMatch3Level || (MaxMatch3Level > 0 && level > MaxMatch3Level)) return InsufficientM3Level;
    if (!DCSO->completedQuestId.empty()) {
        const auto quest = Assets::Scripts::Quests::QuestSystem::Instance()->GetQuestByName(DCSO->completedQuestId);
        if (!quest || !quest->IsComplete()) return QuestConditionNotFulfilled;
    }
    if (!DCSO->needfullBuildingId.empty()) {
        const Shared<Building> building = Game()->Locations()->GetBuildingByName(DCSO->needfullBuildingId);
        if (!building || !building->IsBuilt()) return BuildingAvailable;
    }
    // One that hasn't begun yet gets the same answer as one that is over.
    if (DailyChallenge::Expired || DateTimeUtils::GetServerTime() < StartTime)
        return DailyChallengeAvailabilty::Expired;
    if (Progress().currentState == DailyChallengeState::Completed) return Completed;
    return DCSO->rewards.empty() ? RewardNotAvailable : Available;
}

bool DailyChallenge::IsRewardLevel(int levelNum) const {
    return std::ranges::count(DCSO->rewards, levelNum, &RewardDataChallange::levelCount) > 0;
}

const ChallengeRewardData* DailyChallenge::GetRewardByLevelNumber(int levelNum) const {
    const auto found = std::ranges::find(DCSO->rewards, levelNum, &RewardDataChallange::levelCount);
    if (found == DCSO->rewards.end()) return nullptr;
    std::vector<float> weights;
    for (const ChallengeRewardData& reward : found->rewards)
        weights.push_back(reward.GetRequirement()->IsReceivableFromRoulette() ? std::max(reward.Weight(), 0.f) : 0);
    // An entry of weight 0 must not be paid, so the draw steps back to the nearest earlier one
    // that has weight. With weights 5, 0, 3 a draw of 1 ends at 0; where none is left the result
    // is null. The pointer leads into the asset's own list, so the caller doesn't own it.
    int drawn = RandFuncs::Sample(weights);
    while (drawn >= 0 && weights[size_t(drawn)] <= 0) --drawn;
    return drawn < 0 ? nullptr : &found->rewards[size_t(drawn)];
}
