/*
 * Plays a character's lasting poses and single gestures, through an Animator or, where there is
 * none, through Gait. A gesture raises isWaitEndAnimation; AnimationEnd lowers it and raises
 * isSetAnimationEnd. Without an Animator, OnFrame makes that call once actEnd has passed. The
 * lasting pose is kept by name in currentBoolParameter, and ShowPose picks from it what Gait
 * shows.
 */
#include "location/characters/character_animator_controller.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/draw/camera.h"
#include "location/characters/animation_objects.h"
#include "location/characters/gait.h"
#include "location/characters/movement_controller.h"
#include "location/location_sound.h"
#include "location/story_state.h"
#include "ui/windows/ui_main_controller.h"

void CharacterAnimatorController::Describe(ClassInfo<CharacterAnimatorController>& c) {
    c.Base<Component>();
    FIELDS(c, forward, backward, animationObjectsReseters);
    METHODS(c, AnimationEnd, PlaySoundFromAnim);
}

void CharacterAnimatorController::OnCreated() {
    animator = GetInChildren<engine::Animator>(true);
    gait = Get<Gait>();
    movementAgent = Get<MovementController>();
}

void CharacterAnimatorController::OnFrame() {
    if (!animator && isWaitEndAnimation && Clock::Now() >= actEnd) AnimationEnd();
    if (!animator || !movementAgent) return;
    const float speed = movementAgent->GetCurrentSpeed();
    // One of the two parameters carries the speed and the other is 0: going backward at 2 gives 0
    // for forward and 2 for backward.
    animator->SetFloat(forward, movementAgent->BackwardMovingOn ? 0 : speed);
    animator->SetFloat(backward, movementAgent->BackwardMovingOn ? speed : 0);
}

bool CharacterAnimatorController::ContainsParam(const std::string& paramName) const {
    if (animator) return animator->HasParameter(paramName);
    return gait && gait->Has(paramName);
}

void CharacterAnimatorController::PlayBoolAnimation(const std::string& animName, bool isPlay) {
    // Without an Animator, talking is kept apart from the pose, so that one who sits and talks
    // still sits: ShowPose prefers currentBoolParameter, then talk, then idle.
    if (!animator && animName.ends_with("Talking")) {
        talks = isPlay && ContainsParam("talk");
    } else if (ContainsParam(animName)) {
        if (animator) animator->SetBool(animName, isPlay);
        currentBoolParameter = isPlay ? animName : std::string();
    }
    ShowPose();
}

void CharacterAnimatorController::ShowPose() {
    if (gait && !animator)
        gait->SetPose(!currentBoolParameter.empty() ? currentBoolParameter : talks ? "talk" : "idle");
}

void CharacterAnimatorController::PlayTriggerAnimation(const std::string& animName, bool) {
    const bool isPicture = !animator && gait && !gait->Figure();
    // A gait without a figure accepts any name. Otherwise an unknown gesture counts as ended at
    // once, so whoever waits for its end is not held up.
    isWaitEndAnimation = isPicture || ContainsParam(animName);
    isSetAnimationEnd = !isWaitEndAnimation;
    if (isSetAnimationEnd) return;
    // Who sits stays seated, and only moves what the gesture moves.
    if (!animator && !isPicture && (currentBoolParameter == "sit" || currentBoolParameter == "squat")) {
        // Returns before the pose is cleared below, so the sitting outlasts the gesture.
        gait->Figure()->PlayOver(animName, false);
        actEnd = Clock::Now() + gait->Figure()->Duration(animName);
        return;
    }
    // Cleared before the gesture starts, so that Gait falls back to talk or idle and not to the
    // old pose.
    currentBoolParameter.clear();
    ShowPose();
    if (animator)
        animator->SetTrigger(animName);
    else
        actEnd = Clock::Now() + gait->Act(animName);
    const auto held = GetInChildren<AnimationObjectsActivator>();
    if (held && std::ranges::count(animationObjectsReseters, animName)) held->DeactivateAll();
}

void CharacterAnimatorController::AnimationEnd() {
    // The exchange lets only the first call after a gesture count; further ones change nothing.
    if (std::exchange(isWaitEndAnimation, false)) isSetAnimationEnd = true;
}

void CharacterAnimatorController::AnimatorActivate(bool enable) {
    if (animator) animator->SetEnabled(enable);
    AnimationEnd();
}

// A gesture is heard while it is seen, and not through a window that lies over the garden.
void CharacterAnimatorController::PlaySoundFromAnim(std::string clipName) {
    const auto camera = engine::Camera::Main();
    // Without a main camera the character counts as seen.
    const bool isSeen = !camera || camera->Sees(Object().Position(), 0);
    if (isSeen && (StoryState::IsCutSceneOpen() || !Windows()->HasOpenedWindows())) PlayLocationSound(clipName);
}
