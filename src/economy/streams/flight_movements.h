#pragma once
#include "economy/streams/flying_elements.h"

// The eleven ways in which the icons of a stream move.
namespace DefaultFlyingSetting {
// Gives an icon, which stands at the start, its first size, and appends its movement to `row`.
void GetMovement(const UIFlyingAnimParams& params, const Ref<SceneObject>& icon, const engine::Tween& row);
} // namespace DefaultFlyingSetting
