#pragma once
#include "persistence/bundles/tasks/bundle_asset_task.h"

// Runs a set of tasks and knows how far it is.
class AssetBundleTaskExecutor : public Watched {
public:
    explicit AssetBundleTaskExecutor(BundleTasks tasks);

    void Do();
    float ProgressValue() const; // 0 to 1
    bool IsComplete() const { return isComplete; }
    // What had to be downloaded when this was made.
    double SizeToLoadMB() const { return sizeToLoadMB; }
    Event<> OnComplete;

private:
    void CheckAllBundlesLoaded();

    BundleTasks tasks;
    double sizeToLoadMB = 0;
    bool isComplete = false;
};
