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

    // The last layer of the drawing that is behind it: the one that holds it, unless the line says "before=".
    std::string Layer(const std::string& id, int layout) const;
    bool SetLayer(const std::string& id, int layout, const std::string& layer);

private:
    // Of one line, without its comment: "teapot 1 640,412 62 stands table flip".
    struct Line {
        size_t start = 0, length = 0;
        explicit operator bool() const { return length > 0; }
    };
    Line Find(const std::string& id, int layout) const;
    Line Word(const Line& line, size_t index) const; // from 0
    Line Before(const Line& line) const;             // "before=bench"
    std::string Said(const Line& part) const { return text.substr(part.start, part.length); }
    std::string text;
};
