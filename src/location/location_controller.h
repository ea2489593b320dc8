#pragma once
#include "persistence/bundles/bundle_type.h"
#include "prelude.h"

// Knows the locations and what they are made of.
class LocationController : public Watched {
public:
    struct LoadedBundle {
        std::string bundleName;
        BundleType bundleType;
    };
    // Those that the current location is made of.
    const std::vector<LoadedBundle>& GetLoadedBundlesByLocationIndex() const;
};
