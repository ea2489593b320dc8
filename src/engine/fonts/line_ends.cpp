/*
 * Marks where the lines of a text may end, then picks among those places the ones that give the
 * most even lines. FindLineEnds judges each place by the characters beside it and, for East Asian
 * text without phrase marks, lets ICU's phrase iterator and a few script rules turn good places
 * into poor or forbidden ones. ChooseLineEnds works on the good places that are left, weighs their
 * pauses with WeightBefore and marks its choice in the same vector. The iterator is one static
 * object, so calls have to come one at a time.
 */
#include "engine/fonts/line_ends.h"

#include "engine/text/unicode.h"

#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>
#include <utility>

namespace engine {
namespace {

bool MayNotBeginLine(char32_t c) {
    constexpr std::u32string_view never =
        U",.!?:;)]}%…”’·‧、。，．：；？！）」』】》〉〕～ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    return never.find(c) != never.npos;
}
bool MayNotEndLine(char32_t c) {
    constexpr std::u32string_view never = U"([{“‘（「『【《〈〔";
    return never.find(c) != never.npos;
}
// The order matters: a blank stays with the line before it, so the place before it is ruled out
// first and the one after it allowed next. A dash lets go of what follows unless that is a digit,
// so "3-5" holds together.
bool MayBreakBetween(char32_t a, char32_t b) {
    if (IsBlank(b)) return false;
    if (IsBlank(a)) return true;
    if (a == '-' || a == 0x2013 || a == 0x2014 || a == 0xAD) return !(b >= '0' && b <= '9');
    return (IsEastAsian(a) || IsEastAsian(b)) && !MayNotBeginLine(b) && !MayNotEndLine(a);
}

// "где-то" is one word.
bool IsShortEnd(std::u32string_view text, size_t from) {
    const std::u32string_view rest = text.substr(from);
    // Counts the letters from here to the first other character: "то" gives 2, so there is no
    // break, while three or more may go to the next line. The caller has ruled out `from` being 0.
    return text[from - 1] == '-' && std::ranges::find_if_not(rest, IsLetter) - rest.begin() < 3;
}

// "2 400"
bool IsWithinNumber(std::u32string_view text, size_t from) {
    const auto isDigit = [&](size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    // Just three digits must follow the blank: "2 400" holds together, "2 4000" may be parted.
    return from > 1 && text[from - 1] == ' ' && isDigit(from - 2) && isDigit(from) && isDigit(from + 1) &&
           isDigit(from + 2) && !isDigit(from + 3);
}

// Russian readers expect "в саду" and "не спит" in one line. `end` is the blank after the word.
bool IsSmallRussianWord(std::u32string_view text, size_t end) {
    constexpr std::u32string_view pairs[] = {U"во", U"да", U"до", U"за", U"из", U"ко", U"на", U"не",
                                             U"ни", U"но", U"об", U"от", U"по", U"со", U"то"};
    const auto isRussian = [](char32_t c) { return c >= 0x400 && c < 0x460; };
    size_t first = end;
    while (first > 0 && isRussian(text[first - 1])) --first;
    const size_t length = end - first;
    if (length < 1 || length > 2 || (first > 0 && !IsBlank(text[first - 1]) && text[first - 1] != U'«')) return false;
    // A single letter hangs on to the next word, but after a number it is a unit and belongs to
    // what stands before it.
    if (length == 1) return first < 2 || !(text[first - 2] >= '0' && text[first - 2] <= '9'); // "2 д 5 ч"
    const std::u32string word{ToLower(text[first]), ToLower(text[first + 1])};
    return std::ranges::find(pairs, word) != std::end(pairs);
}

// Knows the words of Japanese and Chinese, and which small ones hang on to others. Read when somebody has written in
// them.
UBreakIterator* Phrases() {
    const auto open = [] {
        UErrorCode error = U_ZERO_ERROR;
        return ubrk_open(UBRK_LINE, "ja@lw=phrase", nullptr, 0, &error);
    };
    // Opened on first use and kept. It is null if ICU can't open it, and then FindLineEnds leaves
    // the places as the character rules set them.
    static const std::unique_ptr<UBreakIterator, decltype(&ubrk_close)> phrases(open(), ubrk_close);
    return phrases.get();
}

// Japanese shows by its script where a phrase goes on. The dictionary often errs there, as with rare words in hiragana.
bool IsHiragana(char32_t c) { return c > 0x3040 && c < 0x30A0; }
bool IsKatakana(char32_t c) { return c > 0x30A0 && c < 0x3100 && c != U'・'; }
bool IsKanji(char32_t c) { return (c >= 0x3400 && c < 0xA000) || c == U'々'; }

bool IsPhraseEnd(char32_t a, char32_t b) {
    constexpr std::u32string_view particles = U"はがをにでともへのてやらかねよ", stems = U"おごきみりしちびぎ";
    if (IsKanji(a) || (IsKatakana(a) && IsHiragana(b)) || a == U'・') return false; // A・フィンチ
    // Between two hiragana a phrase ends just after a particle, as in "ねこが|いる". Before another
    // script it ends unless the letter is one of the stems, so "お" stays with the kanji after it.
    if (IsHiragana(a)) return IsHiragana(b) ? particles.find(a) != particles.npos : stems.find(a) == stems.npos;
    return true;
}

} // namespace

bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == '\n' || c == 0x3000; }

// Hangul syllables lie between these ranges and the Korean letters are cut out, so Korean lines
// end at blanks.
bool IsEastAsian(char32_t c) {
    const bool isKoreanLetter = c >= 0x3130 && c < 0x3190;
    return (c >= 0x2E80 && c < 0xA000 && !isKoreanLetter) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFFF0) || (c >= 0x20000 && c < 0x32000);
}

static float PauseAfter(char32_t c) {
    constexpr std::u32string_view stops = U".!?:…“”»」』。．！？：؟", commas = U",、，،؛";
    return stops.find(c) != stops.npos ? 0.3f : commas.find(c) != commas.npos ? 0.15f : 0;
}

void FindLineEnds(std::u32string_view text, std::vector<LineEnd>& ends) {
    // Has to be read before the resize. Marks left over from another text would pass for phrase
    // starts, so a vector used again must be cleared first.
    const bool saysPhrases = !ends.empty();
    ends.resize(text.size(), LineEnd::Never);
    for (size_t i = 0; i < text.size(); ++i) {
        // Takes the caller's mark and resets the place at once, so whatever is skipped below stays
        // at Never.
        const bool isPhrase = std::exchange(ends[i], LineEnd::Never) == LineEnd::Well;
        if (i == 0 || !MayBreakBetween(text[i - 1], text[i]) || IsShortEnd(text, i) || IsWithinNumber(text, i))
            continue;
        const bool isWithin =
            saysPhrases && !isPhrase && !IsBlank(text[i - 1]) && (IsEastAsian(text[i - 1]) || IsEastAsian(text[i]));
        const bool isHanging = IsBlank(text[i - 1]) && IsSmallRussianWord(text, i - 1);
        ends[i] = isWithin    ? (IsDigit(text[i - 1]) ? LineEnd::Never : LineEnd::AtNeed)
                  : isHanging ? LineEnd::Hanging
                              : LineEnd::Well; // 2度
    }
    if (saysPhrases || std::ranges::none_of(text, IsEastAsian)) return;

    std::string utf8;
    for (const char32_t c : text) AppendUtf8(utf8, c);
    const std::u16string units = ToUtf16(utf8);
    UErrorCode error = U_ZERO_ERROR;
    UBreakIterator* const phrases = Phrases();
    // ICU refers to this text without copying it, so `units` has to outlive the loop below. The
    // next call sets a new text before it asks for boundaries.
    if (phrases) ubrk_setText(phrases, units.data(), int32_t(units.size()), &error);
    if (!phrases || U_FAILURE(error)) return;
    const bool isJapanese = std::ranges::any_of(text, IsHiragana);
    // ICU counts UTF-16 units, and a character from 0x10000 on takes two of them, so `unit` runs
    // ahead of `i`.
    for (size_t i = 0, unit = 0; i < text.size(); unit += text[i++] < 0x10000 ? 1 : 2) {
        // The first place is never Well, so text[i - 1] isn't read there.
        if (ends[i] != LineEnd::Well || IsBlank(text[i - 1])) continue;
        const bool isLast =
            i + 1 == text.size() || (PauseAfter(text[i + 1]) > 0 &&
                                     (i + 2 == text.size() || PauseAfter(text[i - 1]) == 0)); // not 。|夜、ねこが
        const bool isFirst = ends[i - 1] == LineEnd::Well && IsHiragana(text[i - 1]);         // "ね|この"
        if (IsHiragana(text[i]) && (IsKanji(text[i - 1]) || isLast)) // an ending, or a letter alone
            ends[i] = LineEnd::Never;
        else if (isLast || isFirst || (isJapanese && !IsPhraseEnd(text[i - 1], text[i])) ||
                 !ubrk_isBoundary(phrases, int32_t(unit)))
            ends[i] = LineEnd::AtNeed;
    }
}

float WeightBefore(std::u32string_view text, size_t at) {
    const auto before = [&](size_t steps) { return at < steps ? U' ' : text[at - steps]; };
    const size_t blank = before(1) == ' ';
    if (blank && ((before(2) == '.' && !IsLetter(before(4))) || (IsDigit(before(2)) && IsLetter(text[at])))) return 1.5f;
    return 1 - PauseAfter(before(before(1 + blank) == '\'' ? 2 + blank : 1 + blank));
}

bool ChooseLineEnds(std::u32string_view text, std::span<const float> left, size_t lines, float width,
                    std::vector<LineEnd>& ends) {
    const auto isBroken = [&](size_t at) { return at > 0 && text[at - 1] == '\n'; };
    std::vector<size_t> places{0};
    for (size_t i = 1; i < text.size(); ++i)
        if (ends[i] == LineEnd::Well || isBroken(i)) places.push_back(i);
    places.push_back(text.size());

    // What the best lines up to a place cost, and where the last of them begins.
    struct Way {
        float cost = std::numeric_limits<float>::max();
        size_t from = 0;
    };
    const size_t count = places.size();
    // One row for each number of lines used so far, one column for each place. The highest float
    // marks what hasn't been reached.
    std::vector<Way> ways(count * (lines + 1));
    ways[0].cost = 0;
    // A pause is worth the same after each line: were it worth a share of that line, the one before it would shrink.
    const float even = left.back() / float(lines);
    for (size_t line = 0; line < lines; ++line)
        for (size_t from = 0; from + 1 < count; ++from) {
            const Way before = ways[line * count + from];
            if (before.cost == Way().cost) continue;
            for (size_t to = from + 1; to < count; ++to) {
                const size_t end = places[to], last = end - IsBlank(text[end - 1]);
                const float length = left[last] - left[places[from]];
                if (length > width) break;
                const float weight = end == text.size() || isBroken(end) ? 1 : WeightBefore(text, end);
                // Squares favour evenness: 100 + 100 costs 20000, 150 + 50 costs 25000. A full
                // stop takes off 0.51 of an even line's square, here 5100, so 85 + 115 with a
                // pause (15350) beats two equal lines without one.
                const float cost = before.cost + length * length + (weight * weight - 1) * even * even;
                if (Way& way = ways[(line + 1) * count + to]; cost < way.cost) way = {cost, from};
                // No line reaches across a line feed.
                if (isBroken(end)) break;
            }
        }
    if (ways.back().cost == Way().cost) return false;
    // Walks back from the end of the text along `from`. Line feeds get no mark, as they end their
    // line anyway.
    for (size_t line = lines, at = count - 1; line > 1; --line) {
        at = ways[line * count + at].from;
        if (!isBroken(places[at])) ends[places[at]] = LineEnd::Here;
    }
    return true;
}

} // namespace engine
