#pragma once
#include "match3/levels/match3_type.h"

// The player's place in a further row of levels.
struct AdditionalMatch3Data {
    Match3Type type = Match3Type::Default;
    std::string promoType;
    int level = 0;

    static void Describe(ClassInfo<AdditionalMatch3Data>& c) { FIELDS(c, type, promoType, level); }
};
