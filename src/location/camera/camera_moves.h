#pragma once
#include "engine/animation/curve.h"
#include "prelude.h"

#include <optional>

class CameraController;

// How the location's camera travels to its target, comes to a size, and where it may go. The controller holds one of
// each and exchanges them with every command.
class ICameraMovement {
public:
    virtual ~ICameraMovement() = default;
    // Where it is next.
    virtual Vector2 Move(Vector2 current, Vector2 target) = 0;
    virtual bool IsMoving(const CameraController& camera) const;
    // Another target, where it wants one.
    virtual std::optional<Vector2> ShouldUpdateTargetPosition(const CameraController& camera) const { return {}; }
};
class ICameraZoom {
public:
    virtual ~ICameraZoom() = default;
    virtual float Zoom(float current, float target) = 0;
};
class ICameraConstraints {
public:
    virtual ~ICameraConstraints() = default;
    virtual void Init(CameraController& camera) = 0;
    virtual void Update() = 0; // the camera has another size
    virtual Vector2 ClampTargetPosition(Vector2 position) const = 0;
};

// Softly: a share of the way that is left, in each second so many times.
class LerpCameraMovement : public ICameraMovement {
public:
    explicit LerpCameraMovement(float rate) : rate(rate) {}
    Vector2 Move(Vector2 current, Vector2 target) override;
    float rate;
};
class LerpCameraZoom : public ICameraZoom {
public:
    explicit LerpCameraZoom(float rate) : rate(rate) {}
    float Zoom(float current, float target) override;
    float rate;
};

// At once.
class ImmediateCameraMovement : public ICameraMovement {
public:
    Vector2 Move(Vector2 current, Vector2 target) override { return target; }
};
class ImmediateCameraZoom : public ICameraZoom {
public:
    float Zoom(float current, float target) override { return target; }
};

// Along a curve that begins now. `duration` stretches it: 2 takes twice as long.
class CurveRun {
public:
    CurveRun(const engine::Curve& curve, float duration)
        : curve(&curve), start(Clock::Now()), scale(1 / std::max(duration, 1e-3f)) {}
    float Time() const { return float(Clock::Now() - start) * scale; }
    float Value() const { return std::clamp(curve->At(Time()), 0.f, 1.f); }

private:
    const engine::Curve* curve; // the camera's
    double start;
    float scale;
};
class AnimCurveCameraMovement : public ICameraMovement {
public:
    AnimCurveCameraMovement(Vector2 start, const engine::Curve& curve, float duration)
        : start(start), run(curve, duration) {}
    Vector2 Move(Vector2 current, Vector2 target) override { return engine::Lerp(start, target, run.Value()); }
    bool IsCurveEnded() const { return run.Time() > 1; }

private:
    Vector2 start;
    CurveRun run;
};
// To something that moves: a curve leads there, and then it stays close.
class AnimCurveCameraMovementWithFallback : public AnimCurveCameraMovement {
public:
    AnimCurveCameraMovementWithFallback(Vector2 start, const engine::Curve& curve, float duration, float rate)
        : AnimCurveCameraMovement(start, curve, duration), fallback(rate) {}
    Vector2 Move(Vector2 current, Vector2 target) override {
        return IsCurveEnded() ? fallback.Move(current, target) : AnimCurveCameraMovement::Move(current, target);
    }

private:
    LerpCameraMovement fallback;
};
// While the size changes too, the allowed area does, so it aims at its end anew.
class QuestCameraMovement : public AnimCurveCameraMovement {
public:
    QuestCameraMovement(Vector2 start, Vector2 end, const engine::Curve& curve, float duration)
        : AnimCurveCameraMovement(start, curve, duration), end(end) {}
    bool IsMoving(const CameraController& camera) const override;
    std::optional<Vector2> ShouldUpdateTargetPosition(const CameraController& camera) const override;

private:
    Vector2 end;
};
class AnimCurveCameraZoom : public ICameraZoom {
public:
    AnimCurveCameraZoom(float start, const engine::Curve& curve, float duration) : start(start), run(curve, duration) {}
    float Zoom(float current, float target) override { return engine::Lerp(start, target, run.Value()); }

private:
    float start;
    CurveRun run;
};

// Keeps the view inside the polygon that the location's settings give for now. Each corner has an offset in half views:
// one of 1 that points inwards keeps the whole view inside.
class PolygonCameraConstraints : public ICameraConstraints {
public:
    void Init(CameraController& camera) override;
    void Update() override;
    // While the player drags, a little beyond is allowed.
    Vector2 ClampTargetPosition(Vector2 position) const override;
    Vector2 Clamp(Vector2 position, float beyond) const;
    float Aspect() const { return aspect; } // of the view that it reckons with
    // Beyond that a flat or a narrow window would see past the drawn garden.
    float LargestSize() const;
    // So much more is seen below the polygon.
    void SetBelow(float distance);
    float Below() const { return below; }
    // Where the middle of the view may be, at the current size.
    const std::vector<Vector2>& CurrentCameraVisiblePoly() const { return allowed; }

private:
    const CameraController* camera = nullptr;
    float aspect = 1, below = 0;
    std::vector<Vector2> polygon, offsets, allowed;
};

// The whole view stays inside a rectangle.
class RectCameraConstraints : public ICameraConstraints {
public:
    explicit RectCameraConstraints(Rect visible) : visibleRect(visible) {}
    void Init(CameraController& camera) override;
    void Update() override;
    Vector2 ClampTargetPosition(Vector2 position) const override;

private:
    const CameraController* camera = nullptr;
    Rect visibleRect, limits; // of the view, and of its middle
};
