#include "location/location_controller.h"

#include "persistence/location/location_block.h"

Shared<Building> LocationController::GetBuildingBySaveID(int saveId) const {
    for (const auto& [name, building] : buildings)
        if (building->saveId == saveId) return building;
    return {};
}

void LocationController::Save() {
    if (saveData) saveData->Save();
}
