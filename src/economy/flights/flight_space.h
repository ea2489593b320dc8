#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

// What all flights share. They happen above the windows and the HUD, in the world of the interface, whose units are the
// screen's pixels; whatever is under way when the player taps anywhere goes faster.
namespace FlightSpace {
SceneObject& Layer();
// In which the swings of flights are measured: a tenth of the height of the interface.
float Unit();
// From a place on the screen to another, without the start; for Tween::Path.
std::vector<Vector3> Arc(Vector3 from, Vector3 to);

// The anchor of that id, or none; and where it is, else the upper edge of the screen.
Ref<SceneObject> Anchor(const std::string& id);
Vector3 PlaceOf(const Ref<SceneObject>& anchor);

// Something has landed on it.
void Bump(const Ref<SceneObject>& target);
void Sound(const std::string& name);
void ShowEffect(const std::string& name, Vector3 place);

engine::Tween Hurriable(engine::Tween tween);
bool WasHurried(const engine::Tween& tween);
void Hurry();
} // namespace FlightSpace
