#pragma once
#include "engine/animation/clip_player.h"
#include "engine/animation/tweens.h"
#include "engine/ui/canvas.h"
#include "engine/ui/upright.h"
#include "prelude.h"

// How the elements of a HUD or window are shown and hidden.
enum class UIAnimationMode {
    Default,   // from where the element is
    Force,     // from the opposite end
    Immediate, // without animating
};

// Shows and hides one element.
class UIElementBaseAnimation : public Component {
public:
    static void Describe(ClassInfo<UIElementBaseAnimation>& c);
    virtual void ShowElement(UIAnimationMode mode) = 0;
    virtual void HideElement(UIAnimationMode mode) = 0;
    virtual bool IsAnimationPlaying() = 0;
    // Forgets a movement, wherever the element is by now.
    virtual void Clear() {}

    Ref<engine::RectTransform> TargetElement; // none: the element beside it
    void OnCreated() override;
};

// Slides the element between two places, and switches it off at the hidden one.
class UITweenMoveAnimation : public UIElementBaseAnimation, public engine::IHearsTurns {
public:
    static void Describe(ClassInfo<UITweenMoveAnimation>& c);
    void ShowElement(UIAnimationMode mode) override { Move(true, mode); }
    void HideElement(UIAnimationMode mode) override { Move(false, mode); }
    bool IsAnimationPlaying() override { return lastTween.IsPlaying(); }
    void Clear() override;
    void OnCreated() override;
    void OnTurned() override;

    bool IsElementShown() const { return isElementShown; }
    Event<> OnShowCompete, OnHideCompete; // called once and forgotten

protected:
    float duration = 0.3f;
    Vector2 fromPosition, toPosition; // shown and hidden; the one where the element begins needn't be told
    bool useSnapping = false;
    bool isElementShown = true;
    bool dontDisableWhenHidden = false;
    bool fixedVerticalAxis = false, fixedHorizontalAxis = false; // moves only along the other one
    bool fixedShownPosition = false, fixedHiddenPosition = false;

private:
    void Move(bool show, UIAnimationMode mode);
    void Place();
    void Completed();
    engine::Tween lastTween;
};

// Fades it too.
class UITweenMoveAnimationWithAlpha : public UITweenMoveAnimation {
public:
    static void Describe(ClassInfo<UITweenMoveAnimationWithAlpha>& c);
    void ShowElement(UIAnimationMode mode) override;
    void HideElement(UIAnimationMode mode) override;

private:
    void Fade(float from, float to, UIAnimationMode mode);
    Ref<engine::CanvasGroup> canvasGroup;
    float fadeDuration = 0.3f;
    engine::Tween alphaTween;
};

// Several elements that come and go together.
class UIElementGroupAnimation : public UIElementBaseAnimation {
public:
    static void Describe(ClassInfo<UIElementGroupAnimation>& c);
    void ShowElement(UIAnimationMode mode) override {
        for (const auto& child : childs) child->ShowElement(mode);
    }
    void HideElement(UIAnimationMode mode) override {
        for (const auto& child : childs) child->HideElement(mode);
    }
    bool IsAnimationPlaying() override;
    void Clear() override {
        for (const auto& child : childs) child->Clear();
    }

private:
    std::vector<Ref<UIElementBaseAnimation>> childs;
};

// Plays tweens that are set up on several objects, by their id.
class UITweenElementAnimation : public Component {
public:
    static void Describe(ClassInfo<UITweenElementAnimation>& c);
    void PlayAnimation(std::string animName);
    bool IsAnimationPlaying(std::string_view animName) const;

    std::vector<Ref<SceneObject>> goTargets;
};

// Restarts every tween of that id on an object, with its delay.
void RestartTweens(const Ref<SceneObject>& object, const std::string& id);

namespace AnimationExtensions {
// Answers how long it will take; 0 if there is no such clip.
float PlayAnimation(const Ref<engine::ClipPlayer>& animation, const std::string& name, bool queue, float speed);
std::string GetPlayingAnimation(const Ref<engine::ClipPlayer>& animation);
} // namespace AnimationExtensions
