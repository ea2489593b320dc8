/*
 * Builds the list of bundle tasks, wraps it in an executor and lets a window start the work.
 * TryLoadBundles goes through CreateTasks and then PrepareDownload; the window's action later
 * calls StartDownload, and the executor's event leads to OnComplete, which empties the list and
 * tells the listeners. StartDownload works on the executor that PrepareDownload made, so it can't
 * come first.
 */
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"

#include "engine/text/format.h"
#include "persistence/bundles/content_update_dialog.h"
#include "persistence/bundles/tasks/asset_bundle_task_creator.h"
#include "ui/windows/ui_main_controller.h"

void AssetBundlesTaskController::CreateTasks(bool includePreload) {
    AssetBundleTaskCreator creator;
    tasks = creator.CreateTasks(includePreload);
    locationBundles = creator.GetLocationBundles();
}

void AssetBundlesTaskController::PrepareDownload(const LoadParams& loadParams) {
    taskExecutor = MakeShared<AssetBundleTaskExecutor>(tasks);
    // Without the window the executor still stands ready, but nothing runs until StartDownload is
    // called.
    if (!loadParams.open) return;
    const Ref<BaseDialog> window = Windows()->GetWindow("ContentUpdateDialog");
    const ContentUpdateDialog::Data data{Action<>(this, &AssetBundlesTaskController::StartDownload),
                                         taskExecutor->SizeToLoadMB(), loadParams.startDownloadOnOpen};
    if (loadParams.openInQueue)
        window->OpenInQueue(loadParams.onClose, {data});
    else
        window->Open(loadParams.onClose, {data});
}

void AssetBundlesTaskController::StartDownload() {
    // Holds the executor while Do runs, also when a listener prepares another download and so
    // replaces the member.
    const Shared<AssetBundleTaskExecutor> executor = taskExecutor;
    executor->OnComplete.Add(this, &AssetBundlesTaskController::OnComplete);
    executor->Do();
}

void AssetBundlesTaskController::OnComplete() {
    taskExecutor->OnComplete.Remove(this, &AssetBundlesTaskController::OnComplete);
    // From here on IsBundlesNeedLoad is false and the progress text is "0/0"; IsComplete still
    // asks the executor, which stays.
    tasks.clear();
    OnCompleteLoadBundles.Raise();
}

std::string AssetBundlesTaskController::GetProgressString() const {
    const auto done = std::ranges::count_if(tasks, [](const auto& entry) { return entry.second->IsCompleted; });
    return engine::Format("{0}/{1}", done, tasks.size());
}
