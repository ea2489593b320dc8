#pragma once
#include "engine/base/math.h"

#include <string>
#include <vector>

// The stretches of a room's "spots.txt". Whatever else stands there, and how, stays the author's.
class SpotsList {
public:
    explicit SpotsList(std::string t) : text(std::move(t)) {}
    const std::string& Text() const { return text; }

    // Where things stand or hang, in the units of the room's drawing.
    struct Stretch {
        engine::Vector2 from, to; // the upper left end, and the lower right one
        float headroom = 0;       // 0: as much as there is
        bool hangs = false;
        size_t line = 0; // where it stands in the text
    };
    std::vector<Stretch> Stretches() const;
    bool Add(const Stretch& stretch); // false if the text has no "[spots]"
    void Move(const Stretch& stretch, engine::Vector2 way);
    void Remove(const Stretch& stretch);

private:
    std::string text;
};
