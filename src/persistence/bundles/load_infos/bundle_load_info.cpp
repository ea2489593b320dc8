/*
 * Decides from conditions, or from the player's place in the story, whether a bundle is to be
 * loaded, preloaded or unloaded. Match ties a name to a description; for the kinds that cover many
 * names it also stores what the later answers depend on, so Match has to come before them.
 */
#include "persistence/bundles/load_infos/bundle_load_info.h"

#include "engine/text/number.h"
#include "location/story_state.h"

namespace {

bool AnyHolds(const Conditions& conditions) {
    for (const Ref<ConditionNode>& condition : conditions) {
        if (!condition) continue;
        // Updated just before it is asked, so the state is current. The first one that holds ends
        // the loop, and those after it aren't updated.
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
    // Unloading wins over loading, and loading over preloading. Without `conditions` the preload
    // conditions are never asked.
    if (AnyHolds(unloadConditions)) return LoadType::Unload;
    if (conditions.empty() || AnyHolds(conditions)) return LoadType::Load;
    return AnyHolds(preloadConditions) ? LoadType::Preload : LoadType::Unload;
}

void FormattedLoadInfo::Describe(ClassInfo<FormattedLoadInfo>& c) {
    c.Base<SimpleBundleLoadInfo>();
    FIELDS(c, formattedBundleName);
}

bool FormattedLoadInfo::Match(std::string_view name) {
    // Built at the first match and kept; a later change of `formattedBundleName` has no effect.
    if (!regex) regex.emplace(formattedBundleName);
    bundleName = name;
    return regex->Matches(name);
}

bool GeneralLocationBundleLoadInfo::Match(std::string_view name) {
    static const engine::Regex form(R"(loc(\d+)(def|rep))");
    const auto match = form.Find(name);
    // "loc12rep" gives location 12, repaired. A number that can't be parsed is no match.
    if (!match || !engine::ParseNumber(match->groups[1], location)) return false;
    isRepaired = match->groups[2] == "rep";
    bundleName = name;
    return true;
}

bool GeneralLocationBundleLoadInfo::ShouldCopyToStreamingAssets() const {
    return copyToStreamingAssets && (!isRepaired || location == 1);
}

LoadType GeneralLocationBundleLoadInfo::GetLoadType() const {
    // With the story at location 3, loc2def is unloaded while loc3def and loc5def are loaded;
    // loc3rep and loc2rep are loaded, loc4rep is preloaded and loc5rep unloaded.
    const int ahead = location - StoryState::LocationIndex();
    if (!isRepaired) return ahead < 0 ? LoadType::Unload : LoadType::Load;
    return ahead > 1 ? LoadType::Unload : ahead == 1 ? LoadType::Preload : LoadType::Load;
}
