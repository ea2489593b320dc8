#pragma once
#include "core/singletons/mono_singleton.h"

struct ISpecialTweenTarget {
    virtual ~ISpecialTweenTarget() = default;
};

// Runs actions in every frame of a span of game time, and once more when that is over. Each is told how long its span
// has run, times its factor; it ends with its target.
class SpecialTweenManager : public MonoSingleton<SpecialTweenManager> {
public:
    using Step = Action<ISpecialTweenTarget&, float>;
    void AddTween(double startTime, float duration, float timeMul, Ref<ISpecialTweenTarget> target, Step action) {
        activeTweens.push_back({startTime, startTime + duration * timeMul, timeMul, target, std::move(action)});
    }
    void OnFrame() override;

private:
    struct SpecialTween {
        double startTime, endTime;
        float timeMul;
        Ref<ISpecialTweenTarget> target;
        Step action;
        bool killOnNextFrame = false;
    };
    std::vector<SpecialTween> activeTweens;
};
