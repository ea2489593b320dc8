#pragma once
#include "engine/draw/surface.h"

// A surface's source that gives what `draw` returns in one strip.
inline engine::Surface::Source SourceOf(std::function<std::optional<engine::Pixels>()> draw) {
    return [draw](int, int, const engine::TakeStrip& take) {
        std::optional<engine::Pixels> pixels = draw();
        if (pixels) take(0, *pixels);
        return pixels.has_value();
    };
}
