#pragma once
#include "economy/booster_type.h"
#include "engine/animation/tween.h"
#include "prelude.h"

namespace engine {
class Button;
}
class UITweenMoveAnimation;

// The look of a button that counts a booster.
class UIBoosterButton : public Component {
public:
    static void Describe(ClassInfo<UIBoosterButton>& c);
    // `active`: it is in use, and glows.
    void SetState(int count, bool active);

    Ref<SceneObject> plusIcon, counterIcon;

private:
    Ref<engine::Image> highlight;
    engine::Tween highlightSq;
};

// A booster beside the board. Only a tutorial makes it do something.
class BoosterButton : public Component {
public:
    static void Describe(ClassInfo<BoosterButton>& c);
    void OnCreated() override;

    Ref<engine::Button> Button() const;
    Ref<UITweenMoveAnimation> Tween() const;
    void EnableObject(bool status, BoosterType boosterType);
    void OnButtonClickAction();

private:
    Ref<UIBoosterButton> uiButton;
    Ref<SceneObject> locked, unlocked;
    bool isLocked = false;
};
class HammerBoosterButton : public BoosterButton {};
class SwapBoosterButton : public BoosterButton {};

// Puts the boosters away, and brings them back.
class BoostersButton : public Component {
public:
    static void Describe(ClassInfo<BoostersButton>& c);
    void OnButtonClickAction();
    void OnButtonClickCancel();
};
