/*
 * Walks the text once from front to back and appends one entry each to characters and shapes for
 * whatever is to be shown, so the two lists stay in step. Tags change a running state, which Add
 * stamps on what follows; a line break or a sprite also adds a character of its own. A tag that
 * ReadTag refuses has changed nothing in that state and is shown as plain text. Equal styles share
 * one entry in tagStyles, to which the shapes refer by number.
 */
#include "engine/fonts/font.h"
#include "engine/fonts/line_ends.h"
#include "engine/fonts/text_layout.h"
#include "engine/text/typed.h"
#include "engine/text/unicode.h"

#include <charconv>

// How a text with tags becomes characters and their styles.
namespace engine {
namespace {

// The whole of `s` must be a finite number, so "12px" and "inf" fail. On failure `value` keeps
// what it held, on which the sprite tag relies.
bool ReadNumber(std::string_view s, float& value) {
    if (!s.empty() && s[0] == '+') s.remove_prefix(1);
    float number;
    // from_chars takes no leading plus, hence the step above.
    const auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), number);
    if (error != std::errc() || end != s.data() + s.size() || !std::isfinite(number)) return false;
    value = number;
    return true;
}

bool ReadHex(std::string_view s, uint32_t& value) {
    const auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), value, 16);
    return error == std::errc() && end == s.data() + s.size();
}

bool ReadColor(std::string_view s, Color& color) {
    struct Named {
        std::string_view name;
        uint32_t rgb;
    };
    constexpr Named names[] = {{"white", 0xFFFFFF}, {"black", 0x000000},  {"red", 0xFF0000},    {"green", 0x008000},
                               {"blue", 0x0000FF},  {"yellow", 0xFFEB04}, {"orange", 0xFFA500}, {"purple", 0x800080},
                               {"grey", 0x808080},  {"brown", 0xA52A2A}};
    for (const Named& n : names)
        if (n.name == s) {
            color = Color::Hex(n.rgb);
            return true;
        }
    uint32_t value;
    if (s.empty() || s[0] != '#' || !ReadHex(s.substr(1), value)) return false;
    if (s.size() == 7) {
        color = Color::Hex(value);
        return true;
    }
    if (s.size() == 9) {
        // "#FF000080" reads as 0xFF000080: the upper 24 bits are the red, the last byte 128 / 255,
        // about half opaque.
        color = Color::Hex(value >> 8, float(value & 255) / 255);
        return true;
    }
    return false;
}

} // namespace

void TextLayout::Add(char32_t c, size_t source, const Tags& tags) {
    size_t number = 0;
    while (number < tagStyles.size() && !(tagStyles[number] == tags.now)) number++;
    // A shape holds the number in one byte, so the list ends at 255 entries; any further style
    // falls back to the last, number 254.
    if (number == tagStyles.size() && number < 255) tagStyles.push_back(tags.now);
    shapes.push_back({.style = uint8_t(std::min(number, tagStyles.size() - 1))});
    TextCharacter character;
    character.character = style.uppercase ? Font::CapitalOf(c) : style.lowercase ? ToLower(c) : c;
    character.source = uint32_t(source);
    character.link = tags.link;
    character.sprite = tags.sprite;
    characters.push_back(character);
}

// `tag` is what stands between < and >. False if it isn't one of ours.
bool TextLayout::ReadTag(std::string_view tag, Tags& tags) {
    TagStyle& now = tags.now;
    if (tag.starts_with('/')) {
        const std::string_view name = tag.substr(1);
        if (name != "color" && name != "alpha" && name != "size" && name != "b" && name != "i" && name != "link")
            return false;
        // Searches from the innermost tag and gives back only what this kind of tag changed, so
        // tags may overlap: in <b><i>x</b>y</i> the y is still italic but no longer bold.
        for (size_t i = tags.open.size(); i-- > 0;) {
            if (tags.open[i].first != name) continue;
            const TagStyle before = tags.open[i].second;
            if (name == "color") {
                now.color = before.color;
                now.ownColor = before.ownColor;
            }
            if (name == "alpha") now.alpha = before.alpha;
            if (name == "size") {
                now.scale = before.scale;
                now.fixedSize = before.fixedSize;
            }
            if (name == "b") now.bold = before.bold;
            if (name == "i") now.italic = before.italic;
            if (name == "link") tags.link = -1;
            tags.open.erase(tags.open.begin() + long(i));
            break;
        }
        return true; // a closing tag too many is harmless
    }

    const size_t equals = tag.find('=');
    std::string_view name = tag.substr(0, equals),
                     value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    const TagStyle before = now;
    if (name == "b" && equals == tag.npos) {
        now.bold = true;
    } else if (name == "i" && equals == tag.npos) {
        now.italic = true;
    } else if (name == "color") {
        // ReadColor writes only when it succeeds, so a refused tag leaves the colour alone.
        if (!ReadColor(value, now.color)) return false;
        now.ownColor = true;
    } else if (name == "alpha") {
        uint32_t alpha;
        if (value.size() != 3 || value[0] != '#' || !ReadHex(value.substr(1), alpha)) return false;
        now.alpha = float(alpha) / 255;
    } else if (name == "size") {
        const bool percent = value.ends_with('%');
        float number;
        if (!ReadNumber(percent ? value.substr(0, value.size() - 1) : value, number) || number < 0) return false;
        // Sizes replace each other rather than multiply: 50% within 80% gives 0.5, and "30" sets
        // the scale back to 1.
        now.scale = percent ? number / 100 : 1;
        now.fixedSize = percent ? 0 : std::min(number, 1000.f);
        now.scale = std::min(now.scale, 20.f);
    } else if (name == "link") {
        // Taken before the id is appended, so it is the index the id is about to get.
        tags.link = int16_t(std::min(links.size(), size_t(INT16_MAX)));
        links.emplace_back(value);
    } else if (name == "sprite" || name == "sprite name" || name == "sprite index") {
        const auto& sprites = style.UsedSprites();
        float number = -1;
        // What isn't a number is looked up as a name; with "sprite name" even "3" is a name. If
        // nothing matches, the number stays -1 and the tag is refused.
        if (name == "sprite name" || !ReadNumber(value, number)) {
            for (size_t i = 0; i < sprites.size(); i++)
                if (sprites[i].first == value) number = float(i);
        }
        if (number < 0 || number >= float(sprites.size())) return false;
        tags.sprite = int16_t(number);
        // Leaves before the tag is noted as open, as a sprite has no end tag.
        return true;
    } else {
        return false;
    }
    tags.open.emplace_back(name, before);
    return true;
}

void TextLayout::Parse() {
    characters.clear();
    shapes.clear();
    ends.clear();
    tagStyles.clear();
    links.clear();
    // Being static, it still holds the last call's state, with names that point into that call's
    // text, so all of it is reset before use.
    static Tags tags; // keeps its memory
    tags.now = {};
    tags.link = tags.sprite = -1;
    tags.open.clear();
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        if (text[at] == '<' && style.richText) {
            const size_t end = text.find('>', at);
            if (end != text.npos) {
                const std::string_view tag = std::string_view(text).substr(at + 1, end - at - 1);
                const bool lineBreak = tag == "br";
                if (lineBreak || ReadTag(tag, tags)) {
                    if (lineBreak) Add('\n', start, tags);
                    // A sprite is set here only by the tag just read, since the next line clears
                    // it again.
                    if (tags.sprite >= 0) Add(0xFFFC, start, tags);
                    tags.sprite = -1;
                    at = end + 1;
                    continue;
                }
            }
        }
        // After a refused tag only the '<' is taken, so in "<<b>" the first is shown and the
        // second still opens a tag.
        std::string_view rest = std::string_view(text).substr(at);
        const char32_t c = TakeCharacter(rest);
        at = text.size() - rest.size();
        if (c == PhraseStart) {
            // The mark itself isn't a character: after five characters `ends` grows to six, and
            // the last entry belongs to the character that comes next.
            ends.resize(characters.size() + 1);
            ends.back() = LineEnd::Well;
        } else if (c != '\r' && c != 0) {
            // TypedTagStart turns into '<' only after the check for tags, so it is shown and opens
            // none.
            Add(c == TypedTagStart ? '<' : c, start, tags);
        }
    }
}

} // namespace engine
