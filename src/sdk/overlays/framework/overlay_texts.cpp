/*
 * Fills text components with localized text and makes bracketed words tappable. UiTextLocalizer
 * hands its text to a BracketLinks beside it, if there is one, and otherwise straight to the text
 * component. BracketLinks writes an index into the markup of each link, and a tap reads it back
 * for Follow of the derived class.
 */
#include "sdk/overlays/framework/overlay_texts.h"

#include "data/device/app_utils.h"
#include "engine/text/format.h"
#include "sdk/overlays/localization_manager.h"

namespace QuillonSDK {

void UiTextLocalizer::Describe(ClassInfo<UiTextLocalizer>& c) {
    c.Base<Component>();
    FIELDS(c, localizationKey, localizationSheet, format);
}

void UiTextLocalizer::UpdateText() {
    std::string text = LocalizationManager::GetText(
        localizationKey, localizationSheet.empty() ? LocalizationManager::DEFAULT_SHEET : localizationSheet);
    if (!format.empty()) text = engine::Format(format, text);
    if (const auto links = Get<BracketLinks>())
        links->SetText(text);
    else
        Get<engine::Text>()->SetText(text);
}

void BracketLinks::SetText(std::string_view text) {
    std::string marked;
    // Count limits the links, so an index from the markup fits the list as long as that doesn't
    // shrink afterwards. With a Count of 1, "See [Terms] or [Help]" gets link 0 around Terms, and
    // " or [Help]" stays as written.
    for (size_t index = 0; index < Count(); ++index) {
        const size_t open = text.find('['), close = text.find(']', open);
        if (close == text.npos) break;
        const std::string_view before = text.substr(0, open), word = text.substr(open + 1, close - open - 1);
        marked += engine::Format("{0}<color=#2a78ab><link={1}>{2}</link></color>", before, index, word);
        text.remove_prefix(close + 1);
    }
    Get<engine::Text>()->SetText(marked + std::string(text));
}

void BracketLinks::OnPointerClick(engine::PointerEvent& e) {
    const std::string link = Get<engine::Text>()->LinkAt(e.position);
    if (!link.empty()) Follow(size_t(std::atoi(link.c_str())));
}

void HyperlinkText::Describe(ClassInfo<HyperlinkText>& c) {
    c.Base<BracketLinks>();
    FIELDS(c, links);
}

void HyperlinkText::Follow(size_t index) { AppUtils::OpenLinkInNewTab(links[index]); }

} // namespace QuillonSDK
