#include "location/environment/interactables.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "engine/input/input.h"
#include "location/animals/wandering_animal.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/movement_controller.h"

using engine::PointerEvent;
using engine::Tween;

void BaseInteractableScenelet::Describe(ClassInfo<BaseInteractableScenelet>& c) {
    c.Base<Component>();
    c.Field("maxClickDuration", &BaseInteractableScenelet::maxClickDuration);
}

void BaseInteractableScenelet::OnPointerClick(PointerEvent& e) {
    const auto camera = engine::Camera::Main()->Get<CameraController>();
    const bool isDrag = (e.position - e.pressPosition).Length() > engine::Pointers::DragThreshold();
    if (isDrag || engine::Input::Touches().size() > 1 || (camera && !camera->AreThingsTouchable())) return;
    if (Clock::UnscaledNow() - e.pressTime <= maxClickDuration) OnClick(e);
}

void GroundInteract::OnClick(PointerEvent& e) {
    const Ref<BaseCharacter> heroine =
        GameController::HasInstance() ? GameController::Instance()->Characters()->mainCharacter : nullptr;
    const auto movement = heroine ? heroine->MovementController() : nullptr;
    if (!movement) return;
    movement->MoveToTarget(e.worldPosition, movement->Speed);
    engine::ShowEffect("gardenscene/tap_ground", &Object(), movement->Destination());
}

void CharacterInteract::Describe(ClassInfo<CharacterInteract>& c) {
    c.Base<BaseInteractableScenelet>();
    c.Field("texts", &CharacterInteract::texts);
}

void CharacterInteract::OnClick(PointerEvent&) {
    const auto character = Get<BaseCharacter>();
    if (const auto movement = character->MovementController()) movement->ResetMovement();
    character->Play("joy");
    if (texts.empty()) return;
    lastText = (lastText + 1) % int(texts.size());
    character->Say(Language::Get(texts[size_t(lastText)]));
}

void AnimalInteract::OnClick(PointerEvent&) {
    const Ref<SceneObject> art = &Object().Child(Object().ChildCount() - 1).Child(0);
    Tween::Complete(art);
    Tween::PunchScale(art, {0.12f, 0.2f}, 0.4f, 5);
    if (const auto animal = Get<WanderingAnimal>()) animal->Flee();
}
