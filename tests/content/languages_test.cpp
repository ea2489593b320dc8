// Each language says what English says, as far as a machine can tell. A new one is a folder of content/localization/.
#include "data/language/language_assets.h"
#include "data/language/pluralisation_forms.h"
#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "engine/text/pieces.h"
#include "engine/text/regex.h"
#include "engine/text/unicode.h"
#include "sdk/overlays/localization_manager.h"
#include "server/words.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>

namespace {

namespace fs = std::filesystem;
using ByKey = std::map<std::string, std::string>; // by their keys
using Row = std::vector<std::string>;

const fs::path folder = SOURCE_DIR "/content/localization";

// A missing file reads as an empty one, so callers needn't tell the two apart.
std::string ReadIn(const std::string& language, const std::string& file) {
    return engine::Files::Read((folder / language / file).string()).value_or("");
}

// As people have written it: cooking fills in what is missing.
ByKey SheetIn(const std::string& language, const std::string& sheet) {
    std::string text = ReadIn(language, sheet + ".json");
    if (text.empty()) return {};
    // The text is read straight into a type that is known here, so the line's class entry is cut
    // out, up to the line break. Whatever else stood behind it on that line would go too.
    if (const size_t kind = text.find("\"class\""); kind != text.npos) text.erase(kind, text.find('\n', kind) - kind);
    ByKey texts;
    // These two sheets are kept as a list of entries with key and value, the others as a map. Both
    // end up in the same form, so the tests needn't know which is which.
    if (sheet == "main" || sheet == "support") {
        QuillonSDK::LocalizationAsset asset;
        engine::FromJson(text, asset, engine::RecordStyle::Content);
        for (const auto& entry : asset.entries) texts[entry.key] = entry.value;
    } else {
        LanguageAsset asset;
        engine::FromJson(text, asset, engine::RecordStyle::Content);
        texts.insert(asset.values.begin(), asset.values.end());
    }
    return texts;
}

// Collects the rows under one heading, split at "|". Without a heading given, it takes those
// before the first one, which is all of them in a file that has none. Empty lines and lines that
// begin with "#" are left out.
std::vector<Row> RowsIn(const std::string& language, const std::string& file, const std::string& heading = "") {
    const std::string text = ReadIn(language, file);
    std::vector<Row> rows;
    std::string_view rest = text, here;
    while (!rest.empty()) {
        std::string_view line = engine::TakeUntil(rest, '\n');
        // The whole line is compared, so the heading is given with its brackets and must have
        // nothing after it.
        if (line.starts_with('[')) here = line;
        if (line.empty() || line[0] == '[' || line[0] == '#' || here != heading) continue;
        // An empty cell in the middle is kept, one at the end is not: "a||b" gives three cells,
        // "a|b|" gives two. Tests that count cells depend on this.
        Row& row = rows.emplace_back();
        while (!line.empty()) row.emplace_back(engine::TakeUntil(line, '|'));
    }
    return rows;
}

std::vector<std::string> NamesIn(const fs::path& where) {
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(where)) names.push_back(entry.path().stem());
    // A directory is listed in no certain order; sorting keeps the order of tests and messages the
    // same everywhere.
    std::ranges::sort(names);
    return names;
}

// "Coins.pf2" becomes "Coins". Without ".pf", find gives npos and substr returns the key whole.
std::string StemOf(const std::string& key) { return key.substr(0, key.find(".pf")); }

// What code fills in, and what draws a picture or a colour.
std::multiset<std::string> MarksOf(const std::string& text) {
    // Finds placeholders in braces, tags in lower case and openings like "[icon:". "<b>{0}</b> of
    // {1}" has four marks. A multiset lets a translation put them in another order, but not drop
    // or double one.
    static const std::regex any(R"(\{[^}]*\}|</?[a-z][^>]*>|\[[a-z]+:)");
    return {std::sregex_token_iterator(text.begin(), text.end(), any), {}};
}

struct Languages : testing::TestWithParam<std::string> {
    const std::string language = GetParam();
};

} // namespace

// Makes one run per folder and names it after the folder, so folder names may contain only what
// googletest allows in a test name.
INSTANTIATE_TEST_SUITE_P(Content, Languages, testing::ValuesIn(NamesIn(folder)),
                         [](const auto& info) { return info.param; });

TEST_P(Languages, HaveEachTextOfEnglishWithItsPlaceholders) {
    const PluralisationForms forms(SheetIn(language, "Common")["plural_forms"]);
    std::set<size_t> formsOfNumbers;
    // Finds out by trial which plural forms the language really uses, from 0 to 1001. A language
    // that sets apart just the number 1 comes to two forms, and only forms found here are demanded
    // below.
    for (int number = 0; number < 1002; ++number) formsOfNumbers.insert(forms.FormOf(std::to_string(number)));
    for (const std::string& sheet : NamesIn(folder / "EN")) {
        // NamesIn lists files of every kind without their extensions, so those that aren't JSON
        // sheets are sorted out here.
        if (!fs::exists(folder / "EN" / (sheet + ".json")) || sheet == "valley") continue;
        if (sheet == "language") continue;
        if (!fs::exists(folder / language / (sheet + ".json"))) {
            ADD_FAILURE() << "there is no " << language << "/" << sheet << ".json";
            continue;
        }
        const ByKey english = SheetIn("EN", sheet), german = SheetIn("DE", sheet), own = SheetIn(language, sheet);
        std::set<std::string> keys;
        // The plural forms of a text count as one: "Coins.pf0" and "Coins.pf1" both give "Coins".
        // Languages with other forms than English can be compared that way.
        for (const auto& [key, text] : english) keys.insert(StemOf(key));
        for (const std::string& key : keys) {
            const auto has = [&](size_t form) { return own.contains(key + ".pf" + std::to_string(form)); };
            // Without the plain key there must be plural forms. It's asked in two steps, so that a
            // text that is wholly missing reads differently from one that lacks a form for some
            // numbers.
            if (!own.contains(key)) {
                EXPECT_TRUE(std::ranges::any_of(formsOfNumbers, has)) << sheet << " lacks " << key;
                if (std::ranges::any_of(formsOfNumbers, has)) {
                    EXPECT_TRUE(std::ranges::all_of(formsOfNumbers, has))
                        << sheet << " lacks " << key << " for some numbers";
                }
            } else if (key != "plural_forms" && english.contains(key)) {
                const std::string& text = own.at(key);
                // A text that is empty in English has to be empty here, and no other may be.
                EXPECT_EQ(text.empty(), english.at(key).empty()) << sheet << " " << key;
                const auto marks = MarksOf(text);
                // Marks may agree with either German or English. The English ones are compared
                // only if the German don't fit, so a failure shows the difference to English.
                if (!german.contains(key) || marks != MarksOf(german.at(key))) {
                    EXPECT_EQ(marks, MarksOf(english.at(key))) << sheet << " " << key;
                }
            }
        }
        // The other direction: a key that English doesn't have is left over or misspelt. Stems are
        // compared, so a third plural form is no error.
        for (const auto& [key, text] : own)
            EXPECT_TRUE(keys.contains(StemOf(key))) << sheet << " " << key << " is no text of English";
    }
}

// Whoever looks for one of them must know which.
TEST_P(Languages, CallNoTwoThingsByOneName) {
    const ByKey english = SheetIn("EN", "HiddenObject");
    std::map<std::string, std::string> known; // in English, by their names
    for (const auto& [key, text] : SheetIn(language, "HiddenObject")) {
        if (key.find("_item_") == key.npos || !english.contains(key)) continue;
        const std::string thing = engine::ToLower(english.at(key));
        // try_emplace stores the first meaning of a name and returns that one from then on. If
        // "Bank" came first for "bench" and then for "bank", the second fails. Two keys that share
        // a name in English may share one here.
        EXPECT_EQ(known.try_emplace(engine::ToLower(text), thing).first->second, thing) << text << " (" << key << ")";
    }
}

// Numbers that texts tell as well, mostly in words: who sets another one changes these texts in each language.
const struct {
    // texts holds keys separated by spaces. isSet is a pattern that matches the file only while
    // the number is set as the texts tell it.
    const char *number, *texts, *file, *isSet;
} toldNumbers[] = {
    {"5", "Pim.Start.2 Pim.Reward.Title pims_row", "content/events/pim/BuddyEvent.json", "\"streakToWin\": 5,"},
    {"3", "wishes", "content/events/wishes/DailyTask.json", "\"subTaskActiveCount\": 3,"},
    {"20", "Booth.Prizes Fair.What", "content/events/fair/Prizes.json",
     "(?s)\"level\": 20, \"r(?!.*\"level\": \\d+, \"r)"},
    {"", "Savings.Rule6", "server/content/calendar.json", "\"PiggyBankCat\", .*-Sun\""},
    {"10", "Enter.Stars stars", "content/ho_configs/difficulty.steps", "(\nroom .*(\nstep .*){10}\\s*){8}$"},
    {"10", "Booster.MaxCombo.Text Reward.BoosterMaxCombo", "content/ho_configs/ComboConfigurationX10.json", " 1000,"},
    {"3", "Teodor.Singly", "content/settings/BoostersOffers.json", "\"3 BoosterClock\""},
    {"10", "Teodor.Tenfold", "content/settings/BoostersOffers.json", "\"10 BoosterClock\""},
    {"2", "Missing.Text.1", "content/settings/Notifications/NotificationsSettings.json", "Remeber\": \\[\\s*2,"},
};

TEST_P(Languages, TellTheNumbersThatAreSet) {
    // Sheets and text files are joined into one, so a key is found in whichever of them it stands.
    std::string all;
    for (const auto& file : fs::directory_iterator(folder / language))
        all += *engine::Files::Read(file.path().string());
    for (const auto& [number, texts, file, isSet] : toldNumbers) {
        const std::string settings = engine::Files::Read(std::string(SOURCE_DIR "/") + file).value_or("");
        // Fails when somebody changes the setting, and names the texts to be changed with it. A
        // file that can't be read fails too, as its text is empty.
        EXPECT_TRUE(engine::Regex(isSet).Matches(settings)) << texts << " tell another number than " << file;
        std::string_view keys = texts;
        while (!keys.empty()) {
            const std::string key(engine::TakeUntil(keys, ' '));
            // The key stands at the beginning of a line or after a quote, and a quote or "|"
            // follows. That fits both the rows of text files and the entries of JSON; the group
            // takes the rest of the line.
            const auto text = engine::Regex("(?m)(?:^|\")" + key + "[\"|](.*)").Find(all);
            ASSERT_TRUE(text) << key;
            std::string digits(text->groups[1]); // if it has any
            // Words can't be checked, so a line without digits passes. Otherwise its digits are
            // run together and must contain the number: for 5, "Win 5 times" passes and "Win 6
            // times" doesn't.
            std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
            EXPECT_TRUE(digits.empty() || digits.find(number) != digits.npos) << key << text->groups[1];
        }
    }
}

TEST_P(Languages, KnowWhatTheHelpDeskAndTheVillagersKnow) {
    // Rows begin with names, the same in each language. They are compared as one text, for that shows which is missing.
    const auto names = [](const std::string& language, const char* file, const char* heading, size_t count) {
        std::string all;
        for (Row row : RowsIn(language, file, heading)) {
            // Keeps the leading cells that are names and drops the translated ones. A row that is
            // too short is filled up with empty cells and so differs from the English one.
            row.resize(count);
            for (const std::string& name : row) all += name + '|';
            all += '\n';
        }
        return all;
    };
    for (const auto& [file, heading, count] :
         {std::tuple("answers.txt", "[answers]", 3), {"team_talk.txt", "[lines]", 2}, {"villagers.txt", "", 1}})
        ASSERT_EQ(names(language, file, heading, count), names("EN", file, heading, count)) << file;
    // The assertion above has shown that both have the same rows in the same order, so one index
    // serves for both.
    const std::vector<Row> answers = RowsIn(language, "answers.txt", "[answers]"),
                           english = RowsIn("EN", "answers.txt", "[answers]");
    for (size_t i = 0; i < answers.size(); ++i) {
        // Must hold before cell 4 is read. The last cell can't be empty, since RowsIn would leave
        // it out and the count would be five.
        ASSERT_EQ(answers[i].size(), 6u) << answers[i][0];
        EXPECT_EQ(MarksOf(answers[i][4]), MarksOf(english[i][4])) << answers[i][0];
    }
}

// Forty in each language, for that many are on a board.
TEST(Teams, HaveNumbersAndNamesOfTheirOwn) {
    // Both sets live across the loop over languages, so a number or name may occur once among all
    // teams, not once in each language.
    std::set<std::string> numbers, names;
    for (const std::string& language : NamesIn(folder)) {
        const std::vector<Row> teams = RowsIn(language, "team_talk.txt", "[teams]");
        EXPECT_EQ(teams.size(), 40u) << language;
        for (const Row& team : teams) {
            EXPECT_TRUE(numbers.insert(team[0]).second && std::stoi(team[0]) < 1000) << language << " " << team[0];
            // Names that differ only in upper and lower case count as the same.
            EXPECT_TRUE(names.insert(engine::ToLower(team[3])).second) << language << " " << team[3];
            // Counts characters, not bytes: "Füchse" has six, though it takes seven bytes in
            // UTF-8.
            const size_t letters = engine::CountCharacters(team[3]);
            EXPECT_TRUE(letters >= 3 && letters <= 12 && server::IsName(team[3])) << language << " " << team[3];
        }
    }
}

// They count for all players, whatever these speak.
TEST(BadWords, AreNothingElseInAnyLanguage) {
    std::string words;
    for (const std::string& language : NamesIn(folder))
        for (const Row& row : RowsIn(language, "bad_words.txt")) {
            // RowsIn splits at each "|", also within a pattern. "(a|b)c" came as "(a" and "b)c",
            // and is joined again here.
            std::string word = row[0]; // "(a|b)" was taken apart
            for (size_t i = 1; i < row.size(); ++i) word += "|" + row[i];
            // No "|" may stand at the front: an empty alternative would match between any two
            // characters that aren't part of a word.
            words += (words.empty() ? "" : "|") + word;
        }
    // Matches whole words, with or without an "s" at the end: for "bad" it finds "Bads", but not
    // "badge".
    const engine::Regex bad("(?<![\\w\\d])(" + words + ")s?(?![\\w\\d])", engine::Regex::Case::Ignored);
    ASSERT_TRUE(bad.Valid()) << bad.Error();
    // Shows that the pattern finds something at all, in spite of a capital letter and a mark
    // behind the word. Otherwise the search below could pass for nothing.
    EXPECT_TRUE(bad.Matches("Orospu!"));
    for (const std::string& language : NamesIn(folder))
        for (const auto& file : fs::directory_iterator(folder / language)) {
            // The lists themselves would of course match.
            if (file.path().stem() == "bad_words") continue;
            const std::string text = *engine::Files::Read(file.path().string());
            // The whole file is tried first and cut into lines only if there is a match, to name
            // the lines that have it.
            std::string_view rest = bad.Matches(text) ? std::string_view(text) : "";
            while (!rest.empty())
                if (const std::string line(engine::TakeUntil(rest, '\n')); bad.Matches(line))
                    ADD_FAILURE() << file.path() << ": " << line;
        }
}
