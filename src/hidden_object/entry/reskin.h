/*
 * Lets an event change the picture, text and text style of one window element, each only if its
 * flag is set and there is something to put in. What isn't given stays as it was.
 */
#pragma once
#include "data/language/tmp_localize.h"
#include "engine/ui/image.h"
#include "ui/text/text_styles.h"

// A part of a window that an event dresses anew; the flags say what about it changes.
class UIReskinElement : public Component {
public:
    static void Describe(ClassInfo<UIReskinElement>& c) {
        c.Base<Component>();
        FIELDS(c, isImage, isLocalization, isTextStyle);
    }
    void UpdateActiveState(bool state) { Object().SetActive(state); }
    void UpdateViewContent(const Ref<engine::Sprite>& sprite, const std::string& sheet, const std::string& key,
                           const Ref<TextStyleBase>& textStyle) {
        if (isImage && sprite) Get<engine::Image>()->SetSprite(sprite);
        if (isTextStyle && textStyle) textStyle->ApplyStyle(*Get<engine::Text>());
        if (!isLocalization || key.empty()) return;
        const Ref<TMPLocalize> text = Get<TMPLocalize>();
        // Sheet and key are both replaced before the refresh, so the text isn't looked up with one
        // old and one new. An empty key has already returned above.
        text->sheetTitle = sheet;
        text->textKey = key;
        text->OnLanguageSwitch();
    }
    bool isImage = false, isLocalization = false, isTextStyle = false;
};
