#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/levels/level_data.h"

namespace engine {
class Canvas;
}

// Loads and runs match-3 levels. So far there are none, and the main ones count as current.
class LevelLoadController : public MonoSingleton<LevelLoadController> {
public:
    static void Describe(ClassInfo<LevelLoadController>& c);
    void Init() override { Object().KeepAcrossScenes(); }

    Shared<Match3Level::FieldData> currFieldData;
    Match3Level::LevelBalance currLevelBalance;
    Ref<SceneObject> match3Scenelet; // all that is seen of a level
    static inline ::Match3Type Match3Type = ::Match3Type::Default;

    Match3LevelType GetMatch3LevelType() const { return {}; }
    std::string PromoType() const { return {}; }
    bool HasFieldData(int levelNum) const { return false; }
    int LoadedLevelNum() const { return 0; } // loaded last
    Ref<engine::Canvas> HUDCanvas() const { return {}; }
    // Builds the board of `currFieldData` anew, and starts its logic and the session.
    void LoadCurrLevel();
};
