#pragma once
#include "prelude.h"

namespace engine {
class Camera;
}

// The scene "HiddenObject" as those see it who put something into it.
namespace LevelScene {

// In difference mode each of the two pictures shows layer 0 and one of these.
inline constexpr int LeftLayer = 15, RightLayer = 16;

// A copy of one of builtin/Prefabs; without a parent, at the top of the scene. Throws LevelBuildError when there is
// none.
Ref<SceneObject> Make(std::string_view prefab, const Ref<SceneObject>& parent = {});
// The sheet between the room and the HUD. As on the HUD, its places are pixels of the screen.
Ref<SceneObject> WindowsCanvas();
// Where something is on the screen, be it in the room or on a sheet.
Vector2 OnScreen(const SceneObject& object);

} // namespace LevelScene
