#pragma once
#include "persistence/bundles/bundle_type.h"
#include "prelude.h"

// Knows the locations and what they are made of. So far nothing is loaded for any.
class LocationController : public Watched {
public:
    struct LoadedBundle {
        std::string bundleName;
        BundleType bundleType;
    };
    // For the current location, in the order in which they were loaded.
    const std::vector<LoadedBundle>& GetLoadedBundlesByLocationIndex() const { return loadedBundles; }

private:
    std::vector<LoadedBundle> loadedBundles;
};
