#pragma once
#include "prelude.h"

#include <algorithm>

// The bundles that one feature needs beyond the usual ones.
struct BundleData {
    std::string id; // of the feature
    std::vector<std::string> bundleNames;

    static void Describe(ClassInfo<BundleData>& c) {
        c.Field("id", &BundleData::id).Key("id");
        c.Field("bundleNames", &BundleData::bundleNames).Key("bn");
    }
};

// In the save: which features need which bundles, so that they are loaded at the next start.
class AdditionalBundleData : public Watched {
public:
    static void Describe(ClassInfo<AdditionalBundleData>& c) {
        c.Field("bundleDatas", &AdditionalBundleData::bundleDatas).Key("bd");
    }

    // Every name once, in the order of the entries.
    std::vector<std::string> GetBundleList() const;
    std::vector<std::string> GetBundleList(std::string_view bundleId) const;
    // Replaces the names of an entry with the same id.
    void Add(BundleData data);
    void Remove(std::string_view id);

    std::vector<BundleData> bundleDatas;
};
