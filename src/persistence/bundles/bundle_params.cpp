/*
 * Converts bundle hashes between text and two 64-bit halves, and names the fields of the shipped
 * list for serialization.
 */
#include "persistence/bundles/bundle_params.h"

#include "engine/crypto/crypto.h"

#include <charconv>

std::optional<BundleHash> BundleHash::Parse(std::string_view text) {
    if (text.size() != 32) return {};
    BundleHash hash;
    for (uint64_t* half : {&hash.high, &hash.low}) {
        const char* end = text.data() + 16;
        // Parsing must reach the 16th digit of each half, so a sign or a stray letter gives none.
        if (std::from_chars(text.data(), end, *half, 16).ptr != end) return {};
        text.remove_prefix(16);
    }
    return hash;
}

BundleHash BundleHash::Of(std::string_view fileContent) {
    // 16 bytes make 32 digits, so Parse can't fail here.
    return *Parse(engine::ToHex(engine::Sha256(fileContent).substr(0, 16)));
}

std::string BundleHash::Text() const {
    std::string bytes;
    // Highest byte first, the order in which Parse reads them.
    for (const uint64_t half : {high, low})
        for (int shift = 56; shift >= 0; shift -= 8) bytes += char(half >> shift);
    return engine::ToHex(bytes);
}

void BundleVersion::Describe(ClassInfo<BundleVersion>& c) { FIELDS(c, name, version, hash); }

void StreamingAssetsBundlesVersions::Describe(ClassInfo<StreamingAssetsBundlesVersions>& c) {
    c.Base<Asset>();
    FIELDS(c, versions, bundleListText);
}
