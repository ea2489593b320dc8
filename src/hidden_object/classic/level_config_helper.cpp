/*
 * Answers what a classic level asks, pays and allows, from a copy of its rules and the player's
 * progress. The progress type decides between star rules and coin rules, and the number of
 * attempts picks an entry within them. The bottom part turns the same numbers into what a display
 * needs.
 */
#include "hidden_object/classic/level_config_helper.h"

#include "data/collections/enumerable.h"
#include "data/older_game/data_hanler.h"
#include "data/time/date_time_utils.h"
#include "hidden_object/classic/config_loader.h"

static bool IsAttemptIn(Vector2 range, int attempt) { return range.x <= float(attempt) && float(attempt) <= range.y; }

// Mind the order of the ids: the loader takes the level before the room, the progress the room
// before the level.
HOLevelConfigHelper::HOLevelConfigHelper(int roomId, int enterId)
    : config(*HOConfigLoader::LoadLevelConfiguration(enterId, roomId, true)),
      progress(DataHanler::Data().hidenObject.GetProgress(roomId, enterId)) {}

int HOLevelConfigHelper::GetDesireStartPoints(int star) const {
    return IEnumerableExtentions::ContainsIndex(config.starArray, star) ? config.starArray[size_t(star)].rewardPoints
                                                                        : 0;
}

const std::vector<int>& HOLevelConfigHelper::GetCurrentBonusRewardArray(ProgressType type) const {
    return type == ProgressType::star ? config.bonusPoints : config.bonusCoins;
}

const HOLevelConfig::HOModeProbability& HOLevelConfigHelper::GetHOModes() const {
    return ForCoins() ? config.coinsModeProbability : config.starsModeProbability;
}

std::string HOLevelConfigHelper::GetCurrentGarbageGroupName() const {
    return HOConfigLoader::LoadGarbageSceneConfiguration(config.sceneId, config.levelId)->GetGarbageGroupName();
}

// The first range that fits wins. An attempt outside all ranges takes the last entry: with 1 to 3
// and 4 to 6, attempt 9 gets the percentage of 4 to 6.
float HOLevelConfigHelper::GetOldElementsPercent(int attempt) const {
    for (const HOLevelConfig::NewItemOrder& order : config.newItemOrderArray)
        if (IsAttemptIn(order.attempt, attempt)) return order.percentOfOld;
    return config.newItemOrderArray.empty() ? 0 : config.newItemOrderArray.back().percentOfOld;
}

// Garbage comes first, so it has its own countdown in coin levels too. Coins have one timer for
// all attempts. For stars the attempt must lie in a range; otherwise the result is empty, with no
// last entry to fall back on.
std::optional<HOLevelConfig::StarsAttemptTime> HOLevelConfigHelper::GetAttempTimerConfig(HOModeType mode) const {
    if (mode == HOModeType::garbage) return {{{}, TimerType::countdown, config.timeForGarbageMode}};
    if (ForCoins()) return {{{}, config.attemptTimerType, config.attemptTime}};
    for (const HOLevelConfig::StarsAttemptTime& timer : config.attemptTimeArray)
        if (IsAttemptIn(timer.attemptsRange, progress->attempts)) return timer;
    return {};
}

float HOProgressHelper::GetPercentProgress() const {
    return GetPointsForStar() > 0 ? float(GetCurrentPoints()) / float(GetPointsForStar()) : 1;
}

// In seconds. The subtraction comes before the cast, as a float is too coarse for a whole date in
// milliseconds.
float HOProgressHelper::GetPassTimeToCoinAttempt() const {
    return float(DateTimeUtils::UnixTimeToLocalDateTime(DateTimeUtils::GetCurrentTime()).milliseconds -
                 progress->lastAttemptTime.milliseconds) /
           1000;
}
