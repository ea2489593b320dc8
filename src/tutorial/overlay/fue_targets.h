#pragma once
#include "prelude.h"

class BaseDialog;

// Finds what tutorials point at. Each answers none for what isn't to be seen now.
namespace FueTargets {

using Area = std::optional<Rect>; // of the interface

Ref<BaseDialog> Window(const std::string& id);
// "EnterDialog/playButton": the first of that name in that window.
Ref<SceneObject> Part(std::string_view path);
Ref<SceneObject> Part(const SceneObject& whole, std::string_view name);

Area AreaOf(const Ref<SceneObject>& element);
Area AreaOfBuilding(const std::string& name);
Area AreaOfCharacter(const std::string& name);

} // namespace FueTargets
