#pragma once
#include "engine/animation/animator.h"
#include "engine/draw/sprite.h"
#include "prelude.h"

// Reads a clip only when an animator first comes into the state that plays it. The state names NAME_blank, which need
// not exist; from then on that is the clip NAME of the built-in resources.
//     <state name="Dance" clip="dance_blank" behaviours="LazyAnimationLoader"/>
class LazyAnimationLoader : public engine::StateBehaviour {
public:
    void OnStateEnter(engine::Animator& animator, const std::string& state) override;
};

// Faces that somebody makes seldom, by name.
class AdditionalEmotion : public engine::Asset {
public:
    static void Describe(ClassInfo<AdditionalEmotion>& c) {
        c.Base<Asset>();
        FIELDS(c, spriteArray);
    }
    Ref<engine::Sprite> GetSprite(const std::string& spriteName) const; // or none

private:
    std::vector<Ref<engine::Sprite>> spriteArray;
};
