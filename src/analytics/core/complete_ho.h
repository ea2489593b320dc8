/*
 * Plain data records for the end of a hidden-object level; the second extends the first with the
 * fields of an event.
 */
#pragma once
#include <string>
#include <vector>

// A hidden-object level that ended, as analytics want it.
struct DTOCompleteHO {
    // The numbers here start at zero and the strings empty, so a field that nobody fills goes out
    // as that and not as garbage.
    int bundleVersion = 0, hoSceneId = 0;
    std::string hoName, result;
    int gameDay = 0;
    double stars = 0;
    int lastCompletedQuest = 0, totalKeys = 0, totalAttempts = 0, difficulty = 0, winStreak = 0, chestId = 0;
    int attemptHO = 0, successHO = 0;
    std::string mode;
    int timeLeft = 0;
    double pointsCollect = 0;
    int attempt = 0, keysHO = 0, keys = 0, closeness = 0, flashlight = 0, magnet = 0, radar = 0, clock = 0;
    int clockPrefail = 0, coinsCollect = 0, coinsBalance = 0, keysCollect = 0;
    double starsCollect = 0;
    int keysBalance = 0, energyCollect = 0, coinsSpent = 0, energySpent = 0, placement = 0, missTap = 0;
    int unlimitedEnergyPack = 0;
    double stampUsed = 0, maxComboUsed = 0;
    int topTeam = 0, topScore = 0;
    double topKeyKeeper = 0, topStarScore = 0, starTeam = 0, diceEvent = 0;
    int lineEvent = 0, bonusTime = 0, royalRush = 0, buddyEvent = 0, topTeamItems = 0, topScoreItems = 0;
    int bonusTimeItems = 0, coinMode = 0, hardMode = 0, range = 0, bet = 0, itemsNotFound = 0;
    // Nothing here ties the length of this list to itemsNotFound, so whoever fills one has to see
    // to the other.
    std::vector<std::string> notFoundGoals;
    int goldValue = 0;
    std::string abTest, abGroup;
    int levelVer = 0;
    double maxPayment = 0;
};

// The same of an event with levels of its own.
struct DTOCompleteHOVX : DTOCompleteHO {
    // A copy into a plain DTOCompleteHO drops these fields; pass it by reference to keep them.
    int level = 0, tryNumber = 0, pcEventId = 0, eventTime = 0, pinkUnlimitedEnergy = 0, collectedItems = 0;
    int goldSpent = 0;
};
