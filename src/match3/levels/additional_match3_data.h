#pragma once
#include "match3/levels/match3_type.h"
#include "prelude.h"

// How far the player is in one set of match-3 levels. Written by its members' names, in settings and saves.
struct AdditionalMatch3Data {
    Match3Type type = Match3Type::Default;
    std::string promoType; // names the set
    int level = 0;         // to play next

    static void Describe(ClassInfo<AdditionalMatch3Data>& c) {
        c.Field("type", &AdditionalMatch3Data::type);
        c.Field("promoType", &AdditionalMatch3Data::promoType);
        c.Field("level", &AdditionalMatch3Data::level);
    }
};
