#pragma once
#include "engine/base/math.h"

namespace engine {
class SceneObject;

// Whoever taps on and on means what was there before. So a control that appears below his finger takes no tap for half
// a second, and one that begins to mean something else none for a whole one. Nor does one that glides by: the finger
// only stops the view.
namespace HastyTaps {
void Appeared(SceneObject& control);
void MeansSomethingElse(SceneObject& control);
void GlidesBy(SceneObject& control);              // in each frame
void Tapped(SceneObject* object, Vector2 screen); // by a finger that was lifted there
bool IsMeantForAnother(const SceneObject& control, Vector2 screen);
} // namespace HastyTaps
} // namespace engine
