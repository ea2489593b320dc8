#pragma once
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "location/camera/camera_moves.h"

// The camera of a location. The player drags it (the ground stays under the finger, and glides on when flicked), zooms
// it with two fingers or the wheel, round the point between them, and never sees past the drawn place. The game sends
// it to places and sizes; of two who want something, those below MinCommandPriority aren't heard.
class CameraController : public Component {
public:
    enum class CommandPriority { Default, FUE, Drag, High };
    static void Describe(ClassInfo<CameraController>& c);

    // ---- Set in the scene. Rates are shares of the way left, times a second; sizes are half the view's height.
    float defaultLerpValue = 15; // of ordinary moves
    float CutsceneLerpValue = 3;
    float dragLerpValue = 15, zoomLerpValue = 3;
    float zoomSpeed = 0.5f; // of one step of the wheel
    float initialOrthographicSize = 3.6f, defaultOrthographicSize = 3.6f;
    float minOrthographicSize = 2.4f, maxOrthographicSize = 5;
    float minOrthographicSizeTouch = 2.4f, maxOrthographicSizeTouch = 5;
    float defaultZoomOrthographicSize = 3.6f;   // that zoom 1 means
    float maxToleranceForCameraMovement = 0.4f; // how far a drag goes past the edge
    float epsilon = 0.002f;                     // closer counts as there
    float verge = 0;                            // drawn below the place, and seen in scenes on an upright screen
    float slideCoefficient = 0.3f;              // seconds that a flicked view glides at the finger's speed
    engine::Curve slideCurve = engine::Curve::Line(), questCurve = slideCurve, zoomCurve = slideCurve;
    float defaultQuestMovementDurationMultiplier = 1, defaultQuestZoomDurationMultiplier = 1;

    // ---- Commands
    CommandPriority MinCommandPriority = CommandPriority::Default;
    bool IsCommandValid(CommandPriority priority) const { return priority >= MinCommandPriority; }
    void MoveCameraToPosition(Vector2 position, CommandPriority priority) {
        MoveCameraToPosition(position, defaultLerpValue, priority);
    }
    void MoveCameraToPosition(Vector2 position, float lerpValue, CommandPriority priority);
    void MoveCameraToPositionByAnimCurve(Vector2 position, CommandPriority priority);
    void MoveCameraByTargetPosition(Vector3 target, float lerpValue, CommandPriority priority);
    void MoveCameraByTargetPositionImmediately(Vector3 target, CommandPriority priority);
    void MoveCameraByQuestTargetPosition(Vector3 target, float durationMultiplier, CommandPriority priority);
    // Follows it, until it is told otherwise.
    void SetTargetTransform(const Ref<SceneObject>& target, float lerpValue, CommandPriority priority);
    void SetTargetTransformByQuest(const Ref<SceneObject>& target, float lerpValue, float durationMultiplier,
                                   CommandPriority priority);
    void ResetTargetTransform(CommandPriority priority);

    // 2 shows everything twice as large.
    void ZoomCamera(float value, bool immediately, bool useDefaultOrthographicSizeIfValueLessThanOne);
    void ZoomCameraByQuest(float value, bool immediately, bool useDefaultOrthographicSizeIfValueLessThanOne);
    // The same for a scene, of which a tall phone shows as much.
    void ZoomCameraByScene(float value, bool immediately, bool useDefaultOrthographicSizeIfValueLessThanOne);
    float GetCurrentZoomValue() const { return defaultZoomOrthographicSize / MainCamera()->size; }

    // Until the scene that plays is over.
    void SeeVerge();
    // What that scene looks at. When the device is turned, it does so again for the new shape of the screen.
    std::function<void(CameraController&)> aimOfScene, zoomOfScene;

    // ---- What it does
    const Ref<engine::Camera>& MainCamera() const { return camera; }
    bool Drag() const { return drag; } // by the player
    bool IsZooming() const { return isZooming; }
    bool IsMovingToTarget() const { return movement->IsMoving(*this); }
    bool IsTargetPositionAchieved() const { return (Position() - targetPosition).Length() <= epsilon; }
    Vector3 GetPosition() const { return targetPosition; }

    // ---- Switches
    bool IsFreezed = false; // the player can't move it; commands still do
    void DisableUserCameraMove(bool disable) { disableUserCameraMove = disable; }
    void DisableCameraConstraints(bool disable) { disableCameraConstraints = disable; }
    // Whether the things in the location can be touched.
    void SetActivehysicsRaycaster(bool active) { areThingsTouchable = active; }
    bool AreThingsTouchable() const { return areThingsTouchable; }

    // After the location's settings have changed.
    void UpdateCameraSettings();
    void InitCameraConstraints();

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnLateFrame() override;

private:
    // ---- The player's fingers
    void ReadInput();
    void ProcessSingleTouch(const engine::Touch& touch);
    void ProcessDoubleTouch(const engine::Touch& one, const engine::Touch& two);
    void ProcessWheel();
    void DragCamera(Vector2 point);
    void DragRelease(Vector2 point);
    void EndGestures() { drag = pinch = false; }

    void FrameSceneAnew();
    void LeaveVerge();
    void Zoom();
    // Keeps the point of the ground that is under `point` there.
    void TakeSize(float size, Vector2 point);
    void Move();

    Vector2 Position() const { return Object().Position().XY(); }
    void SetPosition(Vector2 position);
    Vector2 WorldPoint(Vector2 screen) const { return camera->ScreenToWorld(screen).XY(); }
    Vector2 ScreenMiddle() const { return camera->PixelArea().Center(); }
    void SetTarget(Vector2 position, ICameraMovement& by);
    void SetTarget(Vector2 position, std::unique_ptr<ICameraMovement> by);
    // False, with an error line, for a point that lies nowhere.
    static bool IsPlace(Vector3 point);
    Vector2 Clamp(Vector2 position) const {
        return disableCameraConstraints ? position : constraints.ClampTargetPosition(position);
    }
    // A tall phone shows as much of a scene's width as one of 9:16, else who stands outside would be cut off. The view
    // grows downwards, so only where there is a verge.
    float GrowthInScenes() const;
    float SizeOf(float zoom, bool useDefaultIfBelowOne) const;

    Ref<engine::Camera> camera;
    PolygonCameraConstraints constraints;
    bool isUpright = false;
    bool disableCameraConstraints = false, disableUserCameraMove = false, areThingsTouchable = true;

    Vector2 targetPosition;
    LerpCameraMovement lerpMovement{15};
    ImmediateCameraMovement immediateMovement;
    std::unique_ptr<ICameraMovement> curveMovement;
    ICameraMovement* movement = &lerpMovement; // one of those
    bool follows = false;
    Ref<SceneObject> targetTransform;

    float targetSize = 0;
    LerpCameraZoom lerpZoom{3};
    ImmediateCameraZoom immediateZoom;
    std::unique_ptr<ICameraZoom> curveZoom;
    ICameraZoom* zoom = &lerpZoom;
    bool isZooming = false;
    Vector2 zoomPoint; // of the screen; it stays where it is

    bool drag = false;
    int finger = -1;               // that drags
    Vector2 dragPoint, dragCamera; // where the drag began on the screen, and the camera in the world
    Vector2 speed, speedBefore;    // of the finger in the last two frames, in pixels a second
    bool pinch = false;
    float pinchSize = 0, pinchDistance = 0;
    Vector2 pinchPoint; // of the world
};

using CommandPriority = CameraController::CommandPriority;
