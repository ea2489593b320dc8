/*
 * Brings prefabs into the scene and works out where things are in screen pixels. Make copies what
 * Template looks up, so a missing prefab throws before anything is cloned. OnScreen yields the
 * pixel coordinates that IsBesideSideButtons expects.
 */
#include "hidden_object/room/level_scene.h"

#include "engine/assets/asset_store.h"
#include "engine/draw/screen.h"
#include "engine/scene/layout.h"
#include "engine/ui/canvas.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/data/level_data.h"

const SceneObject& LevelScene::Template(std::string_view prefab) {
    const std::string path = "Prefabs/" + std::string(prefab);
    const auto layout = engine::AssetStore::GetBuiltIn<engine::Layout>(path);
    if (!layout || !layout->Template()) throw LevelBuildError("there is no builtin/" + path);
    return *layout->Template();
}

Ref<SceneObject> LevelScene::Make(std::string_view prefab, const Ref<SceneObject>& parent) {
    return Clone(Template(prefab), parent.Get());
}

Ref<SceneObject> LevelScene::WindowsCanvas() { return engine::World::Get().Find("WindowsCanvas"); }

// Something under a canvas is converted by its root canvas, anything else by a camera. The child
// "ItemIcon", if there is one, decides by its layer which camera that is.
Vector2 LevelScene::OnScreen(const SceneObject& object) {
    if (const engine::Canvas* canvas = engine::Canvas::RootOf(object)) return canvas->WorldToScreen(object.Position());
    const Ref<SceneObject> icon = object.Find("ItemIcon");
    return CameraManager::Instance()
        ->CameraFor(icon ? icon->layer : object.layer)
        ->WorldToScreen(object.Position())
        .XY();
}

// Limits are in units of a screen 720 high. At a height of 1440 the unit is 2, so pixel (200, 300)
// becomes (100, 150) and counts. Beyond a side edge the distance is negative, which passes too.
bool LevelScene::IsBesideSideButtons(Vector2 onScreen) {
    const float unit = float(engine::Screen::Height()) / 720;
    const Vector2 at = onScreen / unit;
    return at.y > 60 && at.y < 290 && std::min(at.x, float(engine::Screen::Width()) / unit - at.x) < 150;
}
