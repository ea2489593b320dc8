#pragma once
#include "engine/scene/scene_object.h"

namespace engine {

// As CopyTemplate, but a component of the object itself from whose class `more` derives becomes one of that. `more` may
// be null.
std::unique_ptr<SceneObject> CopyTemplateAs(const SceneObject& original, const Class* more);

} // namespace engine
