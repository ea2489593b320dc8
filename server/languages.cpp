/*
 * Finds the language to speak with a player and reads the valley's texts in it. LanguageOf goes
 * through a list of names, CodeOf brings each into the form that Languages lists, and EN is the
 * answer when none fits. Said goes the same way before it looks up a text, so it takes any name of
 * a language. Split cuts the lists and lines for all of them.
 */
#include "server/languages.h"

#include "server/content.h"

#include <algorithm>
#include <cctype>

namespace server {

std::vector<std::string> Split(std::string_view text, char by) {
    std::vector<std::string> parts;
    while (true) {
        // Empty parts are kept: "a||b" gives three, and an empty text gives one empty part, so the
        // result has at least one.
        const size_t end = text.find(by);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

const std::vector<std::string>& Languages() {
    static const std::vector<std::string> all = Split(Content("languages"), ' ');
    return all;
}

// Empty if the valley doesn't speak it.
static std::string CodeOf(std::string_view name) {
    name.remove_prefix(std::min(name.find_first_not_of(' '), name.size()));
    // Weights and encodings are cut off: " pt-BR;q=0.8" becomes "PT_BR".
    std::string code(name.substr(0, name.find_first_of(";.")));
    for (char& c : code) c = c == '-' ? '_' : char(std::toupper(uint8_t(c)));
    const auto says = [&](std::string_view part) { return code.find(part) != code.npos; };
    // "zh-Hant-HK" becomes ZH_TW, and "zh" alone ZH_CN.
    if (code.starts_with("ZH")) code = says("TW") || says("HK") || says("MO") || says("HANT") ? "ZH_TW" : "ZH_CN";
    if (code.starts_with("NB") || code.starts_with("NN")) code = "NO";
    const auto isSpoken = [](const std::string& one) {
        return std::ranges::find(Languages(), one) != Languages().end();
    };
    if (isSpoken(code)) return code;
    // If "PT_BR" isn't spoken, "PT" is tried.
    code.resize(std::min(code.find('_'), code.size()));
    return isSpoken(code) ? code : "";
}

std::string LanguageOf(std::string_view names) {
    // The order decides, not the weights.
    for (const std::string& name : Split(names, ','))
        if (const std::string code = CodeOf(name); !code.empty()) return code;
    return "EN";
}

std::string LanguageOf(Call& call) {
    return LanguageOf(call.sql("select language from players where id = $1", call.player).Text());
}

namespace {
struct ValleyTexts {
    explicit ValleyTexts(const std::string& language) : all(Json::parse(Content(language + "/valley.json"))) {}
    const Json all;
};
} // namespace

const Json& SaidIn(const std::string& language) { return In<ValleyTexts>(language).all; }

std::string Said(std::string_view language, const char* chapter, const char* key, std::string_view filling) {
    std::string text = SaidIn(LanguageOf(language)).at(chapter).at(key);
    // Goes on behind the filling, as one that itself contains "{0}" would otherwise be filled
    // forever.
    for (size_t at = 0; (at = text.find("{0}", at)) != text.npos; at += filling.size()) text.replace(at, 3, filling);
    return text;
}

void ReadList(std::string_view text,
              const std::function<void(const std::string&, const std::vector<std::string>&)>& take) {
    // Stays empty for lines before the first heading, and is handed on with its brackets.
    std::string heading;
    for (const std::string& line : Split(text, '\n'))
        if (line.starts_with('['))
            heading = line;
        else if (!line.empty() && line[0] != '#')
            take(heading, Split(line, '|'));
}

} // namespace server
