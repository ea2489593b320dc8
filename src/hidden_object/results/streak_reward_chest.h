#pragma once
#include "engine/animation/clip_player.h"
#include "prelude.h"

// The chest that stands for one step of the win streak. All chests share their clips, which start at once.
class UIStreakRewardChest : public Component {
public:
    static void Describe(ClassInfo<UIStreakRewardChest>& c);
    // The chest of this streak, as large as `place` and the only thing in it.
    static Ref<UIStreakRewardChest> Spawn(int streak, const Ref<SceneObject>& place);

    void SetLoacalScaleByTargetRect(Vector2 size);
    void SetLocalScaleByScalar(float scale) { Object().SetLocalScale({scale, scale, scale}); }

    void PlayIdleAnim(float speed = 1) { Play("idle", speed); }
    void PlayIdleWithoutEffectAnim(float speed = 1) { Play("idleWithoutEffect", speed); }
    void PlayOpenAnim(float speed = 1) { Play("open", speed); }
    void PlayStaticOpenAnim(float speed = 1) { Play("staticOpen", speed); }
    void PlayStaticOpenInfoDialogAnim() { Play("staticOpenInfoDialog", 1); }
    void PlayCloseAnim(float speed = 1) { Play("close", speed); }
    void PlayDownAnim(float speed = 1) { Play("down", speed); }
    void PlayBeforeUpgradeAnim(float speed = 1) { Play("beforeUpgrade", speed); }
    void PlayAfterUpgradeAnim(float speed = 1) { Play("afterUpgrade", speed); }
    void QueueIdleAnim() { Player().Queue("idle"); }

    // In seconds as they pass; 0 when nothing plays.
    float GetCurrentAnimationLength() const;
    float GetCurrentAnimationTime() const;
    void SetCurrentAnimationSpeed(float speed);

    // When it has vanished and another may take its place.
    Event<> OnSwitchChest;
    void IdleAnimEventSwitchChest() { OnSwitchChest.Raise(); }

private:
    engine::ClipPlayer& Player() const { return *Get<engine::ClipPlayer>(); }
    void Play(std::string_view clip, float speed);
    float clipSpeed = 1;
};

void DestroyChildren(SceneObject& parent);
