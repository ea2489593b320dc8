/*
 * Turns taps and long presses on a building into calls on the Building behind its view, and lets
 * gates and interiors react to visitors and icons. The Building is looked up through the parent
 * BuildingScenelet at each touch, so a replaced one is picked up by itself. A running build takes
 * precedence over the other reactions, and a running scenario blocks most of them.
 */
#include "location/buildings/building_interact.h"

#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "engine/animation/animator.h"
#include "location/buildings/building.h"
#include "location/changes/building_animations.h"
#include "location/environment/env_interaction_controller.h"
#include "location/icons/scene_icons.h"
#include "location/story_state.h"

// How many seconds a finger rests on a building until an arrow comes, and until one may choose its looks. The arrow
// fills meanwhile, at the pace of its layout: `pressArrow` in base_ui/garden/building_icons.xml.
static constexpr float UntilPressArrow = 0.2f, UntilLooks = 0.95f;

void BuildingInteract::Describe(ClassInfo<BuildingInteract>& c) {
    c.Base<InteractableObject3D>();
    FIELDS(c, arrowIconAttachPoint, onClick);
}

Ref<BuildingScenelet> BuildingInteract::TargetBuilding() const { return GetInParents<BuildingScenelet>(); }

Vector3 BuildingInteract::ArrowPosition() const {
    // OnPress stores the finger's place before it shows the arrow, so the fallback is current.
    return arrowIconAttachPoint ? arrowIconAttachPoint->Position() : pressed;
}

void BuildingInteract::OnClick(engine::PointerEvent& e) {
    const Ref<BuildingScenelet> view = TargetBuilding();
    const Ref<Building> building = view ? view->building : nullptr;
    // While a look is built, a tap only leads to the build: no wobble, no remark and no OnTapped.
    if (building && building->buildInProgress) return building->ProcessBuildInProgressClick();
    // Comes before the checks below, so the wobble also works during a scenario or without a
    // Building.
    for (const Ref<BuildingAnimation>& animation : Object().GetAll<BuildingAnimation>())
        animation->AnimateClick(e.touched);
    if (!building || StoryState::IsScenarioRunning()) return;
    building->OnBuildingClick();
    if (view->isInteractable) Game()->EnvironmentInterection()->TryInteractWithObj(*this);
    if (onClick.IsSet()) onClick.Call(*this);
    OnTapped.Raise();
}

void BuildingInteract::OnPress(engine::PointerEvent& e, float pressDuration) {
    const Ref<BuildingScenelet> view = TargetBuilding();
    const Ref<Building> building = view ? view->building : nullptr;
    // With fewer than two looks there is nothing to choose.
    if (StoryState::IsScenarioRunning() || !building || !building->IsCustomizable() || building->skinOptions.size() < 2)
        return;
    pressed = e.worldPosition;
    if (building->buildInProgress) {
        BreakPress();
        // Asked before the durations, so a press on a running build leads to it without any wait.
        building->ProcessBuildInProgressClick();
    } else if (pressDuration > UntilLooks) {
        BreakPress();
        building->OpenCustomizationWindow();
    } else if (const auto& icons = UIBuildingIconsContainer::Current(); icons && pressDuration > UntilPressArrow) {
        // The longer time is tested first, since a press of 1.0 s would pass this test too. At 0.5
        // s only the arrow shows.
        icons->ShowPressArrow(this);
    }
}

void BuildingInteract::OnBreakPress() {
    if (const auto& icons = UIBuildingIconsContainer::Current()) icons->HidePressArrow(this);
}

void BuildingAnimationInteract::Describe(ClassInfo<BuildingAnimationInteract>& c) {
    c.Base<InteractableObject3D>();
    FIELDS(c, paramName, animator);
}

void BuildingAnimationInteract::OnClick(engine::PointerEvent&) {
    if (animator) animator->SetTrigger(paramName);
}

void GateController::Swing(const Component& other, std::string_view fromClip, bool open) {
    if (StoryState::IsScenarioRunning() || other.Object().tag != "Character") return;
    // Swings only out of the matching resting clip: a second character who arrives while the gate
    // is open or moving changes nothing.
    if (animator && animator->CurrentClip() == fromClip) animator->SetBool("OpenGateOut", open);
}

void BuildingContainer::Describe(ClassInfo<BuildingContainer>& c) {
    c.Base<Component>();
    FIELDS(c, front, back, iconAttachPoint, conditionsData);
}

void BuildingContainer::OnStarted() {
    if (const auto& icons = UIBuildingIconsContainer::Current()) icons->AddInteriorIcon(this);
}

void BuildingContainer::SwitchInteriorView(bool open) {
    // Front and back are switched as a pair, so just one of them is active after a call.
    front->SetActive(!open);
    back->SetActive(open);
}
