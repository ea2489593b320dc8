#pragma once
#include "location/location_controller.h"
#include "persistence/bundles/tasks/bundle_asset_task.h"

class IBundleLoadInfo;

// Finds out what is to be done with which bundle: those that the game always needs, those that features noted in the
// save, and every listed one by the conditions of its load info.
class AssetBundleTaskCreator {
public:
    BundleTasks CreateTasks(bool includePreload);
    // The bundles that the location wants loaded, whether they are or not.
    const std::vector<LocationController::LoadedBundle>& GetLocationBundles() const { return locationBundles; }

private:
    void AddAlwaysNeeded();
    void AddFromSave();
    void AddListed();
    void AddLocationBundle(const IBundleLoadInfo& info);
    template <class T> void Need(const std::string& name); // also when it is loaded
    // Unless it is there already, or can't be done without network.
    template <class T> void AddTask(const std::string& name, LoadType loadType);

    BundleTasks tasks;
    std::vector<LocationController::LoadedBundle> locationBundles;
    bool isOnline = false;
};
