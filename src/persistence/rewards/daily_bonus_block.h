#pragma once
#include "prelude.h"

struct DailyBonusBlock {
    int daysCounter = 0;         // the day reached
    int lastRewardDay = 0;       // the day whose reward was taken last
    int64_t lastDateUpdated = 0; // when that calendar day began
    std::vector<int> coins;      // that each day gave; 0: something else

    static void Describe(ClassInfo<DailyBonusBlock>& c) {
        c.Field("DaysCounter", &DailyBonusBlock::daysCounter).Key("dc");
        c.Field("LastRewardDay", &DailyBonusBlock::lastRewardDay).Key("lrd");
        c.Field("LastDateUpdated", &DailyBonusBlock::lastDateUpdated).Key("ldu");
        c.Field("Coins", &DailyBonusBlock::coins).Key("c");
    }
};
