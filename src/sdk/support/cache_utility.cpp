/*
 * Keeps fetched bytes on disk and reads them back as textures or JSON records, with a missing file
 * giving nothing instead of an error.
 */
#include "sdk/support/cache_utility.h"

#include "engine/files/files.h"
#include "engine/text/format.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/support/support_server.h"

namespace QuillonSDK {

std::string CacheUtility::ConvertUrlToPath(const std::string& url) {
    const size_t slash = url.rfind('/');
    const std::string name = slash == url.npos ? "" : url.substr(slash + 1);
    // A name with any other character is refused whole: "a/cat.png" gives "cat.png", but
    // "a/cat.png?v=2" and "a/my_cat.png" give an empty string.
    const bool isPlain = std::ranges::all_of(name, [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '.' || c == '-';
    });
    return isPlain && engine::Files::IsSafeName(name) ? name : "";
}

void CacheUtility::SaveDataToCache(const std::string& bytes, const std::string& path) {
    engine::Files::Write(path, bytes, {.flush = false});
}

Shared<engine::Texture> CacheUtility::LoadTextureFromCache(const std::string& path) {
    const auto bytes = engine::Files::Read(path);
    return bytes ? Shared<engine::Texture>(engine::Texture::Read(*bytes)) : nullptr;
}

bool CacheUtility::Read(const std::string& path, const engine::Type& type, void* data) {
    const auto bytes = engine::Files::Read(path);
    if (!bytes) return false;
    // A damaged file is logged and then counts as missing. The record may be half filled by then,
    // so LoadDataFromCache drops it when this returns false.
    try {
        return engine::ReadJson(*bytes, type, data, engine::RecordStyle::Json);
    } catch (const engine::FormatError& e) {
        QuillonDebug::LogError(SupportConstants::LOG_TYPE, [&] {
            return engine::Format("Exception: {0}, data didn`t load by path: {1}", e.what(), path);
        });
        return false;
    }
}

} // namespace QuillonSDK
