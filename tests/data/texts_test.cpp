/*
 * Checks the game's texts: which language a start picks, how keys, plural forms and missing
 * entries are answered, and how a switch reaches what is shown. Language is global and keeps its
 * last choice in the preferences, so StartOn resets it to play a new start. Translation goes the
 * other way and finds the text behind words already put together. The last tests cover Arabic, XML
 * characters and short counts.
 */
#include "core/settings/resource_manager.h"
#include "data/language/font_textures_loader.h"
#include "data/language/localization_utils.h"
#include "data/language/tmp_localize.h"
#include "data/language/translation.h"
#include "engine/text/format.h"
#include "support/game_test.h"

namespace {

struct TextsTest : GameTest {
    // As at a start of the game on a device that speaks so.
    LanguageCode StartOn(const char* device, const char* last = "") {
        setenv("LANG", device, 1);
        engine::Preferences::SetText("R2O_lastLanguage", last);
        // The reset comes after the device language and the preference are set, as the next
        // question for the language chooses anew from them.
        Language::Reset();
        return Language::CurrentLanguage();
    }
};

} // namespace

TEST_F(TextsTest, StartsInTheLanguageOfTheLastTimeOrTheDevice) {
    using enum LanguageCode;
    // The last language goes before the device's, as RU does on a German device. PL cannot be
    // used, so the device's FR stands, and a device that speaks PL gets EN.
    const struct {
        const char *device, *last;
        LanguageCode expected;
    } cases[] = {
        {"de_AT.UTF-8", "", DE},    {"de_AT.UTF-8", "RU", RU},
        {"fr_FR.UTF-8", "PL", FR},  {"zh_TW.UTF-8", "", ZH_TW},
        {"zh_CN.UTF-8", "", ZH_CN}, {"zh.UTF-8", "", EN},
        {"nb_NO.UTF-8", "", NO},    {"pl_PL.UTF-8", "", EN},
        {"pt_BR.UTF-8", "", PT},    {"C", "", EN},
    };
    engine::ExpectedErrors errors; // most of them have no texts
    Language::Settings()->useSystemLanguagePerDefault = true;
    for (const auto& c : cases) EXPECT_EQ(NameOf(StartOn(c.device, c.last)), NameOf(c.expected)) << c.device;
    // The last case started with nothing saved, so the start itself has written its choice.
    EXPECT_EQ(engine::Preferences::GetText("R2O_lastLanguage"), "EN");

    Language::Settings()->useSystemLanguagePerDefault = false;
    // With the device's language switched off, this code decides, and EN steps in when it names no
    // language.
    Language::Settings()->defaultLangCode = "KO";
    EXPECT_EQ(StartOn("de_DE.UTF-8"), KO);
    Language::Settings()->defaultLangCode = "??";
    EXPECT_EQ(StartOn("de_DE.UTF-8"), EN);
    EXPECT_TRUE(errors.Contains("ERORR: There is no language: [??]"));
}

TEST_F(TextsTest, ASwitchBeforeTheFirstTextIsTheOnlyOne) {
    int switches = 0;
    // Were a starting language loaded first and told as a switch, the count would be 2.
    Language::OnSuccessSwitch().Add([&] { ++switches; });
    EXPECT_TRUE(Language::SwitchLanguage("DE"));
    EXPECT_EQ(Language::Get("PlayerNamePronoun"), "Du");
    EXPECT_EQ(switches, 1);
}

TEST_F(TextsTest, TellsWhatIsMissing) {
    EXPECT_EQ(Language::Get("LostConnectionPopup.OK"), "OK");
    EXPECT_EQ(Language::Get("no such key"), "#!#no such key#!#");
    EXPECT_FALSE(Language::Has("no such key"));
    EXPECT_FALSE(Language::Has("key", "Nowhere"));
    engine::ExpectedErrors errors;
    // A missing key is shown between marks, but a missing sheet gives an empty text and an error.
    EXPECT_EQ(Language::Get("key", "Nowhere"), "");
    EXPECT_EQ(errors.Take(), "The sheet with title \"Nowhere\" does not exist!\n");
    EXPECT_FALSE(Language::SwitchLanguage("PL"));
    EXPECT_EQ(errors.Take(), "Could not switch from language EN to PL\n");
    // A switch that fails leaves the saved language as it was.
    EXPECT_EQ(engine::Preferences::GetText("R2O_lastLanguage"), "EN");
}

TEST_F(TextsTest, EverythingShownChangesWithTheLanguage) {
    const Ref<SceneObject> title = SceneObject::Create("title");
    title->Add<engine::Text>();
    const Ref<TMPLocalize> text = title->Add<TMPLocalize>();
    text->textKey = "PlayerNamePronoun";
    // The key was set after the component was added, so the first text is asked for by hand.
    text->OnLanguageSwitch();
    EXPECT_EQ(title->Get<engine::Text>()->GetText(), "You");
    std::string whenCalled;
    LocalizationUtils::SwitchLanguage("DE", [&] { whenCalled = NameOf(Language::CurrentLanguage()); });
    EXPECT_EQ(title->Get<engine::Text>()->GetText(), "Du");
    // The callback runs before the language changes, yet the shown text is German by the time the
    // call returns.
    EXPECT_EQ(whenCalled, "EN");
    EXPECT_EQ(engine::Preferences::GetText("R2O_lastLanguage"), "DE");
}

TEST_F(TextsTest, EachLanguageHasTheTextsOfTheFirst) {
    for (const std::string& sheet : Language::Settings()->sheetTitles) {
        const auto english = ResourceManager::GetLanguageFileAsset(LanguageCode::EN, sheet);
        const auto german = ResourceManager::GetLanguageFileAsset(LanguageCode::DE, sheet);
        ASSERT_TRUE(english && german) << sheet;
        // Only English keys are looked up in German; a key that exists in German alone is not
        // noticed.
        for (const auto& [key, text] : english->values) EXPECT_TRUE(german->values.contains(key)) << key;
    }
}

TEST(PluralTest, TheFirstRuleThatFitsGivesTheForm) {
    // Rules are parted by semicolons, and the place of the first match is the number of the form.
    // If none fits, the form after the last rule is taken: 12 fits neither rule of the last case,
    // as its 2 follows a 1, so it gets pf2.
    const struct {
        const char *rules, *number, *key;
    } cases[] = {
        {"^1$;.", "1", "coin.pf0"}, {"^1$;.", "5", "coin.pf1"},
        {"^1$", "5", "coin.pf1"},   {"^1$", "21", "coin.pf1"},
        {"", "5", "coin.pf0"},      {"(?<!1)1$;(?<!1)[2-4]$", "21", "coin.pf0"},
        {"^1$;", "5", "coin.pf1"},  {"(?<!1)1$;(?<!1)[2-4]$", "12", "coin.pf2"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(PluralisationForms(c.rules).GetPluralizedKey("coin", c.number), c.key) << c.rules << " " << c.number;

    engine::ExpectedErrors errors;
    // The broken rule keeps place 1 but never fits, so 5 goes on to the dot at place 2.
    const PluralisationForms forms("^1$;(;.");
    EXPECT_TRUE(errors.Contains("broken plural form \"(\""));
    EXPECT_EQ(forms.GetPluralizedKey("coin", "5"), "coin.pf2"); // the others keep their numbers
}

TEST_F(TextsTest, WhoeverFillsATextGetsTheFormThatItsNumberWants) {
    Language::SwitchLanguage("EN");
    const Ref<LanguageAsset> sheet = ResourceManager::GetLanguageFileAsset(LanguageCode::EN, "Common");
    sheet->values["plural_forms"] = "(^|[^1])1$;(^|[^1])[2-4]$";
    sheet->values["Keys.pf0"] = "{1}: {0} klyuch";
    sheet->values["Keys.pf1"] = "{1}: {0} klyucha";
    sheet->values["Keys.pf2"] = "{1}: {0} klyuchey";
    sheet->values["Chests.pf0"] = "one chest";
    sheet->values["Chests.pf1"] = "two";
    sheet->values["Chests.pf2"] = "{0}";
    sheet->values["Plain"] = "x{0}";
    // The sheet was changed in memory, and switching to the same language again makes the new
    // entries and rules count.
    Language::SwitchLanguage("EN");
    EXPECT_TRUE(Language::Has("Keys"));
    // The number is not known yet, so the form is chosen only when Format fills the text.
    const std::string keys = Language::Get("Keys");
    EXPECT_EQ(engine::Format(keys, 21, "Pim"), "Pim: 21 klyuch");
    // The tags around the 3 do not count when the rules are tried: 3 fits the second one and gives
    // pf1.
    EXPECT_EQ(engine::Format(keys, "<b>3</b>", "Pim"), "Pim: <b>3</b> klyucha");
    EXPECT_EQ(engine::Format(keys, 12, "2:30"), "2:30: 12 klyuchey");
    // Two plural texts joined by code each find their own form, and one of them does not even show
    // the number.
    EXPECT_EQ(engine::Format(keys + ", " + Language::Get("Chests"), 1, "Pim"), "Pim: 1 klyuch, one chest");
    // Only the number is filled in here; the place for the name stays open for a later Format.
    EXPECT_EQ(LocalizationUtils::GetPluralizedFormat("Keys", "Common", 5), "{1:,}: 5 klyuchey");
    EXPECT_EQ(LocalizationUtils::GetPluralizedFormat("Plain", "Common", 5), "x5");
    EXPECT_EQ(LocalizationUtils::GetPluralized("Chests", 2), "two");
}

TEST_F(TextsTest, SaysInAnotherLanguageWhatCodeHasPutTogether) {
    Language::SwitchLanguage("DE");
    const Translation german(LanguageCode::EN, LanguageCode::DE);
    // Numbers and names are carried over into the translated text, and the number picks the form,
    // as 7 and 1 friends show. An empty answer means that no English text fits the whole of what
    // is shown.
    for (const auto& [shown, said] : std::initializer_list<std::pair<const char*, const char*>>{
             {"Doorstep", "Türschwelle"},
             {"The last 10 climb down", "Die letzten 10 klettern runter"},
             {"The slate is read out on Thursday", "Verlesen wird die Tafel am Donnerstag"}, // a text within a text
             {"7 friends are here already", "7 Freunde sind schon da"},
             {"1 friend is here already", "1 Freund ist schon da"},
             {"Friends + 4", "Freunde + 4"}, // two texts, joined by code
             {"Last played\n15-6-2025", "Zuletzt gespielt\n15-6-2025"},
             {"5 h", "5 Std."}, // hardly a letter, but a number
             {"6d 23h", "6 T 23 Std."},
             {"6 d 23 h", ""},    // is Spanish
             {"Türschwelle", ""}, // is German already
             {"The last of them", ""},
             {"12/24", ""},
         })
        EXPECT_EQ(german.Of(shown), said) << shown;
    const Translation russian(LanguageCode::EN, LanguageCode::RU);
    EXPECT_EQ(russian.Of("till Tuesday"), "до вторника"); // the fair's slate has another Tuesday, "во вторник"
}

TEST(ArabicTest, TurnsOnlyLatinWordsRound) {
    using namespace LocalizationUtils;
    // Words in Latin letters and numbers are turned round one by one, while the Arabic word and
    // the order of the words stay.
    EXPECT_EQ(ReverseArabicString("سلام abc 12 x"), "سلام cba 21 x");
    // A text without Arabic is left alone, entities included; only the next one has them resolved.
    EXPECT_EQ(FixArabicString("abc &amp; x"), "abc &amp; x");
    EXPECT_EQ(FixArabicString("سلام a&lt;b"), "سلام a<b");
    // It already holds entities, so their ampersands must be escaped as well, or "&lt;" would come
    // back as a bare "<".
    const std::string hard = "<a href=\"x\">&lt; 'it' &amp;</a>";
    EXPECT_EQ(UnescapeXMLSpecialCharacters(EscapeXMLSpecialCharacters(hard)), hard);
}

TEST(CountTest, LargeCountsAreShort) {
    using Localization::StringExtensions::FormatCountStringFromThousand;
    // The unit is chosen before rounding to one decimal, so 999,999 becomes 1000K and not 1M. A
    // zero after the point is dropped, and 2.45 million rounds up to 2.5M.
    for (const auto& [count, text] : std::initializer_list<std::pair<int, const char*>>{
             {999, "999"}, {1000, "1K"}, {1500, "1.5K"}, {999'999, "1000K"}, {1'000'000, "1M"}, {2'450'000, "2.5M"}})
        EXPECT_EQ(FormatCountStringFromThousand(count), text);
}
