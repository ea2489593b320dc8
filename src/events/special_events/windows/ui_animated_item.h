#pragma once
#include "engine/animation/clip_player.h"
#include "prelude.h"

// Something in an event's window that moves by the clips beside it: a name that it hasn't is no movement and takes no
// time.
class UIAnimatedItem : public Component {
public:
    static void Describe(ClassInfo<UIAnimatedItem>& c) {
        c.Base<Component>();
        FIELDS(c, delayBeforeAnimStart);
    }
    void PlayAnimation(std::string_view name) const { Get<engine::ClipPlayer>()->Play(name); }
    float GetAnimationLength(std::string_view name) const { return Get<engine::ClipPlayer>()->Length(name); }
    float DelayBeforeAnimStart() const { return delayBeforeAnimStart; }

private:
    float delayBeforeAnimStart = 0;
};
class UIAnimatedGift : public UIAnimatedItem {};

// The piggy bank after a level: coins fly in, and it collects them.
class UIPiggyBankAnimatedItem : public UIAnimatedItem {
public:
    static void Describe(ClassInfo<UIPiggyBankAnimatedItem>& c) {
        c.Base<UIAnimatedItem>();
        FIELDS(c, collectAninName, coisFlyPoint);
    }
    void PlayCollectAnimEndLevel() const { PlayAnimation(collectAninName); }
    float GetCollectAnimLength() const { return GetAnimationLength(collectAninName); }
    const Ref<SceneObject>& CoisFlyPoint() const { return coisFlyPoint; }

private:
    std::string collectAninName;
    Ref<SceneObject> coisFlyPoint;
};
