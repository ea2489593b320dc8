#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/draw/camera.h"

namespace engine {
class RectTransform;
} // namespace engine

namespace Match3Engine {

// Shows the board as large as its place allows, on a screen of any shape, and slides it in and out. What lies below
// the camera's object, or on a canvas of it, stays still while the board shakes.
class FieldCamera : public MonoSingleton<FieldCamera> {
public:
    static void Describe(ClassInfo<FieldCamera>& c);

    const Ref<engine::Camera>& GetCamera() const { return cam; }
    static Vector3 ScreenToWorldPoint(Vector3 point) { return Instance()->cam->ScreenToWorld(point).XY(); }
    static Vector3 WorldToScreenPoint(Vector3 point) { return Instance()->cam->WorldToScreen(point); }
    // Pixels for a unit, in hundreds.
    static float GetFieldScale();

    // The rectangle of the HUD into which the board has to fit, frame and all. Without one it has the screen's middle.
    Ref<engine::RectTransform> boardPlace;
    // Done in every frame anyway.
    void SetSize();
    // In units; it dies down by itself.
    void Shake(float strength) { shake = std::max(shake, std::min(strength, 0.2f)); }

    // Each ends the other, whose callback then doesn't come. Where the board already is, theirs comes at once.
    void ShowField(const Action<>& onComplete = {});
    void HideField(const Action<>& onComplete = {});
    void HideFieldNow();
    Routine ShowFieldRoutine(Action<> onComplete = {});
    Routine HideFieldRoutine(Action<> onComplete = {});
    bool IsFieldMoving() const { return !IsFieldShown && !IsFieldHided; }
    bool IsFieldShown = false, IsFieldHided = true;

    void Init() override;
    void OnLateFrame() override;

private:
    // As parts of the screen, from its bottom left.
    Rect Place() const;
    Vector3 HiddenPosition() const;
    void Slide(bool show, const Action<>& onComplete);
    Routine SlideRoutine(bool show);
    void Shine();

    float FitWidthScale = 0.85f, FitHeightScale = 1; // of the screen, without a place
    float FrameWidth = 0.2f;                         // units round the cells
    float MinFOV = 2, MaxFOV = 30;                   // half the height that is seen
    float ShineDelay = 15;

    Ref<engine::Camera> cam;
    RoutineHandle slide;
    bool showing = false;
    Event<> onSlid;
    Vector2 restingPlace;
    double lastShineTime = 0;
    float shake = 0;
};

// Keeps a picture below the camera as large as needed to cover its view.
class BackgroundScaler : public Component {
public:
    static void Describe(ClassInfo<BackgroundScaler>& c);
    void OnLateFrame() override;

private:
    Ref<engine::Camera> targetCamera;
};

} // namespace Match3Engine
