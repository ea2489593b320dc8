#pragma once
#include "core/game/game_unit.h"
#include "location/buildings/building.h"
#include "persistence/bundles/bundle_type.h"

struct LocationBlock;

// Knows the buildings of the current location and what they look like.
class LocationController : public BaseGameUnit {
public:
    struct LoadedBundle {
        std::string bundleName;
        BundleType bundleType;
    };
    // Those that the current location is made of.
    const std::vector<LoadedBundle>& GetLoadedBundlesByLocationIndex() const;

    // ---- The scene that has just opened
    void Initialize(); // reads which buildings there are
    // Gives the buildings their saved state; calls back when all are there.
    void LoadLocation(const Shared<LocationBlock>& saved, Action<> callback);
    void LoadLocation(); // puts their current skins on anew
    void UnloadLocation();
    bool IsLocationReady() const;
    bool IsApplied = false; // a location's save was loaded
    // How far it is built, 0 to 1, and what to tell the player while it is downloaded.
    float GetLocationProgressValue() const { return IsLocationReady() ? 1 : 0; }
    std::string GetLoadingProgressString() const { return {}; }

    // ---- Buildings
    const OrderedMap<std::string, Shared<Building>>& GetBuildings() const { return buildings; }
    Shared<Building> GetBuildingBySaveID(int saveId) const;
    Shared<Building> GetBuildingByName(const std::string& name) const;
    void AddBuilding(const Shared<Building>& building) { buildings[building->buildingName] = building; }
    // Takes the building to that step of its restoration, before the player's eyes, and saves.
    void ProgressBuilding(const std::string& buildingName, const std::string& skinName);

    // The buildings' states go into the save's block of this location, if there is one.
    void Save();
    Shared<LocationBlock> saveData;

private:
    OrderedMap<std::string, Shared<Building>> buildings;
};
