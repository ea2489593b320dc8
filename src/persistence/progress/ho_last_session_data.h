#pragma once
#include "persistence/saved_list.h"

struct DTOCompleteHO;
struct DTOCompleteHOVX;
struct LevelAttemptInfo;

// What a level of the buddy event adds.
struct HOLastSessionDataBuddyEvent {
    int level = 0, tryNumber = 0, pcEventId = 0;
    int eventTime = 0;
    int pinkUnlimitedEnergy = 0;

    void UpdateData(const DTOCompleteHOVX& buddyCompletion);
    // With the rest taken from the save's snapshot.
    DTOCompleteHOVX GetHOLastSessionBudyEventData() const;

    static void Describe(ClassInfo<HOLastSessionDataBuddyEvent>& c) {
        c.Field("level", &HOLastSessionDataBuddyEvent::level).Key("l");
        c.Field("Try", &HOLastSessionDataBuddyEvent::tryNumber).Key("t");
        c.Field("pcEventId", &HOLastSessionDataBuddyEvent::pcEventId).Key("or");
        c.Field("eventTime", &HOLastSessionDataBuddyEvent::eventTime).Key("et");
        c.Field("pinkUnlimitedEnergy", &HOLastSessionDataBuddyEvent::pinkUnlimitedEnergy).Key("pue");
    }
};

// A snapshot of the hidden-object level that runs, taken each time the level is paused. When the app dies in the level,
// the next start counts a failure and reports what it finds here.
struct HOLastSessionData {
    bool isHOStarted = false; // a level runs
    int lastSessionTime = 0;
    int hoId = 0;
    SavedList<std::string> lastTask, taskBefore; // what the last two levels asked for, in whatever rooms

    SavedList<int> rooms; // each that was played, the latest last

    void Remember(int room, const std::vector<std::string>& task);

    // As if the level ended now. Version 0: no snapshot was ever taken.
    void UpdateData(const DTOCompleteHO& completion);
    DTOCompleteHO GetHOLastSessionData() const;
    int bundleVersion = 0, gameDay = 0, lastCompletedQuest = 0;
    int hoSceneId = 0;
    std::string hoName, mode, result;
    int timeLeft = 0;
    int attempt = 0, attemptHO = 0, successHO = 0, totalAttempts = 0, winStreak = 0, missTap = 0;
    int keysHO = 0, keys = 0, keysCollect = 0, keysBalance = 0, totalKeys = 0;
    int closeness = 0, difficulty = 0, range = 0, bet = 0, placement = 0, chestId = 0;
    int flashlight = 0, magnet = 0, radar = 0, clock = 0, clockPrefail = 0; // boosters used
    int coinsCollect = 0, coinsBalance = 0, coinsSpent = 0;
    int energySpent = 0, energyCollect = 0, unlimitedEnergyPack = 0;
    int topTeam = 0, topTeamItems = 0, topScore = 0, topScoreItems = 0, bonusTime = 0, bonusTimeItems = 0;
    int royalRush = 0, buddyEvent = 0, lineEvent = 0, coinMode = 0, hardMode = 0; // 1 for a level of that kind
    int itemsNotFound = 0;
    SavedList<std::string> notFoundGoals;
    double maxPayment = 0;
    std::string abTest, abTestGroup;

    // The same as one attempt.
    void UpdateLevelAttemptData(const LevelAttemptInfo& levelAttempt);
    LevelAttemptInfo GetLevelAttemptInfo() const;
    std::string abGroup;
    bool isTutorial = false;
    int levelId = 0, typeId = 0;
    int totalItemsCount = 0, collectedItemsCount = 0;
    int attemptLAI = 0, modeLAI = 0, failAttempt = 0;
    int stepsLim = 0, addSteps = 0, unusedSteps = 0;
    int goldValue = 0;
    bool newDepositor = false, isDepositor = false;
    double gross = 0;
    int levelVer = 0, levelDate = 0;
    int goal3 = 0, crown = 0;

    // Made at the first use.
    const Shared<HOLastSessionDataBuddyEvent>& BuddyEventData() {
        CreateIfMissing(buddyEventData);
        return buddyEventData;
    }
    Shared<HOLastSessionDataBuddyEvent> buddyEventData;

    static void Describe(ClassInfo<HOLastSessionData>& c);
};
