#pragma once
#include "persistence/bundles/bundle_params.h"

// The bundles that were downloaded, as files of the player's data folder. Each version has its own file, and only what
// has the listed size and hash is ever kept. One that was damaged on the disk since then goes.
namespace BundleCache {
std::string PathOf(std::string_view bundleName, const BundleParams& bundle);
bool Has(std::string_view bundleName, const BundleParams& bundle);
inline bool isFull = false; // the device had no room for the last one
// False when the content isn't the listed one or the device refuses.
bool Keep(std::string_view bundleName, const BundleParams& bundle, std::string_view content);
void Forget(std::string_view bundleName, const BundleParams& bundle);
// Makes room: all other versions go.
void ForgetOthers(std::string_view bundleName, const BundleParams& bundle);
} // namespace BundleCache
