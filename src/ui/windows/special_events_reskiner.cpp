/*
 * Dresses a window's elements from one of two configs. The reskinner keeps which one is current,
 * and ReSkin hands each target object to it; the config then finds the sprite and the text by the
 * object's name and passes both to its UIReskinElement.
 */
#include "ui/windows/special_events_reskiner.h"

void SpecialEventUIElementConfig::SpriteUIElementData::Describe(ClassInfo<SpriteUIElementData>& c) {
    FIELDS(c, elementId, sprites);
}
void SpecialEventUIElementConfig::TextUIElementData::Describe(ClassInfo<TextUIElementData>& c) {
    FIELDS(c, elementId, descriptionTextSheet, descriptionTextKey, textStyle);
}
void SpecialEventUIElementConfig::Describe(ClassInfo<SpecialEventUIElementConfig>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, spriteConfigData, textConfigData);
}

// The last one of that name, else the first.
template <class Data> static const Data& DataFor(const std::vector<Data>& all, std::string_view name) {
    // Returned by reference for an empty list, so it has to outlive the call; each Data type has
    // its own.
    static const Data none;
    // Searches from the back: with ids "a", "b", "a", the name "a" gets the third entry, and "c"
    // falls back to the first.
    const auto found = std::find_if(all.rbegin(), all.rend(), [&](const Data& data) { return data.elementId == name; });
    return found != all.rend() ? *found : all.empty() ? none : all.front();
}

void SpecialEventUIElementConfig::SetConfigData(const Ref<SceneObject>& target) const {
    const auto element = target ? target->Get<UIReskinElement>() : nullptr;
    // A missing target and a target without UIReskinElement both end here, logged and unchanged.
    if (!element) return Log::Error("tagret component is null in UIReskinElement");
    const TextUIElementData& text = DataFor(textConfigData, target->Name());
    element->UpdateActiveState(true);
    // Sprite and text are looked up apart, so an element listed only among the sprites takes the
    // first text.
    element->UpdateViewContent(DataFor(spriteConfigData, target->Name()).sprites, text.descriptionTextSheet,
                               text.descriptionTextKey, text.textStyle);
}

namespace Dialog::Reskins {

void SpecialEventsReskiner::Describe(ClassInfo<SpecialEventsReskiner>& c) {
    c.Base<BaseReskiner>();
    FIELDS(c, topScoreConfig, bonusTimeConfig);
}

void SpecialEventsReskiner::CheckCondition(M3TournamentType tournamentType) {
    // Other types keep the flag as it was, but ReSkin still runs and applies the same config
    // again.
    if (tournamentType == M3TournamentType::_day3) bonusTime = false;
    if (tournamentType == M3TournamentType::_bonusTime) bonusTime = true;
    ReSkin();
}

void SpecialEventsReskiner::ReSkin() {
    for (const Ref<SceneObject>& target : targetObjectList)
        (bonusTime ? bonusTimeConfig : topScoreConfig)->SetConfigData(target);
}

} // namespace Dialog::Reskins
