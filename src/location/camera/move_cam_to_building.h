#pragma once
#include "prelude.h"

// For a button in a window: sends the camera to a place, or else to a building, and tells of it once.
class MoveCamToBuilding : public Component {
public:
    static void Describe(ClassInfo<MoveCamToBuilding>& c);
    void Init(Action<> moved, Vector3 place) {
        callback = std::move(moved);
        targetPos = place;
    }
    void SetViewPos();

private:
    Vector3 cameraOffset, targetPos;
    std::string buildingName;
    Action<> callback;
};
