/*
 * Finds what lies under a tap and passes it on as an id, or opens it. OnBeginClick remembers the
 * thing under the finger, and OnClick looks again and goes on only if both results agree. Both
 * first run the place through GetScreenPosition, which may change it, so that the raycasts work on
 * the left picture alone.
 */
#include "hidden_object/room/raycaster.h"

#include "core/input/input_controller.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/input/pointer_events.h"
#include "engine/physics/physics.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/interactive_object.h"

HiddenObjectRaycaster::HiddenObjectRaycaster(Ref<ICameraManager> cameraManager)
    : cameraManager(std::move(cameraManager)) {
    if (!InputController::input) return;
    listener.On(InputController::input->beginClickEvent, [this](Vector3 place) { OnBeginClick(place); });
    listener.On(InputController::input->endClickEvent, [this](Vector3 place) { OnClick(place); });
}

Vector2 HiddenObjectRaycaster::GetScreenPosition(Vector3& worldPosition) const {
    const Ref<engine::Camera> camera = cameraManager->MainCamera();
    const Vector2 screen = camera->WorldToScreen(worldPosition).XY();
    const float half = float(engine::Screen::Width()) / 2;
    // On a screen 1000 wide, a tap at x = 700 is looked up at x = 200. The returned position stays
    // 700, so listeners get the place that was really touched.
    if (cameraManager->IsDifferenceMode() && screen.x > half)
        worldPosition = camera->ScreenToWorld({screen.x - half, screen.y}).XY();
    return screen;
}

bool HiddenObjectRaycaster::RaycastUi(Vector2 screen) const {
    return raycastUI && engine::Pointers::IsOverInterface(screen);
}

void HiddenObjectRaycaster::OnBeginClick(Vector3 worldPosition) {
    const Vector2 screen = GetScreenPosition(worldPosition);
    beginClickRaycastResult = RaycastUi(screen) ? Interface : Raycast(worldPosition, true);
}

void HiddenObjectRaycaster::OnClick(Vector3 worldPosition) {
    const Vector2 screen = GetScreenPosition(worldPosition);
    if (RaycastUi(screen) || cameraManager->WasPinched()) return;
    // This look must pass true: with false it would open things before the comparison is made. A
    // tap that began on the HUD has stored Interface, which is neither Nothing nor Openable.
    if (Raycast(worldPosition, true) != beginClickRaycastResult) return;
    const std::string result = Raycast(worldPosition, false);
    if (result != Openable) OnSceneClickEvent.Raise(screen, result);
}

std::string HiddenObjectRaycaster::Raycast(Vector3 worldPosition, bool beginClick) {
    std::vector<Ref<engine::SpriteRenderer>> hits;
    for (const auto& collider : engine::Physics::At(worldPosition.XY()))
        if (const auto picture = collider->Get<engine::SpriteRenderer>()) hits.push_back(picture);
    // Topmost picture first. Those with equal sorting order stay in the order in which physics
    // reported them.
    std::ranges::stable_sort(hits, std::greater(), [](const auto& hit) { return hit->SortingOrder(); });
    for (const auto& hit : hits) {
        const std::string& tag = hit->Object().tag;
        if (tag == HiddenObjectMB::TAG) return hit->GetInParents<HiddenObjectMB>()->Id();
        // A lock ends the search, so nothing beneath it can be found or opened. Pictures with
        // other tags are passed through.
        if (tag == InteractiveObjectMB::LOCK_TAG) return Nothing;
        if (tag != InteractiveObjectMB::TAG) continue;
        if (!beginClick) hit->GetInParents<Tappable>()->Click();
        return Openable;
    }
    return Nothing;
}
