#pragma once
#include "engine/ui/control.h"
#include "match3/managers/task_logic.h"
#include "match3/managers/type_manager.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class CanvasGroup;
class ParticleSystem;
} // namespace engine

// What one row of levels pays beside coins.
struct EntityForDraw {
    static void Describe(ClassInfo<EntityForDraw>& c) {
        FIELDS(c, Type, Element);
        c.Field("fly", &EntityForDraw::Component);
    }
    Match3Type Type = Match3Type::Default;
    Ref<SceneObject> Element;
    SpaunSettings Component;
};

// A won level. All is paid already; the counters show what they had before, until coins and key have flown there.
class CompleteLevelDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<CompleteLevelDialog>& c);
    // With the LevelFinishData, the level's number in the main row, and whether it was a hard one: then one may tell
    // somebody.
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    // At any moment: the counters then show the true balances at once.
    void ButtonContinueAction();
    void NextLevelAction(); // by way of the garden, where somebody may have something to say
    void OnShareButtonClick();
    void TryCloseWindowByEscapeButton() override { ButtonContinueAction(); }

    Ref<SceneObject> subscriptonItem; // shows what a subscription added

private:
    const EntityForDraw* Prize() const; // of the row that is played; null if it has none
    Routine Celebrate();
    void PlayFlyCoins();

    Ref<engine::Text> LevelNum, CoinsCount;
    Ref<SceneObject> CoinPoint, CoinPrefab, ShareButton, nextButton;
    Ref<engine::CanvasGroup> group4;
    std::vector<EntityForDraw> ComponentsFroFly;
    engine::ControlEvent<> OnCreateWindow; // for its layout, each time it opens
    Match3Engine::LevelFinishData levelData;
};
