/*
 * Runs a set of bundle tasks side by side and reports once when the last has completed. Every
 * completion leads to CheckAllBundlesLoaded, which looks over the whole set and runs the post
 * actions only when nothing is outstanding.
 */
#include "persistence/bundles/tasks/asset_bundle_task_executor.h"

#include "core/game_constants.h"
#include "persistence/bundles/asset_bundles_loader.h"

AssetBundleTaskExecutor::AssetBundleTaskExecutor(BundleTasks t) : tasks(std::move(t)) {
    for (const auto& [name, task] : tasks)
        if (task->loadType != LoadType::Unload && !task->IsBundleCached())
            sizeToLoadMB += task->GetBundleSize() * GameConstants::BYTES_TO_MEGABYTES_FACTOR;
}

void AssetBundleTaskExecutor::Do() {
    const BundleTasks started = tasks; // a copy, as the last task to complete may destroy this object
    for (const auto& [name, task] : started) {
        // Added before Do, so a task that completes within the call is noticed too.
        task->OnComplete.Add(this, &AssetBundleTaskExecutor::CheckAllBundlesLoaded);
        task->Do();
    }
}

void AssetBundleTaskExecutor::CheckAllBundlesLoaded() {
    if (isComplete) return;
    for (const auto& [name, task] : tasks)
        if (!task->IsCompleted) return;
    // Set before the post actions, so a further call during them returns at once.
    isComplete = true;
    for (const auto& [name, task] : tasks) engine::Guard(this, [&] { task->DoPostAction(); });
    OnComplete.Raise();
}

float AssetBundleTaskExecutor::ProgressValue() const {
    if (isComplete) return 1;
    float sum = 0;
    int count = 0;
    for (const auto& [name, task] : tasks) {
        // Unload tasks don't count: loads at 1 and 0.5 beside an unload give 0.75, and unloads
        // alone give 1.
        if (task->loadType == LoadType::Unload) continue;
        sum += AssetBundlesLoader::Instance()->GeBundleLoadingProgress(task->BundleName);
        ++count;
    }
    return count ? sum / float(count) : 1;
}
