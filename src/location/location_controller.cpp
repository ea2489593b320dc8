#include "location/location_controller.h"

#include "core/game/game_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/location/location_block.h"

const std::vector<LocationController::LoadedBundle>& LocationController::GetLoadedBundlesByLocationIndex() const {
    return GameController::Instance()->AssetBundlesTaskController()->GetLoadedBundlesByLocationIndex();
}

Shared<Building> LocationController::GetBuildingBySaveID(int saveId) const {
    for (const auto& [name, building] : buildings)
        if (building->saveId == saveId) return building;
    return {};
}

void LocationController::Save() {
    if (saveData) saveData->Save();
}
