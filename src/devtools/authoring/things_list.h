#pragma once
#include "engine/base/math.h"

#include <optional>
#include <string>

// A room's "things.txt". Setting a place changes its two numbers; comments, order and spaces stay the author's.
class ThingsList {
public:
    explicit ThingsList(std::string t) : text(std::move(t)) {}
    const std::string& Text() const { return text; }

    // Of a thing, or of "debris_2", the second piece of that layout. Layouts count from 1, and places in the units of
    // the room's drawing.
    std::optional<engine::Vector2> Place(const std::string& id, int layout) const;
    bool SetPlace(const std::string& id, int layout, engine::Vector2 place); // false when it has no such line

private:
    // "640,412", in the whole text.
    struct Numbers {
        size_t start = 0, length = 0;
    };
    Numbers Find(const std::string& id, int layout) const;
    std::string text;
};
