#pragma once
#include "core/singletons/mono_singleton.h"
#include "economy/currency/currency_types.h"
#include "match3/levels/match3_type.h"

struct LevelReward {
    CrossCurrency type = CrossCurrency::Unknown;
};

// Loads and runs match-3 levels. So far there are none, and the main ones count as current.
class LevelLoadController : public MonoSingleton<LevelLoadController> {
public:
    static void Describe(ClassInfo<LevelLoadController>& c) { c.Base<Component>(); }
    void Init() override { Object().KeepAcrossScenes(); }

    struct LevelBalance {
        std::vector<LevelReward> levelRewards;
    };
    LevelBalance currLevelBalance;
    static inline ::Match3Type Match3Type = ::Match3Type::Default;

    Match3LevelType GetMatch3LevelType() const { return {}; }
    std::string PromoType() const { return {}; }
    bool HasFieldData(int levelNum) const { return false; }
    int LoadedLevelNum() const { return 0; } // loaded last
};
