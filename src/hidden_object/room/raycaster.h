#pragma once
#include "data/events/event_listener.h"

class ICameraManager;

// Turns the first finger's taps into clicks on the room. A tap counts when it begins and ends on the same thing, and
// not on the HUD. One on something that opens opens it, and nobody hears of it.
class IHiddenObjectRaycaster {
public:
    static constexpr const char *Nothing = "-1", *Openable = "-10", *Interface = "-20";

    virtual ~IHiddenObjectRaycaster() = default;
    Event<Vector3, std::string> OnSceneClickEvent; // where on the screen, and a thing's id or Nothing

    // Places in the world, as the main camera has them under the finger.
    virtual void OnBeginClick(Vector3 worldPosition) = 0;
    virtual void OnClick(Vector3 worldPosition) = 0;
    // What lies on top there. Unless it is the beginning of a tap, something that opens is opened.
    virtual std::string Raycast(Vector3 worldPosition, bool beginClick) = 0;
    // False lets taps through the HUD.
    virtual void RaycastUI(bool value) = 0;
    virtual void Dispose() = 0;
};

class HiddenObjectRaycaster : public IHiddenObjectRaycaster {
public:
    explicit HiddenObjectRaycaster(Ref<ICameraManager> cameraManager);
    void OnBeginClick(Vector3 worldPosition) override;
    void OnClick(Vector3 worldPosition) override;
    std::string Raycast(Vector3 worldPosition, bool beginClick) override;
    void RaycastUI(bool value) override { raycastUI = value; }
    void Dispose() override { listener.Stop(); }

private:
    // Also moves a place on the right picture to its twin on the left.
    Vector2 GetScreenPosition(Vector3& worldPosition) const;
    bool RaycastUi(Vector2 screen) const;

    Ref<ICameraManager> cameraManager;
    EventListener listener;
    std::string beginClickRaycastResult;
    bool raycastUI = true;
};
