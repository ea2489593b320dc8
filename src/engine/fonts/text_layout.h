#pragma once
#include "engine/draw/draw_item.h"
#include "engine/draw/sprite_art.h"

#include <string>
#include <string_view>

namespace engine {

class Font;
class FontFace;
enum class LineEnd : uint8_t;

enum class TextAlignX { Left, Center, Right, Justified };
enum class TextAlignY { Top, Middle, Bottom };
enum class TextOverflow {
    Show,     // draws on outside the area
    Ellipsis, // what doesn't fit gives way to three dots
    Cut,      // the same without dots
};

// The pictures that <sprite=n> and <sprite name=x> show.
struct TextSprites {
    std::vector<std::pair<std::string, SpriteArt>> sprites;
    // For texts whose style names none.
    static TextSprites& Common();
};

struct TextStyle {
    const Font* font = nullptr; // none = Quicksand-Bold
    float size = 24;            // of one em, in the area's units
    bool autoSize = false;      // the largest size from minSize to maxSize that fits
    float minSize = 14, maxSize = 72;

    bool bold = false, italic = false, uppercase = false, lowercase = false;
    bool richText = true, wrap = true;
    TextOverflow overflow = TextOverflow::Show;
    TextAlignX alignX = TextAlignX::Center;
    TextAlignY alignY = TextAlignY::Middle;
    float characterSpacing = 0, lineSpacing = 0; // hundredths of an em, added

    Color color;
    Color corners[4]; // times the colour: bottom left, top left, top right, bottom right of each line
    Color outlineColor{0, 0, 0, 1};
    float outline = 0; // in em, up to 0.13
    Color shadowColor{0, 0, 0, 0};
    Vector2 shadowOffset{0, -0.06f};      // in em
    float shadowSoftness = 0;             // in em, up to 0.13 less the outline
    const TextSprites* sprites = nullptr; // none = the common ones

    const Font& UsedFont() const;
    const std::vector<std::pair<std::string, SpriteArt>>& UsedSprites() const;
    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

struct TextCharacter {
    char32_t character = 0;
    uint32_t source = 0;    // where it begins in the text as it was set, in bytes
    int line = -1;          // -1 if it was cut off
    float x = 0, width = 0; // the cursor stands at x before it, or at x + width if it is written from the right
    float baseline = 0, size = 0;
    int16_t link = -1, sprite = -1;
    bool rightToLeft = false;
    bool visible = false; // has ink
};

struct TextLine {
    int first = 0, count = 0; // characters, the line break included
    float x = 0, width = 0;   // without blanks at its end
    float baseline = 0, ascent = 0, descent = 0;
    bool wrapped = false; // goes on in the next line
    bool dots = false;    // ends in three dots, as the rest didn't fit
};

// A text set in lines within an area (y upwards), with everything that effects, cursors and links ask about it.
//
//     TextLayout layout;
//     if (layout.Set("Well <b>done</b>!", style, {-100, -20, 200, 40})) layout.Draw(item, placement, tint);
//
// Centred lines are made about equally long, and of two the first likes to end with a sentence.
//
// Tags (where the style has richText): <color=#RRGGBB[AA]> or a colour's name, <alpha=#HH>, <size=80%>, <size=30>, <b>,
// <i>, <link=id>, their ends </color> and so on, <sprite=n>, <sprite name=x>, <br>. Anything else is shown as it is.
class TextLayout {
public:
    // Lays the text out; cheap and false if nothing differs from the last call.
    bool Set(std::string_view text, const TextStyle& style, Rect area);

    const std::vector<TextCharacter>& Characters() const { return characters; }
    const std::vector<TextLine>& Lines() const { return lines; }
    float Size() const { return size; } // what autoSize chose
    Vector2 Extent() const { return extent; }
    bool Truncated() const { return truncated; }
    // What the whole text takes if its lines may be this wide (0 = as wide as they like).
    Vector2 Preferred(float width = 0) const;

    // Four vertices for each character in the area's space: bottom left, top left, top right, bottom right; blanks have
    // theirs too. Behind them come those of added marks and dots. Effects may rewrite them and draw again.
    std::span<Vertex> Quads() { return quads; }
    // Puts the vertices with outline and shadow into the item.
    void Draw(DrawItem& item, const Matrix& placement, Color tint = {}) const;

    // The index of the character before which a cursor at this point stands.
    int CursorAt(Vector2 point) const;
    // The cursor's foot before the character `index` (the text's end included).
    Vector2 CursorPlace(int index) const;
    // The id of the link under the point, or empty.
    std::string_view LinkAt(Vector2 point) const;
    const std::vector<std::string>& Links() const { return links; }

private:
    struct Glyph {
        FontFace* face;
        uint32_t glyph;
        Vector2 offset;
    };
    struct Shape {
        float advance = 0; // em
        uint32_t firstGlyph = 0;
        uint16_t glyphs = 0;
        uint8_t level = 0; // odd = written from the right
        uint8_t style = 0;
    };
    struct TagStyle {
        Color color{1, 1, 1, 1};
        bool ownColor = false, bold = false, italic = false;
        float alpha = 1;
        float scale = 1, fixedSize = 0;
        friend bool operator==(const TagStyle&, const TagStyle&) = default;
    };

    void Parse();
    // What the tags say at one place, and the tags that are open there.
    struct Tags {
        TagStyle now;
        int16_t link = -1, sprite = -1;
        std::vector<std::pair<std::string_view, TagStyle>> open;
    };
    bool ReadTag(std::string_view tag, Tags& tags);
    void Add(char32_t character, size_t source, const Tags& tags);
    void ShapeAll();
    void ShapeRun(size_t from, size_t to, FontFace& face, bool rightToLeft);
    float SizeOf(size_t character, float base) const;
    float Advance(size_t character, float base) const;
    // Fills `result`; false if it is larger than the area or a word had to be broken. The second line begins with the
    // character `second` at the latest.
    bool Break(float base, float width, float height, std::vector<TextLine>& result, Vector2& total,
               size_t second = 0) const;
    void Balance(float width);
    size_t BestOfTwoLines(float width) const;
    void Truncate();
    void Place();
    void PlaceLine(TextLine& line, float gap);
    void PlaceGlyph(size_t quad, const Glyph& glyph, float x, float size, const TextLine& line, const TagStyle& tags);
    void SetQuad(size_t quad, const Rect& box, const Rect& uv, const std::shared_ptr<Surface>& page,
                 const TextLine& line, const TagStyle& tags);

    std::string text;
    TextStyle style;
    Rect area;
    uint64_t fontChanges = 0;

    std::vector<TextCharacter> characters;
    std::vector<Shape> shapes;  // one for each character
    std::vector<LineEnd> ends;  // before each character
    bool endsInPhrases = false; // whether lines may
    std::vector<Glyph> glyphs;
    std::vector<TagStyle> tagStyles;
    std::vector<std::string> links;
    std::vector<TextLine> lines;
    std::vector<Vertex> quads;
    std::vector<std::shared_ptr<Surface>> pages;
    uint8_t baseLevel = 0;
    float size = 0;
    Vector2 extent;
    bool truncated = false;
};

} // namespace engine
