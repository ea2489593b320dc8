/*
 * Compares what code spells with what the content holds and reports what either side lacks. The
 * first Asked reads the sources, the server's content and the game's content into static sets;
 * ReadCode cuts the quoted texts out of C++ and notes what stands around them. The tests then
 * match these with classes, layouts, texts, sounds and places. It all goes by spelling, so names
 * that code puts together are recognized by their parts in begun and ends, and what still can't be
 * found needs an entry in Exceptions.
 */
#include "analytics/analytics_settings.h"
#include "core/audio/audio_resources.h"
#include "core/settings/resource_manager.h"
#include "engine/text/pieces.h"
#include "support/started_game.h"

#include <regex>
#include <set>

// NamesNothingThatIsntThere looks from content to code. This looks back: what code spells has to be there, and what is
// there has to be reached by somebody.
namespace fs = std::filesystem;
using namespace engine;

namespace {

using Names = std::set<std::string, std::less<>>;

// A text that code spells.
struct Spelled {
    std::string where, text;
    std::string call;                    // the operation whose first argument it is
    std::string sheet;                   // the text behind it
    bool isBegun = false, isEnd = false; // the code puts more behind it, or before it
    bool isOfClass = false;              // gives a class its name
};

struct Asked : StartedGame {
    Asked() : StartedGame("settled") {
        // Every test makes its own Asked, but the sets are static, so only the first one reads the
        // files.
        if (!spelled.empty()) return; // all is read once
        sheets = Language::Settings()->sheetTitles;
        // The tests are not among these folders: a name that only a test spells doesn't count as
        // used.
        for (const char* folder : {"src", "server"})
            EachFile(folder, [&](const fs::path& path, const std::string& text) {
                if (path.extension() == ".cpp" || path.extension() == ".h") ReadCode(path.filename(), text);
            });
        EachFile("server/content", [&](const fs::path&, const std::string& text) { AddWords(text, served); });
        EachFile("content", [&](const fs::path& path, const std::string& text) {
            // Otherwise each text would count as said just because its sheet holds its key.
            if (path.string().find("localization") != std::string::npos) return;
            if (path.extension() == ".svg") return;
            // Asked before the file's own words are added. A layout that so far is named only by
            // itself is taken out again below; if a later file names it, AddWords puts it back, so
            // the order of the files doesn't matter.
            const bool isNamed = content.contains(path.stem().string());
            AddWords(text, content);
            if (path.extension() != ".xml") return;
            if (!isNamed) content.erase(path.stem()); // by itself
            layouts.insert(path.stem());              // what a layout makes is named like it
            if (path.parent_path().filename() == "windows") drawn.insert(path.stem());
            for (size_t at = text.find("UIAnchor"); at != text.npos; at = text.find("UIAnchor", at + 1)) {
                // Looks no further than the end of this element, so that an anchor without an id
                // doesn't take that of the next. The blank before id keeps out attributes that
                // merely end in it.
                const std::string element = text.substr(at, text.find('>', at) - at);
                if (const size_t id = element.find(" id=\""); id != element.npos)
                    places.insert(element.substr(id + 5, element.find('"', id + 5) - id - 5));
            }
        });
    }

    template <class F> static void EachFile(const char* folder, F visit) {
        // Files of 4 MB or more are left out, and so are their words.
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE_DIR) / folder))
            if (entry.is_regular_file() && entry.file_size() < 4'000'000)
                visit(entry.path(), *Files::Read(entry.path()));
    }
    // The dot belongs to a word, so a key such as Wish.frog stays whole. The cast is needed
    // because isalnum must not get a negative char.
    static bool IsInWord(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '.'; }
    static void AddWords(std::string_view text, Names& to) {
        for (size_t at = 0; at < text.size(); ++at) {
            const size_t begin = at;
            while (at < text.size() && IsInWord(text[at])) ++at;
            if (at > begin) to.emplace(text.substr(begin, at - begin));
        }
    }

    // Goes through the code once and at each place decides what begins there. Comments, includes,
    // single characters and raw strings are passed over as a whole, so that a quote within them
    // doesn't begin a text; all else goes on by one sign.
    void ReadCode(const std::string& file, const std::string& code) {
        const auto sign = [&](size_t at) { return at < code.size() ? code[at] : '\0'; };
        const auto skipSpace = [&](size_t at) {
            while (std::isspace(static_cast<unsigned char>(sign(at)))) ++at;
            return at;
        };
        const auto behindNext = [&](const std::string& end, size_t at) { // or behind all
            at = code.find(end, at);
            return at == code.npos ? code.size() : at + end.size();
        };
        // A backslash takes the next sign along, so an escaped quote doesn't end the text. Escapes
        // stay as they are spelled.
        const auto textAt = [&](size_t& at) { // from one quote to behind the other
            const size_t begin = ++at;
            while (at < code.size() && code[at] != '"') at += code[at] == '\\' ? 2 : 1;
            return code.substr(begin, at++ - begin);
        };
        for (size_t at = 0; at < code.size();) {
            if (code.compare(at, 2, "//") == 0 || code[at] == '#') { // includes name no content
                at = behindNext("\n", at);
            } else if (code[at] == '\'' && at > 0 && !IsInWord(code[at - 1])) {
                // A quote behind a letter or digit is no character but a separator, as in
                // 4'000'000. The search for the end begins where it is at the earliest, two signs
                // on or three after a backslash, so that '"' and '\'' are passed whole.
                at = behindNext("'", at + (sign(at + 1) == '\\' ? 3 : 2));
            } else if (code.compare(at, 2, "R\"") == 0) {
                // A raw string ends with its own mark, which stands between the quote and the
                // bracket: R"re( is closed by )re". This has to be tried before the plain quote.
                const size_t open = std::min(code.find('(', at), code.size());
                at = behindNext(")" + code.substr(at + 2, open - at - 2) + "\"", open);
            } else if (code[at] == '"') {
                // Goes back over blanks and line ends, so that a plus or a call on the line before
                // is seen too.
                size_t before = at;
                while (before > 0 && std::isspace(static_cast<unsigned char>(code[before - 1]))) --before;
                Spelled one{.where = file, .isEnd = before > 0 && code[before - 1] == '+'};
                const std::string_view until = std::string_view(code).substr(0, before);
                // True for a text behind Classes::Add<...>( on the same line, where a class gets
                // its name. Such a text doesn't show that anybody uses the class.
                one.isOfClass =
                    until.ends_with(">(") && until.substr(until.rfind('\n') + 1).find("Classes::Add<") != until.npos;
                if (until.ends_with('(')) {
                    // Stops at a dot, so web.Sound( gives Sound.
                    size_t name = --before;
                    while (name > 0 && IsInWord(code[name - 1]) && code[name - 1] != '.') --name;
                    one.call = code.substr(name, before - name);
                }
                one.text = textAt(at);
                size_t behind = skipSpace(at);
                if (sign(behind) == ')') behind = skipSpace(behind + 1); // std::string("Wish.") + id
                // More follows if a plus stands behind, or if a single word ends with a dot, as
                // when "Wish." is handed to a function that adds the rest.
                one.isBegun =
                    sign(behind) == '+' || (one.text.ends_with('.') && std::ranges::all_of(one.text, IsInWord));
                // Read ahead with behind, while at stays where it is, so the loop comes to the
                // second text once more and notes it on its own.
                if (sign(behind) == ',' && sign(behind = skipSpace(behind + 1)) == '"') one.sheet = textAt(behind);
                AddWords(one.text, spelledWords);
                // A text with a place for a value counts as begun up to its first brace:
                // "Quest.{0}" gives "Quest.". Of what comes before, only the last word is kept.
                const std::string beginning = one.isBegun ? one.text : one.text.substr(0, one.text.find('{'));
                const auto word = std::ranges::find_if_not(beginning.rbegin(), beginning.rend(), IsInWord).base();
                if (one.isBegun || beginning != one.text) begun.emplace(word, beginning.end()); // "Facebook&Letter."
                if (one.isEnd || one.text.starts_with('.')) ends.insert(one.text);
                spelled.push_back(std::move(one));
            } else {
                ++at;
            }
        }
    }

    static bool IsSaid(std::string_view name) {
        return content.contains(name) || layouts.contains(name) || spelledWords.contains(name) || served.contains(name);
    }

    static inline std::vector<std::string> sheets;
    static inline std::vector<Spelled> spelled;
    static inline Names content, served, spelledWords; // all words of content, of the server's, of texts in code
    static inline Names begun, ends;                   // texts that code goes on with, or puts behind others
    static inline Names layouts, drawn, places;        // all of them, and those of windows; where things may fly to
};

// What is there and isn't reached, as patterns, each with its reason. One that nothing needs any more has to go from
// here.
struct Exceptions {
    std::vector<std::pair<std::string, const char*>> reasons;
    Names used;

    // The pattern has to match the whole name. Only the first that does is marked as used, so a
    // second pattern for the same names would be reported as no longer needed.
    bool Has(const std::string& name) {
        const auto found = std::ranges::find_if(
            reasons, [&](const auto& exception) { return std::regex_match(name, std::regex(exception.first)); });
        if (found != reasons.end()) used.insert(found->first);
        return found != reasons.end();
    }
    // Runs at the end of the test that holds it, when all names have been asked for.
    ~Exceptions() {
        for (const auto& [name, reason] : reasons)
            EXPECT_TRUE(used.contains(name)) << name << " is no exception any more";
    }
};

} // namespace

// Operations that wait for a finger, of whatever is drawn.
TEST_F(Asked, EveryOperationHasItsButton) {
    Exceptions exceptions{{
                              {"Click", "what every button does"},
                              {"OnButtonClickAction", "the stall has no hammer and no swap"},
                              {"OnCollectClick", "the gallery shows a window that nobody has drawn"},
                              {"OnBuildingPress", "fingers reach a building by its BuildingInteract"},
                              {"OnBuildingClick", "so they do when it is ready"},
                              {"OnChatButtonClick", "the wall's field opens with the button that sends"},
                              {"OnOpenSearchButtonClick", "one looks for a team on the page beside the best ones"},
                          },
                          {}};
    // The sign behind "tap" keeps out names with "tape".
    static const std::regex finger("[Cc]lick|[Tt]ap[^e]|[Pp]ress|Button");
    for (const Class* part : Classes::DerivedFrom(ClassOf<Component>())) {
        if (!content.contains(part->ShortName()) && !layouts.contains(part->ShortName()))
            continue; // nothing is drawn of it yet
        std::vector<const Class*> whole{part};
        // The list grows while it is read, as the bases of each class are put behind it; an index
        // stays good when the vector moves, an iterator wouldn't.
        for (size_t i = 0; i < whole.size(); ++i) {
            if (whole[i]->window) continue; // what all windows have
            for (const Class::BaseLink& link : whole[i]->Bases()) whole.push_back(link.base);
            // The exceptions are asked last, so one is marked as used only while its operation
            // really lacks a button. Once content names the operation, the entry is reported and
            // has to go.
            for (const Method& method : whole[i]->Methods())
                if (std::regex_search(method.name, finger) && !content.contains(method.name) &&
                    !exceptions.Has(method.name))
                    ADD_FAILURE() << "no button for " << part->Name() << "::" << method.name;
        }
    }
}

TEST_F(Asked, EveryWindowThatCodeOpensIsDrawn) {
    for (const Spelled& one : spelled) {
        // Texts that name no class, or one that is no dialog, are of no interest here.
        const Class* window = one.isOfClass ? nullptr : Classes::Find(one.text);
        if (window && window->IsA(ClassOf<BaseDialog>()) && !drawn.contains(one.text))
            ADD_FAILURE() << one.where << " opens " << one.text << ", which has no layout";
    }
}

TEST_F(Asked, EveryWindowThatIsDrawnIsOpened) {
    Names asked; // a class that has its name hasn't been opened by that
    for (const Spelled& one : spelled)
        if (!one.isOfClass) AddWords(one.text, asked);
    // A word in content counts because the constructor has taken out layouts that only their own
    // file names.
    for (const std::string& window : drawn)
        if (!content.contains(window) && !served.contains(window) && !asked.contains(window))
            ADD_FAILURE() << "nobody opens " << window;
}

TEST_F(Asked, CodeFindsItsTexts) {
    Names families; // what stands before the first dot
    std::map<std::string, Names> keys;
    for (const std::string& sheet : sheets)
        for (const auto& [key, text] : AssetStore::GetBuiltIn<LanguageAsset>("Languages/EN_" + sheet)->values) {
            keys[sheet].insert(key);
            // Only keys with a capital and a dot make a family: Quest.Frog gives Quest. A dotted
            // text of another kind, such as a file name, is then not taken for a key.
            if (std::isupper(static_cast<unsigned char>(key[0])) && key.find('.') != std::string::npos)
                families.insert(key.substr(0, key.find('.')));
        }
    // A text with plural forms has no entry of its own; its first form, with .pf0 behind the key,
    // stands for it.
    const auto has = [](const Names& sheet, const std::string& key) {
        return sheet.contains(key) || sheet.contains(key + ".pf0");
    };
    for (const Spelled& one : spelled) {
        if (one.isBegun || one.isEnd || one.text.empty() || one.text.back() == '.' || Classes::Find(one.text)) continue;
        // Where the call names the sheet, the key has to be in that very one. Other texts that
        // look like keys may be in whichever sheet.
        if (one.call == "Get" && keys.contains(one.sheet)) {
            EXPECT_TRUE(has(keys[one.sheet], one.text)) << one.where << ": " << one.sheet << " has no " << one.text;
            continue;
        }
        const bool isKey = std::ranges::all_of(one.text, IsInWord) && one.text.find('.') != std::string::npos &&
                           families.contains(one.text.substr(0, one.text.find('.')));
        if (isKey && std::ranges::none_of(keys, [&](const auto& sheet) { return has(sheet.second, one.text); }))
            ADD_FAILURE() << one.where << ": there is no text " << one.text;
    }
}

TEST_F(Asked, EveryTextIsSaidBySomebody) {
    const auto isMade = [&](const std::string& key) { // out of parts
        // Numbered lines count with what they belong to: for Hint.Frog.3 it is enough that
        // somebody says Hint.Frog.
        if (std::isdigit(static_cast<unsigned char>(key.back())) && IsSaid(key.substr(0, key.rfind('.')))) return true;
        // Tries every cut of the key: code begins the front part, or puts the rest behind a front
        // that is said. With "Wish." in begun, Wish.frog is made. Beginnings of one or two signs
        // would fit too many keys and don't count.
        for (size_t i = 1; i < key.size(); ++i)
            if ((i > 2 && begun.contains(key.substr(0, i))) ||
                (ends.contains(key.substr(i)) && IsSaid(key.substr(0, i))))
                return true;
        return false;
    };
    for (const std::string& sheet : sheets)
        for (const auto& [key, text] : AssetStore::GetBuiltIn<LanguageAsset>("Languages/EN_" + sheet)->values) {
            // All plural forms count as their common key: Days.pf1 is said where Days is.
            const std::string said = key.substr(0, key.find(".pf"));
            // Scenes, letters and looks are named by what they belong to.
            const size_t dot = key.find('.');
            const bool isNamed = sheet == "Dialogues" || sheet == "Mails" || sheet == "Buildings";
            const bool isOfThing =
                (sheet == "Idles" && IsSaid(key.substr(dot + 1))) || (isNamed && IsSaid(key.substr(0, dot)));
            // Keys of FUE have to be spelled whole; being made out of parts is no excuse there.
            if (!IsSaid(said) && !isOfThing && (sheet == "FUE" || !isMade(said)))
                ADD_FAILURE() << sheet << ": nobody says " << key;
        }
}

TEST_F(Asked, SoundsAndPlacesOfCodeAreThere) {
    const auto sounds = AssetStore::Get<AudioResources>("audioresources", "AudioResources");
    for (const Spelled& one : spelled) {
        // A name that is only begun can't be looked up.
        if (one.isBegun || one.text.empty()) continue;
        const bool isSound = one.call == "PlayUISound" || one.call == "Sound" || one.call == "PlayLocationSound";
        // A sound may be listed in AudioResources or be an asset of its own; one of the two is
        // enough.
        if (isSound && !sounds->GetClipByName(one.text) && !AssetStore::Get<SoundClip>("audioresources", one.text))
            ADD_FAILURE() << one.where << ": there is no sound " << one.text;
        const bool isPlace =
            one.call == "flyTo" || one.call == "Anchor" || one.call == "GetAnchor" || one.call == "CollectFrom";
        if (isPlace && !places.contains(one.text)) ADD_FAILURE() << one.where << ": no layout has a place " << one.text;
    }
    const std::string flights = *Files::Read(SOURCE_DIR "/content/builtin/ScreenEffects.json");
    // Has to be spelled as the key in the JSON is. The mark re is needed because the pattern
    // itself holds a bracket followed by a quote, which would end a plain raw string.
    static const std::regex target(R"re("iconAcnchorName": "(\w+)")re");
    for (std::sregex_iterator one(flights.begin(), flights.end(), target), end; one != end; ++one)
        EXPECT_TRUE(places.contains(std::string((*one)[1]))) << "no layout has a place " << (*one)[1];
}

TEST_F(Asked, EveryOfferHasItsMoment) {
    const std::string offers = *Files::Read(SOURCE_DIR "/server/content/offers.json");
    // Takes the first entry of each list: ["Shop", "Map"] gives Shop.
    static const std::regex list(R"re("placements": \["(\w+)")re");
    for (std::sregex_iterator one(offers.begin(), offers.end(), list), end; one != end; ++one) {
        const std::string moment = (*one)[1];
        EXPECT_TRUE(content.contains(moment) || spelledWords.contains(moment))
            << "nothing ever asks for the offers of " << moment;
    }
}

TEST_F(Asked, TheMakersHearOfEveryStepOfALesson) {
    const TutorialBlockSettings& blocks =
        ResourceManager::GetAnalyticsSettings()->GetAnalyticsTutorialSettingsData().tutorialBlockSettings;
    const auto check = [&](const fs::path& path, const std::string& text) {
        // Finds the number in both spellings, the call in code and the field in content. The group
        // of the two isn't captured, so the number is group 1 either way.
        static const std::regex step(R"re((?:SendBOAnalytics\(|"boId": )(\d+))re");
        if (path.extension() != ".cpp" && path.extension() != ".json") return;
        for (std::sregex_iterator one(text.begin(), text.end(), step), end; one != end; ++one)
            EXPECT_TRUE(blocks.GetTutorialBlockByBOId(std::stoi((*one)[1]))) << path.filename() << ": " << (*one)[1];
    };
    EachFile("src/tutorial", check);
    EachFile("content/fue_settings", check);
}
