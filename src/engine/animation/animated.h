#pragma once
#include "engine/scene/component.h"
#include "engine/scene/layout.h"

namespace engine {

// A component that the frame's animation phase moves while it is active.
class Animated : public Component {
public:
    static void Describe(ClassInfo<Animated>& c);

    float speed = 1;
    bool unscaled = false; // goes on while the game stands still

    virtual void Animate(float seconds) = 0;
    void OnEnabled() override;
    void OnDisabled() override;

    static void AnimateAll();
};

// An operation that an animation calls: "OnSetItem", "PlaySound(pop)". What waits for it would wait for ever if the
// animation were missing, so it is then called all the same.
struct AnimationCall {
    std::string of; // the clip, state or trigger that it belongs to
    float time = 0;
    Wire call;
    static void Describe(ClassInfo<AnimationCall>& c);
};

// Calls it in the next animation phase, also if the owner is inactive by then; never inside this call.
void CallSoon(const Component& owner, const Wire& call);
void CallWaiting();

} // namespace engine
