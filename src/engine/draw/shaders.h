#pragma once
#include "engine/base/math.h"

#include <span>
#include <string>
#include <string_view>

// The looks that materials can have, and the programs that draw them.
namespace engine {

// Glyphs lie in square pages of this many pixels, an em this large, as distances of up to this many pixels to their
// outline.
inline constexpr int GlyphPage = 2048, GlyphEm = 64, GlyphSpread = 10;

// Of two levels of a picture, the sharper is taken a little sooner than half way.
inline constexpr float LevelBias = -0.3f;

enum VertexFlag : uint8_t { GlyphFlag = 1, AdditiveFlag = 2, SepiaFlag = 4 };

struct LookParameter {
    const char* name;
    Color start;
    bool texture = false;
};

struct Look {
    std::string_view name;
    // What the fragment shader does with `c` (premultiplied colour); none if the vertices tell it all.
    const char* code;
    std::span<const LookParameter> parameters;
};

std::span<const Look> Looks();
int LookIndex(std::string_view name); // 0, plain, for unknown ones

// What a program can do beyond drawing tinted pictures.
enum ProgramFeature : uint8_t {
    AnyVertex = 1, // glyphs, plain colours, and the looks that vertices tell
    Clipped = 2,   // cut by a shaped clip
    // Picks the one texture that a triangle names. Cards needn't be able to, and don't need to: they pass over the
    // others, which the processor would all read.
    Indexed = 4,
};
std::string VertexSource(int features);
// For drawing with up to `textures` textures.
std::string FragmentSource(const Look& look, int textures, int features);

} // namespace engine
