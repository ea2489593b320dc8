#pragma once
#include "engine/animation/figure.h"
#include "events/special_events/windows/special_event_windows.h"

class StreakEventPart;

// Windows about a streak: each shows, by its place in a list, the pack of prizes that the player has reached.

class UIStreakPopup : public UIEventWindow {
public:
    static void Describe(ClassInfo<UIStreakPopup>& c);
    void OnInit(const Ref<SpecialEventItem>& event) override;
    void PlayAnimation();                                    // that of the pack
    float PlayAnimation(const std::string& name, bool loop); // answers how long it takes; a second if there is none

protected:
    Ref<StreakEventPart> streakEventPart;

private:
    Ref<engine::Figure> skeletonGraphic;
    std::vector<std::string> animations;
    bool loopAnimation = false;
};
class UIStreakMatch3Popup : public UIStreakPopup {};

// Has the upper edge of the screen for itself.
class UIStreakCongratulationsPopup : public UIStreakPopup {
public:
    void OnOpen(const Params& param) override;
};

class UIStreakPointPopup : public UIStreakPopup {
public:
    static void Describe(ClassInfo<UIStreakPointPopup>& c);
    void OnInit(const Ref<SpecialEventItem>& event) override;

private:
    std::vector<Ref<SceneObject>> packs;
};

// An effect plays on the pack.
class UIStreakMainPopUp : public UISpecialEventPopup {
public:
    static void Describe(ClassInfo<UIStreakMainPopUp>& c);
    void OnInit(const Ref<SpecialEventItem>& event) override;
    void Close() override;
    void ShowPack(int index);

private:
    std::vector<Ref<SceneObject>> packsTr;
    Ref<engine::Layout> particles;
    Ref<SceneObject> particleEffect;
};

class UIStreakProgressWindow : public UISpecialEventWindow {
public:
    static void Describe(ClassInfo<UIStreakProgressWindow>& c);
    using UISpecialEventWindow::OpenWindow;
    void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters) override;

private:
    std::vector<Ref<SceneObject>> skins;
};

// Maud's tower: a tier for each pack that has been reached, the others in chalk.
class StreakMainDialog : public UIStreakMainPopUp {
public:
    static void Describe(ClassInfo<StreakMainDialog>& c);
    void OnInit(const Ref<SpecialEventItem>& event) override;

private:
    std::vector<Ref<SceneObject>> lights; // behind the prizes; on at the last one that was reached
    std::vector<Ref<SceneObject>> tiers, plans;
};

// It introduces itself.
class StreakStartDialog : public BaseDialogEventDialog {};

// The row before the next level, if one has begun.
class StreakPartForTaskDialog : public OverLevelDialog {
public:
    static void Describe(ClassInfo<StreakPartForTaskDialog>& c);
    void OnOpen(const Params& param) override;
    void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams* parameters) override;

private:
    std::vector<Ref<SceneObject>> skins;
};
