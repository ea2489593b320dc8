/*
 * Puts the chest for a win streak into a given place and plays its clips. Spawn clears the place
 * of earlier chests and scales the new one to it. Play remembers the speed it sets, so that length
 * and time can be told in seconds as they pass.
 */
#include "hidden_object/results/streak_reward_chest.h"

#include "engine/scene/layout.h"
#include "engine/ui/rect_transform.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"

// Has to destroy at once: the loop ends when the count reaches 0, and a delayed removal would keep
// it running.
void DestroyChildren(SceneObject& parent) {
    while (parent.ChildCount()) parent.Child(0).DestroyNow();
}

void UIStreakRewardChest::Describe(ClassInfo<UIStreakRewardChest>& c) {
    c.Base<Component>();
    METHODS(c, IdleAnimEventSwitchChest);
}

Ref<UIStreakRewardChest> UIStreakRewardChest::Spawn(int streak, const Ref<SceneObject>& place) {
    for (const Ref<UIStreakRewardChest>& old : place->GetAllInChildren<UIStreakRewardChest>(true))
        old->Object().Destroy();
    const auto chest =
        HOEnter().RewardController->GetChestObject(streak)->Make(place.Get())->GetOrAdd<UIStreakRewardChest>();
    chest->SetLoacalScaleByTargetRect(engine::RectTransform::Of(place.Get())->Size());
    return chest;
}

void UIStreakRewardChest::SetLoacalScaleByTargetRect(Vector2 size) {
    const Vector2 own = engine::RectTransform::Of(&Object())->Size();
    // Longer side goes to longer side: a chest of 200 by 100 in a place of 150 by 120 gets 150 /
    // 200 = 0.75.
    SetLocalScaleByScalar(std::max(size.x, size.y) / std::max(own.x, own.y));
}

void UIStreakRewardChest::Play(std::string_view clip, float speed) {
    // The clip starts first, because a speed is ignored while nothing plays.
    Player().Play(clip);
    SetCurrentAnimationSpeed(speed);
}

void UIStreakRewardChest::SetCurrentAnimationSpeed(float speed) {
    if (Player().IsPlaying()) Player().SetClipSpeed(clipSpeed = speed);
}

float UIStreakRewardChest::GetCurrentAnimationLength() const {
    // A clip of 2 seconds at speed 2 is over after 1.
    return Player().IsPlaying() ? Player().Length(Player().Current()) / clipSpeed : 0;
}

float UIStreakRewardChest::GetCurrentAnimationTime() const {
    return Player().IsPlaying() ? Player().Time() / clipSpeed : 0;
}
