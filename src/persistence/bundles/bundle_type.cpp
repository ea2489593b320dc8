/*
 * Cuts a bundle name at its first "~" or "^", and tells which types count as location content.
 */
#include "persistence/bundles/bundle_type.h"

std::string BundlesUtils::RemoveBundleNameVariant(std::string_view bundleName) {
    return std::string(bundleName.substr(0, bundleName.find_first_of("~^")));
}

bool BundlesUtils::IsLocationBundle(BundleType bundleType) {
    return bundleType == BundleType::Location || bundleType == BundleType::Dialogue || bundleType == BundleType::Comics;
}
