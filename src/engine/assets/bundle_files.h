#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// The files of one bundle, whether they lie in folders or in a packed archive. No name leads out of them. Reading may
// be done on any thread; the files stay reachable as long as somebody holds this.
class BundleFiles {
public:
    // Several places are seen as one, the first in front: while developing, the sources and what was made from them.
    // Null when there is nothing at any of them. Opened again it has the files that lie there then.
    static std::shared_ptr<BundleFiles> Open(const std::vector<std::string>& places);
    BundleFiles(const BundleFiles&) = delete;

    const std::vector<std::string>& Names() const { return names; } // "sounds/tap.ogg"
    std::optional<std::string> Read(const std::string& name) const;

private:
    BundleFiles() = default;
    bool List(const std::string& folder); // false when a name can't be

    struct Mount;
    std::shared_ptr<const Mount> mount; // none: they lie in these folders
    std::vector<std::string> folders;
    std::vector<std::string> names;
};

} // namespace engine
