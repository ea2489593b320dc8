#include "core/settings/resource_manager.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "location/location_controller.h"

engine::Asset* ResourceManager::FindBuiltIn(const engine::Class& wanted, std::string_view path,
                                            std::string_view itemName) {
    std::string name = "builtin/" + std::string(path);
    if (!itemName.empty()) name.append("/").append(itemName);
    return engine::findAsset ? engine::findAsset(&wanted, name) : nullptr;
}

bool ResourceManager::IsLoaded(std::string_view bundle) {
    return AssetBundlesLoader::HasInstance() && AssetBundlesLoader::Instance()->IsAssetBundleLoaded(bundle);
}

std::vector<std::string> ResourceManager::BundlesOfLocation(BundleType type) {
    std::vector<std::string> names;
    if (!GameController::HasInstance() || !AssetBundlesLoader::HasInstance()) return names;
    for (const auto& bundle : GameController::Instance()->Locations()->GetLoadedBundlesByLocationIndex())
        if (bundle.bundleType == type) names.push_back(bundle.bundleName);
    return names;
}

Ref<LanguageAsset> ResourceManager::GetLanguageFileAsset(LanguageCode currentLanguage, const std::string& sheetTitle) {
    const std::string name = NameOf(currentLanguage) + "_" + sheetTitle;
    if (sheetTitle != Language::Settings()->predefSheetTitle && IsLoaded("localization"))
        return AssetBundlesLoader::Instance()->GetBundleAsset<LanguageAsset>(
            "localization", "Assets/Localization/Languages/" + name + ".asset", false);
    return GetResource<LanguageAsset>("Languages", name);
}
