#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// The match-3 levels that tournaments and the endless mode draw from.
class M3TournamentSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<M3TournamentSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, levels);
    }
    const std::vector<int>& GetAllLevels() const { return levels; }
    std::vector<int> levels;
};
