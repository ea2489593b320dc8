/*
 * Lists, record by record, the members that code turning records into events can go through. The
 * overload is chosen by the type inside ClassInfo; it first takes in the fields of the record's
 * base and then adds its own, so a chain of bases ends at DTOBase. The lists are kept by hand
 * beside the structs: a member left out still compiles but is not among the described fields. The
 * functions are inline so that several sources can include them without defining them twice.
 */
#pragma once
#include "analytics/ab_group.h"
#include "analytics/records/event_records.h"
#include "analytics/records/level_records.h"
#include "analytics/records/purchase_record.h"
#include "prelude.h"

// The fields of the records, for those who turn them into events.
inline void Describe(ClassInfo<DTOBase>& c) {
    // The five common fields, listed once. A field added here reaches each record whose chain of
    // Base calls ends at DTOBase, but not ABChangeDTO below, which has no such call.
    FIELDS(c, bundleVersion, gameDay, lastCompletedQuest, totalKeys, totalAttempts);
}
inline void Describe(ClassInfo<DTOSession>& c) {
    // Names the direct base, as in the struct. Without this call the session would be described
    // without its day, version and other common fields.
    c.Base<DTOBase>();
    FIELDS(c, maxPayment, coinsBalance, energyBalance, magnetBalance, radarBalance, clockBalance, maxComboBalance,
           stampBalance, flashlightBalance, unlimitedEnergy, energyDrink1, energyDrink2, energyDrink3, keysBalance,
           starsBalance);
}
inline void Describe(ClassInfo<DTOLoadingStage>& c) {
    c.Base<DTOBase>();
    // keyBalance is singular in the struct, so it has to be singular here.
    FIELDS(c, stage, coinsBalance, keyBalance);
}
inline void Describe(ClassInfo<DTOTutorial>& c) {
    c.Base<DTOBase>();
    FIELDS(c, tutorialId);
}
inline void Describe(ClassInfo<DTOWindowOpen>& c) {
    c.Base<DTOBase>();
    // These six also become part of DTOVorudUruzadeWindowOpen, which names this record as its
    // base.
    FIELDS(c, name, segmentId, packId, previousLocation, maxPayment, pcEventId);
}
inline void Describe(ClassInfo<DTOSyncProgress>& c) {
    c.Base<DTOBase>();
    FIELDS(c, newGameDay, progress, abTest, abGroup);
}
inline void Describe(ClassInfo<DTOQuillonLogin>& c) {
    c.Base<DTOBase>();
    FIELDS(c, status, facebook, action, error);
}
inline void Describe(ClassInfo<DTOQuest>& c) {
    c.Base<DTOBase>();
    FIELDS(c, questId, keysBalance, starsBalance, renovationId, location);
}
inline void Describe(ClassInfo<DTODialogShow>& c) {
    c.Base<DTOBase>();
    FIELDS(c, questId, blockId, skip, time);
}
inline void Describe(ClassInfo<DTOLevelUp>& c) {
    c.Base<DTOBase>();
    // The last one is starBalance, as in the struct, while the session above lists starsBalance.
    FIELDS(c, coins, energy, magnet, radar, maxCombo, stamp, clock, flashlight, unlimitedEnergyPack, energy1, energy2,
           energy3, pinkEnergy1, pinkEnergy2, pinkEnergy3, keysBalance, starBalance);
}
inline void Describe(ClassInfo<DTORenovationGet>& c) {
    c.Base<DTOBase>();
    FIELDS(c, renovationId, renovationLocation, pcEventId);
}
inline void Describe(ClassInfo<DTORenovationBuild>& c) {
    c.Base<DTOBase>();
    FIELDS(c, renovationId, renovationLocation, starsGet, coinsSpend, starTeam);
}
inline void Describe(ClassInfo<DTOReward>& c) {
    c.Base<DTOBase>();
    // The whole list is described for each reward, whatever its source, so fields that don't fit
    // the source are there with their defaults.
    FIELDS(c, keysBalance, starsBalance, source, pcEventId, coins, energy, magnet, radar, maxCombo, stamp, clock,
           flashlight, energy1, energy2, energy3, unlimitedEnergy, questId, HOName, dailyTaskId, dailyTaskDifficulty,
           dailyRewardDay, toyShopRowId, teamId, members, stageNumber, keys, stars, maxPayment, rewardType, amount);
}
inline void Describe(ClassInfo<DTOCoinsSpend>& c) {
    c.Base<DTOBase>();
    FIELDS(c, name, amount, coinsSpend, renovationId, renovationLocation, topTeam, topScore, topKeyKeeper, topStarScore,
           diceEvent, starTeam, bonusTime, previousLocation);
}
inline void Describe(ClassInfo<DTOBoostersSpend>& c) {
    c.Base<DTOBase>();
    // Both name and hoName are listed; the level's name is spelled hoName here and HOName in the
    // level records.
    FIELDS(c, name, hoName, difficulty, winStreak, chestId, keysHO, attempt, sequenceNumber, attemptHO, topTeam,
           topScore, topKeyKeeper, topStarScore, starTeam, diceEvent, bonusTime);
}
inline void Describe(ClassInfo<DTOPromoAvailable>& c) {
    c.Base<DTOBase>();
    FIELDS(c, name, coinsBalance, segmentId, packId, maxPayment);
}
inline void Describe(ClassInfo<DTOMaxPaymentChange>& c) {
    c.Base<DTOBase>();
    FIELDS(c, maxPaymanetBefore, maxPaymanet);
}
inline void Describe(ClassInfo<DTOAds>& c) {
    c.Base<DTOBase>();
    // Shared with DTOAdsSegmentation through its Base call, so a field added here shows in both.
    FIELDS(c, placement, adsProvider, userSegment, depositor, adsId);
}
inline void Describe(ClassInfo<DTOAdsSegmentation>& c) {
    // Names DTOAds and not DTOBase, which comes in through it: 5 common fields, 5 of the ads and
    // group make 11. Naming DTOBase as well would bring the common ones in a second time.
    c.Base<DTOAds>();
    FIELDS(c, group);
}
inline void Describe(ClassInfo<DTOOpenHO>& c) {
    c.Base<DTOBase>();
    FIELDS(c, HOName);
}
inline void Describe(ClassInfo<DTOStartHO>& c) {
    c.Base<DTOBase>();
    // Follows the order of the struct, which makes it easy to check that a new member was added in
    // both places.
    FIELDS(c, HOName, stars, attemptHO, levelVer, mode, keysHO, placement, unlimitedEnergyPack, topTeam, topScore,
           topKeyKeeper, topStarScore, diceEvent, starTeam, coinsBalance, keysBalance, starsBalance, hardMode, bet,
           maxBet, energy, flashlightBalance, magnetBalance, radarBalance, clockBalance, maxPayment, abTest, abGroup);
}
inline void Describe(ClassInfo<DTOCompleteHO>& c) {
    c.Base<DTOBase>();
    // All the members of the struct but notFoundGoals, the list of strings. Code that needs those
    // has to read them from the record itself.
    FIELDS(c, HOSceneId, HOName, result, stars, difficulty, winStreak, chestId, attemptHO, successHO, mode, timeLeft,
           pointsCollect, attempt, keysHO, keys, closeness, flashlight, magnet, radar, clock, clockPrefail,
           coinsCollect, coinsBalance, keysCollect, starsCollect, keysBalance, energyCollect, coinsSpent, energySpent,
           placement, missTap, unlimitedEnergyPack, stampUsed, maxComboUsed, topTeam, topScore, topKeyKeeper,
           topStarScore, starTeam, diceEvent, lineEvent, bonusTime, royalRush, buddyEvent, topTeamItems, topScoreItems,
           bonusTimeItems, coinMode, hardMode, range, bet, itemsNotFound, goldValue, abTest, abGroup, levelVer,
           maxPayment);
}
inline void Describe(ClassInfo<DTOOutOfTimeWindowOpen>& c) {
    c.Base<DTOBase>();
    FIELDS(c, HOName, difficulty, winStreak, chestId, sequenceNumber, closeness, attempt, mode, hardMode, range, bet,
           keysHO);
}
inline void Describe(ClassInfo<DTOStar>& c) {
    c.Base<DTOBase>();
    FIELDS(c, HOName, stars, attempt, starTeam, questId, starsBalance);
}
inline void Describe(ClassInfo<DTOStartHOVX>& c) {
    c.Base<DTOBase>();
    // Lists HOName, mode and the test group itself, because the struct does not build on
    // DTOStartHO.
    FIELDS(c, level, HOName, mode, pcEventId, Try, coinsBalance, placement, pinkEnergy, pinkUnlimitedEnergy, abTest,
           abGroup);
}
inline void Describe(ClassInfo<DTOCompleteHOVX>& c) {
    // Takes in the ordinary end of a level, so the 57 fields listed there and the 5 common ones
    // come before these 7, 69 in all. notFoundGoals stays out here too.
    c.Base<DTOCompleteHO>();
    FIELDS(c, level, Try, pcEventId, eventTime, pinkUnlimitedEnergy, collectedItems, goldSpent);
}
inline void Describe(ClassInfo<DTOEventAvailable>& c) {
    c.Base<DTOBase>();
    FIELDS(c, name, pcEventId);
}
inline void Describe(ClassInfo<DTODailyTask>& c) {
    // Goes through DTOEventAvailable, which gives name and pcEventId: 5 common, 2 from there and 5
    // here make 12.
    c.Base<DTOEventAvailable>();
    // ABTest and ABGroup begin with capitals in this struct, unlike abTest and abGroup in the
    // others.
    FIELDS(c, dailyTaskId, dailyTaskDifficulty, dailyTaskProgress, ABTest, ABGroup);
}
inline void Describe(ClassInfo<DTOPiggyBankProgress>& c) {
    c.Base<DTOBase>();
    FIELDS(c, pcEventId, coins, chestId, coinsCollected, moneyBoxId, segmentId, timeLeft);
}
inline void Describe(ClassInfo<DTOToyGet>& c) {
    c.Base<DTOBase>();
    FIELDS(c, pcEventId, toysCount, rowComplete, rowId, toyId);
}
inline void Describe(ClassInfo<DTOTicketGet>& c) {
    c.Base<DTOBase>();
    FIELDS(c, pcEventId, ticketsCount, source);
}
inline void Describe(ClassInfo<DTOFireflyGet>& c) {
    c.Base<DTOBase>();
    FIELDS(c, pcEventId, fireflyCount, boardNumber, source);
}
inline void Describe(ClassInfo<DTODiceRoll>& c) {
    c.Base<DTOBase>();
    FIELDS(c, pcEventId, points, cellResult, cellNumber);
}
inline void Describe(ClassInfo<DTODiceRollCandy>& c) {
    // The roll's four fields and the five common ones come from here, so only boardNumber is left
    // to add.
    c.Base<DTODiceRoll>();
    FIELDS(c, boardNumber);
}
inline void Describe(ClassInfo<DTOVXWindowOpen>& c) {
    c.Base<DTOBase>();
    FIELDS(c, name, eventTime, pcEventId, abTest, abGroup);
}
inline void Describe(ClassInfo<DTORoyalRushWindowOpen>& c) {
    c.Base<DTOBase>();
    // leaderBoardPlace has a capital B here, while the top-score window has leaderboardPlace.
    FIELDS(c, name, leaderBoardPlace, pcEventId, crownsCount, eventFinished);
}
inline void Describe(ClassInfo<DTOVorudUruzadeWindowOpen>& c) {
    // The name, the event number and the other window fields come from DTOWindowOpen: 5 common, 6
    // of the window and 3 here make 14.
    c.Base<DTOWindowOpen>();
    FIELDS(c, eventTime, eventFinished, boardNumber);
}
inline void Describe(ClassInfo<DTOTopScoreWindowOpen>& c) {
    c.Base<DTOBase>();
    FIELDS(c, name, groupId, leagueId, leaderboardPlace, eventTime, pcEventId, itemsCount, eventFinished,
           playerItemsCount, teamId, members);
}
inline void Describe(ClassInfo<DTOTeamStarsWindowOpen>& c) {
    // Two steps to DTOBase: 5 common fields and 11 of the top-score window, then teamChest, 17 in
    // all.
    c.Base<DTOTopScoreWindowOpen>();
    FIELDS(c, teamChest);
}
inline void Describe(ClassInfo<DTOCreateTeam>& c) {
    c.Base<DTOBase>();
    FIELDS(c, teamName, type, teamId, neededGameDay);
}
inline void Describe(ClassInfo<DTOJoinTeam>& c) {
    c.Base<DTOBase>();
    FIELDS(c, acception, teamId, teamItems, members);
}
inline void Describe(ClassInfo<DTOLeaveTeam>& c) {
    c.Base<DTOBase>();
    // type is a string here, as it is in DTOCreateTeam.
    FIELDS(c, type, teamId, teamItems, members, exclude);
}
inline void Describe(ClassInfo<DTOEnergy>& c) {
    c.Base<DTOBase>();
    FIELDS(c, teamId, members);
}
// Has no Base call and lists bundleVersion and gameDay itself, so the other three common fields
// are not part of it.
inline void Describe(ClassInfo<ABChangeDTO>& c) { FIELDS(c, bundleVersion, gameDay, abTestId, abGroup); }
inline void Describe(ClassInfo<IAPParameters>& c) {
    c.Base<DTOBase>();
    // Only part of the purchase is described. coins, test, sourceParams, both balance bundles,
    // fbFriends, newDepositor and iapProduct are left out, so code that needs them has to read
    // them from the record.
    FIELDS(c, usdPrice, keysBalance, starsBalance, sequenceNumber, previousLocation, topScore, topTeam, topKeyKeeper,
           topStarScore);
    // Continues the list above. The two calls add nine fields each, and with the five common ones
    // a purchase has 23.
    FIELDS(c, starTeam, diceEvent, energy, unlimitedEnergyPack, coinsBalance, maxPayment, segmentId, packId,
           promoTrigger);
}
