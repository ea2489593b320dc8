/*
 * Does the untemplated part of the asset lookup: finding built-in assets, asking whether a bundle
 * is loaded, listing the current location's bundles and choosing the source of a language sheet.
 * The templates in the header add the type and the fallback from bundle to built-in.
 */
#include "core/settings/resource_manager.h"

#include "core/game/game_controller.h"
#include "data/collections/text_map.h"
#include "data/language/language.h"
#include "location/location_controller.h"

// Asked for thousands of times, so what was found is remembered here by its bare name.
engine::Asset* ResourceManager::FindBuiltIn(const engine::Class& wanted, std::string_view path,
                                            std::string_view itemName) {
    struct Known {
        const engine::Class* itsClass;
        Ref<engine::Asset> asset;
    };
    // The key holds no class, so asking for the same path as another class misses and, if that
    // finds something, replaces the entry.
    static TextMap<Known> cache;
    std::string joined;
    // "Languages" and "EN_Common" become "Languages/EN_Common". The text lies in joined, outside
    // the if, because path is only a view of it and is read until the end.
    if (!itemName.empty()) path = joined = std::string(path) + "/" + std::string(itemName);
    const auto known = cache.find(path);
    if (known != cache.end() && known->second.itsClass == &wanted && known->second.asset)
        return known->second.asset.Get();
    engine::Asset* asset = engine::findAsset ? engine::findAsset(&wanted, "builtin/" + std::string(path)) : nullptr;
    // Only finds are remembered; a path that gave nothing is searched again next time.
    if (asset) cache.insert_or_assign(std::string(path), Known{&wanted, asset});
    return asset;
}

bool ResourceManager::IsLoaded(std::string_view bundle) {
    return AssetBundlesLoader::HasInstance() && AssetBundlesLoader::Instance()->IsAssetBundleLoaded(bundle);
}

// Empty while the game controller or the bundle loader doesn't exist. The order of the names
// matters: callers take the first bundle that has the asset.
std::vector<std::string> ResourceManager::BundlesOfLocation(BundleType type) {
    std::vector<std::string> names;
    if (!GameController::HasInstance() || !AssetBundlesLoader::HasInstance()) return names;
    for (const auto& bundle : Game()->Locations()->GetLoadedBundlesByLocationIndex())
        if (bundle.bundleType == type) names.push_back(bundle.bundleName);
    return names;
}

// The bundle is asked only for other sheets than the predefined one, and only if it is loaded and
// isn't marked as streaming assets. If it lacks the sheet, the built-in one is used.
Ref<LanguageAsset> ResourceManager::GetLanguageFileAsset(LanguageCode currentLanguage, const std::string& sheetTitle) {
    const std::string name = NameOf(currentLanguage) + "_" + sheetTitle;
    // What came with the game is built in, too.
    if (sheetTitle != Language::Settings()->predefSheetTitle && IsLoaded("localization") &&
        !AssetBundlesLoader::Instance()->GetBundleParams("localization").isStreamingAssets)
        if (const auto newer = AssetBundlesLoader::Instance()->GetBundleAsset<LanguageAsset>(
                "localization", "Assets/Localization/Languages/" + name + ".asset", false))
            return newer;
    return GetResource<LanguageAsset>("Languages", name);
}
