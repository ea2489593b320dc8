/*
 * Carries the figures of one attempt from the game to CoreSDK::SendLevelAttemptEvent, which turns
 * them into event parameters.
 */
#pragma once
#include <cstdint>
#include <limits>
#include <string>

// One attempt at a level, as the maker's analytics want it. What isn't set isn't sent.
struct LevelAttemptInfo {
    // The lowest int, so that 0 and -1 remain real values.
    static constexpr int Unset = std::numeric_limits<int>::min();

    int bundleVersion = 0;
    std::string abGroup;
    bool isTutorial = false;
    int typeId = 0, levelId = 0;
    int goal1 = 0, goal2 = 0, goal3 = 0, goal4 = 0;
    int tilesRec1 = 0, tilesRec2 = 0, tilesRec3 = 0, tilesRec4 = 0;
    int stepsLim = 0;
    bool completed = false;
    int addSteps = 0;
    int boostsOnLvl = 0, boostsBeforeLvl = 0;
    int unusedSteps = 0;
    int goldValue = 0;
    int coinsSpent = 0;
    bool newDepositor = false;
    double gross = 0;
    int completedType = 0;
    int levelVer = Unset;
    int levelVerDate = 0; // Unix seconds
    int crown = Unset;
    int depositorClient = Unset;
    // All five are written out, since {Unset} alone would leave the other four at 0.
    int beforeLvlBooster[5] = {Unset, Unset, Unset, Unset, Unset};
    int onLvlBooster[5] = {Unset, Unset, Unset, Unset, Unset};
    int eventAvailable[5] = {Unset, Unset, Unset, Unset, Unset};

    // False for both 0 and Unset, whereas SetIsDepositorClient(false) stores 0, which counts as
    // set.
    bool IsDepositorClient() const { return depositorClient == 1; }
    void SetIsDepositorClient(bool value) { depositorClient = value; }
};
