/*
 * Lays out a styled text as lines and textured quads, draws them, and tells where cursors and
 * links are. Set is the way in: it parses and shapes when the text or its font has changed, looks
 * for a size, breaks the lines, balances and truncates them, and places the characters. Shapes are
 * measured in em, so Break can try many sizes without shaping again. Draw and the questions about
 * points read what the last Set left behind. Static scratch buffers are shared by all layouts, so
 * they have to be worked on one at a time.
 */
#include "engine/fonts/text_layout.h"

#include "engine/draw/shaders.h"
#include "engine/fonts/font.h"
#include "engine/fonts/line_ends.h"

#include <algorithm>
#include <fribidi.h>
#include <hb.h>

namespace engine {
namespace {

constexpr float NoLimit = 1e9f;
constexpr float SpriteHeight = 1.2f, SpriteMiddle = 0.35f; // in em, above the baseline

hb_script_t ScriptOf(char32_t c) {
    // Most texts stay below 0x2B0 and need no look into HarfBuzz's tables. Setting bit 32 makes
    // capitals small, so one range covers both; digits and signs are common to all scripts.
    if (c < 0x2B0)
        return (c | 32) >= 'a' && (c | 32) <= 'z' ? HB_SCRIPT_LATIN : c < 0xC0 ? HB_SCRIPT_COMMON : HB_SCRIPT_LATIN;
    return hb_unicode_script(hb_unicode_funcs_get_default(), c);
}

// Compares what parsing and shaping depend on; size, colours and alignment may change without
// either. Of the spacing only zero or not matters, as that switches ligatures: going from 2 to 5
// keeps the shapes. A new style field that changes characters or glyphs has to be added here.
bool SameFont(const TextStyle& a, const TextStyle& b) {
    return a.font == b.font && a.bold == b.bold && a.uppercase == b.uppercase && a.lowercase == b.lowercase &&
           a.richText == b.richText && a.sprites == b.sprites && (a.characterSpacing == 0) == (b.characterSpacing == 0);
}

uint32_t Multiply(uint32_t a, uint32_t b) {
    uint32_t result = 0;
    // Channel by channel, with 127 added to round to the nearest: 255 leaves the other factor as
    // it is, so 255 by 128 gives 128.
    for (int shift = 0; shift < 32; shift += 8)
        result |= ((a >> shift & 255) * (b >> shift & 255) + 127) / 255 << shift;
    return result;
}

uint32_t DotGlyph(const Font& font) {
    hb_codepoint_t glyph = 0;
    if (hb_font_t* shaper = font.Main().Shaper()) hb_font_get_nominal_glyph(shaper, '.', &glyph);
    return glyph;
}
// In em. It is 0 if the font's file is missing, and then Truncate sets no dots.
float DotAdvance(const Font& font) {
    hb_font_t* shaper = font.Main().Shaper();
    return shaper ? float(hb_font_get_glyph_h_advance(shaper, DotGlyph(font))) / font.Main().UnitsPerEm() : 0;
}

} // namespace

TextSprites& TextSprites::Common() {
    static TextSprites sprites;
    return sprites;
}

const Font& TextStyle::UsedFont() const { return font ? *font : Font::Named("Quicksand-Bold"); }

const std::vector<std::pair<std::string, SpriteArt>>& TextStyle::UsedSprites() const {
    return (sprites ? *sprites : TextSprites::Common()).sprites;
}

// ---------------------------------------------------------------------------------------------------- setting

static std::u32string_view LettersOf(const std::vector<TextCharacter>& characters) {
    // The view that is returned points into this one string, so it holds until the next call, from
    // whichever layout. Take a copy to keep it longer.
    static std::u32string letters;
    letters.clear();
    for (const TextCharacter& c : characters) letters += c.character;
    return letters;
}

// A caption of two or three lines looks unfinished if its last one is a single word or hardly longer, or if one ends in
// a sentence's first word. Somebody who types doesn't want his lines to change for that.
static bool HasLoneWord(const TextLayout& text, const TextStyle& style, const std::vector<LineEnd>& ends) {
    const std::vector<TextLine>& lines = text.Lines();
    if (lines.size() < 2 || lines.size() > 3 || !style.richText || style.alignX == TextAlignX::Justified) return false;
    const std::u32string_view letters = LettersOf(text.Characters());
    for (const TextLine& line : lines) {
        const size_t first = size_t(line.first), end = first + size_t(line.count);
        // Goes back to where the line's last word or phrase begins, or to the line's beginning if
        // it has just one.
        size_t word = end - 1;
        while (word > first && ends[word] != LineEnd::Well) word--;
        const bool isLast = end == letters.size(), isPhraseOfMany = IsEastAsian(letters[end - 1]) && end > first + 7;
        // The last line is too short below a fifth of the widest one, unless it holds eight or
        // more East Asian characters. In the others the last word must follow a full stop, which
        // weighs 0.7; a comma's 0.85 isn't below the limit.
        if (isLast ? (word == first || line.width < text.Extent().x / 5) && !isPhraseOfMany
                   : word > first && line.wrapped && WeightBefore(letters, word) < 0.8f)
            return true;
    }
    return false;
}

bool TextLayout::Set(std::string_view newText, const TextStyle& newStyle, Rect newArea) {
    // Must be worked out before the style is replaced, since it compares the old one with the new.
    // The count of font changes is part of it because glyphs of another language's faces need new
    // shapes.
    const bool sameText = text == newText && fontChanges == Font::Changes() && SameFont(style, newStyle);
    if (sameText && area == newArea && style == newStyle) return false;
    style = newStyle;
    area = newArea;
    if (!sameText) {
        text = newText;
        fontChanges = Font::Changes();
        Parse();
        ShapeAll();
    }

    const float width = style.wrap && area.width > 0 ? area.width : NoLimit;
    const bool hasPhrases = std::ranges::find(ends, LineEnd::AtNeed) != ends.end();
    const bool hasSmallWords = std::ranges::find(ends, LineEnd::Hanging) != ends.end();
    // The size is first sought with breaks allowed in phrases and after small words, so it is the
    // largest the text could have at all. What follows tries to do without them.
    endsInPhrases = hasPhrases || hasSmallWords;
    size = style.autoSize ? style.maxSize : style.size;
    if (style.autoSize && area.width > 0 && area.height > 0) {
        // Halves the range until a quarter of a unit is left: nobody sees less.
        float low = std::min(style.minSize, style.maxSize), high = style.maxSize;
        if (!Break(high, width, area.height, lines, extent)) {
            // `high` is known not to fit, `low` is the best that did. From 10 to 40 this takes
            // seven steps. If nothing fits, `low` is still the smallest size and the text gets
            // that.
            while (high - low > 0.25f) {
                const float middle = (low + high) / 2;
                (Break(middle, width, area.height, lines, extent) ? low : high) = middle;
            }
            size = low;
        }
    }
    // Phrases read better whole, if there is room for them, and that's worth a little of the size.
    endsInPhrases = false;
    // Only texts that size themselves may shrink here, by up to 15 percent, which is five steps of
    // 3 percent. For others `least` is the size itself, and the loop below doesn't run.
    const float least = style.autoSize && hasPhrases ? std::max(style.minSize, size * 0.85f) : size;
    bool fits = Break(size, width, area.height, lines, extent);
    for (float smaller = size * 0.97f; !fits && smaller >= least; smaller *= 0.97f)
        if ((fits = Break(smaller, width, area.height, lines, extent))) size = smaller;
    const size_t count = lines.size();
    // Break overwrites `lines` and `extent`, so the last call has to be the one that counts. If
    // phrases didn't fit whole, the lines still come from the smallest size tried and are made
    // anew at `size`.
    if (hasSmallWords || (!fits && hasPhrases)) {
        endsInPhrases = true;
        const bool fitsSo = Break(size, width, area.height, lines, extent);
        endsInPhrases = !fits || lines.size() < count; // a small word that hangs is better than another line
        fits = endsInPhrases ? fitsSo : Break(size, width, area.height, lines, extent);
    }
    // Lines that didn't fit are left as they are: balancing looks for the same number of lines
    // within the same width, and there is no room to shift.
    if (fits && std::ranges::any_of(lines, &TextLine::wrapped) &&
        (style.alignX == TextAlignX::Center || HasLoneWord(*this, style, ends)))
        Balance(width);
    truncated = false;
    if (style.overflow != TextOverflow::Show) Truncate();
    Place();
    // Whoever asks how high the text would like to be makes room for whole phrases.
    endsInPhrases = hasSmallWords;
    return true;
}

// Measures at the largest size a self-sizing text may have, with a width of 0 or less taken as no
// limit. The lines go into a scratch vector, so the layout itself stays untouched; `endsInPhrases`
// is as Set left it.
Vector2 TextLayout::Preferred(float width) const {
    static std::vector<TextLine> scratch;
    Vector2 total;
    Break(style.autoSize ? style.maxSize : style.size, width > 0 ? width : NoLimit, NoLimit, scratch, total);
    return total;
}

// ---------------------------------------------------------------------------------------------------- shaping

void TextLayout::ShapeAll() {
    // ShapeRun adds to the advances and glyph counts in `shapes`, so those have to start at zero
    // whenever the glyphs are thrown away.
    glyphs.clear();
    baseLevel = 0;
    const size_t count = characters.size();
    const std::u32string_view letters = LettersOf(characters);
    FindLineEnds(letters, ends);
    // Scripts read from the right begin at 0x590, with Hebrew. Texts wholly below that skip the
    // bidirectional pass.
    if (std::any_of(characters.begin(), characters.end(), [](const auto& c) { return c.character >= 0x590; })) {
        static std::vector<FriBidiCharType> types;
        static std::vector<FriBidiBracketType> brackets;
        static std::vector<FriBidiLevel> levels;
        types.resize(count);
        brackets.resize(count);
        levels.resize(count);
        const auto* const codes = reinterpret_cast<const FriBidiChar*>(letters.data());
        fribidi_get_bidi_types(codes, FriBidiStrIndex(count), types.data());
        fribidi_get_bracket_types(codes, FriBidiStrIndex(count), types.data(), brackets.data());
        // "+5" and "50%" stay as they are written, behind Arabic words, too.
        const auto isNumber = [&](size_t i) { return i < count && FRIBIDI_IS_NUMBER(types[i]); };
        for (size_t i = 0; i < count; i++) {
            // A sign counts as part of the number after it unless a number or a letter with a
            // direction stands before it: in "3-5" and "A-5" the hyphen keeps its own type.
            const bool isSign = (letters[i] == '+' || letters[i] == '-') && isNumber(i + 1) &&
                                (i == 0 || !(isNumber(i - 1) || FRIBIDI_IS_STRONG(types[i - 1])));
            if (isSign || (letters[i] == '%' && i > 0 && isNumber(i - 1))) types[i] = FRIBIDI_TYPE_EN;
        }
        // Among Arabic texts, one that begins with a Latin name is read from the right, too.
        const bool isArabic = Font::Language() == "AR" && std::ranges::find(types, FRIBIDI_TYPE_AL) != types.end();
        // Without a fixed direction FriBidi takes that of the first letter that has one. It writes
        // what it found back into this variable, which the next paragraph then starts from, and
        // which gives the whole text its base level.
        FriBidiParType direction = isArabic ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_ON;
        // Paragraph by paragraph: else the last full stop stands at the wrong end.
        for (size_t from = 0, end; from < count; from = end) {
            // A paragraph includes its line feed. Without one `find` gives the highest number,
            // which is cut to count - 1, so `end` becomes count.
            end = std::min(letters.find(U'\n', from), count - 1) + 1;
            if (fribidi_get_par_embedding_levels_ex(&types[from], &brackets[from], FriBidiStrIndex(end - from),
                                                    &direction, &levels[from]))
                for (size_t i = from; i < end; i++) shapes[i].level = uint8_t(levels[i]);
        }
        baseLevel = FRIBIDI_IS_RTL(direction) ? 1 : 0;
    }

    // Runs of one face, script and direction are shaped together.
    const Font& named = style.UsedFont();
    size_t runStart = 0;
    FontFace* runFace = nullptr;
    hb_script_t runScript = HB_SCRIPT_COMMON;
    auto finish = [&](size_t end) {
        // A run has one level throughout, so that of its first character tells the direction: odd
        // levels are read from the right.
        if (runFace && end > runStart) ShapeRun(runStart, end, *runFace, shapes[runStart].level & 1);
        runStart = end;
        runScript = HB_SCRIPT_COMMON;
    };
    for (size_t i = 0; i < count; i++) {
        TextCharacter& c = characters[i];
        Shape& shape = shapes[i];
        c.rightToLeft = shape.level & 1;
        // These get no glyphs. They end the run before them, and the next one begins behind them,
        // so no run holds a sprite.
        if (c.sprite >= 0 || c.character == '\n' || c.character == 0x2060) {
            finish(i);
            runStart = i + 1;
            if (c.sprite >= 0) {
                const SpriteArt& art = style.UsedSprites()[size_t(c.sprite)].second;
                // Sprites are 1.2 em high and keep their proportions: one of 64 by 32 is 2.4 em
                // wide.
                shape.advance = art.size.y > 0 ? SpriteHeight * art.size.x / art.size.y : 0;
            }
            continue;
        }
        const Font& font = style.bold || tagStyles[shape.style].bold ? named.Bold() : named;
        const hb_script_t script = ScriptOf(c.character);
        const bool neutral = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
        // Marks stay with what they follow, and quotes with what they open, if that face has them.
        const bool opens = (c.character == U'“' || c.character == U'‘') && i + 1 < count;
        // An opening quote looks ahead to the face of the next character. Other neutral characters
        // look back to the run's face, but just where that is a fill-in, as the main face is what
        // FaceFor tries first anyway.
        FontFace* const beside = opens ? &font.FaceFor(characters[i + 1].character)
                                 : neutral && i > runStart && runFace != &font.Main() ? runFace
                                                                                      : nullptr;
        // Blanks and digits are left to FaceFor even amid a fill-in's letters, so they come from
        // the same face throughout the text.
        const bool staysItself = c.character == ' ' || (c.character >= '0' && c.character <= '9');
        FontFace* face = beside && !staysItself && beside->Holds(c.character) ? beside : &font.FaceFor(c.character);
        // Neutral characters join whatever run is open, and a run that has had nothing else takes
        // the script of its first real letter. So "(abc)" is shaped as one Latin run.
        const bool sameScript = neutral || runScript == HB_SCRIPT_COMMON || runScript == script;
        if (i > runStart && (face != runFace || !sameScript || shape.level != shapes[i - 1].level)) finish(i);
        runFace = face;
        if (!neutral) runScript = script;
    }
    finish(count);
}

void TextLayout::ShapeRun(size_t from, size_t to, FontFace& face, bool rightToLeft) {
    hb_font_t* shaper = face.Shaper();
    // Without the font's file the characters keep no glyphs and no width, and Place gives them
    // quads without ink.
    if (!shaper) return;
    static hb_buffer_t* buffer = hb_buffer_create();
    static std::vector<uint32_t> codes;
    codes.clear();
    for (size_t i = from; i < to; i++) codes.push_back(characters[i].character == '\t' ? ' ' : characters[i].character);
    hb_buffer_clear_contents(buffer);
    // Keeps a mark in a cluster of its own instead of joining it to its base letter. The clusters
    // count from 0 within the run, so from + cluster is the character a glyph belongs to.
    hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
    hb_buffer_add_codepoints(buffer, codes.data(), int(codes.size()), 0, int(codes.size()));
    hb_buffer_guess_segment_properties(buffer);
    // The script and language may be guessed from the letters, but the direction comes from the
    // levels found for the whole paragraph.
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)};
    // With extra spacing "fi" as one glyph would show no gap between its letters, so ligatures are
    // switched off. Runs from the right keep theirs, as Advance gives them no spacing either.
    hb_shape(shaper, buffer, &noLigatures, style.characterSpacing != 0 && !rightToLeft ? 1 : 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const float em = 1 / face.UnitsPerEm();
    for (unsigned i = 0; i < count; i++) {
        Shape& shape = shapes[from + infos[i].cluster];
        if (shape.glyphs == 0) shape.firstGlyph = uint32_t(glyphs.size());
        shape.glyphs++;
        // The offset includes the advance so far, so a second glyph of the same character stands
        // behind the first. Since a character's glyphs come one after another, its first index and
        // their number are enough to find them.
        glyphs.push_back({&face,
                          infos[i].codepoint,
                          {shape.advance + float(places[i].x_offset) * em, float(places[i].y_offset) * em}});
        shape.advance += float(places[i].x_advance) * em;
    }

    // The letters of a ligature share its width, so that a cursor can stand between them.
    for (size_t i = from; i < to; i++) {
        size_t end = i + 1;
        // Looks for characters that came out without a glyph of their own, being part of the
        // ligature before them. Combining marks are left out, as no cursor should stand before
        // one.
        while (end < to && shapes[end].glyphs == 0 &&
               hb_unicode_general_category(hb_unicode_funcs_get_default(), characters[end].character) !=
                   HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK)
            end++;
        if (end == i + 1 || shapes[i].glyphs == 0) continue;
        const float part = shapes[i].advance / float(end - i);
        // From the right, the first letter has the rightmost share, but the glyph must still begin
        // at the left edge. With two letters sharing 0.6 em it moves back by 0.3.
        if (rightToLeft)
            for (int g = 0; g < shapes[i].glyphs; g++)
                glyphs[shapes[i].firstGlyph + size_t(g)].offset.x -= part * float(end - i - 1);
        for (; i < end; i++) shapes[i].advance = part;
        // The inner loop has stopped at the next unread character, which the outer loop's step
        // would otherwise pass over.
        i--;
    }
}

// ---------------------------------------------------------------------------------------------------- lines

float TextLayout::SizeOf(size_t i, float base) const {
    const TagStyle& tags = tagStyles[shapes[i].style];
    return tags.fixedSize > 0 ? tags.fixedSize : base * tags.scale;
}

// Spacing is given in hundredths of an em. What has no width, such as marks and line feeds, gets
// none, or a mark would push the next letter away.
float TextLayout::Advance(size_t i, float base) const {
    if (shapes[i].advance <= 0) return 0;
    const float apart = shapes[i].level & 1 ? 0 : style.characterSpacing / 100; // Arabic letters hold on to each other
    return (shapes[i].advance + apart) * SizeOf(i, base);
}

// Fills each line as far as it goes, from the top down: `top` starts at 0 and falls, so baselines
// are negative until Place moves them. The result tells whether the text fits without a word being
// cut. A line is also begun at `second`, if that is given; 0 has no effect, since no line can end
// before the first character.
bool TextLayout::Break(float base, float width, float height, std::vector<TextLine>& result, Vector2& total,
                       size_t second) const {
    result.clear();
    total = {};
    const Font& font = style.UsedFont();
    const float ascent = font.Main().Ascent(), descent = font.Main().Descent();
    bool whole = true;
    // A width that was measured here and handed back as the area's must give the same lines in
    // spite of rounding.
    const float room = width + 0.01f;
    const size_t count = characters.size();
    float top = 0;

    auto finish = [&](size_t first, size_t end, bool wrapped) {
        TextLine line;
        line.first = int(first);
        line.count = int(end - first);
        line.wrapped = wrapped;
        float largest = end > first ? 0 : base, blanks = 0;
        for (size_t i = first; i < end; i++) {
            const float advance = Advance(i, base);
            line.width += advance;
            // Adds up the blanks at the end of the line; anything else sets the sum back to 0, so
            // blanks between words stay part of the width.
            blanks = IsBlank(characters[i].character) ? blanks + advance : 0;
            largest = std::max(largest, SizeOf(i, base));
        }
        line.width -= blanks;
        // The space after the last letter isn't part of the line.
        if (line.width > 0) line.width -= style.characterSpacing / 100 * base;
        line.ascent = ascent * largest;
        line.descent = descent * largest;
        if (!result.empty()) top -= style.lineSpacing / 100 * base;
        // With an ascent of 1, a descent of 0.25, a size of 20 and a line spacing of 10, the first
        // baseline is at -20 and its bottom at -25; the next line starts at -27 and has its
        // baseline at -47.
        line.baseline = top - line.ascent;
        top = line.baseline - line.descent;
        total.x = std::max(total.x, line.width);
        result.push_back(line);
    };

    size_t first = 0, lastBreak = 0, lastPhrase = 0;
    float x = 0;
    for (size_t i = 0; i < count; i++) {
        if (characters[i].character == '\n') {
            finish(first, i + 1, false);
            first = lastBreak = i + 1;
            x = 0;
            continue;
        }
        // A phrase that would leave only a letter or two behind goes to the next line as a whole.
        if (ends[i] == LineEnd::Well) lastPhrase = i;
        const bool atNeed = ends[i] == LineEnd::Hanging || (ends[i] == LineEnd::AtNeed && i > lastPhrase + 2);
        const bool isHere = i == second || ends[i] == LineEnd::Here;
        // Relies on the order of LineEnd, where Well and Here come last. For a phrase begun at 10,
        // a break at need counts from 13 on.
        if (i > first && (ends[i] >= LineEnd::Well || (endsInPhrases && atNeed))) lastBreak = i;
        const float advance = Advance(i, base);
        // Blanks may reach out of the line, as they don't count for its width. Asking for i >
        // first gives every line at least one character, however narrow the room, so the loop
        // can't get stuck.
        if ((x + advance > room || isHere) && !IsBlank(characters[i].character) && i > first) {
            // No place to break since the line began: the word is cut here, and the text counts as
            // not fitting, which makes Set try a smaller size.
            if (lastBreak == first) {
                whole = false;
                lastBreak = i;
            }
            finish(first, lastBreak, true);
            first = lastBreak;
            x = 0;
            // The characters between the break and this one move to the new line, so their widths
            // count there.
            for (size_t j = first; j < i; j++) x += Advance(j, base);
        }
        x += advance;
    }
    // An empty text, or one that ends in a line feed, gets an empty line, so that a cursor has
    // somewhere to stand.
    if (first < count || result.empty() || characters[count - 1].character == '\n') finish(first, count, false);
    total.y = -top;
    // Without wrapping nothing is broken for the area's width, yet the text has to fit into it, so
    // that a label that sizes itself shrinks.
    const float wide = style.wrap || area.width <= 0 ? room : area.width + 0.01f;
    return whole && total.x <= wide && total.y <= height + 0.01f;
}

// Breaks the same number of lines again, so that no word is left alone in the last.
void TextLayout::Balance(float width) {
    const size_t count = lines.size();
    if (count == 2) {
        // BestOfTwoLines reads the present lines before Break clears them. If it finds no place it
        // gives 0, and the same lines come out again.
        Break(size, width, NoLimit, lines, extent, BestOfTwoLines(width));
        return;
    }
    static std::vector<float> left;
    left.assign(1, 0);
    // One entry more than there are characters: the last is the width of the whole text.
    for (size_t i = 0; i < characters.size(); i++) left.push_back(left.back() + Advance(i, size));
    if (ChooseLineEnds(LettersOf(characters), left, count, width, ends)) {
        Break(size, width, NoLimit, lines, extent);
        // The marks hold for this size and width. Left in place, they would force the same lines
        // on the next Break, whatever its room.
        std::ranges::replace(ends, LineEnd::Here, LineEnd::Well);
        return;
    }
    // No set of whole phrases gave this number of lines, so the narrowest width that still does is
    // sought instead. `width` is kept at one that works, and the last Break below uses it, as the
    // last try may have failed.
    float narrow = 0;
    while (width - narrow > size / 4) {
        const float middle = (narrow + width) / 2;
        (Break(size, middle, NoLimit, lines, extent) && lines.size() == count ? width : narrow) = middle;
    }
    Break(size, width, NoLimit, lines, extent);
}

// Where the second of two lines begins: the longer one is as short as can be, but may be longer for a pause's sake.
size_t TextLayout::BestOfTwoLines(float width) const {
    const std::u32string_view letters = LettersOf(characters);
    float whole = 0, left = 0, least = NoLimit;
    for (size_t i = 0; i < characters.size(); i++) whole += Advance(i, size);
    size_t best = 0;
    // The first line can't end later than it does now, since it was filled as far as it goes, so
    // the search stops there. Places that leave too much for the second line are passed over.
    for (size_t i = 0; i <= size_t(lines[1].first); left += Advance(i++, size)) {
        if (i == 0 || ends[i] != LineEnd::Well || whole - left > width) continue;
        if (letters[i - 1] != ' ' && !IsEastAsian(letters[i - 1]) && !IsEastAsian(letters[i])) continue;
        // Two halves of 100 cost 100. Lines of 90 and 110 parted by a full stop cost 110 * 0.7 =
        // 77 and win.
        const float cost = std::max(left, whole - left) * WeightBefore(letters, i);
        if (cost < least) {
            least = cost;
            best = i;
        }
    }
    return best;
}

// Drops the lines below the area and the ends of lines that reach out of it.
void TextLayout::Truncate() {
    if (area.width <= 0 || area.height <= 0) return;
    // The first line stays even if the area is too low for it, so `lines` is never empty
    // afterwards.
    size_t keep = 1;
    while (keep < lines.size() && lines[keep].descent - lines[keep].baseline <= area.height + 0.01f) keep++;
    const bool less = keep < lines.size();
    lines.resize(keep);
    const Font& font = style.UsedFont();
    const float dots = style.overflow == TextOverflow::Ellipsis ? 3 * DotAdvance(font) * size : 0;
    for (TextLine& line : lines) {
        // If lines were dropped, the last one kept gets the dots even when it fits by itself, as
        // the text goes on behind it.
        const bool more = less && &line == &lines.back();
        if (!more && line.width <= area.width + 0.01f) continue;
        truncated = true;
        // Otherwise justified text would stretch the shortened line over the whole width.
        line.wrapped = false;
        line.dots = dots > 0;
        float width = 0;
        int count = 0;
        for (int i = 0; i < line.count && characters[size_t(line.first + i)].character != '\n'; i++) {
            const float advance = Advance(size_t(line.first + i), size);
            if (width + advance > area.width - dots) break;
            width += advance;
            count++;
        }
        // The dots follow the last word directly, without a blank before them.
        while (count > 0 && IsBlank(characters[size_t(line.first + count - 1)].character))
            width -= Advance(size_t(line.first + --count), size);
        line.count = count;
        line.width = width + dots;
    }
    // Place aligns by the extent, so it has to be that of the lines that are left.
    extent = {0, lines.back().descent - lines.back().baseline};
    for (const TextLine& line : lines) extent.x = std::max(extent.x, line.width);
}

// ---------------------------------------------------------------------------------------------------- placing

void TextLayout::Place() {
    pages.clear();
    // Character i owns the four vertices from i * 4. Further glyphs of a character and the dots
    // are appended behind these, so the first part can be found by index.
    quads.assign(characters.size() * 4, Vertex{});
    for (TextCharacter& c : characters) {
        // Characters that Truncate has cut off belong to no line and keep this -1, by which LinkAt
        // and CursorPlace pass them over.
        c.line = -1;
        c.visible = false;
    }
    float up = area.Top();
    if (style.alignY == TextAlignY::Middle) up = area.Center().y + extent.y / 2;
    if (style.alignY == TextAlignY::Bottom) up = area.y + extent.y;
    for (TextLine& line : lines) {
        // Moves the baseline from the text's own measure, with its top at 0, into that of the
        // area. It is added to what Break left, so Place may run just once after it.
        line.baseline += up;
        float gap = 0;
        // What is read from the right begins there: a running text in its column, a label (which may shrink) where its
        // window has it, beside its picture.
        const bool isLabel = style.autoSize || !style.wrap || area.width <= 0;
        line.x = area.x + (baseLevel ? (isLabel ? extent.x : area.width) - line.width : 0);
        if (style.alignX == TextAlignX::Center) line.x = area.Center().x - line.width / 2;
        if (style.alignX == TextAlignX::Right || (style.alignX == TextAlignX::Justified && baseLevel && !line.wrapped))
            line.x = area.Right() - line.width;
        if (style.alignX == TextAlignX::Justified && line.wrapped && area.width > line.width) {
            int last = line.first + line.count - 1, blanks = 0;
            while (last > line.first && IsBlank(characters[size_t(last)].character)) last--;
            // Blanks at the end aren't counted, as they lie outside the line. With 20 units to
            // spare and four blanks between words, each grows by 5. A line of one word has none
            // and stays as it is.
            for (int i = line.first; i < last; i++) blanks += characters[size_t(i)].character == ' ';
            if (blanks) gap = (area.width - line.width) / float(blanks);
            if (blanks) line.width = area.width;
        }
        PlaceLine(line, gap);
    }
}

void TextLayout::PlaceLine(TextLine& line, float gap) {
    // From the left: each stretch of a level is turned round within the one around it. Blanks at the end of a line
    // stand where the text's own direction ends.
    static std::vector<uint32_t> order;
    static std::vector<uint8_t> levels;
    order.clear();
    levels.clear();
    uint8_t highest = 0;
    for (int i = 0; i < line.count; i++) {
        order.push_back(uint32_t(line.first + i));
        levels.push_back(shapes[order.back()].level);
    }
    // Without this, blanks after a word of the other direction would be turned round with it and
    // end up inside the line.
    for (size_t i = levels.size(); i-- > 0 && IsBlank(characters[order[i]].character);) levels[i] = baseLevel;
    for (const uint8_t level : levels) highest = std::max(highest, level);
    // For levels 1 1 2 2, an Arabic word and a number, the round for 2 gives 0 1 3 2 and the one
    // for 1 gives 2 3 1 0: the number stands at the left and reads forwards, the word backwards.
    for (uint8_t level = highest; level > 0; level--)
        for (size_t i = 0; i < levels.size(); i++) {
            size_t end = i;
            while (end < levels.size() && levels[end] >= level) end++;
            std::reverse(order.begin() + long(i), order.begin() + long(end));
            // Only the order is turned: the levels of a stretch are all at least this one, so the next round sees it
            // whole.
            if (end > i) i = end;
        }

    float x = line.x;
    const Font& font = style.UsedFont();
    // In a text from the right the dots stand at the left end, so the letters begin behind them.
    if (line.dots && baseLevel) x += 3 * DotAdvance(font) * size;
    if (baseLevel) // blanks at the end of a line written from the right lie outside it
        for (size_t i = 0; i < order.size() && IsBlank(characters[order[i]].character); i++)
            x -= Advance(order[i], size);
    for (const uint32_t index : order) {
        TextCharacter& c = characters[index];
        const Shape& shape = shapes[index];
        const TagStyle& tags = tagStyles[shape.style];
        // The index comes from the address, so `line` has to be an element of `lines`, not a copy.
        c.line = int(&line - lines.data());
        c.x = x;
        c.size = SizeOf(index, size);
        c.baseline = line.baseline;
        c.width = Advance(index, size) + (c.character == ' ' ? gap : 0);
        const size_t quad = size_t(index) * 4;
        if (c.sprite >= 0) {
            const SpriteArt& art = style.UsedSprites()[size_t(c.sprite)].second;
            const float scale = art.size.y > 0 ? SpriteHeight * c.size / art.size.y : 0;
            // The sprite's middle lies 0.35 em above the baseline, so its bottom is 0.25 em below:
            // 5 units at a size of 20.
            const float bottom = line.baseline + (SpriteMiddle - SpriteHeight / 2) * c.size;
            SetQuad(quad,
                    {x + art.inked.x * scale, bottom + art.inked.y * scale, art.inked.width * scale,
                     art.inked.height * scale},
                    art.uv, art.page, line, tags);
            // Pictures keep their own colours; only how opaque the text is counts for them.
            for (size_t i = 0; i < 4; i++) quads[quad + i].color |= 0x00FFFFFF;
            c.visible = true;
        } else if (shape.glyphs == 0 || !glyphs[shape.firstGlyph].face->Glyph(glyphs[shape.firstGlyph].glyph).page) {
            // Equal corners in the page mean that there is no ink, and Draw skips the quad.
            SetQuad(quad, {x, line.baseline, c.width, font.Main().CapHeight() * c.size}, {}, nullptr, line, tags);
        } else {
            for (uint16_t g = 0; g < shape.glyphs; g++) {
                const size_t at = g == 0 ? quad : quads.size();
                // The vector may move as it grows, so quads are handed on by index and not by
                // pointer.
                if (g > 0) quads.resize(at + 4);
                PlaceGlyph(at, glyphs[shape.firstGlyph + g], x, c.size, line, tags);
            }
            c.visible = true;
        }
        x += c.width;
    }
    if (line.dots) {
        if (baseLevel) x = line.x;
        const Glyph dot{&font.Main(), DotGlyph(font), {}};
        // The dots take colour and slant from the last character that is left, but the size of the
        // text itself.
        const TagStyle& tags = line.count ? tagStyles[shapes[size_t(line.first + line.count - 1)].style] : TagStyle{};
        for (int i = 0; i < 3; i++, x += DotAdvance(font) * size) {
            quads.resize(quads.size() + 4);
            PlaceGlyph(quads.size() - 4, dot, x, size, line, tags);
        }
    }
}

void TextLayout::PlaceGlyph(size_t quad, const Glyph& glyph, float x, float em, const TextLine& line,
                            const TagStyle& tags) {
    const GlyphArt& art = glyph.face->Glyph(glyph.glyph);
    const Rect box{x + (glyph.offset.x + art.box.x) * em, line.baseline + (glyph.offset.y + art.box.y) * em,
                   art.box.width * em, art.box.height * em};
    SetQuad(quad, box, art.uv, art.page, line, tags);
    for (size_t i = 0; i < 4; i++) {
        Vertex& v = quads[quad + i];
        v.glyph = GlyphFlag;
        // Slants about the baseline: a corner 10 units above it moves 2 to the right, one below it
        // to the left. This comes after SetQuad, so the slant doesn't shift the colour gradient.
        if (style.italic || tags.italic) v.position.x += 0.2f * (v.position.y - line.baseline);
    }
}

void TextLayout::SetQuad(size_t quad, const Rect& box, const Rect& uv, const std::shared_ptr<Surface>& page,
                         const TextLine& line, const TagStyle& tags) {
    size_t texture = 0;
    if (page) {
        while (texture < pages.size() && pages[texture] != page) texture++;
        if (texture == pages.size() && texture < DrawItem::MaxTextures) pages.push_back(page);
    }
    // Four default colours stand for no gradient, not for an invisible text.
    const bool plain = style.corners[0] == Color{} && style.corners[1] == Color{} && style.corners[2] == Color{} &&
                       style.corners[3] == Color{};
    Color color = tags.ownColor ? tags.color : style.color;
    // A tag's own colour replaces the style's, but the style's opacity still counts, so that
    // coloured words fade along with the rest.
    color.a *= tags.alpha * (tags.ownColor ? style.color.a : 1);
    // From the bottom left by way of the top: Draw relies on this order. Positions count upwards
    // and page coordinates downwards, hence the 1 - y below.
    const Vector2 corners[4] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (size_t i = 0; i < 4; i++) {
        Vertex& v = quads[quad + i];
        v.position = {box.x + corners[i].x * box.width, box.y + corners[i].y * box.height};
        v.uv = {uv.x + corners[i].x * uv.width, uv.y + (1 - corners[i].y) * uv.height};
        v.texture = uint8_t(texture);
        Color c = color;
        if (!plain) {
            const float tx = line.width > 0 ? std::clamp((v.position.x - line.x) / line.width, 0.f, 1.f) : 0;
            // The gradient runs from the baseline to 0.7 of the line's ascent; what lies below or
            // above takes the colour of the nearer end.
            const float ty = std::clamp((v.position.y - line.baseline) / (0.7f * line.ascent), 0.f, 1.f);
            c = c *
                Lerp(Lerp(style.corners[0], style.corners[1], ty), Lerp(style.corners[3], style.corners[2], ty), tx);
        }
        v.color = c.Packed();
    }
}

// ---------------------------------------------------------------------------------------------------- drawing

void TextLayout::Draw(DrawItem& item, const Matrix& placement, Color tint) const {
    for (int i = 0; i < DrawItem::MaxTextures; i++)
        item.SetTexture(size_t(i) < pages.size() ? pages[size_t(i)] : nullptr, i);

    const size_t count = quads.size() / 4;
    auto hasInk = [&](size_t q) { return quads[q * 4].uv.x != quads[q * 4 + 2].uv.x; };
    size_t inked = 0, letters = 0;
    for (size_t q = 0; q < count; q++) {
        inked += hasInk(q);
        letters += hasInk(q) && quads[q * 4].glyph;
    }
    const bool shadow = style.shadowColor.a > 0, outline = style.outline > 0;
    // The room asked for must match what is written below, so `under` skips by the same tests that
    // are counted here. Shadows come first, then outlines, then the letters, as later quads lie on
    // top.
    const std::span<Vertex> out = item.Quads(inked + letters * (size_t(shadow) + size_t(outline)));
    size_t at = 0;

    // Pixels of the glyph pages around each letter, and a distance in them as the vertices tell it.
    auto inField = [](float pixels) { return pixels * 127 / GlyphSpread; };
    // Outlines lie over each other between the letters, so they come last and go first as a text fades.
    const float underAlpha = tint.a * tint.a * tint.a;
    auto under = [&](Color color, float width, float softness, Vector2 offset) {
        // The distance field tells nothing beyond GlyphSpread pixels from a letter, so width and
        // blur together are kept within it.
        const float pixels = std::min(width * GlyphEm, GlyphSpread - 1.5f);
        const float blur = std::clamp(softness * GlyphEm, 0.f, GlyphSpread - 1 - pixels);
        const float margin = std::min(pixels + blur + 1, GlyphSpread - 1.f);
        // Distances are scaled so that GlyphSpread pixels make 127. A width of 0 gives 128, and a
        // wider outline a lower value, farther out from the letter.
        const uint8_t edge = uint8_t(128 - inField(pixels)), soft = uint8_t(inField(blur));
        for (size_t q = 0; q < count; q++) {
            const Vertex* from = &quads[q * 4];
            if (!from->glyph || !hasInk(q)) continue;
            // The quad and its part of the page grow by the same number of pixels, so the letter
            // itself keeps its place and size. With 40 pixels across and a margin of 4, kx is 0.1.
            const float kx = margin / ((from[3].uv.x - from[0].uv.x) * GlyphPage);
            const float ky = margin / ((from[0].uv.y - from[1].uv.y) * GlyphPage);
            // How long an em is for this very letter, worked out from its height here and in the
            // page, so that offsets follow letters whose tags change their size.
            const float em =
                (from[1].position - from[0].position).Length() / ((from[0].uv.y - from[1].uv.y) * GlyphPage) * GlyphEm;
            const Vector3 x = (from[3].position - from[0].position) * kx,
                          y = (from[1].position - from[0].position) * ky;
            const float u = margin / GlyphPage;
            for (int i = 0; i < 4; i++) {
                const float sx = i < 2 ? -1.f : 1.f, sy = i == 0 || i == 3 ? -1.f : 1.f;
                Vertex& v = out[at++];
                v = from[i];
                v.position = placement.Point(from[i].position + x * sx + y * sy + Vector3(offset * em));
                v.uv = {from[i].uv.x + u * sx, from[i].uv.y - u * sy};
                v.edge = edge;
                v.softness = soft;
                // The letter's own opacity is in the top eight bits of its colour, so a faded word
                // has a faded shadow.
                v.color = color.WithAlpha(color.a * underAlpha * float(from[i].color >> 24) / 255).Packed();
            }
        }
    };
    // The shadow is as wide as the outline, or the outline would hide more of it than the letter
    // alone does.
    if (shadow) under(style.shadowColor, style.outline, style.shadowSoftness, style.shadowOffset);
    if (outline) under(style.outlineColor, style.outline, 0, {});

    const uint32_t tinted = tint.Packed();
    for (size_t q = 0; q < count; q++) {
        if (!hasInk(q)) continue;
        for (size_t i = 0; i < 4; i++) {
            Vertex& v = out[at++];
            v = quads[q * 4 + i];
            v.position = placement.Point(v.position);
            if (tinted != ~0u) v.color = Multiply(v.color, v.glyph ? tinted : tinted | 0x00FFFFFF);
        }
    }
}

// ---------------------------------------------------------------------------------------------------- asking

int TextLayout::CursorAt(Vector2 point) const {
    const TextLine* nearest = nullptr;
    // Goes down while the point lies below a line's bottom, so points above the text find the
    // first line and those below it the last.
    for (const TextLine& line : lines)
        if (!nearest || point.y < nearest->baseline - nearest->descent) nearest = &line;
    if (!nearest) return 0;
    // Whoever taps the free room to the left of what is being written at the right goes on at its end.
    const float roomLeft = nearest->x - area.x, roomRight = area.Right() - nearest->x - nearest->width;
    const int end = nearest->first + nearest->count;
    // Stays before the line feed, as behind it the cursor would be in the next line.
    if (point.x < nearest->x && roomLeft > roomRight + 1 && nearest->count > 0)
        return characters[size_t(end - 1)].character == '\n' ? end - 1 : end;
    int best = nearest->first;
    float distance = NoLimit;
    for (int i = nearest->first; i < nearest->first + nearest->count; i++) {
        const TextCharacter& c = characters[size_t(i)];
        const float before = std::abs(point.x - (c.rightToLeft ? c.x + c.width : c.x));
        const float after = std::abs(point.x - (c.rightToLeft ? c.x : c.x + c.width));
        if (before < distance) {
            distance = before;
            best = i;
        }
        // Behind a line feed is the next line, so that side isn't offered. On a tie the earlier
        // place stays.
        if (after < distance && c.character != '\n') {
            distance = after;
            best = i + 1;
        }
    }
    return best;
}

Vector2 TextLayout::CursorPlace(int index) const {
    if (characters.empty() || index < 0) return lines.empty() ? area.Center() : Vector2{lines[0].x, lines[0].baseline};
    // Characters that were cut off have no line; for them and for the end of the text the cursor
    // goes behind the last character shown.
    if (size_t(index) < characters.size() && characters[size_t(index)].line >= 0) {
        const TextCharacter& c = characters[size_t(index)];
        return {c.rightToLeft ? c.x + c.width : c.x, c.baseline};
    }
    const TextLine& last = lines.back();
    if (last.count == 0) return {last.x, last.baseline};
    const TextCharacter& c = characters[size_t(last.first + last.count - 1)];
    return {c.rightToLeft ? c.x : c.x + c.width, c.baseline};
}

std::string_view TextLayout::LinkAt(Vector2 point) const {
    for (const TextCharacter& c : characters) {
        if (c.link < 0 || c.line < 0) continue;
        const TextLine& line = lines[size_t(c.line)];
        // The box is as high as the whole line, so a point above a small letter still finds its
        // link.
        if (Rect{c.x, line.baseline - line.descent, c.width, line.ascent + line.descent}.Contains(point))
            return links[size_t(c.link)];
    }
    return {};
}

} // namespace engine
