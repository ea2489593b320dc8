#pragma once
#include "persistence/bundles/bundle_params.h"

// A bundle of the same list that brings a scene.
struct AdditionalBundleParams {
    std::string name, sceneName;
    bool scene = false;
};

// A list of bundles as servers send it and files keep it.
struct BundleList {
    // Throws a FormatError when any part of it can't be read.
    static BundleList Read(std::string_view json);
    static std::string UrlOf(const BundleParams& bundle, int majorVersion);

    std::vector<BundleParams> bundles;          // without what follows from the major version
    std::map<std::string, std::string> sources; // what they were made of, where that is told
    std::string program;                        // which can read them
    std::vector<AdditionalBundleParams> additional;
};
