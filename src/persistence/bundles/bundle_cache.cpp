/*
 * Stores downloaded bundles, one folder for each bundle name and one file for each version and
 * hash, with a note beside it once it was found whole. Keep checks the content before it writes,
 * and Has checks the file again only if the note no longer fits. The loader clears old versions
 * with ForgetOthers, downloads, then calls Keep.
 */
#include "persistence/bundles/bundle_cache.h"

#include "engine/files/files.h"
#include "engine/text/format.h"

#include <filesystem>

namespace Files = engine::Files;

namespace {

std::string FolderOf(std::string_view bundleName) {
    // The name becomes part of a path, so an unfit one throws here; every function that builds a
    // path passes this check.
    if (!Files::IsSafeName(bundleName))
        throw std::invalid_argument("no bundle can be called " + std::string(bundleName));
    return engine::Format("{0}/bundles/{1}/", Files::DataFolder(), bundleName);
}

std::string FileOf(const BundleParams& bundle) {
    return engine::Format("{0}_{1}.bundle", bundle.fullVersion, bundle.hash.Text());
}

// A file is only looked through again when it has changed since it was found whole; a note beside it says when.
std::string NoteOf(const std::string& path) { return path + ".whole"; }

std::string LastChangeOf(const std::string& path) {
    // With an error code both calls report a failure by their value instead of throwing, for
    // instance when the file is gone.
    std::error_code error;
    return std::to_string(std::filesystem::last_write_time(path, error).time_since_epoch().count()) + " " +
           std::to_string(std::filesystem::file_size(path, error));
}

bool IsWhole(const std::string& path, const BundleHash& hash) {
    // Without a listed hash there is nothing to compare. A missing note reads as an empty
    // optional, which equals no text, so the file is then hashed.
    if (hash == BundleHash() || Files::Read(NoteOf(path)) == LastChangeOf(path)) return true;
    const std::optional<std::string> content = Files::Read(path);
    if (!content || BundleHash::Of(*content) != hash) return false;
    Files::Write(NoteOf(path), LastChangeOf(path));
    return true;
}

} // namespace

std::string BundleCache::PathOf(std::string_view bundleName, const BundleParams& bundle) {
    return FolderOf(bundleName) + FileOf(bundle);
}

bool BundleCache::Has(std::string_view bundleName, const BundleParams& bundle) {
    const std::string path = PathOf(bundleName, bundle);
    if (!Files::Exists(path)) return false;
    if (IsWhole(path, bundle.hash)) return true;
    Log::Warning(path + " has been damaged and goes");
    Forget(bundleName, bundle);
    return false;
}

bool BundleCache::Keep(std::string_view bundleName, const BundleParams& bundle, std::string_view content) {
    // Old lists only tell versions.
    constexpr size_t LargestOfOldList = 200'000'000;
    // A listed size must match to the byte; without one only the upper limit holds.
    if (bundle.filesize != 0 ? double(content.size()) != bundle.filesize : content.size() > LargestOfOldList)
        return false;
    if (bundle.hash != BundleHash() && BundleHash::Of(content) != bundle.hash) return false;
    const std::string path = PathOf(bundleName, bundle);
    // The note holds the file's time and size, so it can only be written after the file. If either
    // write fails, the flag is set and the loader speaks of missing room.
    isFull = !Files::Write(path, content) || !Files::Write(NoteOf(path), LastChangeOf(path));
    return !isFull;
}

void BundleCache::Forget(std::string_view bundleName, const BundleParams& bundle) {
    const std::string path = PathOf(bundleName, bundle);
    Files::Delete(path);
    Files::Delete(NoteOf(path));
}

void BundleCache::ForgetOthers(std::string_view bundleName, const BundleParams& bundle) {
    const std::string folder = FolderOf(bundleName), wanted = FileOf(bundle);
    // Compares the beginning, not the whole name, to spare the note too: for "12_ab.bundle" the
    // file "12_ab.bundle.whole" stays and "11_cd.bundle" goes.
    for (const std::string& file : Files::List(folder))
        if (!file.starts_with(wanted)) Files::Delete(folder + file);
}
