#include "location/environment/interactables.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "location/animals/wandering_animal.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/movement_controller.h"

using engine::PointerEvent;
using engine::Tween;

void BaseInteractableScenelet::Describe(ClassInfo<BaseInteractableScenelet>& c) {
    c.Base<Component>();
    FIELDS(c, maxClickDuration, effect, sound);
}

void BaseInteractableScenelet::OnPointerClick(PointerEvent& e) {
    const auto camera = engine::Camera::Main()->Get<CameraController>();
    const bool isDrag = (e.position - e.pressPosition).Length() > engine::Pointers::DragThreshold();
    if (isDrag || engine::Input::Touches().size() > 1 || (camera && !camera->AreThingsTouchable())) return;
    if (Clock::UnscaledNow() - e.pressTime > maxClickDuration) return;
    OnClick(e);
    if (!effect.empty()) engine::ShowEffect(effect, Object().Parent(), e.worldPosition);
    if (!sound.empty() && AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound(sound, 1);
}

void GroundInteract::OnClick(PointerEvent& e) {
    const Ref<BaseCharacter> heroine = GameController::HasInstance() ? Game()->Characters()->mainCharacter : nullptr;
    const auto movement = heroine ? heroine->MovementController() : nullptr;
    if (!movement) return;
    movement->MoveToTarget(e.worldPosition, movement->Speed);
    engine::ShowEffect("gardenscene/tap_ground", &Object(), movement->Destination());
}

void CharacterInteract::Describe(ClassInfo<CharacterInteract>& c) {
    c.Base<BaseInteractableScenelet>();
    FIELDS(c, texts);
}

// The camera moves as far as it must, so that the bubble over its head isn't cut off or under the counters.
static void ShowWithBubble(const BaseCharacter& character) {
    const auto camera = engine::Camera::Main()->Get<CameraController>();
    if (!camera) return;
    const float size = character.Object().LocalScale().y;
    const Vector2 view = camera->MainCamera()->ViewSize(), middle = camera->GetPosition().XY();
    const Vector2 place = character.GetPosition().XY() - middle;
    const float aside = std::max(view.x / 2 - 2 * size, 0.f);
    const Vector2 inside{std::clamp(place.x, -aside, aside), std::min(place.y, view.y * 0.4f - 3.9f * size)};
    if (!(inside == place)) camera->MoveCameraToPosition(middle + place - inside, 5, CommandPriority::Default);
}

void CharacterInteract::OnClick(PointerEvent&) {
    const auto character = Get<BaseCharacter>();
    if (const auto movement = character->MovementController()) movement->ResetMovement();
    character->Play("joy");
    if (texts.empty()) return;
    lastText = (lastText + 1) % int(texts.size());
    character->Say(Language::Get(texts[size_t(lastText)]));
    ShowWithBubble(*character);
}

void AnimalInteract::OnClick(PointerEvent&) {
    const Ref<SceneObject> art = &Object().Child(Object().ChildCount() - 1).Child(0);
    Tween::Complete(art);
    Tween::PunchScale(art, {0.12f, 0.2f}, 0.4f, 5);
    if (const auto animal = Get<WanderingAnimal>()) animal->Flee();
}

// Their outlines are taken from the pictures, which are there once they were drawn.
void ThingsInteract::OnStarted() {
    CallLater(0.3f, [this] {
        for (SceneObject* thing : Object().Children())
            if (thing->Get<engine::SpriteRenderer>()) thing->Add<engine::PolygonCollider2D>();
    });
}

void ThingsInteract::OnClick(PointerEvent& e) {
    Tween::Complete(e.over);
    Tween::PunchScale(e.over, e.over->LocalScale() * Vector3(0.04f, -0.07f), 0.6f, 5, 0.8f);
}
