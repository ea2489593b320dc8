/*
 * Changes pictures, texts and text styles of window elements and can undo the styles. Put
 * remembers a text's former style, and hiding the element brings it back. Showing the element
 * forgets what was remembered, so a style put on before UpdateActiveState(true) stays for good;
 * pictures and keys aren't restored at all.
 */
#include "hidden_object/looks/reskin_elements.h"

#include "data/language/tmp_localize.h"
#include "engine/ui/image.h"
#include "ui/text/text_styles.h"

void ReplacedStyles::Put(const Ref<LocalizedTextStyleComponent>& text, const Ref<TextStyleBase>& style) {
    if (!text || !style) return;
    const auto isIts = [&](const auto& each) { return each.first == text; };
    // Just the first style is remembered: after A, then B, then C, PutBack gives A, not B.
    if (std::ranges::none_of(before, isIts)) before.emplace_back(text, text->textStyle);
    text->textStyle = style;
    text->ApplyStyle();
}

void ReplacedStyles::PutBack() {
    // The list is emptied before the loop, so a second PutBack changes nothing.
    for (const auto& [text, style] : std::exchange(before, {})) {
        if (!text || !style) continue;
        text->textStyle = style;
        text->ApplyStyle();
    }
}

void UIReskinElement::Describe(ClassInfo<UIReskinElement>& c) {
    c.Base<Component>();
    FIELDS(c, isImage, isLocalization, isTextStyle, image, textStyleComponents, tmpLocalize);
}

void UIReskinElement::UpdateViewContent(const Ref<engine::Sprite>& sprite, const std::string& sheet,
                                        const std::string& key, const Ref<TextStyleBase>& textStyle) {
    if (isImage && image && sprite) image->SetSprite(sprite);
    if (isTextStyle) UpdateTextStyle(textStyle);
    // Without a key the sheet is ignored too, whereas a direct call to UpdateLocalizationKey can
    // change the sheet alone.
    if (isLocalization && !key.empty()) UpdateLocalizationKey(sheet, key);
}

void UIReskinElement::UpdateLocalizationKey(const std::string& sheet, const std::string& key) {
    if (!tmpLocalize) return;
    if (!sheet.empty()) tmpLocalize->sheetTitle = sheet;
    if (!key.empty()) tmpLocalize->textKey = key;
    // The fields are merely assigned above, so the component has to be told to take up the new
    // key.
    tmpLocalize->OnLanguageSwitch();
}

void UIReskinElement::UpdateActiveState(bool state) {
    Object().SetActive(state);
    if (state)
        styles.Forget();
    else
        styles.PutBack();
}

void UIDifficultyModeElement::Describe(ClassInfo<UIDifficultyModeElement>& c) {
    c.Base<Component>();
    FIELDS(c, leftPart, rightPart, textStyleComponents);
}

void UIDifficultyModeElement::UpdateViewContent(const std::vector<Ref<engine::Sprite>>& sprites, const std::string&,
                                                const Ref<TextStyleBase>& textStyle) {
    // The first sprite serves both ends; further ones are ignored, and an empty list leaves the
    // pictures alone.
    for (const Ref<engine::Image>& part : {leftPart, rightPart})
        if (part && !sprites.empty()) part->SetSprite(sprites.front());
    UpdateTextStyle(textStyle);
}

void UIDifficultyModeElement::UpdateTextStyle(const Ref<TextStyleBase>& textStyle) {
    for (const auto& text : textStyleComponents) styles.Put(text, textStyle);
}

void UIDifficultyModeElement::UpdateActiveState(bool state) {
    Object().SetActive(state);
    if (state)
        styles.Forget();
    else
        styles.PutBack();
}
