/*
 * Holds the texts of one language in a single shared State and answers lookups from it. Lookups go
 * through Loaded, which on first use picks a language and has it loaded; Load then refills the
 * sheets, refreshes the pictures, sets the number and plural rules and raises the event. Code that
 * runs during a load comes back into these same functions, so the begun flag has to be set before
 * anything else asks for a text.
 */
#include "data/language/language.h"

#include "core/settings/resource_manager.h"
#include "data/collections/text_map.h"
#include "data/language/localized_asset.h"
#include "data/language/spoken_languages.h"
#include "data/time/date_time_utils.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "engine/fonts/font.h"
#include "engine/scene/world.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/plurals.h"
#include "engine/text/unicode.h"
#include "engine/ui/mirroring.h"

namespace {

using enum LanguageCode;

const char* const LastLanguage = "R2O_lastLanguage";
// Serves when nothing else does.
constexpr LanguageCode Always = EN;

using Sheet = TextMap<std::string>;

// All forms of a text that has some ("key.pf0", "key.pf1", ...), for Format to choose from.
std::string FormsOf(const Sheet& sheet, std::string_view key) {
    // Counts up from pf0 and stops at the first gap: with pf0, pf1 and pf3 the last one is never
    // found.
    std::vector<std::string> forms;
    const auto next = [&] { return sheet.find(engine::Format("{0}.pf{1}", key, forms.size())); };
    for (auto form = next(); form != sheet.end(); form = next()) forms.push_back(form->second);
    return forms.empty() ? std::string() : engine::JoinForms(forms);
}

// A text that is read again and again may have others beside it ("key.day2", "key.day3", ...). Each date has the next.
std::string OfToday(const Sheet& sheet, std::string_view key, const std::string& first) {
    const auto find = [&](int64_t day) { return sheet.find(engine::Format("{0}.day{1}", key, day)); };
    // The plain key counts as day 1, so with day2 and day3 beside it the count is 3. Without a
    // day2 it stays 1 and the plain text is used each day.
    int64_t count = 1;
    while (find(count + 1) != sheet.end()) ++count;
    // Whole days of local time, so the text changes at local midnight. With a count of 3, day
    // number 20000 leaves 2 and gives "key.day3"; a rest of 0 gives the plain key.
    const int64_t today = DateTimeUtils::GetCurrentTimeLocal() / 86400 % count;
    return today ? find(today + 1)->second : first;
}

// While current is N, no language has been loaded yet.
struct State {
    bool begun = false;
    LanguageCode current = N;
    TextMap<Sheet> sheets;
    PluralisationForms pluralForms;
    Ref<LocalizationSettings> settings;
    Event<> onSuccessSwitch;
};

// Gives the state without starting a load. Load itself and the event accessor use it, so
// subscribing doesn't make the game choose a language.
State& Bare() {
    static State state;
    return state;
}

bool IsSupported(LanguageCode code) { return Language::IsLanguageAvailable(NameOf(code)); }

// Returns a reference, so the empty title has to be a static that outlives the call.
const std::string& FirstSheet() {
    static const std::string none;
    const Ref<LocalizationSettings>& settings = Language::Settings();
    return settings && !settings->sheetTitles.empty() ? settings->sheetTitles[0] : none;
}

void Load(LanguageCode code) {
    engine::Preferences::SetText(LastLanguage, NameOf(code));
    engine::Preferences::Save();
    State& state = Bare();
    // Set before the sheets are filled: the pictures and the Get calls further down may pass
    // through Loaded, which would otherwise begin a second load inside this one.
    state.begun = true;
    state.current = code;
    engine::Font::SetLanguage(NameOf(code));
    engine::Mirroring::Switch(code == AR);
    state.sheets.clear();
    if (const Ref<LocalizationSettings>& settings = Language::Settings())
        for (const std::string& title : settings->sheetTitles) {
            // The fallback is chosen for each sheet, so one untranslated sheet can show the
            // default language while the others are translated.
            Ref<LanguageAsset> asset = ResourceManager::GetLanguageFileAsset(code, title);
            // A device's language may have no translation yet.
            if (!asset)
                asset = ResourceManager::GetLanguageFileAsset(
                    LocalizationSettings::GetLanguageEnum(settings->defaultLangCode), title);
            // A title without an asset in either language gets no entry, and Get then reports the
            // sheet as missing.
            if (!asset) continue;
            Sheet& sheet = state.sheets[title];
            for (const auto& [key, text] : asset->values) sheet.emplace(key, engine::WithAmounts(text));
        }
    if (engine::World::Exists())
        for (const Ref<LocalizedAsset>& picture : engine::World::Get().FindAll<LocalizedAsset>())
            picture->LocalizeAsset();
    // These rules are themselves texts of the new language, so they can be read only once the
    // sheets are filled.
    state.pluralForms = PluralisationForms(Language::Get("plural_forms", "Common"));
    engine::SetThousandsMark(Language::Get("Number.Thousands", "Common"));
    engine::SetPercentFormat(Language::Get("Number.Percent", "Common"));
    // Looks the forms up at each call instead of keeping a copy, so it follows later switches.
    engine::SetFormRule([](std::string_view digits) { return Bare().pluralForms.FormOf(digits); });
    // Comes last, so subscribers already find the new texts, plural forms and number marks.
    state.onSuccessSwitch.Raise();
}

// A remembered language that is no longer available is passed over. The device's language counts
// only if the settings allow it and the game has it.
LanguageCode LanguageOfStart() {
    const std::string last = engine::Preferences::GetText(LastLanguage);
    if (Language::IsLanguageAvailable(last)) return LocalizationSettings::GetLanguageEnum(last);
    const Ref<LocalizationSettings>& settings = Language::Settings();
    if (!settings) return Always;
    const LanguageCode byDefault = LocalizationSettings::GetLanguageEnum(settings->defaultLangCode);
    if (!settings->useSystemLanguagePerDefault) return byDefault;
    const LanguageCode ofDevice = Language::LanguageNameToCode(engine::Device::Language());
    return IsSupported(ofDevice) ? ofDevice : byDefault;
}

State& Loaded() {
    State& state = Bare();
    if (!state.begun) {
        // Set before the switch because a refused language makes SwitchLanguage call Loaded again,
        // which would otherwise recurse without end.
        state.begun = true;
        Language::SwitchLanguage(LanguageOfStart());
    }
    return state;
}

} // namespace

const Ref<LocalizationSettings>& Language::Settings() {
    State& state = Bare();
    // Only a successful load is kept; while the asset can't be found, each call tries again.
    if (!state.settings)
        state.settings = ResourceManager::GetResource<LocalizationSettings>("Languages/LocalizationSettings");
    return state.settings;
}

std::string Language::Get(std::string_view key, std::string_view sheetTitle) {
    const State& state = Loaded();
    const auto sheet = state.sheets.find(sheetTitle);
    if (sheet == state.sheets.end()) {
        Log::Error("The sheet with title \"" + std::string(sheetTitle) + "\" does not exist!");
        return {};
    }
    const auto text = sheet->second.find(key);
    // A plain text wins over numbered forms, which are looked for only when the key itself is
    // absent.
    if (text != sheet->second.end()) return OfToday(sheet->second, key, text->second);
    const std::string forms = FormsOf(sheet->second, key);
    return forms.empty() ? "#!#" + std::string(key) + "#!#" : forms;
}

std::string Language::Get(std::string_view key) { return Get(key, FirstSheet()); }

float Language::SecondsToRead(std::string_view text) {
    constexpr float Glance = 1, LettersInASecond = 12;
    constexpr char32_t FirstOfEastAsia = 0x2e80; // where one letter says as much as two or three elsewhere
    // For 24 Latin letters this gives 1 + 24 / 12 = 3 seconds; for 24 East Asian ones, 1 + 60 / 12
    // = 6.
    float letters = 0;
    while (!text.empty()) letters += engine::TakeCharacter(text) < FirstOfEastAsia ? 1 : 2.5f;
    return Glance + letters / LettersInASecond;
}

bool Language::Has(std::string_view key, std::string_view sheetTitle) {
    const State& state = Loaded();
    const auto sheet = state.sheets.find(sheetTitle);
    if (sheet == state.sheets.end()) return false;
    // Checking pf0 is enough, as the search for forms starts there and finds nothing without it.
    return sheet->second.contains(key) || sheet->second.contains(std::string(key) + ".pf0");
}

bool Language::Has(std::string_view key) { return Has(key, FirstSheet()); }

LanguageCode Language::CurrentLanguage() { return Loaded().current; }
const PluralisationForms& Language::CurrentPf() { return Loaded().pluralForms; }
Event<>& Language::OnSuccessSwitch() { return Bare().onSuccessSwitch; }

bool Language::IsLanguageAvailable(std::string_view code) {
    const auto spoken = ResourceManager::GetResource<SpokenLanguages>("Languages/SpokenLanguages");
    // English passes even when the list can't be loaded, so there is a language to fall back on.
    return code == NameOf(Always) || (spoken && std::ranges::any_of(spoken->languages, [&](const auto& language) {
                                          return language.code == code;
                                      }));
}

bool Language::SwitchLanguage(LanguageCode code) {
    if (IsSupported(code)) {
        Load(code);
        return true;
    }
    // Before the first use this loads the starting language, so N remains only when the refused
    // call came from Loaded itself. Then English is loaded, yet the result is still false because
    // the wanted language was not.
    const LanguageCode current = Loaded().current;
    Log::Error("Could not switch from language " + NameOf(current) + " to " + NameOf(code));
    if (current == N) {
        Load(Always);
        Log::Error("Switched to " + NameOf(Always) + " instead");
    }
    return false;
}

bool Language::SwitchLanguage(std::string_view langCode) {
    return SwitchLanguage(LocalizationSettings::GetLanguageEnum(langCode));
}

LanguageCode Language::LanguageNameToCode(std::string_view deviceLanguage) {
    // Cuts off region, script and encoding: "de_AT.UTF-8" becomes "de". Without a separator the
    // whole name is kept.
    const size_t end = deviceLanguage.find_first_of("_-.@");
    const std::string_view language = deviceLanguage.substr(0, end);
    const auto says = [&](std::string_view part) { return deviceLanguage.find(part) != std::string_view::npos; };
    if (language.empty()) return N;
    if (language == "nb" || language == "nn") return NO;
    // Chinese needs the part that was cut off, as region or script decides between the two ways of
    // writing. A bare "zh" goes on to the general lookup.
    if (language == "zh" && (says("CN") || says("SG") || says("Hans"))) return ZH_CN;
    if (language == "zh" && (says("TW") || says("HK") || says("MO") || says("Hant"))) return ZH_TW;
    return LocalizationSettings::GetLanguageEnum(language);
}

// The event is part of the state, so its subscribers go too. The language name in the preferences
// stays and is considered again at the next use.
void Language::Reset() { Bare() = {}; }
