#pragma once
#include "engine/input/pointer_events.h"
#include "engine/scene/layout.h"
#include "prelude.h"

// A thing in the location that answers to taps on its collider, or on one below it, with an effect under the finger and
// a sound if it has them. Drags of the view, long presses and second fingers aren't taps.
class BaseInteractableScenelet : public Component,
                                 public engine::IPointerClick,
                                 public engine::IPointerDown,
                                 public engine::IPointerUp {
public:
    static void Describe(ClassInfo<BaseInteractableScenelet>& c);
    void OnPointerClick(engine::PointerEvent& e) override;
    void OnPointerDown(engine::PointerEvent& e) override;
    void OnPointerUp(engine::PointerEvent& e) override { BreakPress(); }
    void OnDisabled() override { BreakPress(); }

protected:
    virtual void OnClick(engine::PointerEvent& e) = 0;
    // With handlePressEvent: in each frame while one finger rests on it, and when that is over.
    virtual void OnPress(engine::PointerEvent& e, float pressDuration) {}
    virtual void OnBreakPress() {}
    void BreakPress();

private:
    Routine Press(engine::PointerEvent e);

    float maxClickDuration = 0.5f, maxPressDuration = 2; // seconds
    bool handlePressEvent = false;
    std::string effect, sound;
    RoutineHandle press;
    bool isPressed = false;
};

// One whose colliders can be switched off.
class InteractableObject3D : public BaseInteractableScenelet {
public:
    void EnableInteract() { SetTouchable(true); }
    void DisableInteract() { SetTouchable(false); }

private:
    void SetTouchable(bool on);
};

// The lawn and the paths: the heroine walks where they are tapped, as near as the ways lead.
class GroundInteract : public BaseInteractableScenelet {
public:
    static void Describe(ClassInfo<GroundInteract>& c);

protected:
    void OnClick(engine::PointerEvent& e) override;

private:
    std::string openedBy; // the quest after which a gate lets her in
};

// A character who is tapped stops, is glad of it and says something.
class CharacterInteract : public BaseInteractableScenelet {
public:
    static void Describe(ClassInfo<CharacterInteract>& c);
    // False for one who is needed elsewhere.
    bool Say(const std::string& remark);

protected:
    void OnClick(engine::PointerEvent& e) override;

private:
    std::string act = "joy";
};

// An animal that is tapped jumps and runs. Somebody who passes by only jumps.
class AnimalInteract : public BaseInteractableScenelet {
protected:
    void OnClick(engine::PointerEvent& e) override;
};

// One tap lights an effect, the next lets it die down.
class BuildingOnOffParticles : public InteractableObject3D {
public:
    static void Describe(ClassInfo<BuildingOnOffParticles>& c);

protected:
    void OnClick(engine::PointerEvent& e) override;

private:
    Ref<engine::Layout> scenelet;
    Vector3 psAnchor;
    Ref<SceneObject> go;
};
