/*
 * Moves windows in and out in two ways: by restarting tweens with fixed ids on a list of elements,
 * or by handing the whole move to one show-and-hide animation. The tween variant gathers its
 * elements once, turns a running move round by stopping the opposite tweens, and plays the
 * window's sounds. Both only start or finish a move; whoever started it has to ask
 * IsAnimationPlaying to learn when it is over.
 */
#include "ui/windows/window_animation.h"

#include "ui/animation/element_animation.h"

void UIBaseWindowAnimation::Describe(ClassInfo<UIBaseWindowAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, openClipType, closeClipType);
}

// Without an audio manager the window moves silently.
void UIBaseWindowAnimation::PlayAudio(AudioClipType type) {
    if (AudioManager::HasInstance()) AudioManager::Instance()->PlayDefaultUISound(type);
}

// ---- Tweens

void UITweenWindowAnimation::Describe(ClassInfo<UITweenWindowAnimation>& c) {
    c.Base<UIBaseWindowAnimation>();
    FIELDS(c, goTargets);
}

// A list set up in the layout is kept; only an empty one is filled by searching.
void UITweenWindowAnimation::OnCreated() {
    if (goTargets.empty()) UpdateAnimationComponent();
}

// Replaces the whole list, including targets that were set by hand. One of the two ids is enough
// for an element to be taken.
void UITweenWindowAnimation::UpdateAnimationComponent() {
    goTargets.clear();
    Object().Visit(true, [this](const SceneObject& object) {
        const auto tweens = object.Get<engine::Tweens>();
        if (tweens && (tweens->Has(OPEN_ANIMATION_NAME) || tweens->Has(CLOSE_ANIMATION_NAME)))
            goTargets.push_back(const_cast<SceneObject*>(&object));
        return false;
    });
}

// A window may be opened again on its way out, and closed on its way in.
static void Turn(const std::vector<Ref<SceneObject>>& targets, const char* from, const char* to) {
    // Stops the opposite tweens first, on all tween components of the target, or both directions
    // would pull at the same element.
    for (const Ref<SceneObject>& target : targets) {
        if (target)
            for (const Ref<engine::Tweens>& tweens : target->GetAll<engine::Tweens>()) tweens->Stop(from);
        RestartTweens(target, to);
    }
}

void UITweenWindowAnimation::PlayOpenAnimation() {
    Turn(goTargets, CLOSE_ANIMATION_NAME, OPEN_ANIMATION_NAME);
    PlayOpenAudio();
}

void UITweenWindowAnimation::PlayCloseAnimation() {
    Turn(goTargets, OPEN_ANIMATION_NAME, CLOSE_ANIMATION_NAME);
    PlayCloseAudio();
}

// One playing tween keeps the window in its animation; without targets the move counts as over at
// once.
bool UITweenWindowAnimation::IsAnimationPlaying() {
    for (const Ref<SceneObject>& target : goTargets)
        if (target)
            for (const Ref<engine::Tweens>& tweens : target->GetAll<engine::Tweens>())
                if (tweens->IsPlaying()) return true;
    return false;
}

// With an id, tweens are completed even if they aren't playing, so a window can jump to its end
// position without having moved. Without one, as StopAnimation calls it, only components that are
// playing are finished.
void UITweenWindowAnimation::Complete(const std::string& id) {
    for (const Ref<SceneObject>& target : goTargets)
        if (target)
            for (const Ref<engine::Tweens>& tweens : target->GetAll<engine::Tweens>())
                if (!id.empty() || tweens->IsPlaying()) tweens->Complete(id);
}

// ---- One move

void UIFUEWindowAnimation::Describe(ClassInfo<UIFUEWindowAnimation>& c) {
    c.Base<UIBaseWindowAnimation>();
    FIELDS(c, tween);
}

// tween must be set, as it is used unchecked here. This variant plays no sounds of its own, and
// StopAnimation does nothing for it, so a turn halfway is left to the tween.
void UIFUEWindowAnimation::PlayOpenAnimation() { tween->ShowElement(UIAnimationMode::Default); }
void UIFUEWindowAnimation::PlayCloseAnimation() { tween->HideElement(UIAnimationMode::Default); }
bool UIFUEWindowAnimation::IsAnimationPlaying() { return tween->IsAnimationPlaying(); }
void UIFUEWindowAnimation::HideImmediately() { tween->HideElement(UIAnimationMode::Immediate); }
void UIFUEWindowAnimation::ShowImmediately() { tween->ShowElement(UIAnimationMode::Immediate); }
