#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/draw/camera.h"
#include "hidden_object/ho_mode_type.h"

// The view of the room: the player drags and pinches it, hints and tutorials move it.
class ICameraManager {
public:
    virtual ~ICameraManager() = default;
    Event<> OnUpdated; // in each frame, when it has moved

    // In difference mode, that of the left picture.
    virtual Ref<engine::Camera> MainCamera() const = 0;
    virtual bool IsDifferenceMode() const = 0;
    // The player moves it while it is enabled and not locked.
    virtual void Enable(bool enabled) = 0;
    virtual bool IsEnabled() const = 0;
    virtual void SetLockInput(bool locked) = 0;
    // Calls back when that place is in sight: at once if it is already.
    virtual void SetDestinationPosition(Vector3 position, Action<> callback) = 0;
    // The fingers that were lifted last zoomed, and meant no tap.
    virtual bool WasPinched() const = 0;
    // The one that was lifted last pushed the room, if only there and back, or stopped it.
    virtual bool WasPushed() const = 0;
};

// The two pictures of the difference mode, the left one first.
class DifferenceModeCameras : public Component {
public:
    static void Describe(ClassInfo<DifferenceModeCameras>& c);
    const std::vector<Ref<engine::Camera>>& GetCameras() const { return cameras; }

private:
    std::vector<Ref<engine::Camera>> cameras;
};

// It lies on the camera of the scene "HiddenObject", and does nothing before SetCameraType.
class CameraManager : public MonoSingleton<CameraManager>, public ICameraManager {
public:
    static constexpr const char* CameraConfigPath = "Configurations/CameraConfig";
    static void Describe(ClassInfo<CameraManager>& c);
    CameraManager();
    ~CameraManager() override;

    // For a new level: the full view of the room's middle.
    void SetCameraType(HOModeType mode);
    Ref<engine::Camera> MainCamera() const override { return CameraFor(0); }
    // The one that shows things of this layer.
    Ref<engine::Camera> CameraFor(int layer) const;
    bool IsDifferenceMode() const override { return currentHOMode == HOModeType::difference; }

    void Enable(bool value) override { enabled = value; }
    bool IsEnabled() const override { return enabled; }
    void SetLockInput(bool value) override { locked = value; }
    bool WasPinched() const override;
    bool WasPushed() const override;

    void SetDestinationPosition(Vector3 position, Action<> callback) override;
    void SetMove(Vector3 position); // brings it as near to the middle as it gets
    bool HintInput() const;         // it is on such a way
    void ScaleToSize(float size);
    std::pair<float, float> GetCameraZoomRestrictions() const; // the smallest size and the largest
    int ScreensAcross() const;                                 // whole ones that lie side by side in the room
    // The full view again, when the screen's free part has changed.
    void UpdateCameraRestrictions();

    void Init() override;
    void OnLateFrame() override;

private:
    struct HiddenObjectCameraController;
    Shared<HiddenObjectCameraController> controller;
    Ref<DifferenceModeCameras> differenceCameras;
    HOModeType currentHOMode = HOModeType::words;
    bool enabled = false, locked = false;
};
