/*
 * Applies shared style assets to text elements and decides, in components, when and to which
 * texts. A style sets its property directly on the text or edits a copy of the text's TextStyle
 * through Change. Some styles first choose by the current language or by whether a font bundle is
 * loaded, so they must be applied again when that changes. TextStyleComponent finds an active or
 * inactive style, remembers which one is in use and passes it to its own text or to those below
 * it.
 */
#include "ui/text/text_styles.h"

#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "data/language/localization_utils.h"
#include "engine/fonts/font.h"
#include "persistence/bundles/asset_bundles_loader.h"

// Edits a copy of the whole style and writes it back, so what the callback leaves alone keeps its
// value and several edits reach the text in one SetStyle.
static void Change(engine::Text& text, const std::function<void(engine::TextStyle&)>& change) {
    engine::TextStyle style = text.Style();
    change(style);
    text.SetStyle(style);
}

void TextStyleBold::Describe(ClassInfo<TextStyleBold>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, isBold);
}
void TextStyleBold::ApplyStyle(engine::Text& textElement) const {
    // false is written as well, so a style with isBold off takes bold away rather than leaving it.
    Change(textElement, [this](engine::TextStyle& style) { style.bold = isBold; });
}

void TextStyleLowercase::Describe(ClassInfo<TextStyleLowercase>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, isLowercase);
}
void TextStyleLowercase::ApplyStyle(engine::Text& textElement) const {
    Change(textElement, [this](engine::TextStyle& style) { style.lowercase = isLowercase; });
}

void TextStyleColor::Describe(ClassInfo<TextStyleColor>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, color);
}
void TextStyleOutline::Describe(ClassInfo<TextStyleOutline>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, color);
}
void TextStyleOutline::ApplyStyle(engine::Text& textElement) const {
    Change(textElement, [this](engine::TextStyle& style) { style.outlineColor = color; });
}
void TextStyleFontSize::Describe(ClassInfo<TextStyleFontSize>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, fontSize);
}

void TextStyleGradient::Describe(ClassInfo<TextStyleGradient>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, value, topLeft, topRight, bottomLeft, bottomRight);
}
void TextStyleGradient::ApplyStyle(engine::Text& textElement) const {
    Change(textElement, [this](engine::TextStyle& style) {
        // The order runs from the bottom left by way of the top, unlike that of the fields. The
        // loop copies by index, so it has to match the order of TextStyle's corners.
        const Color corners[] = {bottomLeft, topLeft, topRight, bottomRight};
        for (size_t i = 0; i < 4; ++i) style.corners[i] = value ? corners[i] : Color();
    });
}

void TextStyleEnableGradient::Describe(ClassInfo<TextStyleEnableGradient>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, value);
}
void TextStyleEnableGradient::ApplyStyle(engine::Text& textElement) const {
    // Can only clear. With value true the text isn't touched, and corners cleared earlier don't
    // come back.
    if (!value) Change(textElement, [](engine::TextStyle& style) { std::ranges::fill(style.corners, Color()); });
}

void TextStyleArabicAlignment::Describe(ClassInfo<TextStyleArabicAlignment>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, defaultAlignment, arabicAlignment);
}
void TextStyleArabicAlignment::ApplyStyle(engine::Text& textElement) const {
    // One of the two is set each time, so applying it again after leaving Arabic brings the
    // default back.
    textElement.SetAlign(LocalizationUtils::IsCurrentLanguageArabic() ? arabicAlignment : defaultAlignment);
}

void TextStyleLocalizedFontAsset::Describe(ClassInfo<TextStyleLocalizedFontAsset>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, defaultFontAsset, languageFontAssets);
}
void TextStyleLocalizedFontAsset::ApplyStyle(engine::Text& textElement) const {
    const auto own = languageFontAssets.find(Language::CurrentLanguage());
    textElement.SetFont(engine::Font::Named(own == languageFontAssets.end() ? defaultFontAsset : own->second));
}

void TextStyleFontAsset::Describe(ClassInfo<TextStyleFontAsset>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, fontAsset, fallbackFontAsset, bundleName, material, fallbackMaterial);
}
bool TextStyleFontAsset::IsFontReady() const {
    // An empty name ends the test at once. HasInstance comes before Instance, so a loader that
    // doesn't exist yet counts as not ready.
    return bundleName.empty() ||
           (AssetBundlesLoader::HasInstance() && AssetBundlesLoader::Instance()->IsAssetBundleLoaded(bundleName));
}
void TextStyleFontAsset::ApplyStyle(engine::Text& textElement) const {
    // Asked once, so that font and material come from the same pair.
    const bool isReady = IsFontReady();
    textElement.SetFont(engine::Font::Named(isReady ? fontAsset : fallbackFontAsset));
    if (const auto& itsMaterial = isReady ? material : fallbackMaterial) textElement.SetMaterial(itsMaterial);
}

void TextStyleLocalized::LanguageTextStyles::Describe(ClassInfo<LanguageTextStyles>& c) {
    FIELDS(c, languageCode, textStyles);
}
void TextStyleLocalized::Describe(ClassInfo<TextStyleLocalized>& c) {
    c.Base<TextStyleBase>();
    FIELDS(c, defaultTextStyles, languageTextStyles);
}
void TextStyleLocalized::ApplyStyle(engine::Text& textElement) const {
    // The first entry for the language counts and later ones for it are ignored. An entry with an
    // empty list applies nothing; it doesn't fall back to the defaults.
    const auto own = std::find_if(languageTextStyles.begin(), languageTextStyles.end(),
                                  [](const auto& l) { return l.languageCode == Language::CurrentLanguage(); });
    // Where two styles set the same property, the later one in the list wins.
    for (const Ref<TextStyleBase>& style : own == languageTextStyles.end() ? defaultTextStyles : own->textStyles)
        if (style) style->ApplyStyle(textElement);
}

// ---- On texts

void TextStyleComponent::Describe(ClassInfo<TextStyleComponent>& c) {
    c.Base<Component>();
    FIELDS(c, applyOnAwake, applyToChilds, isDisable, styleName, textStyle, notActiveStyleName);
}

void TextStyleComponent::OnCreated() {
    if (applyOnAwake) ApplyStyle();
}

Ref<TextStyleBase> TextStyleComponent::StyleNamed(const std::string& name) {
    return name.empty() ? nullptr : ResourceManager::GetResource<TextStyleBase>("TextStyles/StylesTemplates", name);
}

void TextStyleComponent::ApplyStyle() {
    // isDisable stops only this path; ApplyActiveStyle and ApplyNotActiveStyle work in spite of it
    // when called directly.
    if (!isDisable) {
        if (disabledStyle)
            ApplyNotActiveStyle();
        else
            ApplyActiveStyle();
    }
}

void TextStyleComponent::ApplyActiveStyle() {
    // Cleared before the lookup, so the component counts as active even if no style is found.
    disabledStyle = false;
    const Ref<TextStyleBase> style = textStyle ? textStyle : StyleNamed(styleName);
    if (!style) return Log::Error("STYLE IS NULL ! " + Object().Name());
    Apply(*style);
}

void TextStyleComponent::ApplyNotActiveStyle() {
    const Ref<TextStyleBase> style = StyleNamed(notActiveStyleName);
    // Leaves before the flag is set: without an inactive style the component stays in its former
    // state, and ApplyStyle goes on with that.
    if (!style) return;
    disabledStyle = true;
    Apply(*style);
}

void TextStyleComponent::Apply(const TextStyleBase& style) {
    if (applyToChilds) {
        for (const Ref<engine::Text>& text : Object().GetAllInChildren<engine::Text>()) style.ApplyStyle(*text);
    } else if (const auto text = Get<engine::Text>()) {
        style.ApplyStyle(*text);
    }
}

void TextSpacingFixComponent::Describe(ClassInfo<TextSpacingFixComponent>& c) {
    c.Base<Component>();
    // FixSpacing uses the text without a null check and rests on this requirement.
    c.Needs<engine::Text>();
    FIELDS(c, defSpacing, list);
}

void TextSpacingFixComponent::FixSpacing() {
    const auto own = list.find(Language::CurrentLanguage());
    // A language that isn't listed gets defSpacing, which also undoes the spacing of the language
    // before.
    Change(*Get<engine::Text>(),
           [&](engine::TextStyle& style) { style.characterSpacing = own == list.end() ? defSpacing : own->second; });
}
