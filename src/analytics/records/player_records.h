/*
 * Holds the plain values of the session, the story and garden, and what the player gets and
 * spends. Each record begins with the common fields of DTOBase, and callers set the rest before
 * the record becomes an event. Members are listed again by name in record_fields.h, so a rename or
 * an added field has to be made there as well.
 */
#pragma once
#include "analytics/records/dto_base.h"

// ---- The session

struct DTOSession : DTOBase {
    // Money is a double, while balances are whole numbers.
    double maxPayment = 0;
    int coinsBalance = 0, energyBalance = 0, magnetBalance = 0, radarBalance = 0, clockBalance = 0;
    int maxComboBalance = 0, stampBalance = 0, flashlightBalance = 0, unlimitedEnergy = 0, energyDrink1 = 0;
    int energyDrink2 = 0, energyDrink3 = 0, keysBalance = 0, starsBalance = 0;
};
struct DTOLoadingStage : DTOBase {
    std::string stage;
    // The singular keyBalance differs from keysBalance in the other records, so code shared
    // between them can't go by one name.
    int coinsBalance = 0, keyBalance = 0;
};
struct DTOTutorial : DTOBase {
    int tutorialId = 0;
};
// Also the base of DTOVorudUruzadeWindowOpen, so a field added here goes into that window's event
// too.
struct DTOWindowOpen : DTOBase {
    std::string name;
    int segmentId = 0, packId = 0;
    std::string previousLocation;
    double maxPayment = 0;
    int pcEventId = 0;
};
// Which save the player kept, in `progress`. 0 is the device's, 1 the server's.
struct DTOSyncProgress : DTOBase {
    // The day before the change has its place in the inherited gameDay, if the caller keeps it;
    // this record adds only the new one.
    int newGameDay = 0, progress = 0;
    std::string abTest, abGroup;
};
struct DTOQuillonLogin : DTOBase {
    std::string status;
    int facebook = 0, action = 0, error = 0;
};

// ---- Story and garden

struct DTOQuest : DTOBase {
    int questId = 0, keysBalance = 0, starsBalance = 0, renovationId = 0, location = 0;
};
struct DTODialogShow : DTOBase {
    int questId = 0, blockId = 0, skip = 0, time = 0;
};
// The story reached its next day.
struct DTOLevelUp : DTOBase {
    int coins = 0, energy = 0, magnet = 0, radar = 0, maxCombo = 0, stamp = 0, clock = 0, flashlight = 0;
    int unlimitedEnergyPack = 0, energy1 = 0, energy2 = 0, energy3 = 0, pinkEnergy1 = 0, pinkEnergy2 = 0;
    // Here it is starBalance, where DTOSession and DTOQuest have starsBalance.
    int pinkEnergy3 = 0, keysBalance = 0, starBalance = 0;
};
struct DTORenovationGet : DTOBase {
    int renovationId = 0, renovationLocation = 0, pcEventId = 0;
};
struct DTORenovationBuild : DTOBase {
    int renovationId = 0, renovationLocation = 0, starsGet = 0, coinsSpend = 0, starTeam = 0;
};
struct DTOFurniture : DTOBase {
    int renovationId = 0, location = 0, coinsSpend = 0;
};

// ---- Getting and spending

struct DTOReward : DTOBase {
    // One wide record for rewards from quests, levels, daily tasks, toys and teams. Fields that
    // don't fit the source keep 0 or an empty string, so read them together with source. The
    // balances here are apart from keys and stars further down.
    int keysBalance = 0, starsBalance = 0;
    std::string source;
    int pcEventId = 0, coins = 0, energy = 0, magnet = 0, radar = 0, maxCombo = 0, stamp = 0, clock = 0;
    int flashlight = 0, energy1 = 0, energy2 = 0, energy3 = 0, unlimitedEnergy = 0, questId = 0;
    std::string HOName;
    int dailyTaskId = 0, dailyTaskDifficulty = 0, dailyRewardDay = 0, toyShopRowId = 0, teamId = 0, members = 0;
    int stageNumber = 0, keys = 0, stars = 0;
    double maxPayment = 0;
    int rewardType = 0, amount = 0;
};
struct DTOCoinsSpend : DTOBase {
    std::string name;
    // amount and coinsSpend are separate fields, and nothing here works out one from the other.
    int amount = 0, coinsSpend = 0, renovationId = 0, renovationLocation = 0, topTeam = 0, topScore = 0;
    int topKeyKeeper = 0, topStarScore = 0, diceEvent = 0, starTeam = 0, bonusTime = 0;
    std::string previousLocation;
};
struct DTOBoostersSpend : DTOBase {
    std::string name, hoName;
    int difficulty = 0, winStreak = 0, chestId = 0, keysHO = 0, attempt = 0, sequenceNumber = 0, attemptHO = 0;
    int topTeam = 0, topScore = 0, topKeyKeeper = 0, topStarScore = 0, starTeam = 0;
    // A double here but an int in DTOCoinsSpend, so the two can't be handled as one type.
    double diceEvent = 0;
    int bonusTime = 0;
};
struct DTOPromoAvailable : DTOBase {
    std::string name;
    int coinsBalance = 0, segmentId = 0, packId = 0;
    double maxPayment = 0;
};
struct DTOMaxPaymentChange : DTOBase {
    double maxPaymanetBefore = 0, maxPaymanet = 0;
};
struct DTOAds : DTOBase {
    std::string placement;
    int adsProvider = 0, userSegment = 0, depositor = 0, adsId = 0;
};
// An ads record with a group; placement and the ids are set on the inherited part.
struct DTOAdsSegmentation : DTOAds {
    std::string group;
};
