#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/text/regex.h"

// What people write for others is looked through for words that have no place there. The lists lie in
// content/localization/CODE/bad_words.txt, one a language, each line an expression; all languages count at once.
class BadWordController : public MonoSingleton<BadWordController> {
public:
    static bool HasBadWord(const std::string& text); // false until the lists are there
    void Load();
    void OnEnabled() override { Load(); }

private:
    std::vector<engine::Regex> exactBadWords; // one a list
};

// Only the words of the player's language, which it can also cover with stars. There a * stands for any letters, a ?
// for one.
class Censor : public Watched {
public:
    Censor();
    void SwitchLanguage();
    std::string CensorText(const std::string& text) const;
    bool HasCensoredWord(const std::string& text) const { return CensorText(text) != text; }
    bool ContainsCensoredWord(const std::string& text) const; // anywhere in it, letter by letter

    static std::string ToRegexPattern(std::string_view wildcardSearch);
    // What could hide a word: the text in lower case, then without signs, then with each letter once.
    static std::string CreateFormattedLineForCensor(std::string_view text);
    static std::string RemoveSpecialCharacters(std::string_view text);
    static std::string RemoveRepeatedCharacters(std::string_view text);
    static std::string RemoveSpaces(std::string_view text) { return std::string(text.substr(0, text.find(' '))); }

private:
    std::vector<std::string> censoredWords;
};
