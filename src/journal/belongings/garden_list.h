/*
 * The window of the player's beds: the dialog holds a pooled row of plants that scrolls sideways
 * and the popup for a harvest. The pool tells its elements apart by the id of the plant, and each
 * element points back to its container, which remembers the one tapped last. The popup belongs to
 * the dialog, and the garden's controller reaches it from there.
 */
#pragma once
#include "economy/views/reward_views.h"
#include "journal/belongings/plantation.h"
#include "ui/windows/base_dialog.h"
#include "ui/windows/ui_base_window.h"

class UIGardenContainer;
namespace engine {
class Button;
class ScrollRect;
} // namespace engine

// One plant of the player's beds, with the button that it wants to have pressed.
class UIPlantElement : public UILockedObject {
public:
    static void Describe(ClassInfo<UIPlantElement>& c);
    void OnFrame() override;
    void UpdateImage() override;
    void OnIconSkinClick() override;
    Ref<UIGardenContainer> ParentContainer;

private:
    void OnWater();
    void OnHarvest();

    Ref<SceneObject> needPourIcon, getRewardIcon, betweenPourIcon;
    Ref<engine::Button> getRewardButton, pourPlantButton;
    Ref<engine::Image> timerLineImage;
};

class UIGardenContainer : public UIContainerWithPool<UIPlantElement, Shared<BaseLockedObject>> {
public:
    static void Describe(ClassInfo<UIGardenContainer>& c);
    // Two plants with one id would have the same key here.
    std::string GetKey(const Shared<BaseLockedObject>& one) const override { return one->id; }
    Ref<UIPlantElement> Add(const Shared<BaseLockedObject>& one) override;
    void RefreshUIPlantElementIcon(const Shared<BaseLockedObject>& plant);
    // Both directions share Move with a step of 0.3, and only the sign differs.
    void MoveSkinsLeft() { Move(-0.3f); }
    void MoveSkinsRight() { Move(0.3f); }
    Ref<UIPlantElement> selectedPlantElement; // tapped last

private:
    void Move(float by);
    Ref<engine::ScrollRect> skinsScrollRect;
};

// What was harvested.
class UIGardenRewardWindow : public UIPopupWindow {
public:
    static void Describe(ClassInfo<UIGardenRewardWindow>& c);
    void SetData(const Shared<BaseReward>& value);
    void OnContinueButtonClick();
    using UIPopupWindow::CloseWindow;
    // The using line above keeps the base's overloads of this name visible, which the override
    // would otherwise hide.
    void CloseWindow() override;

private:
    Ref<SceneObject> rewardRoot;
    Ref<UIRewardProduct> rewardView;
    Shared<BaseReward> reward;
};

// The player's beds in a row.
class MyGardenDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<MyGardenDialog>& c);
    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    // PlantationController::TakeReward takes the popup from here, and calls SetData before it
    // opens it.
    const Ref<UIGardenRewardWindow>& RewardWindow() const { return rewardWindow; }

private:
    Ref<UIGardenContainer> gardenContainer;
    Ref<UIGardenRewardWindow> rewardWindow;
};
