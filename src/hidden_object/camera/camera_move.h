#pragma once
#include "hidden_object/camera/camera_rig.h"

// Lets the room glide on for a moment after a quick drag. Its offsets are those of a sixtieth of a second.
class CameraMoveMomentum {
public:
    explicit CameraMoveMomentum(const CameraRig& rig) : rig(rig) {}
    void SetOffset(Vector2 movedInThisFrame);
    void StartMomentum();
    void StopMomentum();
    bool Glides() const { return glides; }
    // How far it goes in this frame; it slows down by it.
    Vector2 GetOffset();

private:
    const CameraRig& rig;
    Vector2 offset;
    float friction = 0;
    bool glides = false;
};

// Moves the view: with the fingers, under which the room stays, or by itself towards a target.
class CameraMove {
public:
    explicit CameraMove(CameraRig& rig) : rig(rig), momentum(rig) {}
    void FrameUpdate(bool takesInput);

    // Calls back when the target is well in sight: at once if it is already.
    void SetHintPosition(Vector2 target, Action<> callback);
    void SetMove(Vector2 target);
    bool HintInput() const { return travelsTo.has_value(); }
    // The fingers that are down, or were lifted last, were more than one.
    bool WasPinched() const { return pinched; }
    // The first one has moved farther than a tap's finger trembles, or has stopped the room.
    bool WasPushed() const { return pushed; }

private:
    void Travel();
    void Drag();

    CameraRig& rig;
    CameraMoveMomentum momentum;
    std::optional<Vector2> travelsTo;
    Action<> hintCallback;
    Vector2 pressed; // where the first finger came down
    bool dragging = false, pinched = false, pushed = false;
};

// A softer edge than the room's: drags grow heavy near it, and the view drifts back inside. The level doesn't use it.
class CameraMoveBorder {
public:
    explicit CameraMoveBorder(CameraRig& rig) : rig(rig) {}
    Vector2 Resist(Vector2 offset) const;
    void Return() const;

private:
    Rect Room() const; // where the middle of the view may be
    CameraRig& rig;
};
