#pragma once
#include "engine/scene/scene_object.h"

namespace engine {

// As if the attribute stood in the object's line of a layout. False when nothing there has such a field.
bool SetAttribute(SceneObject& object, std::string_view name, std::string_view value);

} // namespace engine
