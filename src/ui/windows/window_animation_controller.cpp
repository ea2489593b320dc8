/*
 * Leads a window through its states: Closed, OpenAnimation, Open, CloseAnimation and hidden again.
 * The play methods set the passing state, start the animation and put the window into
 * animatingWindows; OnFrame watches that list and sets the final state when the animation has
 * ended. A window without an animation component skips the passing states.
 */
#include "ui/windows/window_animation_controller.h"

#include "ui/windows/ui_base_window.h"
#include "ui/windows/window_animation.h"

using State = UIBaseWindow::WindowState;

static Ref<UIBaseWindowAnimation> AnimationOf(const Ref<UIBaseWindow>& window) {
    return window->Get<UIBaseWindowAnimation>();
}

void UIWindowAnimationController::PlayOpenAnimation(const Ref<UIBaseWindow>& targetWindow) {
    SceneObject& object = targetWindow->Object();
    object.SetActive(true);
    object.SetActive(true); // again, as a window that was just made has hidden itself
    const Ref<UIBaseWindowAnimation> animation = AnimationOf(targetWindow);
    // Read only after the activation above, which may itself change the state of a new window.
    const State before = targetWindow->CurrentWindowState();
    if (!animation) return targetWindow->SwitchState(State::Open);
    if (before == State::Open || before == State::OpenAnimation) return;
    targetWindow->SwitchState(State::OpenAnimation);
    // A window on its way out is already in animatingWindows, so it isn't added a second time; its
    // closing move is ended before the opening one starts.
    if (before == State::CloseAnimation)
        animation->StopAnimation();
    else
        animatingWindows.push_back(targetWindow);
    animation->PlayOpenAnimation();
}

void UIWindowAnimationController::PlayCloseAnimation(const Ref<UIBaseWindow>& targetWindow) {
    const Ref<UIBaseWindowAnimation> animation = AnimationOf(targetWindow);
    const State before = targetWindow->CurrentWindowState();
    // Also hides a window that counts as closed already, so that its object doesn't stay visible.
    if (!animation || before == State::Closed) return targetWindow->HideWindowImmediately();
    if (before == State::CloseAnimation) return;
    targetWindow->SwitchState(State::CloseAnimation);
    // The mirror of opening: a window on its way in is already in the list.
    if (before == State::OpenAnimation)
        animation->StopAnimation();
    else
        animatingWindows.push_back(targetWindow);
    animation->PlayCloseAnimation();
}

void UIWindowAnimationController::HideImmediately(const Ref<UIBaseWindow>& targetWindow) {
    if (const auto animation = AnimationOf(targetWindow)) animation->HideImmediately();
}

void UIWindowAnimationController::ShowImmediately(const Ref<UIBaseWindow>& targetWindow) {
    if (const auto animation = AnimationOf(targetWindow)) animation->ShowImmediately();
}

// A window whose state was changed from elsewhere, or which has lost its animation, counts as
// finished. The animation is updated before it is asked, so the answer fits this frame.
bool UIWindowAnimationController::IsStillAnimating(const Ref<UIBaseWindow>& window) const {
    const State state = window->CurrentWindowState();
    if (state != State::OpenAnimation && state != State::CloseAnimation) return false;
    const Ref<UIBaseWindowAnimation> animation = AnimationOf(window);
    if (animation) animation->UpdateAnimation();
    return animation && animation->IsAnimationPlaying();
}

void UIWindowAnimationController::OnFrame() {
    // Works on a copy, because switching states may start other animations and so change the list.
    for (const Ref<UIBaseWindow>& window : std::vector(animatingWindows)) {
        if (window && IsStillAnimating(window)) continue;
        // Leaves the list before its state changes: a listener that starts the window moving again
        // can then add it anew without losing the entry here.
        RemoveWindowAnimation(window);
        if (!window) continue;
        if (window->CurrentWindowState() == State::OpenAnimation) window->SwitchState(State::Open);
        if (window->CurrentWindowState() == State::CloseAnimation) window->HideWindowImmediately();
    }
}
