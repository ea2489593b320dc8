/*
 * Finds and covers unwanted words, with lists that are read line by line from text assets.
 * BadWordController joins each language's list into one expression and tests a text against all of
 * them, after turning look-alike signs into letters. Censor keeps only the current language's
 * words, reads them anew at each switch of language, and builds an expression from a word when it
 * covers a text. The static helpers of Censor bring a text into forms in which a disguised word
 * shows.
 */
#include "social/censor/censor.h"

#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "data/language/spoken_languages.h"
#include "engine/assets/asset_store.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"

#include <cctype>

// ---- All languages

static std::vector<std::string_view> LinesOf(const std::string& language) {
    // These are views into the asset's text, so callers copy what they keep. A language without a
    // list gives no lines.
    std::vector<std::string_view> lines;
    const auto list = engine::AssetStore::Get<engine::TextAsset>("localization", "BadWords/" + language);
    for (std::string_view rest = list ? std::string_view(list->Text()) : ""; !rest.empty();) {
        std::string_view line = engine::TakeUntil(rest, '\n');
        if (line.ends_with('\r')) line.remove_suffix(1);
        lines.push_back(line);
    }
    return lines;
}

void BadWordController::Load() {
    exactBadWords.clear();
    for (const auto& language :
         ResourceManager::GetResource<SpokenLanguages>("Languages/SpokenLanguages")->languages) {
        // What follows a # is left out, and so are empty entries. The lines "foo#note", "" and
        // "bar" give "foo|bar", which finds "foo" and "foos" but not "food", as no letter or digit
        // may follow.
        std::string entries;
        for (std::string_view line : LinesOf(language.code))
            if (const std::string_view entry = engine::TakeUntil(line, '#'); !entry.empty())
                entries += (entries.empty() ? "" : "|") + std::string(entry);
        // An empty group would match without any bad word being there.
        if (entries.empty()) continue;
        const engine::Regex words("(?<![\\w\\d])(" + entries + ")s?(?![\\w\\d])", engine::Regex::Case::Ignored);
        // A list that makes no valid expression is logged and left out; the others still count.
        if (words.Valid())
            exactBadWords.push_back(words);
        else
            Log::Error("Could not generate exact regex for source '" + language.code + "': " + words.Error());
    }
}

bool BadWordController::HasBadWord(const std::string& text) {
    if (text.empty() || !HasInstance()) return false;
    // Signs that look like letters are read as such.
    static constexpr std::pair<std::u32string_view, char> likeLetters[] = {
        {U"@4^", 'a'}, {U"8", 'b'}, {U"©¢", 'c'}, {U"€3£", 'e'}, {U"ƒ", 'f'},   {U"69", 'g'}, {U"#", 'h'},
        {U"1|", 'i'},  {U"0", 'o'}, {U"2®", 'r'}, {U"$5§", 's'}, {U"7+†", 't'}, {U"¥", 'y'}};
    std::string read;
    // Goes by whole characters, since some of the signs take several bytes. "b4d" is read as
    // "bad".
    for (std::string_view rest = text; !rest.empty();) {
        char32_t letter = engine::TakeCharacter(rest);
        for (const auto& [signs, meant] : likeLetters)
            if (signs.find(letter) != signs.npos) letter = char32_t(meant);
        engine::AppendUtf8(read, letter);
    }
    return std::ranges::any_of(Instance()->exactBadWords,
                               [&](const engine::Regex& words) { return words.Matches(read); });
}

// ---- The player's

Censor::Censor() {
    Language::OnSuccessSwitch().Add(this, &Censor::SwitchLanguage);
    SwitchLanguage();
}

void Censor::SwitchLanguage() {
    censoredWords.clear();
    for (const std::string_view line : LinesOf(NameOf(Language::CurrentLanguage())))
        if (line.size() > 2) censoredWords.emplace_back(line);
}

// Signs with a meaning in expressions are escaped, so "a.b" finds only a real dot. "b?d" becomes
// "\bb.d\b".
std::string Censor::ToRegexPattern(std::string_view wildcardSearch) {
    std::string pattern;
    for (const char c : wildcardSearch) {
        if (c == '*')
            pattern += ".*?";
        else if (c == '?')
            pattern += '.';
        else
            pattern +=
                (std::string_view("\\+|{}[]()^$.#").find(c) != std::string_view::npos ? "\\" : "") + std::string(1, c);
    }
    if (pattern.starts_with(".*?")) pattern.replace(0, 3, "(^\\b)*?");
    return "\\b" + pattern + "\\b";
}

std::string Censor::CensorText(const std::string& text) const {
    std::string censored = text;
    for (const std::string& word : censoredWords)
        censored = engine::Regex(ToRegexPattern(word), engine::Regex::Case::Ignored)
                       .Replace(censored, [](const engine::Regex::Match& match) {
                           // One star for each character, not each byte: "für" has four bytes and
                           // becomes three stars.
                           return std::string(engine::CountCharacters(match.groups[0]), '*');
                       });
    return censored;
}

bool Censor::ContainsCensoredWord(const std::string& text) const {
    // Compares plainly, unlike CensorText: upper and lower case differ, and * and ? stand for
    // themselves.
    return std::ranges::any_of(censoredWords, [&](const std::string& word) { return text.find(word) != text.npos; });
}

std::string Censor::RemoveSpecialCharacters(std::string_view text) {
    std::string rest;
    for (const char c : text)
        if (c != ' ' && !std::ispunct(static_cast<unsigned char>(c))) rest += c;
    return rest;
}

// A letter is dropped wherever it comes again, not just next to itself: "hello" becomes "helo",
// "banana" becomes "ban".
std::string Censor::RemoveRepeatedCharacters(std::string_view text) {
    std::string once;
    std::u32string seen;
    while (!text.empty()) {
        const char32_t letter = engine::TakeCharacter(text);
        if (seen.find(letter) != seen.npos) continue;
        seen += letter;
        engine::AppendUtf8(once, letter);
    }
    return once;
}

std::string Censor::CreateFormattedLineForCensor(std::string_view text) {
    // "B.a.a.d!" gives "b.a.a.d! baad bad".
    const std::string plain = engine::ToLower(RemoveSpecialCharacters(text));
    return engine::ToLower(text) + " " + plain + " " + RemoveRepeatedCharacters(plain);
}
