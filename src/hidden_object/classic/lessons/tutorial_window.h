#pragma once
#include "hidden_object/classic/lessons/tutorial_act.h"

class HalfFigure;
namespace engine {
class RectTransform;
class Text;
} // namespace engine

// The bubble with somebody who speaks.
class TutorialPopupView : public Component {
public:
    static void Describe(ClassInfo<TutorialPopupView>& c);
    void Show(const TutorialPopup& popup);
    void Hide();
    void SetCharacter(TutorialPopup::CharacterPosition position, int orderLayer);
    void ChangeSortingLayer(int orderLayer); // above the dark areas from 1 on

private:
    void PlaceBubble(const TutorialPopup& popup);
    Ref<engine::RectTransform> _characterImage, _popupRect;
    Ref<SceneObject> _popupButtonGO, _topTail, _bottomTail, _centerBottom, _rightBottom;
    Ref<SceneObject> tapCatcher; // while the time stands still, a tap goes on with the lesson and searches nothing
    Ref<engine::Text> _popupButtonText, _popupText;
};

// Shows the acts of lessons over a classic level.
class TutorialWindow : public Component {
public:
    static void Describe(ClassInfo<TutorialWindow>& c);
    void Show(const TutorialAct& act);
    void Hide();
    Event<> ON_HIDE;

    // ---- For what an act consists of
    void ShowArrow(const TutorialArrow& arrow);
    void ShowFX(const TutorialFX& fx);
    void ShowDarkArea(const TutorialDisabledArea& area);
    void ShowPopup(const TutorialPopup& popup) { _popup->Show(popup); }
    void SetOrder(TutorialSublingIndex::SublingIndex order);

private:
    void HideAll();
    Ref<engine::RectTransform> _arrow;
    Ref<SceneObject> _windowRoot, _spriteArrow, _particelFX, _darkAreaPanel; // the last three may be missing
    Ref<TutorialPopupView> _popup;
};

// The level's time stands still while one is there.
class TutorialStopTimeScript : public Component {
public:
    void OnStarted() override;
    void OnDisabled() override { pause.Release(); }

private:
    Hold pause;
};
class TaskPanelDisableAreaStopTimer : public TutorialStopTimeScript {};
