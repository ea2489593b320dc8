/*
 * Switches the language while the game runs and refreshes what is on screen, and helps with
 * plurals, Arabic, escaped characters and short counts. A switch first makes sure that the fonts'
 * bundle is loaded, waiting in a routine if need be, and then runs the success action. After that
 * the texts are reloaded, objects that know their keys refresh themselves, and remaining rich
 * texts are translated from what they show.
 */
#include "data/language/localization_utils.h"

#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/language/font_textures_loader.h"
#include "data/language/localize.h"
#include "data/language/translation.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/plurals.h"
#include "engine/ui/text.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// The ampersand must stay first. Were "<" replaced before it, the "&" of the new "&lt;" would be
// escaped again into "&amp;lt;".
constexpr std::pair<std::string_view, std::string_view> escapes[] = {
    {"&", "&amp;"}, {"<", "&lt;"}, {">", "&gt;"}, {"\"", "&quot;"}, {"'", "&apos;"}};

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    // Continues behind the inserted text; otherwise replacing "&" with "&amp;" would find its own
    // ampersand forever.
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
}

void Switch(LanguageCode langCode, const Action<>& onSuccess) {
    // Runs before the switch, so the action still sees the old language.
    onSuccess();
    LocalizationUtils::SwitchLanguageCallback(langCode);
}

// The fonts may already be on their way for somebody else, so this watches the bundle instead of its own request.
Routine SwitchWithFonts(LanguageCode langCode, std::string bundle, Action<> onSuccess) {
    // The routine goes on after its caller has returned, which is why it takes the bundle name and
    // the action by value.
    const Ref<BaseDialog> waiting = Windows()->GetWindow(UIConstants::DIALOG_WAITING);
    if (waiting) waiting->Open();
    const Ref<AssetBundlesLoader> loader = AssetBundlesLoader::Instance();
    loader->LoadAssetBundle(bundle, false, {}, BundleLoadType::Resources);
    co_await While([&] { return loader && loader->IsAssetBundleLoading(bundle); });
    if (waiting) waiting->Close();
    // Loading has ended by now, but perhaps without success, so the outcome is checked apart from
    // the wait. On a failure the language stays as it was and the action isn't run.
    if (loader && loader->IsAssetBundleLoaded(bundle))
        Switch(langCode, onSuccess);
    else
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::ActionRequireNetwork});
}

} // namespace

// Needs settings with at least one sheet title, as the first is taken without a check.
std::string LocalizationUtils::GetPluralized(std::string_view key, int numeral) {
    return GetPluralized(key, Language::Settings()->sheetTitles[0], numeral);
}

std::string LocalizationUtils::GetPluralized(std::string_view key, std::string_view sheetTitle, int numeral) {
    // The text may hold several joined forms; the numeral goes along as digits because the form
    // rule set by the language load works on digits.
    return engine::ChooseForms(Language::Get(key, sheetTitle), std::to_string(numeral));
}

std::string LocalizationUtils::GetPluralizedFormat(std::string_view key, std::string_view sheetTitle, int numeral) {
    return engine::Format(GetPluralized(key, sheetTitle, numeral), numeral);
}

void LocalizationUtils::SwitchLanguage(std::string_view language, Action<> onSuccess) {
    SwitchLanguage(LocalizationSettings::GetLanguageEnum(language), std::move(onSuccess));
}

void LocalizationUtils::SwitchLanguage(LanguageCode langCode, Action<> onSuccess) {
    const std::string bundle = ResourceManager::GetFontTextureLoader()->GetBundleNameByLanguageCode(langCode);
    // Switches at once when no extra fonts are needed or they are loaded. Otherwise this returns
    // while the old language still holds, so anything that depends on the switch can't simply
    // follow the call.
    if (bundle.empty() || AssetBundlesLoader::Instance()->IsAssetBundleLoaded(bundle))
        Switch(langCode, onSuccess);
    else
        InvokeHelper::Invoke(SwitchWithFonts(langCode, bundle, std::move(onSuccess)));
}

// What windows have put together themselves. What a player has written stays as it is.
static void TranslateTheRest(LanguageCode before) {
    // Needs the new language to be current already, while the old one has to be handed in. An
    // empty answer from the translation leaves a text untouched.
    const Translation translation(before, Language::CurrentLanguage());
    for (const Ref<engine::Text>& text : engine::World::Get().FindAll<engine::Text>(true))
        if (text->Style().richText)
            if (std::string said = translation.Of(text->GetText()); !said.empty()) text->SetText(std::move(said));
    LocalizationUtils::OnTranslation().Raise(translation);
}

Event<const Translation&>& LocalizationUtils::OnTranslation() {
    static Event<const Translation&> onTranslation;
    return onTranslation;
}

void LocalizationUtils::SwitchLanguageCallback(LanguageCode langCode) {
    // Has to be read before the switch, or the translation would have no old language to start
    // from. Keyed objects are refreshed before the remaining texts are translated. The refresh
    // also runs when the switch was refused.
    const LanguageCode before = Language::CurrentLanguage();
    Language::SwitchLanguage(langCode);
    UpdateILocalize();
    TranslateTheRest(before);
}

void LocalizationUtils::UpdateILocalize() {
    for (const Ref<ILocalize>& shown : engine::World::Get().FindAll<ILocalize>())
        if (shown) engine::Guard(shown.As<Watched>().Get(), [&] { shown->OnLanguageSwitch(); });
}

bool LocalizationUtils::IsCurrentLanguageArabic() { return Language::CurrentLanguage() == LanguageCode::AR; }

bool LocalizationUtils::IsArabic(std::string_view s) {
    // Covers the Arabic blocks of Unicode, including the presentation forms. Being static, the
    // pattern is built once.
    static const engine::Regex arabic(
        "[\\x{600}-\\x{6ff}\\x{750}-\\x{77f}\\x{8a0}-\\x{8ff}\\x{fb50}-\\x{fdff}\\x{fe70}-\\x{feff}]");
    return arabic.Matches(s);
}

std::string LocalizationUtils::ReverseArabicString(std::string_view s) {
    // Turns round each run of Latin letters, digits and ampersands: "abc 12" becomes "cba 21".
    // Single characters are left out because reversing them changes nothing.
    static const engine::Regex latin("[a-zA-Z0-9&]{2,}");
    return latin.Replace(s, [](const engine::Regex::Match& match) {
        return std::string(match.groups[0].rbegin(), match.groups[0].rend());
    });
}

std::string LocalizationUtils::FixArabicString(std::string_view s) {
    // Unescaping has to come first, or the reversal would turn "&amp;" into "pma&;", which no
    // longer stands for an ampersand.
    return IsArabic(s) ? ReverseArabicString(UnescapeXMLSpecialCharacters(s)) : std::string(s);
}

std::string LocalizationUtils::EscapeXMLSpecialCharacters(std::string_view s) {
    std::string text(s);
    for (const auto& [plain, escaped] : escapes) ReplaceAll(text, plain, escaped);
    return text;
}

std::string LocalizationUtils::UnescapeXMLSpecialCharacters(std::string_view s) {
    std::string text(s);
    // The ampersand last, or "&amp;lt;" would become a bracket.
    for (size_t i = std::size(escapes); i-- > 0;) ReplaceAll(text, escapes[i].second, escapes[i].first);
    return text;
}

std::string Localization::StringExtensions::FormatCountStringFromThousand(int count) {
    // Keeps at most one decimal: 2500000 gives "2.5M", 1500 gives "1.5K", and 999 stays "999".
    if (count > 999'999) return engine::NumberText(count / 1'000'000.f, "0.#") + "M";
    if (count >= 1000) return engine::NumberText(count / 1000.f, "0.#") + "K";
    return std::to_string(count);
}
