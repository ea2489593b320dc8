#pragma once
#include "prelude.h"

namespace engine {
class Camera;
}

// The scene "HiddenObject" as those see it who put something into it.
namespace LevelScene {

// In difference mode each of the two pictures shows layer 0 and one of these.
inline constexpr int LeftLayer = 15, RightLayer = 16;

// One of builtin/Prefabs, and a copy of it; without a parent, at the top of the scene. Throw LevelBuildError when there
// is none.
const SceneObject& Template(std::string_view prefab);
Ref<SceneObject> Make(std::string_view prefab, const Ref<SceneObject>& parent = {});
// The sheet between the room and the HUD. As on the HUD, its places are pixels of the screen.
Ref<SceneObject> WindowsCanvas();
// Where something is on the screen, be it in the room or on a sheet.
Vector2 OnScreen(const SceneObject& object);
// Whether it is where the round buttons stand, or beyond the screen's edge beside them.
bool IsBesideSideButtons(Vector2 onScreen);

} // namespace LevelScene
