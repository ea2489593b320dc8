#pragma once
#include "core/game/game_unit.h"
#include "location/buildings/building.h"
#include "persistence/bundles/bundle_type.h"

struct LocationBlock;
class LocationSkinContainer;
class SkinsLoader;

// Knows the buildings of the current location, gives them their saved state and joins each with its view. The objects
// are new with each Initialize, so look a building up at each use.
class LocationController : public BaseGameUnit {
public:
    LocationController();
    ~LocationController() override;

    struct LoadedBundle {
        std::string bundleName;
        BundleType bundleType;
    };
    // Those that the current location is made of.
    const std::vector<LoadedBundle>& GetLoadedBundlesByLocationIndex() const;

    // ---- The scene that has just opened
    void Initialize(); // reads which buildings there are
    // Gives the buildings their saved state; calls back when all can be seen.
    void LoadLocation(const Shared<LocationBlock>& saved, Action<> callback);
    void LoadLocation(); // puts their current skins on anew
    void UnloadLocation();
    bool IsLocationReady() const;
    bool IsApplied = false; // a location's save was loaded
    // How far it is built, 0 to 1; and how far it is downloaded, also in words.
    float GetLocationProgressValue() const { return progress; }
    float GetBundlesProgressValue() const;
    std::string GetLoadingProgressString() const;
    int CurrentLocationIndex() const { return locationIndex; }
    void SetCurrentLocationIndex(int index);

    // ---- Buildings
    const OrderedMap<std::string, Shared<Building>>& GetBuildings() const { return buildings; }
    Shared<Building> GetBuildingBySaveID(int saveId) const;
    Shared<Building> GetBuildingByName(const std::string& name) const;
    void AddBuilding(const Shared<Building>& building);
    // Takes the building to that step of its restoration, before the player's eyes, and saves.
    void ProgressBuilding(const std::string& buildingName, const std::string& skinName);
    // For developers: every building as the completed quests left it, or as all up to and with `lastQuest` would.
    void CheatsProgress(const std::string& lastQuest = {});

    // The buildings' states go into the save's block of this location, if there is one, or come from it again.
    void Save();
    void LoadSave();
    Shared<LocationBlock> saveData;
    const std::unique_ptr<SkinsLoader> skinsLoader;

    void OnGameStart() override;
    void OnGameReset() override;

private:
    void OnChapterSwitch();
    void LinkBuildings();
    bool IsReached(const Building& building) const;
    Routine ShowSkins();

    OrderedMap<std::string, Shared<Building>> buildings;
    OrderedMap<int, Shared<Building>> buildingsMapper;
    int locationIndex = 1;
    float progress = 0;
    RoutineHandle loading;
    Event<> onSkinsReady;
};
