#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

namespace engine {
class Animator;
}

// A little figure on a progress map in a window. It walks from step to step, and fidgets while it stands.
class ShtickControl : public Component {
public:
    static void Describe(ClassInfo<ShtickControl>& c);

    void MoveShtickImmediately(Vector2 pos);
    void MoveShtick(Vector2 pos, float duration);
    void PlayShtickAI();
    void StopShtickAI() { StopRoutines(); }
    void PlayBoolAnimation(const std::string& name, bool isPlay);
    float PlayTriggerAnimation(const std::string& name); // tells how long it takes
    engine::RectTransform& GetRectTr() const;

    void OnEnabled() override { PlayShtickAI(); }

private:
    static constexpr const char* FORWARD = "forward";
    Routine Fidget();
    engine::Tween Face(float side);

    Ref<engine::Animator> animator;
    std::vector<std::string> animsToPlay, boolAnimsToPlay; // triggers, and poses
    float rotDuration = 0.5f;
    engine::Tween walk;
};
