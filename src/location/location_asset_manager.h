#pragma once
#include "core/singletons/mono_singleton.h"
#include "persistence/bundles/references/asset_kinds.h"

#include <deque>

class BuildingScenelet;
class DayController;
class LocationSpriteRendererReference;

// The templates of the skins of one location's buildings, each named like its skin.
class LocationSkinContainer : public engine::Asset {
public:
    struct BuildingData {
        static void Describe(ClassInfo<BuildingData>& c) { FIELDS(c, buildingName, skins); }
        std::string buildingName;
        std::vector<Ref<engine::Layout>> skins;
    };
    static void Describe(ClassInfo<LocationSkinContainer>& c);
    std::vector<BuildingData> buildingsData;
};

// One location of the scene: the buildings below its object, which the story reaches at its index.
class LocationStateController : public Component {
public:
    static void Describe(ClassInfo<LocationStateController>& c);
    int LocationIndex() const { return locationIndex; }
    const std::vector<Ref<BuildingScenelet>>& Buildings();
    void FillBuildings();
    Ref<BuildingScenelet> GetBuildingScenelet(const std::string& name);
    bool IsBuildingExist(const std::string& name);

    AssetBundleLocationSkinContainer locationSkinContainer; // not needed by buildings that are only pictures

private:
    int locationIndex = 0;
    std::vector<Ref<BuildingScenelet>> locBuildings;
};

// Knows the parts of the location's scene, and gives them their pictures once the location is ready.
class LocationAssetManager : public MonoSingleton<LocationAssetManager> {
public:
    static void Describe(ClassInfo<LocationAssetManager>& c);

    Ref<DayController> dayController;
    std::vector<Ref<LocationStateController>> locations;
    Ref<BuildingScenelet> GetBuildingScenelet(const std::string& name) const;
    bool IsBuildingExist(const std::string& name) const;
    void UnloadLocation(); // all skins go

    bool IsLocationReady = false;
    bool IsLocationObjectsReady() const;

    // One that comes late gets its sprite at once.
    void AddLocationObject(const Ref<LocationSpriteRendererReference>& reference);
    void RemoveLocationObject(const Ref<LocationSpriteRendererReference>& reference);
    void LoadLocationsSprites();
    void UnloadLocationSprites();

private:
    std::vector<Ref<LocationSpriteRendererReference>> references;
};

// Reads templates of skins beside the game, only so many at a time.
class SkinsLoader : public Watched {
public:
    static constexpr int MAX_REQUESTS = 150;
    void Load(AssetBundleScenelet skin, Action<Ref<engine::Layout>> callback);
    void Dispose() { queue.clear(); } // those that were begun still answer

private:
    std::deque<std::pair<AssetBundleScenelet, Action<Ref<engine::Layout>>>> queue;
    int inFlight = 0;
};

// For whoever lays out a location: shows all buildings below its object at one stage.
class LocationTools : public Component {
public:
    static void Describe(ClassInfo<LocationTools>& c);
    void SetAllBuildingsToDefault() { ShowFirstOf({"default"}); }
    void SetAllBuildingsToRepaired() { ShowFirstOf({"Var_1", "repaired"}); }
    void SetAllBuildingsToFinal();
    void SetAllBuildingsToAll();
    void CacheAllBuldingTransitionAnimations();

private:
    void ShowFirstOf(std::initializer_list<const char*> ids);
};
