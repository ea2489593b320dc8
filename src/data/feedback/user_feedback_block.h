#pragma once
#include "prelude.h"

struct UserFeedbackBlock {
    int levelSeed = 0;                 // the level from which prompts are counted; 0 until drawn
    int64_t lastLevelFeedbackTime = 0; // when the last prompt closed

    static void Describe(ClassInfo<UserFeedbackBlock>& c) {
        c.Field("levelSeed", &UserFeedbackBlock::levelSeed).Key("s");
        c.Field("lastLevelFeedbackTime", &UserFeedbackBlock::lastLevelFeedbackTime).Key("t");
    }
};
