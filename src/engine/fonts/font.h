#pragma once
#include "engine/base/math.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

class Surface;
struct DistanceField;
struct FontFile;

// Where a glyph's distance field lies, and its box measured from the pen, in em (1 = the text's size).
struct GlyphArt {
    std::shared_ptr<Surface> page; // none for blanks
    Rect uv;                       // of the box, from the page's top left
    Rect box;
};

// One font file. Glyphs are drawn into the shared pages when they are first asked for.
class FontFace {
public:
    FontFace(std::string file, int index);
    ~FontFace();
    FontFace(const FontFace&) = delete;

    bool Holds(char32_t character);
    const GlyphArt& Glyph(uint32_t glyph);
    void Refill(Surface& page); // with those of its glyphs that have their place there
    hb_font_t* Shaper();        // scaled to UnitsPerEm; none if the file is missing
    float UnitsPerEm() const { return unitsPerEm; }
    float Ascent() const { return ascent; }
    float Descent() const { return descent; } // positive
    float CapHeight() const { return capHeight; }

private:
    bool Open();
    bool OpenFile();
    DistanceField Draw(uint32_t glyph);

    std::string file;
    int index;
    bool tried = false;
    std::unique_ptr<FontFile> source; // of the face
    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
    float unitsPerEm = 1000, ascent = 1, descent = 0.25f, capHeight = 0.7f;
    std::unordered_map<uint32_t, GlyphArt> glyphs;
};

// A named font: its own face first, then those that fill in characters it lacks (other scripts, symbols).
class Font {
public:
    // "Quicksand-Bold", "Quicksand-Medium", "Quicksand-Regular", "Quicksand-Light", "Noto-Regular", "Noto-Bold". Other
    // names give the first one, so that a text is never invisible.
    static const Font& Named(std::string_view name);
    // That of the game, "JA" or "ZH_TW": Chinese, Japanese and Korean share characters that each draws in its own way.
    static void SetLanguage(std::string_view code);
    static const std::string& Language();
    static char32_t CapitalOf(char32_t character); // as that language writes it: i has another one in Turkish
    static uint64_t Changes();                     // counts them: texts are then laid out again

    const std::string& Name() const { return name; }
    const Font& Bold() const { return *bold; } // itself if it is bold
    FontFace& Main() const;
    // The first face with this character, or the main one.
    FontFace& FaceFor(char32_t character) const;
    // Whether the font itself, or with `anywhere` any of its fill-ins, draws all these characters.
    bool Holds(std::string_view utf8, bool anywhere = true) const;

private:
    friend struct FontShelf;
    std::string name;
    const Font* bold = nullptr;
    std::vector<FontFace*> faces;
};

} // namespace engine
