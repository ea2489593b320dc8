#pragma once
#include "location/location_controller.h"
#include "persistence/bundles/tasks/asset_bundle_task_executor.h"
#include "ui/windows/base_dialog.h"

// Sees to it that a feature's content is on the device before the feature opens: offers the player a window that
// downloads what is missing. The game makes a new one for each session.
class AssetBundlesTaskController : public Watched {
public:
    struct LoadParams {
        bool open = true; // shows the window
        bool openInQueue = true;
        bool startDownloadOnOpen = false;
        bool includePreload = false;
        PopupCallback onClose;
    };

    // Looks anew at what there is to do; does nothing of it yet.
    void CreateTasks(bool includePreload);
    // False when there is nothing to do of this kind; the feature can then go on at once.
    template <class T> bool TryLoadBundles() { return TryLoadBundles<T>(LoadParams()); }
    template <class T> bool TryLoadBundles(const LoadParams& loadParams) {
        CreateTasks(loadParams.includePreload);
        if (!IsBundlesNeedLoad<T>()) return false;
        PrepareDownload(loadParams);
        return true;
    }
    template <class T> bool IsBundlesNeedLoad() const {
        for (const auto& [name, task] : tasks)
            if (task.template As<T>()) return true;
        return false;
    }
    void StartDownload();
    Event<> OnCompleteLoadBundles;

    bool IsComplete() const { return taskExecutor && taskExecutor->IsComplete(); }
    float GetProgressValue() const { return taskExecutor ? taskExecutor->ProgressValue() : 0; }
    std::string GetProgressString() const; // "2/5" tasks
    const std::vector<LocationController::LoadedBundle>& GetLoadedBundlesByLocationIndex() const {
        return locationBundles;
    }

private:
    void PrepareDownload(const LoadParams& loadParams);
    void OnComplete();

    BundleTasks tasks;
    Shared<AssetBundleTaskExecutor> taskExecutor;
    std::vector<LocationController::LoadedBundle> locationBundles;
};
