#pragma once
#include "match3/levels/match3_type.h"
#include "prelude.h"

// Which match-3 levels are played now. So far always the main ones.
class LevelLoadController : public Watched {
public:
    struct Match3LevelType {
        Match3Type type = Match3Type::Default;
        std::string key;
    };
    Match3LevelType GetMatch3LevelType() const { return {}; }
    std::string PromoType() const { return {}; }
    int LoadedLevelNum() const { return 0; } // loaded last
};
