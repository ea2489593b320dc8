#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

#include <optional>

// Names one content of a bundle: 128 bits, written as 32 hexadecimal digits. All zero when nothing is known.
struct BundleHash {
    static std::optional<BundleHash> Parse(std::string_view text);
    // The hash that a bundle file has to have.
    static BundleHash Of(std::string_view fileContent);
    std::string Text() const;
    friend bool operator==(const BundleHash&, const BundleHash&) = default;

    uint64_t high = 0, low = 0;
};

// One entry of a bundle list.
struct BundleParams {
    std::string name; // with the suffixes of its variants
    std::string url;  // the file's name only, for one that is shipped with the game
    int version = 0;  // within the major version
    double filesize = 0;
    BundleHash hash;
    int fullVersion = 0;
    bool isExist = false;
    bool isStreamingAssets = false;
    int qa = 0;
};

// One bundle that is shipped with the game.
struct BundleVersion {
    static void Describe(ClassInfo<BundleVersion>& c);
    std::string name;
    int version = 0;
    std::string hash;
};

// All bundles that are shipped with the game; written when its content is packed.
class StreamingAssetsBundlesVersions : public engine::Asset {
public:
    static void Describe(ClassInfo<StreamingAssetsBundlesVersions>& c);
    std::vector<BundleVersion> versions;
    std::string bundleListText; // the same as a server would list them
};
