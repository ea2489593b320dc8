/*
 * Keeps one list of bundle names for each id and merges them on request. Add and Remove look an
 * entry up by its id, which keeps ids unique as long as entries come in through Add.
 */
#include "persistence/bundles/additional_bundle_data.h"

std::vector<std::string> AdditionalBundleData::GetBundleList() const {
    std::vector<std::string> names;
    // With entries {a, b} and {b, c} the result is a, b, c.
    for (const BundleData& data : bundleDatas)
        for (const std::string& name : data.bundleNames)
            if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
    return names;
}

std::vector<std::string> AdditionalBundleData::GetBundleList(std::string_view bundleId) const {
    const auto found = std::ranges::find(bundleDatas, bundleId, &BundleData::id);
    return found == bundleDatas.end() ? std::vector<std::string>() : found->bundleNames;
}

void AdditionalBundleData::Add(BundleData data) {
    const auto found = std::ranges::find(bundleDatas, data.id, &BundleData::id);
    // A known id keeps its place, so the order of GetBundleList stays; its old names are dropped,
    // not merged.
    if (found == bundleDatas.end())
        bundleDatas.push_back(std::move(data));
    else
        found->bundleNames = std::move(data.bundleNames);
}

void AdditionalBundleData::Remove(std::string_view id) {
    const auto found = std::ranges::find(bundleDatas, id, &BundleData::id);
    if (found != bundleDatas.end()) bundleDatas.erase(found);
}
