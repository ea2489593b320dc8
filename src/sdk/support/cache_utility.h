#pragma once
#include "engine/draw/sprite.h"
#include "engine/formats/records.h"
#include "prelude.h"

namespace QuillonSDK {

// Files that came from a server and needn't be fetched again.
struct CacheUtility {
    // Under which name an address is kept: what follows its last slash; empty if no file can be called that.
    static std::string ConvertUrlToPath(const std::string& url);
    static void SaveDataToCache(const std::string& bytes, const std::string& path);
    static Shared<engine::Texture> LoadTextureFromCache(const std::string& path); // or none

    // What lies there as JSON; none if it is missing or damaged.
    template <class T> static std::optional<T> LoadDataFromCache(const std::string& path) {
        T data;
        return Read(path, engine::TypeOf<T>(), &data) ? std::optional(std::move(data)) : std::nullopt;
    }

private:
    static bool Read(const std::string& path, const engine::Type& type, void* data);
};

} // namespace QuillonSDK
