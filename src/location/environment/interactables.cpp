/*
 * Turns pointer events on things in the location into taps and held presses, and answers them with
 * walking, remarks, animations or particles. The base class decides what counts as a tap and plays
 * effect and sound before it calls OnClick; a held press runs as a routine that BreakPress ends.
 * Taps on people go through TakeAside, which refuses while the story or a window has the player,
 * and otherwise frees the character for the answer.
 */
#include "location/environment/interactables.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/animation/particles.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "location/animals/wandering_animal.h"
#include "location/camera/camera_controller.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/gait.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/characters/remarks.h"
#include "location/icons/dialogue_bubble.h"
#include "location/location_sound.h"
#include "location/story_state.h"
#include "location/waypoints/waypoint_system.h"
#include "location/waypoints/wp_controller.h"
#include "ui/windows/ui_main_controller.h"

using engine::PointerEvent;

void BaseInteractableScenelet::Describe(ClassInfo<BaseInteractableScenelet>& c) {
    c.Base<Component>();
    FIELDS(c, maxClickDuration, maxPressDuration, handlePressEvent, effect, sound);
}

// One finger, that is still where it came down.
static bool RestsOnThing(const PointerEvent& e, Vector2 position) {
    const auto camera = engine::Camera::Main()->Get<CameraController>();
    // No touch at all is allowed too, as the finger may already be up when the click arrives.
    return (position - e.pressPosition).Length() <= engine::Pointers::DragThreshold() &&
           engine::Input::Touches().size() <= 1 && (!camera || camera->AreThingsTouchable());
}

void BaseInteractableScenelet::OnPointerClick(PointerEvent& e) {
    if (!RestsOnThing(e, e.position) || Clock::UnscaledNow() - e.pressTime > maxClickDuration) return;
    if (!effect.empty()) engine::ShowEffect(effect, Object().Parent(), e.worldPosition);
    PlayLocationSound(sound);
    OnClick(e);
}

void BaseInteractableScenelet::OnPointerDown(PointerEvent& e) {
    // A press still open is closed first, so its OnBreakPress comes before the new one begins.
    BreakPress();
    if (!handlePressEvent || !RestsOnThing(e, e.position)) return;
    // Has to be set before the routine starts, since BreakPress does nothing without it.
    isPressed = true;
    press = StartRoutine(Press(e));
}

// Takes the event by value, because the routine goes on after OnPointerDown has returned and its
// reference may be gone.
Routine BaseInteractableScenelet::Press(PointerEvent e) {
    for (float held = 0; held < maxPressDuration;) {
        co_await NextFrame();
        const auto touches = engine::Input::Touches();
        if (touches.empty() || !RestsOnThing(e, touches[0].position)) break;
        // held is checked only after this call, so the last duration can lie a little above
        // maxPressDuration.
        OnPress(e, held = float(Clock::UnscaledNow() - e.pressTime));
    }
    BreakPress();
}

void BaseInteractableScenelet::BreakPress() {
    // Finger up, disabling and the routine's own end all come here; the exchange lets OnBreakPress
    // run once for each press.
    if (!std::exchange(isPressed, false)) return;
    press.Stop();
    OnBreakPress();
}

void InteractableObject3D::SetTouchable(bool on) {
    for (const auto& collider : Object().GetAllInChildren<engine::Collider>(true)) collider->SetEnabled(on);
}

// ---- People

// False for one whom the story needs. What it was doing of its own will ends.
static bool TakeAside(const BaseCharacter& character) {
    // Refusal comes before anything is interrupted, so a character in a scene keeps doing what it
    // does.
    if (StoryState::IsScenarioRunning() || (UIMainController::HasInstance() && Windows()->HasOpenedWindows()))
        return false;
    if (const auto ai = character.CharacterAI()) ai->Interrupt(6);
    if (const auto movement = character.MovementController()) movement->Stop();
    return character.IsPresent();
}

void GroundInteract::Describe(ClassInfo<GroundInteract>& c) {
    c.Base<BaseInteractableScenelet>();
    FIELDS(c, openedBy);
}

void GroundInteract::OnClick(PointerEvent& e) {
    if (!openedBy.empty() && !StoryState::IsQuestCompleted(openedBy)) return;
    const Ref<BaseCharacter> heroine = GameController::HasInstance() ? Game()->Characters()->mainCharacter : nullptr;
    const auto movement = heroine ? heroine->MovementController() : nullptr;
    // TakeAside comes last, so she isn't stopped when she couldn't walk anyway.
    if (!movement || !TakeAside(*heroine)) return;
    const auto ways = Game()->WayPoints()->WaypointSystem().As<ScriptableWaypointSystem>();
    const auto* zone = ways ? ways->ZonePathfinder(movement->Zone) : nullptr;
    heroine->AnimController()->PlayBoolAnimation("sit", false);
    // Without a zone for her she heads for the tapped point itself.
    movement->MoveToTarget(zone ? zone->NearestPlace(e.worldPosition, 0.3f) : e.worldPosition, movement->Speed);
    // Marks where she will arrive, not where the finger was, so it has to follow MoveToTarget.
    engine::ShowEffect("gardenscene/tap_ground", &Object(), movement->Destination());
}

void CharacterInteract::Describe(ClassInfo<CharacterInteract>& c) {
    c.Base<BaseInteractableScenelet>();
    FIELDS(c, act);
}

void CharacterInteract::OnClick(PointerEvent&) {
    // Say is also true when no bubble could be shown, so the character is glad even without words.
    if (!Say(Remarks::Next({Object().Name()}, true))) return;
    const auto character = Get<BaseCharacter>();
    const auto animation = character->AnimController(); // none: busy with something else
    if (animation && character->GetAnimBoolParam().empty()) animation->PlayTriggerAnimation(act);
}

bool CharacterInteract::Say(const std::string& remark) {
    const auto character = Get<BaseCharacter>();
    // Somebody who is to be deleted after the walk is tested first, because TakeAside would stop
    // that walk.
    if (character->IsDeleteAfterMove() || !TakeAside(*character)) return false;
    const auto bubble = engine::World::Get().FindFirst<UIDialogueBubble>(true);
    if (!bubble || !engine::Canvas::RootOf(bubble->Object()) || remark.empty()) return true;
    bubble->Show(character, Language::Get(remark, "Idles"), int(ActionPriorityWeight::SpecialIdle), false);
    bubble->HideOnceRead();
    // Only a remark that was really shown is remembered.
    Remarks::Remember(remark);
    return true;
}

// ---- Others

void AnimalInteract::OnClick(PointerEvent&) {
    Get<Gait>()->Act("joy");
    if (const auto animal = Get<WanderingAnimal>()) animal->Flee();
}

void BuildingOnOffParticles::Describe(ClassInfo<BuildingOnOffParticles>& c) {
    c.Base<InteractableObject3D>();
    FIELDS(c, scenelet, psAnchor);
}

void BuildingOnOffParticles::OnClick(PointerEvent&) {
    // go is emptied at once, so a tap during the two seconds of fading already makes a new effect.
    if (const Ref<SceneObject> fading = std::exchange(go, nullptr)) {
        engine::ParticleEmitter::StopAll(*fading);
        fading->DestroyLater(2);
    } else if (scenelet) {
        go = scenelet->Make(&Object());
        go->SetLocalPosition(psAnchor);
    }
}
