/*
 * Finds the description that answers for a bundle name and builds the full name this device asks
 * for. The Should methods and AppendVariants go through InfoOfVariant, which strips the suffixes
 * before GetBundleInfo searches the four lists. A name that nothing matches needs no variants and
 * isn't copied.
 */
#include "persistence/bundles/load_infos/bundles_load_settings.h"

#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"

void BundlesLoadSettings::Describe(ClassInfo<BundlesLoadSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, locationLoadInfos, settings, hoBundleLoadInfos, additionalBundleLoadInfos);
}

Shared<IBundleLoadInfo> BundlesLoadSettings::GetBundleInfo(std::string_view bundleName) const {
    Shared<IBundleLoadInfo> found;
    const auto findIn = [&](const auto& infos) {
        for (const auto& info : infos)
            if (!found && info && info->Match(bundleName)) found = info;
    };
    findIn(locationLoadInfos);
    findIn(settings);
    findIn(hoBundleLoadInfos);
    findIn(additionalBundleLoadInfos);
    return found;
}

Shared<IBundleLoadInfo> BundlesLoadSettings::InfoOfVariant(std::string_view bundleName) const {
    return GetBundleInfo(BundlesUtils::RemoveBundleNameVariant(bundleName));
}

bool BundlesLoadSettings::ShouldUseVariants(std::string_view bundleName) const {
    const auto info = InfoOfVariant(bundleName);
    return info && info->ShouldUseVariants();
}

bool BundlesLoadSettings::ShouldUseCompressionVariants(std::string_view bundleName) const {
    const auto info = InfoOfVariant(bundleName);
    return info && info->ShouldUseCompressionVariants();
}

bool BundlesLoadSettings::ShouldCopyToStreamingAssets(std::string_view bundleName) const {
    const auto info = InfoOfVariant(bundleName);
    return info && info->ShouldCopyToStreamingAssets();
}

std::string BundlesLoadSettings::AppendVariants(std::string_view bundleName) const {
    // Suffixes are added to the name as given, so it should come without them, or they would
    // appear twice.
    std::string key(bundleName);
    const auto info = InfoOfVariant(bundleName);
    if (!info) return key;
    if (info->ShouldUseVariants()) {
        // The graphics suffix goes before the compression suffix, as in "base_ui~hd^1"; the same
        // order is needed to find the name in the list.
        const GameSettings& settings = *ResourceManager::GetGameSettings();
        const bool isSmall = AppUtils::GetAssetBundleVariant() == AssetBundlesVariant::GraphicsSD;
        key += isSmall ? settings.BundlesPostfixSD : settings.BundlesPostfixHD;
    }
    const CompressionVariant compression = ResourceManager::GetGeneralSettings()->compressionVariant;
    // The default compression adds nothing; a variant with the value 2 adds "^2".
    if (info->ShouldUseCompressionVariants() && compression > CompressionVariant::Default)
        key += "^" + std::to_string(int(compression));
    return key;
}
