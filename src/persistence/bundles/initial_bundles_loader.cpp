/*
 * Creates the start-up download tasks on construction, so their size is known before
 * LoadInitialBundles runs them.
 */
#include "persistence/bundles/initial_bundles_loader.h"

#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/tasks/asset_bundle_task_creator.h"

namespace {

BundleTasks InitialTasks() {
    // Creates the loader if there is none yet, before the tasks are made.
    if (!AssetBundlesLoader::Instance()) AssetBundlesLoader::CreateInstance(true);
    return AssetBundleTaskCreator().CreateTasks(true);
}

} // namespace

InitialBundlesLoader::InitialBundlesLoader() : taskExecutor(InitialTasks()) {}

void InitialBundlesLoader::LoadInitialBundles(Action<bool> assetsLoadCallback) {
    // Added before Do, so that tasks which complete at once are still reported.
    taskExecutor.OnComplete.Add([assetsLoadCallback] { assetsLoadCallback(true); });
    taskExecutor.Do();
}
