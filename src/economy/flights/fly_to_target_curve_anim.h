#pragma once
#include "engine/animation/curve.h"
#include "engine/scene/layout.h"
#include "prelude.h"

// Flies its own object to a target that may move, shaped by three curves over the time of the flight: how far along the
// straight line, how far beside it, and how large. A flight over no distance or no time ends at once.
class FlyToTargetCurveAnim : public Component {
public:
    enum class FlyActivate { WhenEnabled, OnCall };
    static void Describe(ClassInfo<FlyToTargetCurveAnim>& c);
    void StartItemFly(); // for OnCall; one that is under way begins anew
    Vector3 EndPosition() const { return flyTarget->Position() + offset; }
    Vector3 GetPosition(float delta) const;

    Ref<SceneObject> flyTarget;
    float flyingTime = 2;
    Vector3 offset;
    bool recalculateTransformations = false; // each flight begins where it stands, not where it was made
    bool selfDeactivate = false;
    FlyActivate activationCase = FlyActivate::WhenEnabled;
    engine::Curve positionCurve{{{0, 0}, {1, 1}}}, scaleCurve{{{0, 1}, {1, 1}}};
    bool useShift = false;
    engine::Curve shiftCurve{{{0, 0}, {0.3f, 1}, {0.7f, -1}, {1, 0}}}; // to the left of its way
    bool useDistanceMult = true; // the distance divided by `shiftMult`, else that many units
    float shiftMult = 5;

    Event<Vector3, Vector3> OnUpdate; // before and after each step
    Event<> OnComplete;

    void OnCreated() override;
    void OnEnabled() override;

private:
    void CalculateTransformations();
    void RememberStart();
    Routine TransformObject();

    engine::Wire whenCreated, whenEnabled, onFlyRun, onComplete;
    Vector3 startPosition, startScale{1, 1, 1}, shift;
    RoutineHandle flyRoutine;
};
void Describe(EnumNames<FlyToTargetCurveAnim::FlyActivate>& names);
