/*
 * Shows and hides interface elements by sliding, and optionally fading, them, and starts tweens or
 * clips by name. Show and hide both go through Move, which replaces the running tween, records the
 * new state and ends in Completed, at once or when the tween is done. Completed reads that state
 * to decide whether to switch the element off and which listeners to call. Groups pass each call
 * on to their children.
 */
#include "ui/animation/element_animation.h"

using engine::Tween;

void UIElementBaseAnimation::Describe(ClassInfo<UIElementBaseAnimation>& c) {
    c.Base<Component>();
    c.Field("targetElement", &UIElementBaseAnimation::TargetElement);
}

void UIElementBaseAnimation::OnCreated() {
    if (!TargetElement) TargetElement = engine::RectTransform::Of(&Object());
}

// ---- Moves

void UITweenMoveAnimation::Describe(ClassInfo<UITweenMoveAnimation>& c) {
    c.Base<UIElementBaseAnimation>();
    FIELDS(c, duration, fromPosition, toPosition, useSnapping, isElementShown, dontDisableWhenHidden, fixedVerticalAxis,
           fixedHorizontalAxis, fixedShownPosition, fixedHiddenPosition);
}

void UITweenMoveAnimation::OnCreated() {
    // Has to come first, since it fills in TargetElement where none was set.
    UIElementBaseAnimation::OnCreated();
    const Vector2 here = TargetElement->AnchoredPosition();
    if (isElementShown && !fixedShownPosition)
        fromPosition = here;
    else if (!fixedHiddenPosition)
        toPosition = here;
}

void UITweenMoveAnimation::Move(bool show, UIAnimationMode mode) {
    lastTween.Kill();
    // The element is hidden already.
    if (!show && !isElementShown && !TargetElement->Object().IsActiveSelf()) return Completed();
    TargetElement->Object().SetActive(true);
    // Set before Place and Completed, which both read it.
    isElementShown = show;
    if (mode == UIAnimationMode::Immediate) {
        Place();
        return Completed();
    }
    if (mode == UIAnimationMode::Force) TargetElement->SetAnchoredPosition(show ? toPosition : fromPosition);
    lastTween = Tween::MoveAnchored(TargetElement, show ? fromPosition : toPosition, duration);
    lastTween.Ease(show ? engine::Ease::OutCubic : engine::Ease::InCubic).Then(this, &UITweenMoveAnimation::Completed);
    // Holds the other axis where it is, so a layout may go on deciding it. If both are set, the
    // vertical one wins, here as in Place.
    if (fixedVerticalAxis)
        lastTween.Only(engine::Axis::X);
    else if (fixedHorizontalAxis)
        lastTween.Only(engine::Axis::Y);
    if (useSnapping) lastTween.WholeSteps();
}

void UITweenMoveAnimation::Place() {
    // With a fixed vertical axis, a shown place of (10, 20) and an element at y 55, the result is
    // (10, 55).
    Vector2 place = isElementShown ? fromPosition : toPosition;
    if (fixedVerticalAxis)
        place.y = TargetElement->AnchoredPosition().y;
    else if (fixedHorizontalAxis)
        place.x = TargetElement->AnchoredPosition().x;
    TargetElement->SetAnchoredPosition(place);
}

void UITweenMoveAnimation::OnTurned() {
    lastTween.Complete(); // the screen was turned on its way to a place that has moved since
    Place();
}

void UITweenMoveAnimation::Completed() {
    // Switched off before the listeners run, so one that shows the element again isn't undone.
    if (!isElementShown && !dontDisableWhenHidden) TargetElement->Object().SetActive(false);
    (isElementShown ? OnShowCompete : OnHideCompete).RaiseOnce();
}

// Drops the listeners without calling them and leaves isElementShown as the last Move set it.
void UITweenMoveAnimation::Clear() {
    lastTween.Kill();
    Tween::Kill(Ref<Watched>(&TargetElement->Object()));
    OnShowCompete.Clear();
    OnHideCompete.Clear();
}

void UITweenMoveAnimationWithAlpha::Describe(ClassInfo<UITweenMoveAnimationWithAlpha>& c) {
    c.Base<UITweenMoveAnimation>();
    FIELDS(c, canvasGroup, fadeDuration);
}

// Starts at the given alpha in Default mode too, though the slide then starts from where the
// element is. The slide's end switches a hidden element off, so fadeDuration should not outlast
// duration if the whole fade is to be seen.
void UITweenMoveAnimationWithAlpha::Fade(float from, float to, UIAnimationMode mode) {
    alphaTween.Kill();
    canvasGroup->SetAlpha(mode == UIAnimationMode::Immediate ? to : from);
    if (mode != UIAnimationMode::Immediate) alphaTween = Tween::Fade(canvasGroup, to, fadeDuration);
}

void UITweenMoveAnimationWithAlpha::ShowElement(UIAnimationMode mode) {
    Fade(0, 1, mode);
    UITweenMoveAnimation::ShowElement(mode);
}

void UITweenMoveAnimationWithAlpha::HideElement(UIAnimationMode mode) {
    Fade(1, 0, mode);
    UITweenMoveAnimation::HideElement(mode);
}

void UIElementGroupAnimation::Describe(ClassInfo<UIElementGroupAnimation>& c) {
    c.Base<UIElementBaseAnimation>();
    FIELDS(c, childs);
}

// True until the last child has finished; a group without children is not playing.
bool UIElementGroupAnimation::IsAnimationPlaying() {
    return std::any_of(childs.begin(), childs.end(), [](const auto& child) { return child->IsAnimationPlaying(); });
}

// ---- Tweens by their id

void UITweenElementAnimation::Describe(ClassInfo<UITweenElementAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, goTargets);
    METHODS(c, PlayAnimation);
}

void UITweenElementAnimation::PlayAnimation(std::string animName) {
    // Empty entries may stand in goTargets: RestartTweens passes over them, and IsAnimationPlaying
    // tests for them itself.
    for (const Ref<SceneObject>& target : goTargets) RestartTweens(target, animName);
}

bool UITweenElementAnimation::IsAnimationPlaying(std::string_view animName) const {
    return std::any_of(goTargets.begin(), goTargets.end(),
                       [&](const Ref<SceneObject>& target) { return target && Tween::IsPlaying(target, animName); });
}

void RestartTweens(const Ref<SceneObject>& object, const std::string& id) {
    if (!object) return;
    for (const Ref<engine::Tweens>& tweens : object->GetAll<engine::Tweens>()) tweens->Restart(id);
}

// ---- Clips

float AnimationExtensions::PlayAnimation(const Ref<engine::ClipPlayer>& animation, const std::string& name, bool queue,
                                         float speed) {
    if (!animation || !animation->Has(name)) return 0;
    if (queue) {
        animation->Queue(name);
    } else {
        animation->Play(name);
        // Applies to a clip played at once; a queued one leaves the speed as it is.
        animation->SetClipSpeed(speed);
    }
    // A clip of 2 seconds at speed -2 gives 1, as the sign is dropped. Speed 0 gives the plain
    // length instead of dividing by zero.
    return speed != 0 ? animation->Length(name) / std::abs(speed) : animation->Length(name);
}

std::string AnimationExtensions::GetPlayingAnimation(const Ref<engine::ClipPlayer>& animation) {
    // An empty name stands for no player as well as for one at rest.
    return animation && animation->IsPlaying() ? animation->Current() : std::string();
}
