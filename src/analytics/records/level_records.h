/*
 * Holds the plain values of a hidden-object level from its opening to its end, and those of the
 * buddy event's levels. The records share DTOBase but are filled separately, so nothing here ties
 * a start to its end. Numbers begin at 0 and strings empty, which makes an unset field look like a
 * real zero.
 */
#pragma once
#include "analytics/records/dto_base.h"

// ---- Hidden-object levels

// A room can be entered from now on.
struct DTOOpenHO : DTOBase {
    std::string HOName;
};
struct DTOStartHO : DTOBase {
    std::string HOName;
    int stars = 0, attemptHO = 0, levelVer = 0;
    std::string mode;
    int keysHO = 0, placement = 0, unlimitedEnergyPack = 0, topTeam = 0, topScore = 0, topKeyKeeper = 0;
    int topStarScore = 0, diceEvent = 0;
    double starTeam = 0;
    int coinsBalance = 0, keysBalance = 0, starsBalance = 0, hardMode = 0, bet = 0, maxBet = 0, energy = 0;
    int flashlightBalance = 0, magnetBalance = 0, radarBalance = 0, clockBalance = 0;
    double maxPayment = 0;
    std::string abTest, abGroup;
};
// A level that ended, however it did.
struct DTOCompleteHO : DTOBase {
    int HOSceneId = 0;
    std::string HOName, result;
    // A double here but an int in DTOStartHO; topKeyKeeper, topStarScore and diceEvent differ in
    // the same way, so don't expect one number type for both records.
    double stars = 0;
    int difficulty = 0, winStreak = 0, chestId = 0, attemptHO = 0, successHO = 0;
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
    // The only list in the record. Describe does not name it, though it names itemsNotFound, so
    // code that goes by the described fields sees that number but not these strings.
    std::vector<std::string> notFoundGoals;
    int goldValue = 0;
    std::string abTest, abGroup;
    int levelVer = 0;
    double maxPayment = 0;
};
struct DTOSuccessHO : DTOBase {
    int coinsBalance = 0, energyBalance = 0, magnetBalance = 0, radarBalance = 0, clockBalance = 0;
    int flashlightBalance = 0, unlimitedEnergyPack = 0, energy1 = 0, energy2 = 0, energy3 = 0, keysBalance = 0;
};
struct DTOOutOfTimeWindowOpen : DTOBase {
    std::string HOName;
    int difficulty = 0, winStreak = 0, chestId = 0, sequenceNumber = 0, closeness = 0, attempt = 0;
    std::string mode;
    int hardMode = 0, range = 0, bet = 0, keysHO = 0;
};
struct DTOStar : DTOBase {
    std::string HOName;
    int stars = 0, attempt = 0, starTeam = 0, questId = 0, starsBalance = 0;
};

// ---- Levels of the buddy event

struct DTOStartHOVX : DTOBase {
    // Builds on DTOBase and not on DTOStartHO, so a field added to the ordinary start does not
    // reach this one.
    int level = 0;
    std::string HOName, mode;
    int pcEventId = 0, Try = 0, coinsBalance = 0, placement = 0, pinkEnergy = 0, pinkUnlimitedEnergy = 0;
    std::string abTest, abGroup;
};
// Unlike the start, this one takes over the whole ordinary record, so HOName, mode and the
// balances are set on the inherited part.
struct DTOCompleteHOVX : DTOCompleteHO {
    int level = 0, Try = 0, pcEventId = 0, eventTime = 0, pinkUnlimitedEnergy = 0, collectedItems = 0, goldSpent = 0;
};
