#pragma once
#include "engine/draw/camera.h"
#include "prelude.h"

// Moves the location's camera. So far it only goes where it is told, at once.
class CameraController : public Component {
public:
    enum class CommandPriority { Default, FUE, Drag, High };
    static void Describe(ClassInfo<CameraController>& c) {
        c.Base<Component>();
        c.Field("defaultLerpValue", &CameraController::defaultLerpValue);
    }
    float defaultLerpValue = 1;

    Ref<engine::Camera> MainCamera() const { return Get<engine::Camera>(); }
    void UpdateCameraSettings() {}
    void InitCameraConstraints() {}
    void DisableCameraConstraints(bool disable) {}
    void DisableUserCameraMove(bool disable) {}
    void MoveCameraByTargetPosition(Vector3 target, float lerpValue, CommandPriority priority) {
        MoveCameraByTargetPositionImmediately(target, priority);
    }
    void MoveCameraByTargetPositionImmediately(Vector3 target, CommandPriority priority) {
        Object().SetPosition({target.x, target.y, Object().Position().z});
    }
    void ZoomCameraByQuest(float value, bool immediately, bool useDefaultOrthographicSizeIfValueLessThanOne) {}
    // Whether the things in the location can be touched.
    void SetActivehysicsRaycaster(bool active) {}
};
