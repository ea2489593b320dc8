#include "location/location_controller.h"

#include "core/game/game_controller.h"
#include "location/location_asset_manager.h"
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

void LocationController::LoadLocation(const Shared<LocationBlock>& saved, Action<> callback) {
    saveData = saved;
    saveData->Load();
    IsApplied = true;
    LoadLocation();
    callback();
}

void LocationController::LoadLocation() {
    const Ref<LocationAssetManager>& assets = LocationAssetManager::Instance();
    if (!assets) return;
    assets->LoadLocationsSprites();
    assets->IsLocationReady = true;
}

void LocationController::UnloadLocation() {
    if (LocationAssetManager::Instance()) LocationAssetManager::Instance()->UnloadLocationSprites();
}

// A scene whose pictures nobody looks after has them from the start.
bool LocationController::IsLocationReady() const {
    return IsApplied && (!LocationAssetManager::Instance() || LocationAssetManager::Instance()->IsLocationReady);
}

void LocationController::Save() {
    if (saveData) saveData->Save();
}
