#pragma once
#include "engine/animation/clip_player.h"
#include "prelude.h"

// The gift of an event, which moves by the clips beside it.
class UIAnimatedItem : public Component {
public:
    void PlayAnimation(std::string_view name) const { Get<engine::ClipPlayer>()->Play(name); }
    float GetAnimationLength(std::string_view name) const { return Get<engine::ClipPlayer>()->Length(name); }
};
