/*
 * Moves its object along three curves in a coroutine that takes one step a frame. Enabling or
 * StartItemFly, depending on activationCase, leads to CalculateTransformations, which puts the
 * object back at its remembered start and begins TransformObject anew. The target's place is read
 * at each step, so the flight follows it, while the sideways shift is fixed at departure.
 */
#include "economy/flights/fly_to_target_curve_anim.h"

void Describe(EnumNames<FlyToTargetCurveAnim::FlyActivate>& names) {
    using Case = FlyToTargetCurveAnim::FlyActivate;
    names.Add("WhenEnabled", Case::WhenEnabled).Add("OnCall", Case::OnCall);
}

void FlyToTargetCurveAnim::Describe(ClassInfo<FlyToTargetCurveAnim>& c) {
    c.Base<Component>();
    FIELDS(c, flyTarget, flyingTime, offset, recalculateTransformations, selfDeactivate, activationCase);
    FIELDS(c, positionCurve, scaleCurve, useShift, shiftCurve, useDistanceMult, shiftMult);
    FIELDS(c, whenCreated, whenEnabled, onFlyRun, onComplete);
    METHODS(c, StartItemFly);
}

void FlyToTargetCurveAnim::OnCreated() {
    whenCreated.Call(*this);
    RememberStart();
}

void FlyToTargetCurveAnim::OnEnabled() {
    whenEnabled.Call(*this);
    if (activationCase == FlyActivate::WhenEnabled) CalculateTransformations();
}

void FlyToTargetCurveAnim::StartItemFly() {
    if (activationCase == FlyActivate::OnCall) CalculateTransformations();
}

void FlyToTargetCurveAnim::RememberStart() {
    startPosition = Object().Position();
    startScale = Object().LocalScale();
}

void FlyToTargetCurveAnim::CalculateTransformations() {
    flyRoutine.Stop();
    onFlyRun.Call(*this);
    // onFlyRun comes first, so a listener may still place the object before its start is
    // remembered.
    if (recalculateTransformations) RememberStart();
    Object().SetPosition(startPosition);
    Object().SetLocalScale(startScale);
    flyRoutine = StartRoutine(TransformObject());
}

Vector3 FlyToTargetCurveAnim::GetPosition(float delta) const {
    const float along = std::clamp(positionCurve.At(delta), 0.f, 1.f);
    return engine::Lerp(startPosition, EndPosition(), along) + shift * shiftCurve.At(delta);
}

Routine FlyToTargetCurveAnim::TransformObject() {
    const Vector3 way = flyTarget ? EndPosition() - startPosition : Vector3();
    const float distance = way.Length();
    const bool flies = distance > 0 && flyingTime > 0;
    const float push = !useDistanceMult ? shiftMult : shiftMult != 0 ? distance / shiftMult : 0;
    // For a way of (300, 400) and a shiftMult of 5 used as divisor: distance 500, push 100, shift
    // (-80, 60).
    shift = useShift && flies ? Vector3(-way.y, way.x) * (push / distance) : Vector3();
    if (!flies) Object().SetPosition(startPosition + way);

    // A target that vanishes on the way ends the flight where it is; completion is still reported.
    for (float t = 0; flies && flyTarget && t < 1;) {
        const Vector3 before = Object().Position();
        t = std::min(t + Clock::Delta() / flyingTime, 1.f);
        Object().SetPosition(GetPosition(t));
        OnUpdate.Raise(before, Object().Position());
        // t weighs the curve as well: at t 0.5 a curve value of 0.5 gives 0.75 of the start scale.
        Object().SetLocalScale(engine::Lerp(startScale, startScale * scaleCurve.At(t), t));
        co_await NextFrame();
    }
    if (selfDeactivate) Object().SetActive(false);
    onComplete.Call(*this);
    OnComplete.Raise();
}
