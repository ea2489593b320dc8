/*
 * Judges and cleans what players write. HasBadWord compares a text with the listed words in
 * several readings, each undoing more disguise than the last: letters that look alike, signs
 * between letters, letters drawn out. IsVillagers tells whether a name could pass for a
 * villager's, OneLine cuts a text down to a single clean line, and ShownName puts these three
 * together for a name. The word pattern, ICU's checker and the villagers' names are made at their
 * first use and then kept.
 */
#include "server/words.h"

#include "server/content.h"
#include "server/help/search.h"
#include "server/languages.h"
#include "server/people/villagers.h"

#include <algorithm>
#include <map>
#include <set>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/uspoof.h>

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace server {

// Each line of a list is an expression for a whole word.
static std::string Listed() {
    std::string words;
    for (const std::string& language : Languages())
        for (std::string_view rest = Content(language + "/bad_words.txt"); !rest.empty();) {
            const size_t end = std::min(rest.find('\n'), rest.size());
            // A blank line must not get in: as an empty alternative it would match even a text
            // without any words. Lines with # are skipped as well.
            if (const std::string_view line = rest.substr(0, end); !line.empty() && line[0] != '#')
                words.append(words.empty() ? "" : "|").append(line);
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
    return "(?<!\\w)(" + words + ")s?(?!\\w)";
}

static bool IsListed(const std::string& text) {
    static const pcre2_code* const words = [] {
        const std::string pattern = Listed();
        int error = 0;
        size_t place = 0;
        return pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                             PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF | PCRE2_CASELESS, &error, &place, nullptr);
    }();
    // One pair has no room for the group in the pattern, so a match gives 0 and not a positive
    // count. That is why 0 counts as found below.
    pcre2_match_data* const match = pcre2_match_data_create(1, nullptr);
    const int found = pcre2_match(words, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), 0, 0, match, nullptr);
    pcre2_match_data_free(match);
    return found >= 0;
}

// ---- As it is seen

// What Unicode's own list has for all letters that look like this one.
static icu::UnicodeString Prototype(char32_t letter) {
    UErrorCode error = U_ZERO_ERROR;
    static const USpoofChecker* const list = uspoof_open(&error);
    icu::UnicodeString alike;
    const icu::UnicodeString own{UChar32(letter)};
    uspoof_getSkeletonUnicodeString(list, 0, own, alike, &error);
    return U_SUCCESS(error) ? alike : own;
}

// The Latin letter that one of any script looks like, or itself.
static char32_t Latin(char32_t c) {
    static const auto letters = [] {
        // Small letters go in first and emplace keeps what is there, so where a small and a
        // capital letter share a prototype, the small one counts.
        std::map<icu::UnicodeString, char32_t> all;
        for (const char32_t first : {U'a', U'A'})
            for (char32_t i = 0; i < 26; ++i) all.emplace(Prototype(first + i), U'a' + i);
        return all;
    }();
    const auto found = c < 0x80 ? letters.end() : letters.find(Prototype(c));
    return found == letters.end() ? c : found->second;
}

// The plain letter that one looks like; 0 for what nobody sees, and itself if there is none.
static char32_t Plain(char32_t c) {
    const auto in = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
    if (in(0xc0, 0x17f)) {
        // One letter for each code from 0xc0 to 0x17f, with blanks for the signs of multiplication
        // and division. 0xe9, an e with an accent, is at place 41 and gives 'e'.
        constexpr std::string_view latin =
            "aaaaaaaceeeeiiiidnooooo ouuuuypsaaaaaaaceeeeiiiidnooooo ouuuuypyaaaaaaccccccccddddeeeeeeeeeegggg"
            "gggghhhhiiiiiiiiiiiijjkkkllllllllllnnnnnnnnnoooooooorrrrrrssssssssttttttuuuuuuuuuuuuwwyyyzzzzzzs";
        return char32_t(latin[c - 0xc0]);
    }
    if (c == 0xad || in(0x300, 0x36f) || c == 0x61c || in(0x115f, 0x1160) || in(0x180b, 0x180f) || in(0x200b, 0x200f) ||
        in(0x202a, 0x202e) || in(0x2060, 0x206f) || c == 0x3164 || in(0xfe00, 0xfe0f) || c == 0xfeff || c == 0xffa0 ||
        in(0xe0000, 0xe0fff))
        return 0;
    if (in(0xff01, 0xff5e)) return c - 0xff01 + '!';           // wide
    // Alphabets of 26 follow one another here, capitals and small letters in turn. The bold small
    // a, 0x1d41a, is 26 after the start, and 26 % 26 gives 'a' again.
    if (in(0x1d400, 0x1d6a3)) return 'a' + (c - 0x1d400) % 26; // of formulas: bold, slanted, ...
    if (in(0x24b6, 0x24e9)) return 'a' + (c - 0x24b6) % 26;    // in circles
    for (const char32_t first : {0x1f130, 0x1f150, 0x1f170})   // in squares
        if (in(first, first + 25)) return 'a' + (c - first);
    // Small capitals, Greek and Cyrillic letters that Unicode's list takes for others, or for none.
    constexpr std::u32string_view alike =
        U"\u1d00\u0299\u1d05\u1d07\ua730\u0262\u029c\u1d0a\u1d0b\u029f\u1d0d\u0274\u1d18\u0280\u1d1b"
        U"\u0432\u043a\u043c\u043d\u0442\u04cf\u0406\u03b2\u03b5\u03ba\u03c4\u03c7\u0399";
    constexpr std::string_view letters = "abdefghjklmnprt"
                                         "bkmhtlibektxi";
    // Both lists are read by position, so a letter added to one needs its partner at the same
    // place in the other.
    static_assert(alike.size() == letters.size());
    if (const size_t found = alike.find(c); found != alike.npos) return char32_t(letters[found]);
    return Latin(c);
}

static std::string PlainText(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size();) {
        const auto lead = uint8_t(text[i]);
        // The lead byte tells the length, and the min keeps a letter that is cut off at the end
        // from reading past the text.
        const size_t size = std::min<size_t>(lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4, text.size() - i);
        // Keeps the lead byte's own bits: for c3 a9 that is c3 & 1f = 3, and 3 << 6 | 29 gives
        // 0xe9.
        char32_t letter = size < 2 ? lead : lead & (0x7f >> size);
        for (size_t k = 1; k < size; ++k) letter = letter << 6 | (uint8_t(text[i + k]) & 0x3f);
        const char32_t seen = Plain(letter);
        if (seen == letter)
            plain += text.substr(i, size);
        else if (seen)
            plain += char(seen);
        i += size;
    }
    return plain;
}

// "l i k e", "t.h.i.s" and "t--h--i--s" are words, too.
static std::string Joined(const std::string& text) {
    const auto isLetter = [&](size_t i) {
        // Bytes from 0x80 on count as letters, so words in other scripts aren't taken for gaps.
        return i < text.size() && (std::isalnum(uint8_t(text[i])) || uint8_t(text[i]) >= 0x80);
    };
    const auto isAlone = [&](size_t i) { return isLetter(i) && !isLetter(i + 1) && (i == 0 || !isLetter(i - 1)); };
    std::string joined;
    for (size_t i = 0; i < text.size();) {
        // Finds the next letter; what lies before it is a gap, dropped only if single letters
        // stand on both sides. "l i k e" becomes "like", but "a big" keeps its blank, since b
        // isn't alone. Gaps at the start and the end stay.
        size_t next = i; // letter
        while (next < text.size() && !isLetter(next)) ++next;
        if (next == i || i == 0 || !isAlone(i - 1) || !isAlone(next))
            joined += text.substr(i, std::max(next, i + 1) - i);
        i = std::max(next, i + 1);
    }
    return joined;
}

// "looong" is "long".
static std::string Short(const std::string& text) {
    // First cuts runs of a letter down to two: "goood dog" becomes "good dog". As that is shorter,
    // all doubles then go, which gives "god dog". If nothing was drawn out, the result is empty,
    // as HasBadWord checks that text anyway.
    std::string brief;
    for (const char c : text)
        if (brief.size() < 2 || !std::isalpha(uint8_t(c)) || c != brief.back() || c != brief[brief.size() - 2])
            brief += c;
    std::string briefer; // with none doubled, where one was drawn out
    if (brief.size() < text.size())
        for (const char c : brief)
            if (briefer.empty() || c != briefer.back()) briefer += c;
    return briefer;
}

// Signs that look like letters are read as such.
static std::string Read(std::string words) {
    // The two lists go by position, 16 signs and 16 letters: "b4d" is read as "bad".
    constexpr std::string_view signs = "@4^8369#1|02$57+", letters = "aaabegghiiorsstt";
    for (char& c : words)
        if (const size_t sign = signs.find(c); sign != signs.npos) c = letters[sign];
    return words;
}

bool HasBadWord(std::string_view text) {
    const std::string plain = PlainText(text);
    const std::string joined = Joined(plain);
    // The text as typed is checked, too, because PlainText takes accents away and an expression
    // that is written with them would no longer match.
    return IsListed(Read(std::string(text))) || IsListed(Read(plain)) || IsListed(Read(joined)) ||
           IsListed(Read(Short(joined)));
}

// ---- Names

// At a glance "AIder.F1nch" is " aider finch ", and so is he himself.
static std::string AtAGlance(std::string_view name) {
    const icu::UnicodeString all = icu::UnicodeString::fromUTF8(Read(Plain(PlainText(name))));
    icu::UnicodeString seen(u' ');
    for (int32_t i = 0; i < all.length(); i = all.moveIndex32(i, 1)) {
        const UChar32 c = all.char32At(i);
        // Other signs become one blank however many there are. An l turns into i, as Read does
        // with 1, so that the three can't be told apart.
        if (u_isalnum(c))
            seen.append(c == 'l' ? UChar32('i') : c);
        else if (!seen.endsWith(u' '))
            seen.append(u' ');
    }
    if (!seen.endsWith(u' ')) seen.append(u' ');
    std::string text;
    return seen.findAndReplace(u"rn", u"m").findAndReplace(u"vv", u"w").toUTF8String(text);
}

bool IsVillagers(std::string_view name) {
    static const std::set<std::string> taken = [] {
        std::set<std::string> names;
        for (const std::string& one : NamesOfVillagers()) names.insert(AtAGlance(one));
        for (const std::string& language : Languages()) { // whoever writes to Finch calls him no more than that
            const std::string finch = AtAGlance(FindVillager(1)->NameIn(language));
            // Cuts out the last word with its blanks. In " aider finch ", of 13 letters, the
            // search starts at 11, before the closing blank, and finds the one at 6: " finch ".
            names.insert(finch.substr(finch.rfind(' ', finch.size() - 2)));
        }
        return names;
    }();
    const auto joined = [](std::string words) {
        std::erase(words, ' ');
        return words;
    };
    const std::string seen = AtAGlance(name);
    return std::ranges::any_of(taken, [&](const std::string& one) {
        // True for names of two words or more. Those are refused anywhere in a longer name, a
        // single word only if it is all there is.
        const bool isWhole = one.find(' ', 1) + 1 < one.size(); // "The real Alder Finch", but some like rooks
        return joined(seen) == joined(one) || (isWhole && seen.find(one) != seen.npos);
    });
}

std::string OneLine(std::string_view text, size_t letters) {
    std::string line;
    size_t gap = 0; // blanks that only count if something follows
    int marks = 0;  // on the last letter
    for (size_t i = 0; i < text.size() && letters > 0;) {
        const auto byte = [&](size_t at) { return at < text.size() ? uint8_t(text[at]) : 0; };
        const uint8_t lead = byte(i);
        const size_t size = lead < 0x80 ? 1 : lead < 0xc2 ? 0 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : lead < 0xf5 ? 4 : 0;
        char32_t letter = size < 2 ? lead : lead & (0x7f >> size);
        bool isWhole = size != 0;
        for (size_t k = 1; k < size; ++k) {
            isWhole &= (byte(i + k) & 0xc0) == 0x80;
            letter = letter << 6 | (byte(i + k) & 0x3f);
        }
        // By length in bytes. A letter written longer than it needs is refused: e0 80 af would be
        // 0x2f, but three bytes begin at 0x800.
        constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
        if (!isWhole || letter < smallest[size] || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000)) {
            // Skips only one byte, so that a good letter right after a broken one isn't lost.
            ++i;
            continue;
        }
        const std::string_view bytes = text.substr(i, size);
        i += size;
        const auto in = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
        if (letter == ' ' || in(9, 13) || in(0x2028, 0x2029)) {
            gap = line.empty() ? 0 : 1;
            continue;
        }
        // Control characters, and those that turn the direction or can't be seen.
        if (letter < 0x20 || in(0x7f, 0x9f) || letter == 0xad || letter == 0x61c || letter == 0x200b ||
            in(0x200e, 0x200f) || in(0x202a, 0x202e) || in(0x2060, 0x206f) || letter == 0xfeff || in(0xfff0, 0xfffb) ||
            (letter & 0xfffe) == 0xfffe)
            continue;
        // More marks would stand over each other like a tower, and cover what others write. No script needs as many.
        constexpr int MostMarks = 4;
        if (U_GET_GC_MASK(UChar32(letter)) & (U_GC_MN_MASK | U_GC_ME_MASK)) {
            // Marks past the fourth are dropped and don't use up `letters`. Invisible signs don't
            // set the count back, or they could start the tower anew.
            if (++marks > MostMarks) continue;
        } else if (!u_hasBinaryProperty(UChar32(letter), UCHAR_DEFAULT_IGNORABLE_CODE_POINT)) {
            marks = 0;
        }
        // A run of blanks becomes one, which costs a letter, too. If that was the last, we stop
        // before writing it: "ab cd" with 3 letters gives "ab", with 4 "ab c".
        if (std::exchange(gap, 0)) {
            if (--letters == 0) break;
            line += ' ';
        }
        line += bytes;
        --letters;
    }
    return line;
}

bool IsName(std::string_view text) {
    const icu::UnicodeString name = icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())});
    for (int32_t i = 0; i < name.length(); i = name.moveIndex32(i, 1)) {
        const UChar32 c = name.char32At(i);
        // Many scripts write vowels as marks, and their names would fail without this.
        const bool isMark = (U_GET_GC_MASK(c) & U_GC_M_MASK) != 0;
        if (!u_isalpha(c) && !u_isdigit(c) && !isMark && icu::UnicodeString(u"_ '’·・-").indexOf(c) < 0) return false;
    }
    return true;
}

std::string ShownName(std::string_view typed, std::string_view former, size_t letters) {
    // Cleaned first, so that the checks see just what others will see. A name equal to the former
    // one isn't checked again; any other that fails becomes "?".
    std::string name = OneLine(typed, letters);
    return name != former && (HasBadWord(name) || IsVillagers(name)) ? "?" : name;
}

} // namespace server
