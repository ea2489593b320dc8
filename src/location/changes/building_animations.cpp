/*
 * Four answers to a tap on a building: a squash tween, a random clip, scriptable animations on its
 * own object, or a person sent to a point. The first three ignore a tap while their last play
 * still runs; the fourth asks the person's AI for a special action each time.
 */
#include "location/changes/building_animations.h"

#include "core/game/game_controller.h"
#include "data/collections/enumerable.h"
#include "engine/animation/clip_player.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"

using engine::Tween;

void DefaultBuildingTweenAnimation::Describe(ClassInfo<DefaultBuildingTweenAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, animRoot, animDuration, minScaleX, minScaleY);
}

void DefaultBuildingTweenAnimation::AnimateClick(const Ref<SceneObject>& touched) {
    // A tap in mid-squash would read a squashed scale as rest and leave the object deformed for
    // good.
    if (squash.IsPlaying()) return;
    const Ref<SceneObject> root = animRoot ? animRoot : touched && touched != &Object() ? touched->Parent() : &Object();
    const Vector3 rest = root->LocalScale();
    // With the default factors a scale of (2, 2, 1) goes to (2.12, 1.88, 1) and back, in 0.15 s
    // each way.
    squash = Tween::Sequence()
                 .Append(Tween::Scale(root, rest * Vector3(minScaleX, minScaleY, 1), animDuration))
                 .Append(Tween::Scale(root, rest, animDuration).Ease(engine::Ease::OutBack))
                 .Target(root.Get());
}

void BuildingAnimationClip::Describe(ClassInfo<BuildingAnimationClip>& c) {
    c.Base<Component>();
    c.Needs<engine::ClipPlayer>();
    FIELDS(c, clipsToPlay);
}

void BuildingAnimationClip::AnimateClick(const Ref<SceneObject>&) {
    const auto player = Get<engine::ClipPlayer>();
    if (!clipsToPlay.empty() && !player->IsPlaying()) player->Play(IEnumerableExtentions::PickRandom(clipsToPlay));
}

void TemplateBuildingAnimation::Describe(ClassInfo<TemplateBuildingAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, templateAnimations);
}

void TemplateBuildingAnimation::AnimateClick(const Ref<SceneObject>&) {
    if (Clock::Now() < endTime) return;
    // Taken at the first tap only, so later plays start from the same look.
    if (!currentGO.scenelet) currentGO = CachedScenelet::CreateCachedScenelet(&Object());
    for (const Ref<ScriptableAnimation>& animation : templateAnimations) {
        animation->AddAnimation(currentGO, {}, 1, 0);
        // The longest animation counts: with 0.4 and 0.9 s, taps are ignored for 0.9 s.
        endTime = std::max(endTime, Clock::Now() + animation->CalculateDuration());
    }
}

void BuildingAnimationGoTo::Describe(ClassInfo<BuildingAnimationGoTo>& c) {
    c.Base<Component>();
    FIELDS(c, objectName, pointName, directionToLook, targets);
}

void BuildingAnimationGoTo::AnimateClick(const Ref<SceneObject>&) {
    if (targets.empty()) return;
    const auto character = Game()->Characters()->GetCharacterByName(IEnumerableExtentions::PickRandom(targets));
    const auto ai = character ? character->CharacterAI() : nullptr;
    // The idle is started before the point is looked at, so it runs even without a pointName.
    if (!ai || !ai->RunRandomSpecialAction(objectName, true) || pointName.empty() || !ai->GetCurrentAction()) return;
    // Only the first action in the queue that accepts the redirect is changed.
    for (const auto& action : ai->GetCurrentAction()->actionQueue)
        if (action->Redirect(pointName, directionToLook)) return;
}
