#pragma once
#include "../work.h"

#include <array>
#include <map>

namespace pack {

// What is looked for in a room, and where it may be: stretches, not points. A room's spots.txt (content/README.md has
// the format), from which the dealer makes its things.txt.
struct Spots {
    // "old-key 53 stands=45 lies": its longer side, and how it may be placed, turned by so many degrees.
    struct Thing {
        bool IsTall() const { return size >= 100; }

        std::string name, story;
        float size = 0;
        std::map<std::string, float> poses;
        bool isDyed = false; // it may have any colour
        int hue = 0;
    };
    // "212-506,286-292 84 stands shelves before=glass dim=35 for=owl,mouse": from-to, headroom, pose, layer, shade, and
    // what alone belongs there.
    struct Stretch {
        bool Belongs(const Thing& thing) const; // if there is headroom
        bool IsHighEnough(const Thing& thing) const { return thing.size <= headroom * 1.12f; }
        bool Suits(const Thing& thing) const;

        std::array<float, 2> x{}, y{};
        float headroom = 0, tilt = 5;       // 0: as much as there is; by so many degrees things may lean there
        std::string pose = "stands", layer; // none: the one that is seen there
        std::vector<std::string> more;      // before= and dim=, as they stand in things.txt
        std::vector<std::string> only;      // none: whatever fits
    };

    // Complains of what can't be read, and leaves that out.
    static Spots Read(const fs::path& file);

    std::vector<Thing> things, debris;
    std::vector<Thing> clutter; // what is put in front of them, where nobody has put any
    std::vector<Stretch> stretches;
    std::vector<std::string> first; // what the very first search wants
};

} // namespace pack
