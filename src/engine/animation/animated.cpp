/*
 * Keeps the list of enabled animated components and moves them once a frame, and holds calls back
 * until the end of that phase. Both lists may change while they are being walked.
 */
#include "engine/animation/animated.h"

#include "engine/base/clock.h"

namespace engine {
namespace {

std::vector<Animated*> moving; // null where one left while they were walked
bool someLeft = false;

struct Waiting {
    Ref<const Component> owner;
    Wire call;
};
std::vector<Waiting> waiting;

} // namespace

void Animated::Describe(ClassInfo<Animated>& c) {
    c.Base<Component>();
    FIELDS(c, speed, unscaled);
}

void Animated::OnEnabled() { moving.push_back(this); }

void Animated::OnDisabled() {
    const auto at = std::find(moving.begin(), moving.end(), this);
    if (at == moving.end()) return;
    *at = nullptr;
    someLeft = true;
}

void Animated::AnimateAll() {
    const float scaled = Clock::Delta(), real = Clock::UnscaledDelta();
    // The end is fixed beforehand, so a component enabled during the walk first moves in the next
    // frame. Indexes stay valid when push_back moves the array.
    for (size_t i = 0, end = moving.size(); i < end; ++i) {
        Animated* one = moving[i];
        if (!one) continue;
        try {
            one->Animate((one->unscaled ? real : scaled) * one->speed);
        } catch (...) {
            LogCaught(one->LogName());
        }
    }
    if (std::exchange(someLeft, false)) std::erase(moving, nullptr);
}

void AnimationCall::Describe(ClassInfo<AnimationCall>& c) { FIELDS(c, of, time, call); }

void CallSoon(const Component& owner, const Wire& call) { waiting.push_back({&owner, call}); }

void CallWaiting() {
    if (waiting.empty()) return;
    // The list is emptied before the first call, so whatever a call queues waits for the next
    // phase.
    for (const Waiting& one : std::exchange(waiting, {}))
        if (one.owner) Guard(one.owner.Get(), [&] { one.call.Call(*one.owner); });
}

} // namespace engine
