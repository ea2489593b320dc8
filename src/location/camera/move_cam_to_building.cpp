/*
 * Sends the main camera to a stored place or, when that is the zero vector, to the middle of a
 * named building's view. A caller may hand over place and callback through Init first; SetViewPos
 * then moves the camera and calls back once.
 */
#include "location/camera/move_cam_to_building.h"

#include "core/game/game_controller.h"
#include "engine/input/hasty_taps.h"
#include "engine/ui/control.h"
#include "location/construction/building_elements_controller.h"
#include "location/location_controller.h"

void MoveCamToBuilding::Describe(ClassInfo<MoveCamToBuilding>& c) {
    c.Base<Component>();
    FIELDS(c, cameraOffset, buildingName);
    METHODS(c, SetViewPos);
}

void MoveCamToBuilding::SetViewPos() {
    Vector3 place = targetPos;
    if (place == Vector3()) {
        const Shared<Building> building = Game()->Locations()->GetBuildingByName(buildingName);
        // Leaves the callback in place, so a later call can still use it.
        if (!building || !building->buildingView) return;
        place = building->buildingView->Middle();
    }
    const Ref<CameraController> camera = Game()->GetMainCamera();
    camera->MoveCameraByTargetPosition(place + cameraOffset, camera->CutsceneLerpValue, CommandPriority::Default);
    // Its tag comes to lie below the finger, and a double click would pay to have it finished now.
    if (const auto& tags = UIBuildingElementsController::Current())
        for (const Ref<engine::Button>& button : tags->Object().GetAllInChildren<engine::Button>())
            engine::HastyTaps::MeansSomethingElse(button->Object());
    // Emptied before the call, so a callback that runs Init again keeps what it sets.
    std::exchange(callback, {})();
}
