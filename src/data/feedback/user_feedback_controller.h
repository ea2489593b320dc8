#pragma once
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"

// At which match-3 levels the player is asked: from one that is drawn for each player, in steps as wide as the range.
class UsersFeedbackSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<UsersFeedbackSettings>& c);
    // One that lies in the range stays.
    int GetRandomSeed(int seed) const;
    bool ShouldDisplay(int level, int seed) const;

    int minLevelSeed = 0, maxLevelSeed = 0, minDelayInSeconds = 0;
};

// Asks now and then how the player liked a level.
class UserFeedbackController : public BaseGameUnit {
public:
    // Whether it queued the window.
    bool TryDisplayLevelFeedbackWindow();
};
