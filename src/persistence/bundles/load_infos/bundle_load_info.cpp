#include "persistence/bundles/load_infos/bundle_load_info.h"

namespace {

bool AnyHolds(const Conditions& conditions) {
    for (const Ref<ConditionNode>& condition : conditions) {
        if (!condition) continue;
        condition->Update();
        if (condition->GetState()) return true;
    }
    return false;
}

} // namespace

void SimpleBundleLoadInfo::Describe(ClassInfo<SimpleBundleLoadInfo>& c) {
    c.Base<IBundleLoadInfo>();
    FIELDS(c, bundleName, useVariants, copyToStreamingAssets, useCompressionVariants, bundleType, conditions);
}

LoadType SimpleBundleLoadInfo::GetLoadType() const {
    return conditions.empty() || AnyHolds(conditions) ? LoadType::Load : LoadType::Unload;
}

void BundleLoadInfo::Describe(ClassInfo<BundleLoadInfo>& c) {
    c.Base<SimpleBundleLoadInfo>();
    FIELDS(c, preloadConditions, unloadConditions);
}

LoadType BundleLoadInfo::GetLoadType() const {
    if (AnyHolds(unloadConditions)) return LoadType::Unload;
    if (conditions.empty() || AnyHolds(conditions)) return LoadType::Load;
    return AnyHolds(preloadConditions) ? LoadType::Preload : LoadType::Unload;
}

void FormattedLoadInfo::Describe(ClassInfo<FormattedLoadInfo>& c) {
    c.Base<SimpleBundleLoadInfo>();
    FIELDS(c, formattedBundleName);
}

bool FormattedLoadInfo::Match(std::string_view name) {
    if (!regex) regex.emplace(formattedBundleName);
    bundleName = name;
    return regex->Matches(name);
}
