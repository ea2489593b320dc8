#pragma once
#include "engine/scene/layout.h"
#include "location/environment/interactables.h"

class BuildingScenelet;
class Condition;
namespace engine {
class Animator;
}

// What a finger does to a building. A tap lets it wobble and may get a remark; a long press on one whose look can be
// chosen opens the looks.
class BuildingInteract : public InteractableObject3D {
public:
    static void Describe(ClassInfo<BuildingInteract>& c);
    Ref<BuildingScenelet> TargetBuilding() const;
    Vector3 ArrowPosition() const; // of the arrow that fills while it is pressed
    Event<> OnTapped;              // for whoever it is the way into something

protected:
    void OnClick(engine::PointerEvent& e) override;
    void OnPress(engine::PointerEvent& e, float pressDuration) override;
    void OnBreakPress() override;

private:
    Ref<SceneObject> arrowIconAttachPoint; // none: over the finger
    engine::Wire onClick;
    Vector3 pressed;
};

// A tap sets off a trigger of an animator.
class BuildingAnimationInteract : public InteractableObject3D {
public:
    static void Describe(ClassInfo<BuildingAnimationInteract>& c);

protected:
    void OnClick(engine::PointerEvent& e) override;
    std::string paramName;
    Ref<engine::Animator> animator;
};

// The same for a gate, which also opens for whoever walks through it outside of scenes.
class GateController : public BuildingAnimationInteract {
public:
    void OnTriggerEnter(Component& other) override { Swing(other, "IdleGate", true); }
    void OnTriggerLeave(Component& other) override { Swing(other, "OpenIdleGateOut", false); }

private:
    void Swing(const Component& other, std::string_view fromClip, bool open);
};

// A building that can be looked into, by an icon that shows while its conditions hold.
class BuildingContainer : public Component {
public:
    static void Describe(ClassInfo<BuildingContainer>& c);
    void SwitchInteriorView(bool open);
    void OnStarted() override;

    std::string Name() const { return Object().Name(); }
    Ref<SceneObject> front, back, iconAttachPoint;
    Ref<Condition> conditionsData;
};
