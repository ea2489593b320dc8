#pragma once
#include "persistence/bundles/tasks/asset_bundle_task_executor.h"

// Loads, while the game starts, every bundle that the location needs.
class InitialBundlesLoader : public Watched {
public:
    InitialBundlesLoader();
    // What has to be downloaded for it, as known from the start.
    double AllLoadedSize() const { return taskExecutor.SizeToLoadMB(); }
    bool IsNeedDownload() const { return AllLoadedSize() > 0; }

    // The callback comes, with true, when all are there; without a connection that may take several attempts.
    void LoadInitialBundles(Action<bool> assetsLoadCallback);
    float GetProgressValue() const { return taskExecutor.ProgressValue(); }

private:
    AssetBundleTaskExecutor taskExecutor;
};
