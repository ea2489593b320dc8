#include "location/location_controller.h"

#include "core/game/game_controller.h"
#include "engine/scene/world.h"
#include "location/buildings/building_scenelet.h"
#include "location/buildings/buildings_xml_reader.h"
#include "location/location_asset_manager.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/location/location_block.h"
#include "persistence/storage_controller.h"

const std::vector<LocationController::LoadedBundle>& LocationController::GetLoadedBundlesByLocationIndex() const {
    return Game()->AssetBundlesTaskController()->GetLoadedBundlesByLocationIndex();
}

Shared<Building> LocationController::GetBuildingBySaveID(int saveId) const {
    for (const auto& [name, building] : buildings)
        if (building->saveId == saveId) return building;
    return {};
}

Shared<Building> LocationController::GetBuildingByName(const std::string& name) const {
    const auto found = buildings.find(name);
    return found == buildings.end() ? Shared<Building>() : found->second;
}

void LocationController::Initialize() {
    buildings.clear();
    for (const auto& [saveId, building] : BuildingsXMLReader::ReadConfig("buildings")) AddBuilding(building);
}

void LocationController::LoadLocation(const Shared<LocationBlock>& saved, Action<> callback) {
    saveData = saved;
    if (saveData) saveData->Load();
    IsApplied = true;
    LoadLocation();
    callback();
}

void LocationController::LoadLocation() {
    for (const Ref<BuildingScenelet>& view : engine::World::Get().FindAll<BuildingScenelet>()) {
        const Shared<Building> building = GetBuildingByName(view->buildingName);
        if (!building) continue;
        building->buildingView = view;
        building->UpdateSceneletCurrentSkin(BuildingTransitionType::None);
    }
    if (const Ref<LocationAssetManager>& assets = LocationAssetManager::Instance()) {
        assets->LoadLocationsSprites();
        assets->IsLocationReady = true;
    }
}

void LocationController::UnloadLocation() {
    if (LocationAssetManager::Instance()) LocationAssetManager::Instance()->UnloadLocationSprites();
}

// A scene whose pictures nobody looks after has them from the start.
bool LocationController::IsLocationReady() const {
    return IsApplied && (!LocationAssetManager::Instance() || LocationAssetManager::Instance()->IsLocationReady);
}

void LocationController::ProgressBuilding(const std::string& buildingName, const std::string& skinName) {
    const Shared<Building> building = GetBuildingByName(buildingName);
    if (building && building->skinProgress.contains(skinName)) {
        building->SetInitialState(Building::State::Built);
        building->ChangeProgressSkin(skinName, BuildingTransitionType::Progress);
    }
    if (HasSave()) ::Save()->SaveAll(false);
}

void LocationController::Save() {
    if (saveData) saveData->Save();
}
