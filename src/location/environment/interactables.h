#pragma once
#include "engine/input/pointer_events.h"
#include "prelude.h"

// A thing in the location that answers to taps on its collider, with an effect under the finger and a sound if it has
// them. Drags of the view, long presses and second fingers aren't taps.
class BaseInteractableScenelet : public Component, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<BaseInteractableScenelet>& c);
    void OnPointerClick(engine::PointerEvent& e) override;

protected:
    virtual void OnClick(engine::PointerEvent& e) = 0;

private:
    float maxClickDuration = 0.5f; // seconds
    std::string effect, sound;
};

// The lawn and the paths: the heroine walks where they are tapped.
class GroundInteract : public BaseInteractableScenelet {
protected:
    void OnClick(engine::PointerEvent& e) override;
};

// A character who is tapped is glad of it and says something.
class CharacterInteract : public BaseInteractableScenelet {
public:
    static void Describe(ClassInfo<CharacterInteract>& c);

protected:
    void OnClick(engine::PointerEvent& e) override;

private:
    std::vector<std::string> texts; // keys
    int lastText = -1;
};

// An animal that is tapped jumps and runs. Somebody who passes by only jumps.
class AnimalInteract : public BaseInteractableScenelet {
protected:
    void OnClick(engine::PointerEvent& e) override;
};

// Trees, flowers and all else that just stands about below its object: each shakes when it is tapped.
class ThingsInteract : public BaseInteractableScenelet {
public:
    void OnStarted() override;

protected:
    void OnClick(engine::PointerEvent& e) override;
};
