#include "engine/assets/bundle_files.h"

#include "engine/base/log.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <physfs.h>
#include <stdexcept>

namespace engine {

// An archive can claim any length; none of our files comes near this.
constexpr PHYSFS_sint64 LargestFile = 128 << 20;

// A place can only be mounted once, so bundles that are opened again share it: a picture that is still drawn holds the
// old one.
struct BundleFiles::Mount {
    std::string root;                // stands in front of every name
    std::vector<std::string> places; // folders and archives that were really there

    explicit Mount(const std::vector<std::string>& wanted) {
        static int count = 0;
        root = "/" + std::to_string(++count) + "/";
        for (const std::string& place : wanted)
            if (PHYSFS_mount(place.c_str(), root.c_str(), 1))
                places.push_back(place);
            else if (PHYSFS_getLastErrorCode() != PHYSFS_ERR_NOT_FOUND)
                Log::Error("Can't open the bundle " + place + ": " + PHYSFS_getErrorByCode(PHYSFS_getLastErrorCode()));
    }
    ~Mount() {
        for (const std::string& place : places) PHYSFS_unmount(place.c_str());
    }
    Mount(const Mount&) = delete;
};

// What lies in a folder, without asking the system about each file: at the start that took longer than all else.
// Folders aren't mounted: each place can be only once, and several bundles may have it.
static void ListFolder(const std::string& place, std::vector<std::string>& names) {
    const size_t prefix = place.size() + !place.ends_with('/');
    std::error_code error; // a folder that can't be read counts as missing
    std::filesystem::recursive_directory_iterator at(place, error), end;
    for (; !error && at != end; at.increment(error))
        if (!at->is_symlink() && at->is_regular_file()) names.push_back(at->path().native().substr(prefix));
}

// Folder by folder, as archives are listed.
static bool Before(const std::string& a, const std::string& b) {
    const auto rank = [](char c) { return c == '/' ? 0 : uint8_t(c); };
    return std::ranges::lexicographical_compare(a, b, {}, rank, rank);
}

static std::optional<std::string> ReadIfThere(const std::string& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    const std::streamoff length = file ? std::streamoff(file.tellg()) : -1;
    if (length < 0 || length > LargestFile) return {};
    std::string bytes(size_t(length), '\0');
    if (!file.seekg(0).read(bytes.data(), length)) return {};
    return bytes;
}

static void StartPhysFs() {
    if (!PHYSFS_init(nullptr)) throw std::runtime_error("can't start the file system of bundles");
    // Its readers for the archives of old games believe what they read: 20 bytes of one can hang the game.
    std::vector<std::string> others;
    for (const PHYSFS_ArchiveInfo** type = PHYSFS_supportedArchiveTypes(); *type; ++type)
        if (std::string_view("ZIP") != (*type)->extension) others.push_back((*type)->extension);
    for (const std::string& type : others) PHYSFS_deregisterArchiver(type.c_str());
}

std::shared_ptr<BundleFiles> BundleFiles::Open(const std::vector<std::string>& places) {
    std::shared_ptr<BundleFiles> files(new BundleFiles);
    for (const std::string& place : places) {
        std::error_code error;
        if (std::filesystem::exists(place, error)) files->folders.push_back(place);
        if (error) Log::Error("Can't open the bundle " + place + ": " + error.message());
    }
    if (files->folders.empty()) return nullptr;
    if (std::ranges::all_of(files->folders, [](const auto& place) { return std::filesystem::is_directory(place); })) {
        for (const std::string& place : files->folders) ListFolder(place, files->names);
        std::ranges::sort(files->names, Before);
        files->names.erase(std::unique(files->names.begin(), files->names.end()), files->names.end());
        return files;
    }
    files->folders.clear();
    if (!PHYSFS_isInit()) StartPhysFs();
    static auto* const mounted = new std::map<std::vector<std::string>, std::weak_ptr<const Mount>>;
    std::weak_ptr<const Mount>& known = (*mounted)[places];
    files->mount = known.lock();
    if (!files->mount) known = files->mount = std::make_shared<const Mount>(places);
    if (files->mount->places.empty()) return nullptr;
    if (!files->List("")) {
        Log::Error("Can't open the bundle " + places.front() + ": a file in it has no proper name");
        return nullptr;
    }
    return files;
}

bool BundleFiles::List(const std::string& folder) {
    const std::unique_ptr<char*, void (*)(void*)> found(PHYSFS_enumerateFiles((mount->root + folder).c_str()),
                                                        PHYSFS_freeList);
    for (char** name = found.get(); name && *name; ++name) {
        if (!**name) return false; // "sounds//a.json": a folder that would hold itself
        const std::string path = folder + *name;
        PHYSFS_Stat info;
        if (!PHYSFS_stat((mount->root + path).c_str(), &info)) continue;
        if (info.filetype == PHYSFS_FILETYPE_DIRECTORY && !List(path + "/")) return false;
        if (info.filetype == PHYSFS_FILETYPE_REGULAR) names.push_back(path);
    }
    return true;
}

std::optional<std::string> BundleFiles::Read(const std::string& name) const {
    if (!mount) {
        if (!std::ranges::binary_search(names, name, Before)) return {};
        for (const std::string& folder : folders)
            if (auto bytes = ReadIfThere(folder + "/" + name)) return bytes;
        return {};
    }
    const std::unique_ptr<PHYSFS_File, int (*)(PHYSFS_File*)> file(PHYSFS_openRead((mount->root + name).c_str()),
                                                                   PHYSFS_close);
    const PHYSFS_sint64 length = file ? PHYSFS_fileLength(file.get()) : -1;
    if (length < 0 || length > LargestFile) return {};
    std::string bytes(size_t(length), '\0');
    if (PHYSFS_readBytes(file.get(), bytes.data(), PHYSFS_uint64(length)) != length) return {};
    return bytes;
}

} // namespace engine
