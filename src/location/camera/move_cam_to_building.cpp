#include "location/camera/move_cam_to_building.h"

#include "core/game/game_controller.h"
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
        if (!building || !building->buildingView) return;
        place = building->buildingView->Middle();
    }
    const Ref<CameraController> camera = Game()->GetMainCamera();
    camera->MoveCameraByTargetPosition(place + cameraOffset, camera->CutsceneLerpValue, CommandPriority::Default);
    std::exchange(callback, {})();
}
