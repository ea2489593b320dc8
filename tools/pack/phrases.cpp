/*
 * Puts engine::PhraseStart into Japanese and Chinese texts where a new phrase begins. The
 * constructor loads the models and whole words of one language. Mark then reduces a text to its
 * visible letters, asks ICU where words begin and the models where phrases begin, and copies the
 * text with marks at the byte places that Hear kept. A break needs the beginning of a word, the
 * consent of all models and no objection from BeginNear, but some punctuation can be enough by
 * itself. Languages without models pass through unchanged.
 */
#include "phrases.h"

#include "engine/fonts/line_ends.h"
#include "engine/formats/json.h"
#include "engine/text/unicode.h"
#include "json.h"

#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>

namespace pack {
namespace {

struct Group {
    const char* name;
    int from;      // the first letter, from the place
    size_t length; // in letters
};
constexpr Group groups[] = {{"UW1", -3, 1}, {"UW2", -2, 1}, {"UW3", -1, 1}, {"UW4", 0, 1}, {"UW5", 1, 1},
                            {"UW6", 2, 1},  {"BW1", -2, 2}, {"BW2", -1, 2}, {"BW3", 0, 2}, {"TW1", -3, 3},
                            {"TW2", -2, 3}, {"TW3", -1, 3}, {"TW4", 0, 3}};

struct Spoken {
    const char *language, *models;
};
constexpr Spoken known[] = {{"JA", "ja ja_word"}, {"ZH_CN", "zh-hans"}, {"ZH_TW", "zh-hant"}};

// A text as it is read: without its tags, and with one letter for each thing that is filled in.
struct Heard {
    std::u32string letters;
    std::vector<size_t> places; // in the text, in bytes
};

// Skips whole tags and turns a part in braces into the single letter 1. An opening sign without
// its closing one stays an ordinary letter. For x{n}y the letters are x1y and the places 0, 1 and
// 4.
Heard Hear(const std::string& text) {
    Heard heard;
    for (std::string_view rest = text; !rest.empty();) {
        const size_t at = text.size() - rest.size(), end = rest[0] == '<'   ? rest.find('>')
                                                           : rest[0] == '{' ? rest.find('}')
                                                                            : rest.npos;
        char32_t letter = engine::TakeCharacter(rest);
        if (end != rest.npos) {
            rest = std::string_view(text).substr(at + end + 1);
            if (letter == '<') continue;
            letter = '1';
        }
        heard.letters += letter;
        heard.places.push_back(at);
    }
    return heard;
}

// For each letter whether a word begins there, as dictionaries have them.
std::vector<bool> WordsIn(std::u32string_view letters) {
    UErrorCode error = U_ZERO_ERROR;
    // An iterator holds the text it works on, so each thread has its own. If it can't be opened,
    // no letter counts as the beginning of a word, and Mark is left with its punctuation rule.
    static thread_local const std::unique_ptr<UBreakIterator, decltype(&ubrk_close)> words(
        ubrk_open(UBRK_WORD, "ja", nullptr, 0, &error), ubrk_close);
    std::vector<bool> begins(letters.size());
    std::string utf8;
    for (const char32_t letter : letters) engine::AppendUtf8(utf8, letter);
    const std::u16string units = engine::ToUtf16(utf8);
    if (words) ubrk_setText(words.get(), units.data(), int32_t(units.size()), &error);
    if (!words || U_FAILURE(error)) return begins;
    // ICU counts UTF-16 units, and a letter from 0x10000 on takes two of them. Letters of 1, 2 and
    // 1 units are asked for at 0, 1 and 3.
    for (size_t i = 0, unit = 0; i < letters.size(); unit += letters[i++] < 0x10000 ? 1 : 2)
        begins[i] = ubrk_isBoundary(words.get(), int32_t(unit));
    return begins;
}

// A code point fits into 21 bits, so three letters take 63 of the 64. Longer pieces would lose
// their first letters.
uint64_t KeyOf(std::u32string_view letters) {
    uint64_t key = 0;
    for (const char32_t letter : letters) key = key << 21 | letter;
    return key;
}

bool IsOneOf(char32_t letter, std::u32string_view all) { return all.find(letter) != all.npos; }
bool IsHiragana(char32_t c) { return c > 0x3040 && c < 0x30a0; }

bool IsPunctuation(char32_t c) {
    return (c > 0x2000 && c < 0x3040) || (c > 0xff00 && c < 0xff10) || c == U'？' || IsOneOf(c, U".,!?: ");
}

// Where the phrase begins that the models see at `at`, if any; the last one before it begins at `last`.
size_t BeginNear(std::u32string_view letters, const std::vector<bool>& words, size_t at, size_t last) {
    const auto letter = [&](size_t i) { return i < letters.size() ? letters[i] : U' '; };
    const char32_t before = letter(at - 1), next = letter(at);
    if (!IsPunctuation(before) && IsPunctuation(letter(at + 1))) return 0; // one letter alone: 朝|上？
    if (IsOneOf(next, U"的了着著吗嗎吧呢啊呀们們儿兒") && (at + 1 >= words.size() || words[at + 1])) return 0;
    // They take は, の or と for a particle where a word begins with it: "もう、の|ぼった",
    // "オルゴールがは|さまってる".
    if (!IsHiragana(before) || !IsHiragana(next)) return at;
    const char32_t first = letter(at - 2);
    if (at < last + 2 || IsPunctuation(first)) return 0;
    // In the second example above, `at` is 7 and the letters before it are が and は, so the phrase
    // begins at 6, with the particle left behind.
    return IsOneOf(before, U"のにはとも") && (IsOneOf(first, U"がを") || (first == U'に' && before == U'の')) ? at - 1
                                                                                                              : at;
}

} // namespace

Phrases::Phrases(const fs::path& content, const std::string& language, const fs::path& icons) {
    for (const auto& line : ReadLines(content / "localization" / language / "whole_words.txt"))
        for (const std::string& word : line.words) wholeWords.push_back(Hear(word).letters);
    const fs::path folder = icons.parent_path().parent_path().parent_path() / "budoux/dist/data/models";
    for (const Spoken& spoken : known)
        if (language == spoken.language)
            for (const std::string& model : Words(spoken.models)) models.emplace_back(folder / (model + ".js"));
}

// exports.model = { "UW3": { "。": 2927, ...
Phrases::Model::Model(const fs::path& file) {
    const std::string script = ReadFile(file);
    // The piece runs from the opening brace at from + 2 to the last closing one. In "x = {a};"
    // `from` is 2 and the last brace stands at 6, which gives 3 letters: {a}.
    const size_t from = script.find("= {");
    if (from == script.npos) Complain(file.string(), "is no model of phrases");
    const Json read =
        from == script.npos ? Json() : ParseJson(script.substr(from + 2, script.rfind('}') - from - 1), file);
    for (size_t i = 0; i < weights.size(); ++i) {
        const Json& group = read[groups[i].name];
        for (size_t j = 0; j < group.keys.size(); ++j) {
            const int weight = int(*group.items[j].number);
            weights[i][KeyOf(Hear(group.keys[j]).letters)] = weight;
            all += weight;
        }
    }
}

// `at` is the first letter after the possible break, so UW3 looks at the letter before it and BW2
// at the pair across it. Groups that reach beyond the text, and pieces the model doesn't know, add
// nothing.
bool Phrases::Model::Parts(std::u32string_view letters, size_t at) const {
    int sum = 0;
    for (size_t i = 0; i < weights.size(); ++i) {
        const int from = int(at) + groups[i].from;
        if (from < 0 || size_t(from) + groups[i].length > letters.size()) continue;
        const auto weight = weights[i].find(KeyOf(letters.substr(size_t(from), groups[i].length)));
        if (weight != weights[i].end()) sum += weight->second;
    }
    return sum * 2 > all;
}

std::string Phrases::Mark(const std::string& text) const {
    const auto [letters, places] = Hear(text);
    if (models.empty() || std::ranges::all_of(letters, [](char32_t c) { return c < 0x2e80; })) return text;
    std::vector<bool> words = WordsIn(letters);
    // Clears the beginnings inside a whole word but keeps its first: three letters found at 4
    // clear 5 and 6.
    for (const std::u32string& word : wholeWords)
        for (size_t at = 0; (at = letters.find(word, at)) != letters.npos; at += word.size())
            std::fill_n(words.begin() + ptrdiff_t(at) + 1, word.size() - 1, false);
    std::vector<size_t> begins;
    for (size_t i = 1; i < letters.size(); ++i) {
        if (letters[i] == ' ' || letters[i - 1] == ' ') continue;
        const size_t last = begins.empty() ? 0 : begins.back();
        const bool isParticle = IsHiragana(letters[i]) && (i + 1 == words.size() || words[i + 1]); // "お祝いを、と。"
        if (IsOneOf(letters[i - 1], U"。、！？，") && !IsPunctuation(letters[i]) && !isParticle) {
            begins.push_back(i);
        } else if (words[i] &&
                   std::ranges::all_of(models, [&](const Model& model) { return model.Parts(letters, i); })) {
            if (const size_t at = BeginNear(letters, words, i, last); at > last) begins.push_back(at);
        }
    }
    // `places` can't be empty here, as a text without letters has returned above. The mark goes
    // directly before the first letter, behind any tags that open the text.
    if (begins.empty()) begins.push_back(0);
    std::string marked;
    size_t done = 0;
    // `begins` rises strictly, since BeginNear's answers must exceed `last`, so the length of each
    // copied piece can't fall below zero.
    for (const size_t letter : begins) {
        marked.append(text, done, places[letter] - done);
        engine::AppendUtf8(marked, engine::PhraseStart);
        done = places[letter];
    }
    return marked.append(text, done);
}

} // namespace pack
