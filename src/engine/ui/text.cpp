/*
 * Turns a string and a style into the vertices of a text. Measuring, finding links and drawing go
 * through Set first, which hands the text, an adjusted copy of the style and the room to one
 * TextLayout. Drawing then goes on to Put, which writes the vertices into the graphic's item; Draw
 * runs effects in between. As the layout is shared, it holds the state of the last Set, whoever
 * called it.
 */
#include "engine/ui/text.h"

#include "engine/base/log.h"
#include "engine/draw/sprite.h"
#include "engine/fonts/font.h"
#include "engine/text/pieces.h"
#include "engine/ui/mirroring.h"
#include "engine/ui/upright.h"

namespace engine {

void Describe(EnumNames<TextOverflow>& e) {
    e.Add("show", TextOverflow::Show).Add("ellipsis", TextOverflow::Ellipsis).Add("cut", TextOverflow::Cut);
}

// Copied as a whole with the component; layouts set its parts below.
void Describe(ClassInfo<TextStyle>&) {}

void TextLook::Describe(ClassInfo<TextLook>& c) {
    FIELDS(c, font, size, color, outline, outlineColor, shadow, shadowColor, top, bottom, uppercase);
}

void TextLooks::Describe(ClassInfo<TextLooks>& c) {
    c.Base<Asset>();
    FIELDS(c, looks, sprites);
}

TextLooks* TextLooks::Get() {
    auto* looks = FindAsset<TextLooks>("builtin/text_looks");
    if (!looks) return nullptr;
    // Their bundles may open later than the first text is shown.
    auto& known = TextSprites::Common().sprites;
    // The length of `known` is the index of the next picture to look for. With three names of
    // which the second isn't found, one is added and the loop stops, and a later call goes on at
    // the second; skipping it would shift the places of those behind it.
    while (known.size() < looks->sprites.size()) {
        const auto* sprite = FindAsset<Sprite>(looks->sprites[known.size()]);
        if (!sprite) break;
        known.emplace_back(sprite->Name(), sprite->Art());
    }
    return looks;
}

namespace {

// The words for alignments, in the order of TextAlignX and TextAlignY.
constexpr std::string_view AlignsX[] = {"left", "center", "right", "justified"};
constexpr std::string_view AlignsY[] = {"top", "middle", "bottom"};

// A field of the style as a field of the component.
template <class V> void StyleField(ClassInfo<Text>& c, const char* name, V TextStyle::*member) {
    c.Property(
        name, [member](Text& t) { return t.Style().*member; },
        [member](Text& t, const V& value) {
            TextStyle style = t.Style();
            style.*member = value;
            t.SetStyle(style);
        });
}

} // namespace

void Text::Describe(ClassInfo<Text>& c) {
    c.Base<Graphic>();
    // First, so that what is told beside it holds.
    c.Property(
        "look", [](Text&) { return std::string(); },
        [](Text& t, const std::string& name) {
            // A look isn't kept, just what it sets, so the getter gives an empty name; setting
            // that again must change nothing.
            if (!name.empty()) t.SetLook(name);
        });
    FIELDS(c, style);
    c.Property("text", &Text::GetText, &Text::SetText);
    c.Property(
        "font", [](Text& t) { return t.style.font ? t.style.font->Name() : std::string(); },
        [](Text& t, const std::string& name) {
            if (!name.empty()) t.SetFont(Font::Named(name));
        });
    c.Property("fontSize", &Text::FontSize, &Text::SetFontSize);
    StyleField(c, "autoSize", &TextStyle::autoSize);
    StyleField(c, "minSize", &TextStyle::minSize);
    StyleField(c, "maxSize", &TextStyle::maxSize);
    StyleField(c, "bold", &TextStyle::bold);
    StyleField(c, "italic", &TextStyle::italic);
    StyleField(c, "uppercase", &TextStyle::uppercase);
    StyleField(c, "lowercase", &TextStyle::lowercase);
    StyleField(c, "richText", &TextStyle::richText);
    StyleField(c, "wrap", &TextStyle::wrap);
    StyleField(c, "overflow", &TextStyle::overflow);
    StyleField(c, "characterSpacing", &TextStyle::characterSpacing);
    StyleField(c, "lineSpacing", &TextStyle::lineSpacing);
    StyleField(c, "outline", &TextStyle::outline);
    StyleField(c, "outlineColor", &TextStyle::outlineColor);
    StyleField(c, "shadowColor", &TextStyle::shadowColor);
    StyleField(c, "shadowOffset", &TextStyle::shadowOffset);
    StyleField(c, "shadowSoftness", &TextStyle::shadowSoftness);
    c.Property(
        "align",
        [](Text& t) {
            return std::string(AlignsY[size_t(t.style.alignY)]) + " " + std::string(AlignsX[size_t(t.style.alignX)]);
        },
        &Text::SetAlign);
    // Colours at the text's top and bottom, times its own.
    const auto gradient = [&](const char* name, int first, int second) {
        c.Property(
            name, [=](Text& t) { return t.style.corners[first]; },
            [=](Text& t, const Color& value) {
                t.style.corners[first] = t.style.corners[second] = value;
                // The corners were written straight into the style, past Change, so the graphic
                // has to be marked here.
                t.SetDirty();
            });
    };
    // Corners 1 and 2 are the upper ones, 0 and 3 the lower, as in SetLook.
    gradient("topColor", 1, 2);
    gradient("bottomColor", 0, 3);
}

TextStyle Text::DefaultStyle() {
    TextStyle style;
    style.autoSize = true;
    style.minSize = 14;
    style.maxSize = style.size;
    return style;
}

void Text::OnCreated() {
    if (Transform().IsUnsized()) Transform().SetByLayout({});
}

// The group around it is told last, so that it measures the new words. An equal text returns
// before that.
void Text::SetText(std::string value) {
    if (text == value) return;
    Change(text, std::move(value));
    LayoutGroup::ElementChanged(Object());
}

void Text::SetLook(const std::string& name) {
    const TextLooks* looks = TextLooks::Get();
    if (!looks) return;
    if (const auto at = looks->looks.find(name); at != looks->looks.end()) SetLook(at->second);
}

// Also writes what the look leaves at its defaults, or an earlier look's outline or gradient would
// stay. The font is kept if the look names none; alignment, wrapping and minSize aren't touched.
void Text::SetLook(const TextLook& look) {
    TextStyle s = style;
    if (!look.font.empty()) s.font = &Font::Named(look.font);
    s.size = s.maxSize = look.size;
    s.outline = look.outline;
    s.outlineColor = look.outlineColor;
    s.shadowColor = look.shadowColor;
    s.shadowOffset = {0, -look.shadow};
    s.uppercase = look.uppercase;
    s.corners[1] = s.corners[2] = look.top.value_or(Color());
    s.corners[0] = s.corners[3] = look.bottom.value_or(Color());
    SetStyle(s);
    SetColor(look.color);
}

const Font& Text::GetFont() const { return style.UsedFont(); }

bool Text::HasCharacters(std::string_view characters) const { return GetFont().Holds(characters); }

void Text::SetFont(const Font& font) { Change(style.font, &font); }

void Text::SetFontSize(float size) {
    // Both are compared, as maxSize can be set alone: with size 30 and maxSize 20, asking for 30
    // is still a change.
    if (style.size == size && style.maxSize == size) return;
    // Shrinking starts from the size that was asked for.
    Change(style.size, size);
    Change(style.maxSize, size);
    LayoutGroup::ElementChanged(Object());
}

// Each word changes its own axis, in any order, so "right" alone keeps the vertical alignment. An
// unknown word is logged and the others still count.
void Text::SetAlign(const std::string& words) {
    for (std::string_view rest = words; !rest.empty();) {
        const std::string_view word = TakeUntil(rest, ' ');
        const auto x = std::ranges::find(AlignsX, word), y = std::ranges::find(AlignsY, word);
        // The place in the list is the enum's value: "center" stands at 1 and gives TextAlignX(1).
        if (x != std::end(AlignsX))
            Change(style.alignX, TextAlignX(x - AlignsX));
        else if (y != std::end(AlignsY))
            Change(style.alignY, TextAlignY(y - AlignsY));
        else if (!word.empty())
            Log::Error(LogName() + ": align can't be " + words);
    }
}

TextLayout& Text::GetLayout() const {
    Set(Transform().LocalRect());
    return layout;
}

bool Text::Set(const Rect& area) const {
    // Tags have colours of their own, so only the opacity may tint the whole.
    style.color = GetColor().WithAlpha(1);
    // Adjusted in a copy: in the style itself, a mirrored text would change sides with each call.
    TextStyle seen = style;
    Rect room = area;
    // A text of fixed size gets 0 here and isn't raised. Otherwise just the upper end goes up,
    // from 16 to 20 if least is 20; minSize stays as it is.
    if (const float least = style.autoSize ? Upright::SmallestPrint(Object()) : 0; least > 0) {
        seen.maxSize = std::max(style.maxSize, least);
        // A line is higher than its letters, so in a low box it may reach out with what is empty.
        if (area.height > 0 && (style.maxSize < least || area.height < least * 1.25f)) {
            // Widens the room evenly at both edges: with least = 20, y goes down by 2.5 and the
            // height up by 5. A box 24 high gets this, as 20 * 1.25 = 25.
            room.y -= least / 8;
            room.height += least / 4;
        }
    }
    const bool atSide = style.alignX == TextAlignX::Left || style.alignX == TextAlignX::Right;
    if (atSide && Mirroring::At(Object()))
        seen.alignX = style.alignX == TextAlignX::Left ? TextAlignX::Right : TextAlignX::Left;
    return layout.Set(text, seen, room);
}

Vector2 Text::PreferredSize(float width) const { return GetLayout().Preferred(width); }

// The layout knows no mirroring, so the point is turned back before it is looked up, just as Put
// turns the placement. Without a root canvas the answer is empty.
std::string Text::LinkAt(Vector2 screen) const {
    const Canvas* canvas = Canvas::RootOf(Object());
    if (!canvas) return {};
    const Vector2 point = Mirroring::TurnedBack(Transform(), Transform().ToLocal(canvas->ScreenToWorld(screen)));
    return std::string(GetLayout().LinkAt(point));
}

void Text::Fill(const Rect& area, const Matrix& placement, Color tint) {
    Set(area);
    Put(placement, tint.a);
}

void Text::Put(const Matrix& placement, float opacity) {
    layout.Draw(item, Mirroring::TurnedBack(Object(), Transform().LocalRect(), placement), Color().WithAlpha(opacity));
    if (!IsGrey()) return;
    for (Vertex& v : item.Edit()) {
        if (!v.glyph) continue;
        const uint32_t r = v.color & 255, g = v.color >> 8 & 255, b = v.color >> 16 & 255;
        // The weights add up to 256, so white stays 255. Pure red gives 255 * 77 >> 8 = 76, which
        // the factor 0x10101 repeats in the three colour bytes as 0x4c4c4c; the top byte is kept.
        const uint32_t grey = (r * 77 + g * 151 + b * 28) >> 8;
        v.color = (v.color & 0xff000000) | grey * 0x10101;
    }
}

void Text::Draw(const Rect& area, Color tint) {
    const bool anew = Set(area);
    if (HasEffects()) {
        // Effects always start from the text as it was set.
        const std::span<Vertex> quads = layout.Quads();
        // ApplyEffects changes the vertices in place, so if Set laid out nothing new, they still
        // carry the last effects and are restored from the copy. The sizes differ, for one, when
        // the first effect comes after the text was set: then the copy is still empty.
        if (anew || beforeEffects.size() != quads.size())
            beforeEffects.assign(quads.begin(), quads.end());
        else
            std::copy(beforeEffects.begin(), beforeEffects.end(), quads.begin());
        ApplyEffects(quads);
    }
    Put(Object().WorldPlacement(), tint.a);
}

template const Class& ClassOf<Text>();

} // namespace engine
