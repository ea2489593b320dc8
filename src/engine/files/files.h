#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Whole files: caches, logs, and below SafeFile what must not be lost. A file is only ever replaced as a whole, so a
// crash or a full disk at any moment leaves the old content or the new, never a part. Contents are bytes in a
// std::string.
namespace Files {

struct WriteOptions {
    bool ownerOnly = false; // nobody else on the device may read it
    bool flush = true;      // wait until a power cut can't cost it; without, call Flush later
    // Called when the new content lies ready beside the file. False gives up.
    std::function<bool()> makeWay = {};
};

// Missing folders on the way are made. False when the device refuses; a warning says why.
bool Write(const std::string& path, std::string_view bytes, WriteOptions options = {});
// Waits until a file is safe from a power cut. May be called from any thread.
bool Flush(const std::string& path);
std::optional<std::string> Read(const std::string& path);
// The same, telling a missing file (`problem` is empty) from one that can't be read now.
std::optional<std::string> Read(const std::string& path, std::string& problem);

// Renames a file that can't be read, so that nothing overwrites what may still be mended. Returns its new path.
std::string SetAside(const std::string& path);

bool Exists(const std::string& path);
// Whether files may be written in a folder; a device that is full doesn't count.
bool MayWriteIn(const std::string& folder);
bool Delete(const std::string& path);
// Names of the files directly in a folder, sorted.
std::vector<std::string> List(const std::string& folder);

// A name from outside (a server, a link, another player) may only become part of a path when this holds: relative,
// no "..", no backslash or control characters, no hidden files.
bool IsSafeName(std::string_view name);

// Where the player's files live, without a slash at the end. The game sets it once, before anything else reads it;
// UsualDataFolder is where this system keeps such files for an application of that name.
const std::string& DataFolder();
void SetDataFolder(std::string folder);
std::string UsualDataFolder(std::string_view application);
// Keeps other runs of the program away from a folder until this one ends. Waits for one that is just ending; false when
// it doesn't.
bool Claim(const std::string& folder, double seconds);

} // namespace Files
} // namespace engine
