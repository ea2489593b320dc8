/*
 * Puts the level's rules and the player's progress behind one set of questions, so that callers
 * needn't know whether the level is played for stars or for coins. Each answer is worked out when
 * asked, so a change in the progress shows at once. The second class inherits privately and passes
 * on only what a display of the progress needs.
 */
#pragma once
#include "hidden_object/classic/ho_progress.h"
#include "hidden_object/classic/level_config.h"

// Reads the rules of a classic level as they hold for the player's progress in it, which it watches live. A level
// without rules has blank ones.
class HOLevelConfigHelper {
public:
    HOLevelConfigHelper(int roomId, int enterId);

    int GetLevelId() const { return config.levelId; }
    int GetSceneId() const { return config.sceneId; }
    ProgressType GetCurrentLevelProgressType() const { return progress->progressType; }
    int LevelMaxStartsCount() const { return int(config.starArray.size()); }
    int GetDesireStartPoints(int star) const; // 0 past the last

    int GetSceneItemsCount() const { return ForCoins() ? config.attemptSceneItems : Step().sceneItems; }
    int GetTaskItemsCount() const { return ForCoins() ? config.attemptTaskItems : Step().taskItems; }
    int GetLevelEnergyCost() const { return ForCoins() ? config.attemptEnergyCost : Step().energyCost; }
    // For coins the reward depends on how many attempts were made before, for stars on the current
    // step.
    int GetWinCoinReward() const { return ForCoins() ? ByAttempt(config.attemptCoinReward) : Step().winBonusCoins; }
    int GetCurrentBonusForSecond() const { return ForCoins() ? config.attemptCoinsForSecond : config.pointForSecond; }
    const std::vector<int>& GetCurrentBonusRewardArray(ProgressType type) const;
    const std::vector<std::string>& GetStartItems() const { return config.startItems; }
    const HOLevelConfig::HOModeProbability& GetHOModes() const;
    std::string GetCurrentGarbageGroupName() const;
    float GetOldElementsPercent(int attempt) const;
    std::optional<HOLevelConfig::StarsAttemptTime> GetAttempTimerConfig(HOModeType mode) const;

protected:
    // Past the end of the list, its last.
    template <class T> T ByAttempt(const std::vector<T>& list) const {
        // Attempts count from 0: with 50, 30, 10 the first attempt gives 50, the third and all
        // later ones 10. An empty list gives 0.
        return list.empty() ? T() : list[std::min(size_t(progress->attempts), list.size() - 1)];
    }
    // A copy, so what happens to the loaded rules later doesn't reach it.
    HOLevelConfig config;
    Shared<QZ::HO::HOProgress> progress;

private:
    // Every type other than star counts as coins.
    bool ForCoins() const { return progress->progressType != ProgressType::star; }
    // Throws once the last star is won, as currentStars then equals the size of the list. Callers
    // therefore ask ForCoins first, and the progress has to turn to coins together with its last
    // star.
    const HOLevelConfig::HOSceneStar& Step() const { return config.starArray.at(size_t(progress->currentStars)); }
};

// The same for those who show how far the player has come.
class HOProgressHelper : private HOLevelConfigHelper {
public:
    using HOLevelConfigHelper::HOLevelConfigHelper;

    const std::string& GetLevelName() const { return config.levelName; }
    ProgressType GetProgressType() const { return progress->progressType; }
    HOModeType GetCurrentMode() const { return progress->NextMode(); }
    int GetEnergyCost() const { return GetLevelEnergyCost(); }

    int GetCurrentStar() const { return progress->currentStars; }
    int GetMaxStars() const { return LevelMaxStartsCount(); }
    int GetCurrentPoints() const { return progress->currentPoints; }
    int GetPointsForStar() const { return GetDesireStartPoints(GetCurrentStar()); }
    int GetRemainPoints() const { return GetPointsForStar() - GetCurrentPoints(); }
    float GetPercentProgress() const; // 0 to 1; 1 past the last star

    DateTime GetLastSavedTime() const { return progress->lastAttemptTime; }
    // The pause before a coin attempt, from the entry for the current attempt: 1.5 minutes become
    // 90.
    float GetDelayToAttempt() const { return ByAttempt(config.delayCoinAttemptArray) * 60; } // seconds
    float GetPassTimeToCoinAttempt() const;
};
