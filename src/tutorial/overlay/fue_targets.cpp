/*
 * Turns names and scene objects into rectangles of the main interface canvas, which is what the
 * tutorial's hole is laid over. Elements of other canvases and things of the location are first
 * carried over by way of the screen. Whatever is missing, inactive or off the canvas gives an
 * empty area, so callers can simply ask again later.
 */
#include "tutorial/overlay/fue_targets.h"

#include "core/game/game_controller.h"
#include "engine/ui/canvas.h"
#include "location/buildings/drawn_building.h"
#include "location/characters/base_character.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace FueTargets {

Ref<BaseDialog> Window(const std::string& id) {
    if (!UIMainController::HasInstance()) return {};
    for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows())
        if (window && window->nameId == id && window->IsOpened()) return window;
    return {};
}

Ref<SceneObject> Part(const SceneObject& whole, std::string_view name) {
    Ref<SceneObject> found;
    whole.Visit(false, [&](const SceneObject& part) {
        // The visit hands out const parts, while callers need one they can change. Returning true
        // ends the search at the first match.
        if (part.Name() == name) found = const_cast<SceneObject*>(&part);
        return bool(found);
    });
    return found;
}

Ref<SceneObject> Part(std::string_view path) {
    const size_t slash = path.find('/');
    // For "EnterDialog/playButton" the slash is at 11: the window's id is the first 11 characters,
    // the part's name starts at 12. Without a slash, the whole path serves as both.
    const Ref<BaseDialog> window = Window(std::string(path.substr(0, slash)));
    return window ? Part(window->Object(), path.substr(slash + 1)) : nullptr;
}

static Area IfOnScreen(Rect area) {
    // Only the centre counts: an area that is partly cut off still passes.
    return Windows()->GetCanvasRect().WorldRect().Contains(area.Center()) ? Area(area) : Area();
}

// A level at the stall has a canvas of its own.
static Rect InInterface(const SceneObject& element, Rect area) {
    const engine::Canvas &own = *engine::Canvas::RootOf(element), &all = Windows()->GetUICanvas();
    if (&own == engine::Canvas::RootOf(all.Object())) return area;
    // The two canvases share only the screen, so a point goes from its own world to the screen and
    // from there into the other's world.
    const auto moved = [&](float x, float y) { return all.ScreenToWorld(own.WorldToScreen({x, y})); };
    const Vector3 low = moved(area.x, area.y), high = moved(area.Right(), area.Top());
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Area AreaOf(const Ref<SceneObject>& element) {
    const engine::RectTransform* rect = engine::RectTransform::Of(element.Get());
    if (!rect || !element->IsActive()) return {};
    const Ref<BaseDialog> window = element->GetInParents<BaseDialog>();
    // An element in a window that isn't open yet has no area; one outside of any window isn't held
    // back by this.
    return window && !window->IsOpened() ? Area() : IfOnScreen(InInterface(*element, rect->WorldRect()));
}

// Something of the location.
static Area AreaSeenAt(Rect place) {
    const Ref<CameraController> camera = Game()->GetMainCamera();
    if (!camera) return {};
    const auto seenAt = [&](float x, float y) {
        return Windows()->GetUICanvas().ScreenToWorld(camera->MainCamera()->WorldToScreen({x, y}).XY());
    };
    const Vector3 low = seenAt(place.x, place.y), high = seenAt(place.Right(), place.Top());
    return IfOnScreen({low.x, low.y, high.x - low.x, high.y - low.y});
}

Area AreaOfBuilding(const std::string& name) {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(name);
    const Ref<DrawnBuilding> view = building ? building->buildingView.As<DrawnBuilding>() : nullptr;
    return view ? AreaSeenAt(view->Bounds()) : Area();
}

Area AreaOfCharacter(const std::string& name) {
    const Ref<BaseCharacter> character = Game()->Characters()->GetCharacterByName(name);
    if (!character) return {};
    const Vector3 feet = character->Object().Position();
    // A box over the feet: for feet at (3, 2) it spans x 2.3 to 3.7 and y 2 to 3.4.
    return AreaSeenAt({feet.x - 0.7f, feet.y, 1.4f, 1.4f});
}

} // namespace FueTargets
