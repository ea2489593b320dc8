// Every text, in every language, in the box that will show it.
#include "data/language/language.h"
#include "data/language/spoken_languages.h"
#include "data/language/tmp_localize.h"
#include "devtools/proofreader.h"
#include "engine/fonts/font.h"
#include "engine/scene/layout.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "support/started_game.h"

#include <ranges>
#include <regex>
#include <set>

namespace {

using Sheet = OrderedMap<std::string, std::string>;

// Starts from the "settled" state and puts texts into real boxes, so the measures are those of the
// actual layouts. The helpers build on each other: AllWindows gives the names, LaidOut the
// objects, FaultWith the verdict on one text.
struct Texts : StartedGame {
    Texts() : StartedGame("settled") {}

    // The language code and the sheet's title make up the asset's path: "de" and "Quests" give
    // Languages/de_Quests.
    static const Sheet& SheetOf(const std::string& language, const std::string& title) {
        return engine::AssetStore::GetBuiltIn<LanguageAsset>("Languages/" + language + "_" + title)->values;
    }
    static std::vector<std::string> AllWindows() {
        std::vector<std::string> names;
        // A layout counts as a window if it lies directly in a folder called "windows", however
        // deep that folder is. The file's name without its extension is what GetWindow takes.
        for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_DIR "/content"))
            if (file.path().parent_path().filename() == "windows" && file.path().extension() == ".xml")
                names.push_back(file.path().stem());
        return names;
    }
    static const std::vector<SpokenLanguages::Spoken>& Spoken() {
        return engine::AssetStore::GetBuiltIn<SpokenLanguages>("Languages/SpokenLanguages")->languages;
    }

    // As it would be if it were open, with all its parts.
    static SceneObject& LaidOut(const std::string& window) {
        // A slash tells a part from a window: "uibundle/shop/crate" is a layout, made anew under
        // the canvas on each call, while "JournalDialog" is asked of Windows().
        SceneObject& root = window.find('/') == window.npos
                                ? Windows()->GetWindow(window)->Object()
                                : *engine::FindAsset<engine::Layout>(window)->Make(&Windows()->GetUICanvas().Object());
        // Done by hand, since the tests measure the boxes right after this, with no frame in
        // between to arrange them.
        for (const auto& group : root.GetAllInChildren<engine::LayoutGroup>(true)) group->Rebuild();
        return root;
    }
    // Returns an empty string if the text fits. The box is changed for good: its parents stay
    // active and the text stays in it, so each call judges just its own text.
    static std::string FaultWith(engine::Text& box, const std::string& text) {
        // Takes a number in braces for what it will become: "Day {0}" is measured as "Day 100".
        // Left as it is, it would be reported as a placeholder.
        static const std::regex number(R"(\{\d[^}]*\})");
        // What was never active hasn't heard that the screen is upright.
        for (SceneObject* part = &box.Object(); part; part = part->Parent()) part->SetActive(true);
        box.SetText(std::regex_replace(text, number, "100"));
        return FaultOf(box);
    }
    static void ExpectNamedOnesFit() {
        int count = 0;
        // Goes through windows, then their named boxes, then languages, so a window is laid out
        // once and its boxes are reused for each language.
        for (const std::string& window : AllWindows())
            for (const Ref<TMPLocalize>& named : LaidOut(window).GetAllInChildren<TMPLocalize>(true))
                for (const auto& spoken : Spoken()) {
                    // A box that names no sheet takes its text from Common.
                    const Sheet& sheet = SheetOf(spoken.code, named->sheetTitle.empty() ? "Common" : named->sheetTitle);
                    // A key that a language's sheet lacks is passed over here and not counted.
                    if (!sheet.contains(named->textKey)) continue;
                    ++count;
                    const std::string& text = sheet.at(named->textKey);
                    EXPECT_EQ(FaultWith(*named->Get<engine::Text>(), text), "")
                        << text << " (" << spoken.code << " in " << window << ")";
                }
        // Counts pairs of box and language, not different texts. It keeps the test from passing
        // when keys or sheets are no longer found.
        EXPECT_GT(count, 400);
    }
};

// The texts that code puts into boxes, by sheet and key.
const struct {
    // The keys are a regular expression that must match a whole key, not a part of it. A key may
    // belong to several rows and is then tried in each of their boxes.
    const char *sheet, *keys;
    const char* window; // or the layout of a part
    // A path for BoxIn, starting from the window's object.
    const char* box;
} families[] = {
    {"Dialogues", R"([a-z].*)", "CharacterDialog", "line"},
    {"Dialogues", R"(CharacterName\..*)", "CharacterDialog", "leftName"},
    {"Dialogues", R"(Then\..*)", "GameUI", "caption"},
    {"Idles", R"(.*)", "GameUI", "spokenLine"},
    {"Phrases", R"(.*)", "EndLevelDialog", "remark/bubble/words"},
    {"Quests", R"(.*\.Title)", "JournalDialog", "card/name"},
    {"Quests", R"(.*\.Text)", "JournalDialog", "about"},
    {"Journal", R"(day_.*|chp_.*)", "JournalDialog", "ribbon/title"},
    {"Journal", R"([a-z]+_\d\.Desc)", "StoryPhotoDialog", "caption"},
    {"Journal", R"([a-z]+_\d\.Desc)", "JournalDialog", "photo/caption"},
    {"Journal", R"([a-z]+\.Title)", "JournalDialog", "oldPhoto/heading"},
    {"Journal", R"([a-z]+\.Desc)", "JournalDialog", "oldPhoto/note"},
    {"Journal", R"(JournalFriends\..*\.Name)", "JournalDialog", "friend/name"},
    {"Journal", R"(JournalFriends\..*\.Desc)", "JournalDialog", "friend/line"},
    {"Mails", R"(.*\.Title)", "MailDialog", "ribbon/title"},
    {"Mails", R"(.*\.Text\.0)", "MailDialog", "line0"},
    {"Mails", R"(.*\.Text\.1)", "MailDialog", "line1"},
    {"Buildings", R"(.*\..*)", "CustomizeBuildingDialog", "title"},
    {"FUE", R"(.*)", "GameFUEDialog", "words"},
    {"FUE", R"(.*)", "Match3FUEDialog", "leftText"},
    {"FUE", R"(.*)", "Match3FUEDialog", "centerText"},
    {"HiddenObject", R"(.*_item_.*)", "HiddenObjectHudTimeDialog", "threeWords/word1/card/text"},
    {"HiddenObject", R"(.*\.Header)", "EnterDialog", "headerText"},
    {"Common", R"(HO\.Booster\..*)", "HiddenObjectHudTimeDialog", "Magnet/tooltip/reason"},
    {"Common", R"((HO\.Booster\.(Locked|NoneLeft))|Booster\.(Clock|MaxCombo|Stamp)\.Text)", "EnterDialog", "caption"},
    {"Common", R"(OutOfTime\..*)", "OutOfTimeDialog", "boosterDescriptionText"},
    {"Common", R"(Energy\.(Full|ComesBack))", "EnergyReturnsDialog", "description"},
    {"Common", R"(Energy\.(Full|ComesBack))", "SoftBankDialog", "comesBack"},
    {"Common", R"(HO\.Bank\..*)", "HiddenObjectBankDialog", "headerText"},
    {"Common", R"(Booster\.(Magnet|Radar|Clock|Stamp|FlashLight|MaxCombo)\.Text)", "HiddenObjectBankDialog",
     "headerDescription"},
    {"SpecialOffers", R"(crate_.*\.Title)", "uibundle/shop/crate", "title"},
    {"SpecialOffers", R"(parcel_.*\.Title)", "ParcelMaudDialog", "title"},
    {"SpecialOffers", R"(Ware\..*)", "uibundle/shop/ware", "label"},
    {"SpecialOffers", R"(Stall\.Drink)", "uibundle/shop/drink", "useText"},
    {"SpecialOffers", R"(.*\.Title)", "uibundle/shop/store_sheet", "title"},
    {"SpecialOffers", R"(Store\.(Purse|Moth|NothingTaken))", "uibundle/shop/store_sheet", "purseText"},
    {"SpecialOffers", R"(Store\.(FullAgain|StillThere))", "uibundle/shop/store_sheet", "purseHint"},
    {"SpecialOffers", R"(Store\.(NeverMind|OnceMore))", "uibundle/shop/store_sheet", "lastWords"},
    {"SpecialOffers", R"(Store\.(Wait|Stuck))", "uibundle/shop/store_sheet", "pauseText"},
    {"Collections", R"(BankFaq\..*\.question)", "BankInfoDialog", "question"},
    {"Collections", R"(BankFaq\..*\.answer)", "BankInfoDialog", "answer"},
    {"Match3", R"(Mechanic\.\w+)", "Match3FUEAnimationDialog", "kind"},
    {"Match3", R"(Mechanic\..*\.Text)", "Match3FUEAnimationDialog", "how"},
    {"Daily", R"(Wish\..*)", "events/wishes/wish", "taskDescriptionText"},
    {"Daily", R"(Thanks\..*)", "events/wishes/wish", "thanksText"},
    {"Daily", R"(Challenge\.T.*)", "UIChallengesProgressPopup", "overviewText"},
    {"Tournaments", R"(Rating\.NoPrize.*)", "TopFinderTournamentRatingDialog", "resumeButtonText"},
    {"Tournaments", R"(Team\.NeedToJoin.*)", "TopTeamStartDialog", "words"},
    {"Match3", R"(TryLevelAgainWindow\.Description.*)", "TryLevelAgainDialog", "description"},
    {"Tournaments", R"(RoyalRush\.Words.*)", "RoyalRushTournamentStartDialog", "words"},
    {"Tournaments", R"(RoyalRush\.Words.*)", "RoyalRushPreviewDialog", "description"},
    {"Events", R"(ToyShop\.Words.*)", "StartEventDialogToyShop", "words"},
    {"Events", R"(ToyShop\.Words.*)", "ToyShopMainEventDialog", "words"},
    {"Events", R"(Pond\.End\.Words.*)", "DiceTournamentEndDescriptionDialog", "words"},
    {"Events", R"(Ice\.End\.Words.*)", "DiceChristmasTournamentEndDescriptionDialog", "words"},
    {"Events", R"(Alpaca\.End\.Words.*)", "DiceTournamentEndDescriptionDialogAlpacas", "words"},
    {"Events", R"(Pim\.End\.Says.*)", "EndDialogBuddyEvent", "words"},
    {"Predefined", R"(LoadingScreen\.Hint\..*)", "SceneLoadingScreen", "hintText"},
};

// Looks for the path's first name with FindBelow and for the rest with Find from there:
// "remark/bubble/words" finds remark, then bubble/words under it. The result is null if either
// step finds nothing.
Ref<engine::Text> BoxIn(SceneObject& window, std::string_view path) {
    // Without a slash this is npos, so substr gives the whole path and the first object found is
    // the box itself.
    const size_t slash = path.find('/');
    const Ref<SceneObject> first = window.FindBelow(path.substr(0, slash));
    const Ref<SceneObject> box = first && slash != path.npos ? first->Find(path.substr(slash + 1)) : first;
    return box ? box->Get<engine::Text>() : nullptr;
}

} // namespace

// Checks that the fonts have the letters of each text, in each sheet that the settings list.
TEST_F(Texts, AreWrittenInOurOwnLetters) {
    const engine::Font& font = engine::Font::Named("Quicksand-Bold");
    for (const auto& spoken : Spoken()) {
        // A language whose own name can be written in this font alone must have all its texts
        // written in it alone. For the others the second argument is true, which lets the further
        // fonts help.
        const bool isLatin = font.Holds(spoken.name, false); // the others come from fonts beside it
        for (const std::string& title : Language::Settings()->sheetTitles)
            for (std::string text : std::views::values(SheetOf(spoken.code, title))) {
                // A line break isn't a letter to look up in the font. The loop takes each text by
                // value, so the sheet itself stays as it was.
                std::erase(text, '\n');
                EXPECT_TRUE(font.Holds(text, !isLatin)) << spoken.code << " " << text;
            }
    }
}

TEST_F(Texts, FitTheBoxesThatCodePutsThemIn) {
    for (const auto& family : families) {
        const Ref<engine::Text> box = BoxIn(LaidOut(family.window), family.box);
        // Stops the whole test, as the lines below use the box, and a box without width could tell
        // nothing about what fits.
        ASSERT_TRUE(box && box->Transform().Width() > 0) << family.window << " has no " << family.box;
        const std::regex keys(family.keys);
        int count = 0;
        for (const auto& spoken : Spoken())
            for (const auto& [key, text] : SheetOf(spoken.code, family.sheet)) {
                if (!std::regex_match(key, keys)) continue;
                ++count;
                EXPECT_EQ(FaultWith(*box, text), "")
                    << text << " (" << spoken.code << " " << key << " in " << family.box << ")";
            }
        // One match in one language is enough. A row whose pattern matches no key at all would
        // otherwise pass without testing a thing.
        EXPECT_GT(count, 0) << family.keys;
    }
}

TEST_F(Texts, FitTheBoxesThatWindowsNameThemIn) { ExpectNamedOnesFit(); }

TEST_F(Texts, FitThoseOfAnUprightScreenToo) {
    // The new size and a frame come before the windows are laid out, so that their boxes are
    // measured for 720 by 1280.
    engine::Screen::Resize(720, 1280);
    Frame();
    ExpectNamedOnesFit();
}

// Reads one key on eight days in a row. The eighth has the weekday of the first and must still
// bring another text, so a choice by weekday alone would fail.
TEST_F(Texts, WhatIsReadOftenIsAnotherOnEachDateOfAWeek) {
    std::set<std::string> read;
    for (int day = 0; day < 8; ++day) {
        // Days since 1970 in seconds, at noon: the first is 20,000 * 86,400 + 43,200 =
        // 1,728,043,200. Noon lies far from both midnights, so a shift of a few hours leaves the
        // date alone.
        Clock::SetCalendar((20'000 + day) * 86'400.0 + 12 * 3600);
        read.insert(Language::Get("ToyShop.Words", "Events"));
    }
    // The set drops repeats, so eight entries mean eight different texts.
    EXPECT_EQ(read.size(), 8u);
}

// Tests FaultOf itself, on which the other tests rely. The texts go in by SetText and not by
// FaultWith, which would replace "{0}" before it could be found.
TEST_F(Texts, FaultsAreFound) {
    const Ref<engine::Text> box = BoxIn(LaidOut("JournalDialog"), "card/name");
    // The expected string is the beginning of the message. The two long words differ in length:
    // the shorter still goes in at a smaller size, the longer no longer stays whole.
    const std::pair<std::string, const char*> cases[] = {
        {"The key fits", ""},
        {Language::Get("Nowhere", "Quests"), "shows a key"},
        {"Day {0}", "shows a placeholder"},
        {"<colour=red>Day", "shows a placeholder"},
        {"\U0010FFFD", "has a character"},
        {"Briefkastenschlüsselbrett", "has shrunk"},
        {"Briefkastenschlüsselbrettchenhalterungsschraube", "breaks a word"},
        {std::string(400, 'm'), "doesn't fit"},
    };
    for (const auto& [text, fault] : cases) {
        box->SetText(text);
        // No fault is a case of its own, because each string starts with an empty one and
        // starts_with would accept whatever was reported.
        EXPECT_TRUE(*fault ? FaultOf(*box).starts_with(fault) : FaultOf(*box).empty()) << text << ": " << FaultOf(*box);
    }
}
