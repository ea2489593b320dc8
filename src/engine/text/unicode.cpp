/*
 * Takes UTF-8 apart and puts it together, converts to and from UTF-16, and answers questions of
 * case and category. The work rests on TakeCharacter and AppendUtf8: the first turns bytes that
 * don't fit into U+FFFD, the second does so with surrogates and values beyond U+10FFFF, so what
 * ChangeEach builds is valid UTF-8. Categories come from HarfBuzz, case beyond ASCII from the C
 * library.
 */
#include "engine/text/unicode.h"

#include "engine/fonts/line_ends.h"

#include <hb.h>
#include <locale.h>
#include <wctype.h>

namespace engine {
namespace {

constexpr char32_t Replacement = 0xfffd;

hb_unicode_general_category_t Category(char32_t character) {
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
}

template <class Change> std::string ChangeEach(std::string_view text, Change change) {
    std::string out;
    out.reserve(text.size());
    while (!text.empty()) AppendUtf8(out, change(TakeCharacter(text)));
    return out;
}

// Case doesn't depend on the language that the device is set to.
locale_t Neutral() {
    // Made once and kept. If newlocale fails, the null makes ToLower and ToUpper leave characters
    // beyond ASCII as they are.
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", locale_t(0));
    return locale;
}

} // namespace

char32_t ToLower(char32_t c) {
    if (c < 128) return c >= 'A' && c <= 'Z' ? c + 32 : c;
    return Neutral() ? char32_t(towlower_l(wint_t(c), Neutral())) : c;
}

char32_t ToUpper(char32_t c) {
    if (c < 128) return c >= 'a' && c <= 'z' ? c - 32 : c;
    // One character gives one character, so ß can't become SS.
    return Neutral() ? char32_t(towupper_l(wint_t(c), Neutral())) : c;
}

char32_t TakeCharacter(std::string_view& text) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    // The first byte is read without a test, so the text must not be empty.
    const unsigned first = byte(0);
    // 0x80 to 0xc1 can't begin a valid character, and 0xf5 and above would lie beyond U+10FFFF;
    // both get length 0.
    const size_t length = first < 0x80   ? 1
                          : first < 0xc2 ? 0
                          : first < 0xe0 ? 2
                          : first < 0xf0 ? 3
                          : first < 0xf5 ? 4
                                         : 0;
    // The mask leaves the value bits of the first byte. In hex, é is C3 A9: C3 & 1F is 3, and 3 <<
    // 6 | 29 is E9.
    char32_t character = length == 1 ? first : first & (0x7f >> length);
    bool valid = length > 0 && length <= text.size();
    for (size_t i = 1; valid && i < length; ++i) {
        valid = (byte(i) & 0xc0) == 0x80;
        character = character << 6 | (byte(i) & 0x3f);
    }
    static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    // `smallest` refuses forms longer than needed: E0 81 81 would be 0x41, below the 0x800 where
    // three bytes begin.
    valid = valid && character >= smallest[length] && character <= 0x10ffff && !IsSurrogate(character);
    // A bad sequence costs a single byte, so what follows isn't swallowed: C3 41 gives U+FFFD and
    // then A.
    text.remove_prefix(valid ? length : 1);
    return valid ? character : Replacement;
}

void AppendUtf8(std::string& text, char32_t c) {
    if (IsSurrogate(c) || c > 0x10ffff) c = Replacement;
    const auto rest = [&](int shift) { text += char(0x80 | (c >> shift & 0x3f)); };
    if (c < 0x80) {
        text += char(c);
    } else if (c < 0x800) {
        text += char(0xc0 | c >> 6);
        rest(0);
    } else if (c < 0x10000) {
        text += char(0xe0 | c >> 12);
        rest(6);
        rest(0);
    } else {
        text += char(0xf0 | c >> 18);
        rest(12);
        rest(6);
        rest(0);
    }
}

size_t CountCharacters(std::string_view text) {
    size_t count = 0;
    while (!text.empty()) count += TakeCharacter(text) != PhraseStart;
    return count;
}

std::string ValidUtf8(std::string_view text) {
    return ChangeEach(text, [](char32_t c) { return c; });
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string out;
    out.reserve(text.size());
    while (!text.empty()) {
        const char32_t c = TakeCharacter(text);
        if (c < 0x10000) {
            out += char16_t(c);
        } else {
            // 0xd7c0 is 0xd800 less 0x10000 >> 10. U+1F600 gives d7c0 + 7d = d83d and dc00 + 200 =
            // de00.
            out += char16_t(0xd7c0 + (c >> 10));
            out += char16_t(0xdc00 + (c & 0x3ff));
        }
    }
    return out;
}

std::string ToUtf8(std::u16string_view text) {
    std::string out;
    out.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        // A surrogate without its partner goes on alone, and AppendUtf8 makes it U+FFFD.
        if (c >= 0xd800 && c < 0xdc00 && i + 1 < text.size() && text[i + 1] >= 0xdc00 && text[i + 1] < 0xe000)
            c = 0x10000 + ((c - 0xd800) << 10) + (text[++i] - 0xdc00);
        AppendUtf8(out, c);
    }
    return out;
}

bool IsLetter(char32_t c) {
    const auto category = Category(c);
    // HarfBuzz numbers the five letter categories in a row; modifier, other and title case letters
    // lie between these two.
    return category >= HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER &&
           category <= HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER;
}
bool IsDigit(char32_t c) { return Category(c) == HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER; }
bool IsSpaceSeparator(char32_t c) { return Category(c) == HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR; }
bool IsOtherSymbol(char32_t c) { return Category(c) == HB_UNICODE_GENERAL_CATEGORY_OTHER_SYMBOL; }

std::string ToLower(std::string_view text) {
    return ChangeEach(text, [](char32_t c) { return ToLower(c); });
}
std::string ToUpper(std::string_view text) {
    return ChangeEach(text, [](char32_t c) { return ToUpper(c); });
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
    while (!a.empty() && !b.empty())
        if (ToLower(TakeCharacter(a)) != ToLower(TakeCharacter(b))) return false;
    return a.empty() && b.empty();
}

} // namespace engine
