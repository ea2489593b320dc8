#include "persistence/bundles/bundle_cache.h"

#include "engine/files/files.h"
#include "engine/text/format.h"

namespace Files = engine::Files;

namespace {

std::string FolderOf(std::string_view bundleName) {
    if (!Files::IsSafeName(bundleName))
        throw std::invalid_argument("no bundle can be called " + std::string(bundleName));
    return engine::Format("{0}/bundles/{1}/", Files::DataFolder(), bundleName);
}

std::string FileOf(const BundleParams& bundle) {
    return engine::Format("{0}_{1}.bundle", bundle.fullVersion, bundle.hash.Text());
}

} // namespace

std::string BundleCache::PathOf(std::string_view bundleName, const BundleParams& bundle) {
    return FolderOf(bundleName) + FileOf(bundle);
}

bool BundleCache::Has(std::string_view bundleName, const BundleParams& bundle) {
    return Files::Exists(PathOf(bundleName, bundle));
}

bool BundleCache::Keep(std::string_view bundleName, const BundleParams& bundle, std::string_view content) {
    // Old lists only tell versions.
    if (bundle.filesize != 0 && double(content.size()) != bundle.filesize) return false;
    if (bundle.hash != BundleHash() && BundleHash::Of(content) != bundle.hash) return false;
    return Files::Write(PathOf(bundleName, bundle), content);
}

void BundleCache::Forget(std::string_view bundleName, const BundleParams& bundle) {
    Files::Delete(PathOf(bundleName, bundle));
}

void BundleCache::ForgetOthers(std::string_view bundleName, const BundleParams& bundle) {
    const std::string folder = FolderOf(bundleName), wanted = FileOf(bundle);
    for (const std::string& file : Files::List(folder))
        if (file != wanted) Files::Delete(folder + file);
}
