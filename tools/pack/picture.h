#pragma once
#include "engine/draw/texture_file.h"
#include "work.h"

#include <map>
#include <set>

namespace pack {

// An SVG file's text. A drawing may show others: <image href="gardenscene/trees/oak.svg" x="10" y="20" width="125"
// height="135"/>, named from the content folder, takes that drawing in.
std::string ReadDrawing(const fs::path& file, const fs::path& content);

// Draws an SVG document, scale pixels for each of its own units. An empty picture if it can't be read. Drawn pictures
// are kept in `cache` by what they were drawn from, so that editing one doesn't draw its whole atlas again.
engine::Pixels DrawCached(const std::string& svg, float scale, const std::string& name, const fs::path& cache);

// Only the part of a document on which something is drawn, which is much quicker for a small part.
struct InkedPart {
    engine::Pixels pixels;
    int x = 0, y = 0;
};
InkedPart DrawInked(const std::string& svg, float scale, const std::string& name);

// As the game loads it, and as a person looks at it.
void WritePicture(const fs::path& file, const engine::Pixels& pixels);
void WritePng(const fs::path& file, engine::Pixels pixels);

// The wanted icons of the set, as whole SVG documents of 32 x 32 units; unknown names are left out.
std::map<std::string, std::string> ReadIcons(const fs::path& set, const std::set<std::string>& names,
                                             const fs::path& cache);

} // namespace pack
