#pragma once
#include "location/buildings/building.h"
#include "persistence/bundles/bundle_type.h"

struct LocationBlock;

// Knows the buildings of the current location. So far it reads none from content.
class LocationController : public Watched {
public:
    struct LoadedBundle {
        std::string bundleName;
        BundleType bundleType;
    };
    // Those that the current location is made of.
    const std::vector<LoadedBundle>& GetLoadedBundlesByLocationIndex() const;

    const OrderedMap<std::string, Shared<Building>>& GetBuildings() const { return buildings; }
    Shared<Building> GetBuildingBySaveID(int saveId) const;
    void AddBuilding(const Shared<Building>& building) { buildings[building->buildingName] = building; }

    // How far the current location is built, 0 to 1, and what to tell the player while it is downloaded.
    float GetLocationProgressValue() const { return 0; }
    std::string GetLoadingProgressString() const { return {}; }

    // The buildings' states go into the save's block of this location, if there is one.
    void Save();
    Shared<LocationBlock> saveData;

private:
    OrderedMap<std::string, Shared<Building>> buildings;
};
