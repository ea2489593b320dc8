/*
 * Builds the tween sequence that carries a collected thing to its target. FlyTo clears the former
 * flight, resets the look and works out the travel time; the subclass's Plan then fills the
 * sequence, using Punch and FadeOut as ready steps. The callback is added last, so it comes after
 * whatever Plan has appended.
 */
#include "match3/looks/fly_animation.h"

#include "engine/animation/animator.h"
#include "match3/board/utils.h"

namespace Match3Engine {

using engine::Axis;
using engine::Ease;
using engine::Tween;

void FlyAnimation::Describe(ClassInfo<FlyAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, FlySpeed, MinDuration, MaxDuration, StartScale, UpScale, EndScale, PunchScale, PunchDuration,
           HideDuration, FlyCurveX, FlyCurveY, renderer);
}

float FlyAnimation::FlyTo(Vector3 pos, const Action<>& endCallback) {
    // Comes before the reset, or the old flight's tweens would overwrite the scale set here.
    Tween::Kill(&Object());
    Object().SetLocalScale({StartScale, StartScale, StartScale});
    if (renderer) renderer->SetColor({});
    // Bottles and boats wait for a flight, so its length is the board's chance; its bow is only for the eye.
    const float seconds = (Object().Position() - pos).Length() / FlySpeed * Chance::Range(0.8f, 1.f);
    // Bound to the object, which is what Kill goes by when it ends a flight.
    const Tween flight = Tween::Sequence().Target(&Object());
    // With the default speed 8 and limits, 2 units take at most 0.25 seconds and are raised to
    // 0.5, while 12 take at least 1.2 and are cut to 1.
    Plan(flight, pos, std::clamp(seconds, MinDuration, MaxDuration));
    // Longer than the travel time, as it includes the waits, the push and the fading.
    return float(flight.Then(endCallback).Duration());
}

Tween FlyAnimation::Punch(Vector3 by) {
    // The target is fixed when the plan is built, from the position the object has then.
    return Tween::Sequence()
        .Append(Tween::Move(&Object(), Object().Position() + by, PunchDuration).Ease(Ease::OutCirc))
        .Join(Tween::Scale(&Object(), UpScale, PunchDuration).Ease(Ease::OutCirc));
}

void FlyAnimation::FadeOut(const Tween& flight) {
    if (renderer)
        flight.Append(Tween::Fade(renderer, 0, HideDuration).Ease(Ease::Linear));
    else
        flight.Wait(HideDuration);
}

void CollectItemFlyAnimation::Describe(ClassInfo<CollectItemFlyAnimation>& c) {
    c.Base<FlyAnimation>();
    FIELDS(c, PunchVector, PunchDeflection, startDelay, StartAnimationTrigger);
}

CollectItemFlyAnimation::CollectItemFlyAnimation() {
    StartScale = UpScale = 1;
    EndScale = 0.8f;
    // High enough that the speed decides: at 8 units a second the cap is first met at 480 units.
    MaxDuration = 60;
}

void CollectItemFlyAnimation::Plan(const Tween& flight, Vector3 pos, float seconds) {
    if (const auto animator = GetInChildren<engine::Animator>()) animator->SetTrigger(StartAnimationTrigger);
    // After the push, x and y move on curves of their own, which bends the way. Height arrives
    // first or together with x: for 2 seconds of travel it takes 1.7 to 2.
    flight.Wait(0.1f + startDelay)
        .Append(Punch(Utils::Rotate2DVec(PunchVector, Random::Range(-PunchDeflection, PunchDeflection))))
        .Append(Tween::Move(&Object(), pos, seconds).Only(Axis::X).Ease(FlyCurveX))
        .Join(Tween::Move(&Object(), pos, seconds * Random::Range(0.85f, 1.f)).Only(Axis::Y).Ease(FlyCurveY))
        .Join(Tween::Scale(&Object(), EndScale, seconds).Ease(Ease::Linear));
    if (renderer) { // each along a bow of its own, so that three of a kind don't fly as a clump
        const Ref<SceneObject> look = &renderer->Object();
        // A flight that was cut short may have left the picture off its middle.
        look->SetLocalPosition({});
        // Half the time out and half back, so the picture is centred again on arrival.
        flight.Join(Tween::MoveLocal(look, {0, Random::Range(0.3f, 1.3f)}, seconds / 2)
                        .Ease(Ease::OutSine)
                        .Loops(2, engine::Loop::BackAndForth));
    }
    FadeOut(flight);
}

void CollectCoinFlyAnimation::Plan(const Tween& flight, Vector3 pos, float seconds) {
    // Turns the push by whole degrees in any direction. No fade follows, so the coin is still
    // visible when the callback comes.
    flight.Append(Punch(Utils::Rotate2DVec({0, -PunchScale}, float(Random::Range(0, 360)))))
        .Append(Tween::Move(&Object(), pos, seconds).Ease(Ease::Linear))
        .Join(Tween::Scale(&Object(), EndScale, seconds).Ease(Ease::Linear));
}

void CollectEnergyFlyAnimation::Plan(const Tween& flight, Vector3 pos, float seconds) {
    // Within 20 degrees of straight right, PunchScale units away.
    const Vector3 aside = Object().Position() + Utils::Rotate2DVec({PunchScale, 0}, float(Random::Range(-20, 20)));
    // One path through both points, so it doesn't halt at the first. Growing ends at 0.1 +
    // PunchDuration, where shrinking is inserted; that lasts `seconds` and so ends together with
    // the path.
    flight.Wait(0.1f)
        .Append(Tween::Path(&Object(), {aside, pos}, seconds + PunchDuration).Ease(FlyCurveX))
        .Join(Tween::Scale(&Object(), UpScale, PunchDuration).Ease(Ease::OutCirc))
        .Insert(0.1f + PunchDuration, Tween::Scale(&Object(), EndScale, seconds).Ease(Ease::Linear));
    FadeOut(flight);
    flight.Call(this, &CollectEnergyFlyAnimation::HideSprite);
}

} // namespace Match3Engine
