/*
 * Drives two small effects: a drift that starts its next move whenever the last one ends, and a
 * text whose letters fall in, where PlayDrop runs a clock and ModifyMesh places each letter by it.
 */
#include "economy/tweens/small_tweens.h"

void TweenBouncer::Describe(ClassInfo<TweenBouncer>& c) {
    c.Base<Component>();
    FIELDS(c, minDuration, maxDuration, maxDelta, useSpeed, minSpeed, maxSpeed, moveChild);
}

void TweenBouncer::RestartTweener() {
    tween.Kill();
    SceneObject& target = moveChild ? Object().Child(0) : Object();
    const Vector2 to{Random::Range(-maxDelta, maxDelta), Random::Range(-maxDelta, maxDelta)};
    // With useSpeed the time follows from the distance: 10 units at speed 5 take 2 seconds. The
    // lower bound keeps a speed of 0 from dividing by zero.
    const float seconds =
        useSpeed ? (to - target.LocalPosition().XY()).Length() / std::max(Random::Range(minSpeed, maxSpeed), 0.001f)
                 : Random::Range(minDuration, maxDuration);
    tween = engine::Tween::MoveLocal(&target, to, seconds).Then(this, &TweenBouncer::RestartTweener);
}

void TextRandomDrop::Describe(ClassInfo<TextRandomDrop>& c) {
    c.Base<Component>();
    FIELDS(c, delayCurve, duration, offset, easeCurve);
    METHODS(c, PlayDrop);
}

void TextRandomDrop::PlayDrop() {
    float longest = duration;
    for (const engine::CurveKey& key : delayCurve.keys) longest = std::max(longest, key.value + duration);
    const auto show = [this](float seconds) {
        time = seconds;
        if (const Ref<engine::Graphic> text = Get<engine::Graphic>()) text->SetDirty();
    };
    tween.Kill();
    show(0);
    // Linear from 0 to its own length, so the number is the seconds since the start; the defaults
    // give 0.4 + 0.6 = 1.
    tween = engine::Tween::Number(0, longest, longest, show).Ease(engine::Ease::Linear).Target(this);
}

void TextRandomDrop::ModifyMesh(std::span<engine::Vertex> vertices) {
    const size_t letters = vertices.size() / 4;
    for (size_t i = 0; i < letters; ++i) {
        const float since = time - delayCurve.At(float(i) / float(letters));
        const float part = duration > 0 ? std::clamp(since / duration, 0.f, 1.f) : 1;
        for (engine::Vertex& corner : vertices.subspan(i * 4, 4)) {
            // At part 0 a letter is a full offset away and invisible; with the defaults, a part of
            // 0.5 puts it 15 higher in y, at half its opacity.
            corner.position += offset * (easeCurve.At(part) - 1);
            corner.color = (corner.color & 0xffffff) | uint32_t(float(corner.color >> 24) * part) << 24;
        }
    }
}
