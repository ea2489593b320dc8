#pragma once
#include "engine/fonts/text_layout.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_group.h"

namespace engine {

// How texts of one sort look; the theme names them ("title", "button", "quiet", ...).
struct TextLook {
    static void Describe(ClassInfo<TextLook>& c);
    std::string font;
    float size = 24, outline = 0, shadow = 0;
    Color color = Color::Hex(0x5b3a21), outlineColor, shadowColor;
    std::optional<Color> top, bottom; // a gradient, times the colour
    bool uppercase = false;
};

// The looks that layouts may name, and the pictures for <sprite=n> and <sprite name=x>. Lies in the built-in resources
// as "text_looks".
class TextLooks : public Asset {
public:
    static void Describe(ClassInfo<TextLooks>& c);
    // None without that file.
    static TextLooks* Get();
    OrderedMap<std::string, TextLook> looks;
    std::vector<std::string> sprites; // "base_ui/coin"
};

// A text in its rectangle, with the tags that TextLayout knows. One that is too long shrinks. Without a size of its own
// it stands around its point in as many lines as it has.
class Text : public Graphic, public ILayoutSize {
public:
    static void Describe(ClassInfo<Text>& c);

    const std::string& GetText() const { return text; }
    void SetText(std::string value);
    // Everything about its look but its colour, which is the graphic's own.
    const TextStyle& Style() const { return style; }
    void SetStyle(const TextStyle& value) { Change(style, value); }
    void SetLook(const std::string& name); // an unknown one changes nothing
    void SetLook(const TextLook& look);

    const Font& GetFont() const;
    void SetFont(const Font& font);
    void SetAlign(const std::string& words); // "left", "top right"
    float FontSize() const { return style.size; }
    void SetFontSize(float size);
    // Whether the font, or one that stands in for it, has all these characters.
    bool HasCharacters(std::string_view characters) const;
    // What the whole text takes, in lines of any length or at most this wide.
    Vector2 PreferredSize(float width = 0) const override;
    void OnCreated() override;

    // Lines, characters and vertices as they are now.
    TextLayout& GetLayout() const;
    // The id of the link under a point of the screen, or empty.
    std::string LinkAt(Vector2 screen) const;

protected:
    void Fill(const Rect& area, const Matrix& placement, Color tint) override;
    void Draw(const Rect& area, Color tint) override;

private:
    bool Set(const Rect& area) const;
    void Put(const Matrix& placement, float opacity);

    std::string text;
    mutable TextStyle style = DefaultStyle();
    static TextStyle DefaultStyle();
    mutable TextLayout layout;
    std::vector<Vertex> beforeEffects;
};
extern template const Class& ClassOf<Text>();

} // namespace engine
