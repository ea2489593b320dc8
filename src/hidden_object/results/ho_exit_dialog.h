#pragma once
#include "hidden_object/results/level_dialog.h"

class UILoseItemsHOController;
namespace engine {
class Slider;
class Text;
} // namespace engine

// Asks before a level is left, and shows what that would cost. The back key goes on with the level.
class HOExitDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<HOExitDialog>& c);
    void LeaveButtonClick();
    void ContinueButtonClick();
    Event<> OnContinueButtonClick;

    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override { ContinueButtonClick(); }

protected:
    virtual bool ShowLosses(); // by leaving; false when there are none

private:
    Ref<engine::Slider> itemsProgressBar;
    Ref<engine::Text> itemsProgressText;
    Ref<SceneObject> loseLabel;
    Ref<UILoseItemsHOController> uiLoseItemsHOController;
};
