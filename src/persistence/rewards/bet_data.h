#pragma once
#include "prelude.h"

// The energy that the player bets on a hidden-object level.
struct BetData {
    int energyBetValue = 0; // which multiplier; -1 while none was chosen
    int fueShowed = 0;

    void FillStartValues() { energyBetValue = -1; }

    static void Describe(ClassInfo<BetData>& c) {
        c.Field("EnergyBetValue", &BetData::energyBetValue).Key("enb");
        c.Field("FUEShowed", &BetData::fueShowed).Key("fue");
    }
};
