#pragma once
#include "engine/scene/layout.h"
#include "ui/windows/special_event_dialogs.h"
#include "ui/windows/ui_base_window.h"

class LevelEventPart;
class UIRouletteReward;
namespace Products {
class Product;
}
class UITimerElement;
namespace engine {
class Animator;
class Image;
} // namespace engine

// Windows of events that do more than SpecialEventDialog, from which most derive.

// One that shows what an event has come to.
class UIEventWindow : public SpecialEventDialog {
public:
    const Ref<SpecialEventItem>& Item() const { return m_SpecialEvent; }
};

// One from which the player goes on to a level.
class UISpecialEventPopup : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<UISpecialEventPopup>& c);
    virtual void OnStartLevel() { Close(); }
};
class UILabradorEventPopUp : public UISpecialEventPopup {};

// For an event with levels of its own at the stall.
class UILevelsEventPopup : public UISpecialEventPopup {
public:
    static void Describe(ClassInfo<UILevelsEventPopup>& c);
    void UpdateElements() override;
    void LoadMatch3();
    void OnCheat(); // for testers: as if the player stood at the level that the window names

private:
    void InitEvent();
    engine::Wire OnMainLogicInit; // what the window does when the levels are chosen
    Ref<LevelEventPart> levelEventPart;
    int TestFiedlForREsetData = 0;
};

// Lies over the window before a level at the stall, and closes with it.
class OverLevelDialog : public BaseDialogEventDialog {
public:
    void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters) override;
    void Close() override;

private:
    bool isClosed = false;
};

// ---- The older kind, which lies in another window

class UISpecialEventWindow : public UIBaseWindow {
public:
    static void Describe(ClassInfo<UISpecialEventWindow>& c);
    using UIBaseWindow::CloseWindow;
    using UIBaseWindow::OpenWindow;
    virtual void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters);
    void CloseWindow() override;
    void OnPlayButtonClick();

protected:
    Ref<SpecialEventItem> specialEvent;

private:
    Ref<UITimerElement> timer;
};
class UILabradorEventBackground : public UISpecialEventWindow {};

// A box opens, and what was in it flies to its counters.
class UIRewardForNLevelsWindow : public UISpecialEventWindow {
public:
    static void Describe(ClassInfo<UIRewardForNLevelsWindow>& c);
    using UISpecialEventWindow::OpenWindow;
    void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters) override;
    void OnWindowStateChanged() override;
    virtual void InitReward();
    void PlayRewardAnimation(); // once; then it closes
    Ref<UIRouletteReward> Reward;

protected:
    void Show(const std::vector<Products::Product>& prize);

private:
    Ref<engine::Animator> animator;
    float animDelay = 0;
    bool rewardTaken = false;
};

// What a row of levels gives at some of them, with a picture of it, by the level after which it comes.
class UIRewardForNLevelsWindowExtended : public UIRewardForNLevelsWindow {
public:
    struct EntityFroPrize {
        static void Describe(ClassInfo<EntityFroPrize>& c) { FIELDS(c, CurrentImage, Level); }
        Ref<engine::Sprite> CurrentImage;
        int Level = 0;
    };
    static void Describe(ClassInfo<UIRewardForNLevelsWindowExtended>& c);
    void InitReward() override;

private:
    Ref<engine::Image> CurrentPrize;
    std::vector<EntityFroPrize> elementFroPrize;
};

// One of these boxes as a dialog.
class RewardForNLevelsDialog : public BaseDialogEventDialog {
public:
    void OnCreateDialog() override;
    void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters) override;
    void TryCloseWindowByEscapeButton() override { box->PlayRewardAnimation(); }

private:
    Ref<UIRewardForNLevelsWindow> box;
};
class RewardForNLevelsExtendedDialog : public RewardForNLevelsDialog {};
