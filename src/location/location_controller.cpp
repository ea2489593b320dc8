#include "location/location_controller.h"

#include "core/game/game_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"

const std::vector<LocationController::LoadedBundle>& LocationController::GetLoadedBundlesByLocationIndex() const {
    return GameController::Instance()->AssetBundlesTaskController()->GetLoadedBundlesByLocationIndex();
}
