#pragma once
#include "ui/windows/ui_base_window.h"

namespace engine {
class Button;
class Image;
class Text;
} // namespace engine
class HalfFigure;
class UIBuyBoostersPanel;

// How did the player like a level? The first tap on a star decides, and the window goes when they are all lit.
class LevelFeedbackDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<LevelFeedbackDialog>& c);
    void OnOpen(const Params& param) override;
    void OnStarClick(int stars);
    void OnSubmitButtonClick();

private:
    Routine LightAndClose();

    std::vector<Ref<SceneObject>> rateStars;
    Ref<engine::Button> submitButton;
    float animDelay = 0.15f;
    int value = 0;
};

// A few words of the sheet "Match3". Opened with their key, and whether it offers the endless levels.
class GameInfoDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<GameInfoDialog>& c);
    void OnOpen(const Params& param) override;
    void PlaySpecialLevels();

private:
    Ref<engine::Text> textElement;
    Ref<SceneObject> match3B;
};

// The keys that a row of special levels has brought. Then it goes on at the stall.
class UIReceiveKeysPopup : public BaseDialog {
public:
    static void Describe(ClassInfo<UIReceiveKeysPopup>& c);
    void OnContinueButtonClick();
};

// ---- Of the older kind, which lie inside another window

// The heroine, glad or sorry. Her looks are those of a HalfFigure.
class UIMatch3OrvinaWindow : public UIBaseWindow {
public:
    static void Describe(ClassInfo<UIMatch3OrvinaWindow>& c);
    void ShowOrvina(bool happy, bool eventVisible);
    void ShowOrvina(const std::string& animation, const std::string& idleAnimation, bool eventVisible);
    void HideOrvina() { CloseWindow(); }
    // The one for a moment, then the other.
    void PlayAnimation(const std::string& animName, const std::string& idleAnimName);
    void Stop() { CurrentAnimationRoutine.Stop(); }

    bool Happy = false, EventVisible = false;
    Event<std::string> OnStartPlayingOrvina;

private:
    Routine Act(std::string animName, std::string idleAnimName);

    Ref<HalfFigure> figure;
    std::string happyAnimName, happyIdleAnimName, sadAnimName, sadIdleAnimName;
    Vector2 eventOffset; // makes room for an event's panel
    RoutineHandle CurrentAnimationRoutine;
};

// A button for each level, from 0 on.
class UISelectLevelWindow : public UIBaseWindow {
public:
    static void Describe(ClassInfo<UISelectLevelWindow>& c);
    void OpenWindow() override;
    void StartLevel(int levelNum);

private:
    int LevelsCount = 0;
    Ref<engine::Button> LevelButtonTemplate;
    Ref<SceneObject> ChildsContainer;
};

// One goal in the start window; a layout fills it.
class UIMatch3TaskElement : public Component {
public:
    static void Describe(ClassInfo<UIMatch3TaskElement>& c);
    Ref<engine::Image> TaskImage;
    Ref<engine::Text> TaskTitle, TaskCounter;
};

// What a window before a level is made of, for whoever opens it.
class UIPreLevelWindow : public UIBaseWindow {
public:
    void SetBoosterPanel(const Ref<UIBuyBoostersPanel>& value) { buyBoostersPanel = value; }
    void SetComplexityElement(const Ref<SceneObject>& value) { complexityStarElement = value; }
    void SetInfinityIcon(const Ref<SceneObject>& value) { infinityIcon = value; }

private:
    Ref<UIBuyBoostersPanel> buyBoostersPanel;
    Ref<SceneObject> complexityStarElement, infinityIcon;
};

// The number of the coming level, and a button that closes it.
class UIMatch3StartWindow : public UIBaseWindow {
public:
    static void Describe(ClassInfo<UIMatch3StartWindow>& c);
    void OpenWindow() override;
    void OnButtonPlayClick() { CloseWindow(); }
    void AddTaskElement() { Clone(*TaskElevent, TasksListContainer.Get()); }

private:
    Ref<SceneObject> TasksListContainer, TaskElevent;
    Ref<engine::Text> MatchLevelCountText;
};

// Lies below its siblings, so that what it holds covers none of them.
class Match3PopupsRootWindow : public UIBaseWindow {
public:
    void CreateWindow() override {
        UIBaseWindow::CreateWindow();
        Object().SetFirstSibling();
    }
};
