#pragma once
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "prelude.h"

namespace Match3Engine {

// The way of something from the board to its counter: first pushed aside, then there. It stays where it arrived until
// its owner sends it home.
class FlyAnimation : public Component {
public:
    static void Describe(ClassInfo<FlyAnimation>& c);

    // Answers how long it takes. A flight that is under way ends where it is.
    float FlyTo(Vector3 pos, const Action<>& endCallback = {});

protected:
    // `seconds` is what the way itself takes.
    virtual void Plan(const engine::Tween& flight, Vector3 pos, float seconds) = 0;
    engine::Tween Punch(Vector3 by);
    void FadeOut(const engine::Tween& flight);

    float FlySpeed = 8, MinDuration = 0.5f, MaxDuration = 1;
    float StartScale = 0.2f, UpScale = 0.5f, EndScale = 0.9f;
    float PunchScale = 2, PunchDuration = 0.4f, HideDuration = 0.1f;
    engine::Curve FlyCurveX, FlyCurveY;
    Ref<engine::SpriteRenderer> renderer;
};

// A piece for a goal: it dips, and swings up to its crate.
class CollectItemFlyAnimation : public FlyAnimation {
public:
    static void Describe(ClassInfo<CollectItemFlyAnimation>& c);
    CollectItemFlyAnimation();

private:
    void Plan(const engine::Tween& flight, Vector3 pos, float seconds) override;
    Vector3 PunchVector{0, -1};
    float PunchDeflection = 20, startDelay = 0;
    std::string StartAnimationTrigger; // for an animator in it
};

// A coin jumps out to any side.
class CollectCoinFlyAnimation : public FlyAnimation {
    void Plan(const engine::Tween& flight, Vector3 pos, float seconds) override;
};

// A spark of energy draws a bow.
class CollectEnergyFlyAnimation : public FlyAnimation {
    void Plan(const engine::Tween& flight, Vector3 pos, float seconds) override;
    void HideSprite() { engine::ParticleEmitter::StopAll(Object()); }
};

} // namespace Match3Engine
