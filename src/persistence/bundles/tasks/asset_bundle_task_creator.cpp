/*
 * Works out a map from bundle name to task in three passes that share it: the fixed set, the
 * bundles noted in the save, then those the server lists. The order matters, because the first
 * pass writes its entries outright while AddTask leaves a name alone that already has one. Network
 * state is read once at the start and holds for the whole run. The location's bundles are gathered
 * on the side and can be asked for after CreateTasks.
 */
#include "persistence/bundles/tasks/asset_bundle_task_creator.h"

#include "core/logs/debug_log.h"
#include "data/language/font_textures_loader.h"
#include "data/language/language.h"
#include "network/server/game_server.h"
#include "persistence/bundles/additional_bundle_data.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/load_infos/bundles_load_settings.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"

#include <set>

namespace {

std::string FontBundle() {
    const Ref<FontTexturesLoader> fonts = ResourceManager::GetFontTextureLoader();
    // Empty when there is no font loader; AddAlwaysNeeded then adds no font task.
    return fonts ? fonts->GetBundleNameByLanguageCode(Language::CurrentLanguage()) : std::string();
}

} // namespace

BundleTasks AssetBundleTaskCreator::CreateTasks(bool includePreload) {
    tasks.clear();
    locationBundles.clear();
    isOnline = GameServer::Instance().IsOnline();
    AddAlwaysNeeded();
    AddFromSave();
    AddListed();
    // Preload tasks are dropped at the end, by their own load type. A bundle from the save that
    // the list would only preload got its Load task first, and so it stays.
    if (!includePreload) {
        // erase gives the position of the next task; stepping on from an erased one would not be
        // valid.
        for (auto task = tasks.begin(); task != tasks.end();)
            task = task->second->loadType == LoadType::Preload ? tasks.erase(task) : task + 1;
    }
    // Hands the map over, which is why the next call begins by clearing it. locationBundles stays
    // here for GetLocationBundles.
    return std::move(tasks);
}

void AssetBundleTaskCreator::AddAlwaysNeeded() {
    Need<LoadUIBundleTask>("base_ui");
    Need<LoadInitialBundleTask>("commonresources");
    Need<LoadInitialBundleTask>("settings");
    Need<LoadInitialBundleTask>("fue_settings");
    Need<LoadInitialBundleTask>("uibundle");
    Need<LoadAudioBundleTask>("audioresources");
    Need<LoadSettingsBundleTask>("localization");
    Need<LoadSettingsBundleTask>("daily_bonus");
    Need<LoadHOAssetsTask>("ho_1_gates");
    if (const std::string fonts = FontBundle(); !fonts.empty()) Need<LoadSettingsBundleTask>(fonts);
    Need<LoadInitialBundleTask>("ho_configs");
}

template <class T> void AssetBundleTaskCreator::Need(const std::string& name) {
    // Assigns without asking whether the bundle is loaded, unlike AddTask, so these tasks are made
    // on every call.
    tasks[name] = MakeShared<T>(name, LoadType::Load);
}

void AssetBundleTaskCreator::AddFromSave() {
    if (!HasSave()) return;
    const Shared<SavesData>& save = Save()->SavesData();
    if (!save->additionalBundleData) return;
    const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
    // A name in the save may have left the list since, so it must still be listed. Offline it must
    // also be in the cache.
    for (const std::string& name : save->additionalBundleData->GetBundleList())
        if (loader->IsListed(name) && (isOnline || loader->IsBundleCached(name)))
            AddTask<LoadAdditionalBundleTask>(name, LoadType::Load);
}

void AssetBundleTaskCreator::AddListed() {
    // Always the built-in settings: the bundle with newer ones may be among those to load.
    const auto settings = ResourceManager::GetResource<BundlesLoadSettings>("BundlesLoadSettings");
    std::set<std::string> seen{"android", "ios"};
    for (const std::string& key : AssetBundlesLoader::Instance()->GetServerBundlesNames()) {
        const std::string name = BundlesUtils::RemoveBundleNameVariant(key);
        // Variants such as "base_ui~hd^1" come down to one plain name, and only the first of them
        // is handled. The two names put in beforehand are skipped the same way.
        if (!seen.insert(name).second) continue;
        const Shared<IBundleLoadInfo> info = settings->GetBundleInfo(name);
        if (!info) {
            DebugLog("Bundle info for " + name + " not found");
        } else if (info->IsLocationBundle()) {
            // Only location bundles get preload and unload tasks; for others, just LoadType::Load
            // leads to one.
            AddLocationBundle(*info);
        } else if (info->GetLoadType() == LoadType::Load) {
            AddTask<LoadAdditionalBundleTask>(info->BundleName(), LoadType::Load);
        }
    }
}

void AssetBundleTaskCreator::AddLocationBundle(const IBundleLoadInfo& info) {
    const std::string& name = info.BundleName();
    switch (const LoadType type = info.GetLoadType()) {
    case LoadType::Load:
        AddTask<LoadLocationAssetsTask>(name, type);
        // Noted even when AddTask makes no task because the bundle is already loaded.
        locationBundles.push_back({name, info.GetBundleType()});
        break;
    case LoadType::Preload:
        AddTask<PreloadLocationAssetTask>(name, type);
        break;
    case LoadType::Unload:
        AddTask<UnloadLocationAssetTask>(name, type);
        break;
    }
}

template <class T> void AssetBundleTaskCreator::AddTask(const std::string& name, LoadType loadType) {
    const bool isLoaded = AssetBundlesLoader::Instance()->IsAssetBundleLoaded(name);
    // Unloading needs a loaded bundle, the other types one that isn't: for a loaded bundle, Load
    // and Preload add nothing and Unload adds its task.
    const bool hasWork = loadType == LoadType::Unload ? isLoaded : !isLoaded;
    if (!hasWork || tasks.contains(name) || (!isOnline && loadType == LoadType::Preload)) return;
    tasks[name] = MakeShared<T>(name, loadType);
}
