/*
 * Makes the game's language files out of the sheets in the folder localization. LanguagesIn finds
 * the languages and puts EN in front, TextsOf reads a sheet and fills what a language lacks from
 * English, and CookLanguages marks phrases in all texts but names and has Write put them down in
 * one of two shapes. The English folder decides which sheets there are, so one that only another
 * language has is left out.
 */
#include "languages.h"

#include "engine/formats/json.h"
#include "engine/text/unicode.h"
#include "json.h"
#include "phrases.h"

#include <algorithm>
#include <set>

namespace pack {
namespace {

// The windows of the account and the help desk have texts of their own kind.
bool IsOfOverlays(const std::string& sheet) { return sheet == "main" || sheet == "support"; }

// Key and text of each, as they stand in either kind.
Texts TextsIn(const Json& file) {
    Texts texts;
    // A file may hold its texts under values or under entries; the one it lacks comes back empty
    // and adds nothing.
    const Json& values = file["values"];
    for (size_t i = 0; i < values.keys.size(); ++i) texts.emplace_back(values.keys[i], values.items[i].text);
    for (const Json& entry : file["entries"].items) texts.emplace_back(entry["key"].text, entry["value"].text);
    return texts;
}

// What a language lacks, in English. Numbers ask each language for forms of its own ("coins.pf2"): there the last
// English one serves for all.
void FillIn(Texts& texts, const Texts& english) {
    // An empty text counts as lacking. It must go before the known keys are gathered, or it would
    // keep the English one out.
    std::erase_if(texts, [](const auto& text) { return text.second.empty(); });
    std::set<std::string> known;
    // "coins.pf2" gives "coins", and a key without ".pf" stays whole. A single form of its own is
    // enough for a language to get none of the English ones.
    const auto stem = [](const std::string& key) { return key.substr(0, key.find(".pf")); };
    for (const auto& [key, text] : texts) known.insert(stem(key));
    std::map<std::string, std::string> forms;
    for (const auto& [key, text] : english)
        if (known.contains(stem(key)))
            continue;
        else if (key == stem(key))
            texts.emplace_back(key, text);
        else
            forms[stem(key)] = text;
    // If English has "coin" as coins.pf0 and then "coins" as coins.pf1, the second has overwritten
    // the first, and coins.pf0 to coins.pf5 all read "coins".
    for (const auto& [key, text] : forms)
        for (int form = 0; form < 6; ++form) texts.emplace_back(key + ".pf" + std::to_string(form), text);
}

// They also stand where nobody knows of phrases: over the game's window, on the valley's boards.
bool IsName(const std::string& key) { return key.starts_with("PlayerName") || key.ends_with("Name"); }

std::string Write(const std::string& sheet, const Texts& texts) {
    std::string text;
    engine::JsonWriter out(text);
    out.Map(2);
    if (IsOfOverlays(sheet)) {
        Put(out, "class", "LocalizationAsset");
        out.Key("entries");
        out.List(texts.size());
        for (const auto& [key, value] : texts) {
            out.Map(2);
            Put(out, "key", key);
            Put(out, "value", value);
            out.MapEnd();
        }
        out.ListEnd();
    } else {
        Put(out, "class", "LanguageAsset");
        out.Key("values");
        out.Map(texts.size());
        for (const auto& [key, value] : texts) Put(out, key, value);
        out.MapEnd();
    }
    out.MapEnd();
    return text;
}

// The settings list them by their own names.
std::string WriteList(const fs::path& content, const std::vector<std::string>& languages) {
    std::vector<std::vector<std::string>> known;
    for (const std::string& language : languages) {
        const fs::path file = SheetOf(content, language, "language");
        // A language without this sheet is left out of the list, though CookLanguages still writes
        // its texts.
        if (!fs::exists(file)) continue;
        const Json about = ReadJson(file);
        known.push_back({about["name"].text, language, about["greeting"].text});
    }
    // Sorts by name, then by code, as they stand in each row.
    std::ranges::sort(known);
    std::string text;
    engine::JsonWriter out(text);
    out.Map(2);
    Put(out, "class", "SpokenLanguages");
    out.Key("languages");
    out.List(known.size());
    for (const auto& language : known) {
        out.Map(3);
        Put(out, "name", language[0]);
        Put(out, "code", language[1]);
        Put(out, "greeting", language[2]);
        out.MapEnd();
    }
    out.ListEnd();
    out.MapEnd();
    return text;
}

} // namespace

std::vector<std::string> LanguagesIn(const fs::path& content) {
    std::vector<std::string> languages;
    // With an error code to fill, a missing folder gives no languages instead of an exception.
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(content / "localization", missing))
        if (entry.is_directory()) languages.push_back(entry.path().filename());
    // false comes before true, so EN is first and the others follow by code; CookLanguages relies
    // on that.
    std::ranges::sort(languages, {}, [](const std::string& code) { return std::pair(code != "EN", code); });
    return languages;
}

fs::path SheetOf(const fs::path& content, const std::string& language, const std::string& name) {
    return content / "localization" / language / (name + ".json");
}

Texts TextsOf(const fs::path& content, const std::string& language, const std::string& sheet) {
    const Texts english = TextsIn(ReadJson(SheetOf(content, "EN", sheet)));
    if (language == "EN") return english;
    const fs::path own = SheetOf(content, language, sheet);
    // Without a sheet of its own, a language gets English texts throughout.
    Texts texts = fs::exists(own) ? TextsIn(ReadJson(own)) : Texts{};
    FillIn(texts, english);
    return texts;
}

std::map<std::string, std::string> CookLanguages(const fs::path& content, const fs::path& icons) {
    const std::vector<std::string> languages = LanguagesIn(content);
    std::map<std::string, std::string> files{{"Languages/SpokenLanguages.json", WriteList(content, languages)}};
    // Without English there is nothing to fill in from, so only the list is written.
    if (languages.empty() || languages[0] != "EN") return files;
    std::map<std::string, Phrases> phrases;
    for (const std::string& language : languages) phrases.emplace(language, Phrases(content, language, icons));
    for (const auto& entry : fs::directory_iterator(content / "localization/EN")) {
        const std::string sheet = entry.path().stem();
        if (entry.path().extension() != ".json" || sheet == "language" || sheet == "valley") continue;
        for (const std::string& language : languages) {
            Texts texts = TextsOf(content, language, sheet);
            for (auto& [key, text] : texts)
                if (!IsName(key)) text = phrases.at(language).Mark(text);
            // For DE, the sheet "main" becomes Localization/localization_asset_main_de.json, and a
            // sheet "shop" would become Languages/DE_shop.json.
            files[IsOfOverlays(sheet)
                      ? "Localization/localization_asset_" + sheet + "_" + engine::ToLower(language) + ".json"
                      : "Languages/" + language + "_" + sheet + ".json"] = Write(sheet, texts);
        }
    }
    return files;
}

} // namespace pack
