/*
 * Resolves names below the authors' content folder and reads or writes the files there. The folder
 * is either set from outside or searched for on first use, and the answer is kept until SetContent
 * replaces it. Reading, writing and the bundle look-ups ask Content() first, so without a folder
 * they come back empty-handed.
 */
#include "devtools/authoring/project.h"

#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/files/files.h"

#include <filesystem>

namespace Project {

// Unset means not searched yet; an empty string means searched and not found.
static std::optional<std::string> contentFolder;

void SetContent(std::string folder) { contentFolder = std::move(folder); }

const std::string& Content() {
    if (!contentFolder) {
        // The sources lie before the cooked bundles, and have a page for their authors.
        const std::vector<std::string> folders = engine::ContentFolders();
        const bool isProject = !folders.empty() && engine::Files::Exists(folders[0] + "/README.md");
        contentFolder = isProject ? folders[0] : std::string();
    }
    return *contentFolder;
}

std::optional<std::string> Read(const std::string& file) {
    if (Content().empty() || !engine::Files::IsSafeName(file)) return {};
    return engine::Files::Read(Content() + "/" + file);
}

bool Write(const std::string& file, const std::string& text) {
    if (!Content().empty() && engine::Files::IsSafeName(file))
        return engine::Files::Write(Content() + "/" + file, text);
    engine::Log::Warning("the project has no place for " + file);
    return false;
}

std::string BundleNamed(const std::string& start) {
    // With it, a folder that can't be opened yields no entries instead of throwing.
    std::error_code none;
    if (!Content().empty())
        for (const auto& entry : std::filesystem::directory_iterator(Content(), none))
            if (const std::string name = entry.path().filename(); name.starts_with(start)) return name;
    return {};
}

std::string RoomNumbered(int number) {
    // The closing underscore keeps room 3 from matching "ho_30_".
    const std::string room = BundleNamed("ho_" + std::to_string(number) + "_");
    return Read(room + "/room/things.txt") ? room : "";
}

} // namespace Project
