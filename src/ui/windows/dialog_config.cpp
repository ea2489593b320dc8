/*
 * Applies settings to parts of a window when a condition holds. DialogConfigElement goes through
 * its packs in order; a pack asks its condition and, if that agrees, hands each item's target to
 * the item's config data. The condition travels along because the difficulty configs read the
 * current state from it. SetupConfigItems tries all packs, UpdateConfigItems only those whose
 * condition is updatable.
 */
#include "ui/windows/dialog_config.h"

#include "core/game/game_controller.h"
#include "engine/draw/screen.h"
#include "engine/ui/image.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/looks/reskin_elements.h"

namespace DialogConfig {

// ---- Conditions

void DialogConfigCondition::Describe(ClassInfo<DialogConfigCondition>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, updatable);
}

void Describe(EnumNames<AspectRaitoCondition::CheckInstruction>& names) {
    using Check = AspectRaitoCondition::CheckInstruction;
    names.Add("less", Check::less).Add("lessOrEqual", Check::lessOrEqual).Add("equal", Check::equal);
    names.Add("moreOrEqual", Check::moreOrEqual).Add("more", Check::more);
}

void AspectRaitoCondition::Describe(ClassInfo<AspectRaitoCondition>& c) {
    c.Base<DialogConfigCondition>();
    FIELDS(c, aspectCheck, aspeckToCheck);
}

// The ratio is width by height, so 1080x1920 gives 0.5625, which is less than the default 1. A
// height of 0 counts as 1 to avoid dividing by zero.
bool AspectRaitoCondition::IsAvailable() {
    const float ratio = float(engine::Screen::Width()) / float(std::max(engine::Screen::Height(), 1));
    switch (aspectCheck) {
    case CheckInstruction::less:
        return ratio < aspeckToCheck;
    case CheckInstruction::lessOrEqual:
        return ratio <= aspeckToCheck;
    case CheckInstruction::equal:
        return ratio == aspeckToCheck;
    case CheckInstruction::moreOrEqual:
        return ratio >= aspeckToCheck;
    case CheckInstruction::more:
        return ratio > aspeckToCheck;
    }
    return false;
}

// Without a game or its difficulty controller the answer is false and the remembered state stays.
bool HODifficultyCondition::IsAvailable() {
    const auto& game = Game();
    if (!game || !game->HODifficultyController()) return false;
    const auto state = game->HODifficultyController()->IsHardMode() ? DifficultyState::HARD : DifficultyState::STANDARD;
    // Stores the new state and compares it with the old one. Starting from STANDARD, the first
    // call in hard mode gives true, the next false, and a return to standard gives true again.
    // Asking uses the change up.
    return std::exchange(currentDifficultyState, state) != state;
}

// ---- What they change

void DialogImageConfig::Describe(ClassInfo<DialogImageConfig>& c) {
    c.Base<DialogConfigData>();
    FIELDS(c, sprite);
}

void DialogImageConfig::SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition&) {
    const auto image = target ? target->Get<engine::Image>() : nullptr;
    if (!image) return Log::Error("tagret is null in DialogImageConfig");
    image->SetSprite(sprite);
}

void DialogRectTransformConfig::Describe(ClassInfo<DialogRectTransformConfig>& c) {
    c.Base<DialogConfigData>();
    FIELDS(c, localScale, anchoredPosition);
}

void DialogRectTransformConfig::SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition&) {
    engine::RectTransform* rect = engine::RectTransform::Of(target.Get());
    if (!rect) return Log::Error("tagret is null in DialogRectTransformConfig");
    target->SetLocalScale(localScale);
    rect->SetAnchoredPosition(anchoredPosition);
}

// Turns the state into an index: STANDARD 0, HARD 1, SUPERHARD 2. Other kinds of condition count
// as 0.
static size_t StateOf(const DialogConfigCondition& condition) {
    const auto* difficulty = dynamic_cast<const HODifficultyCondition*>(&condition);
    return difficulty ? size_t(difficulty->currentDifficultyState) : 0;
}

void DialogHODIfficultyImageConfig::Describe(ClassInfo<DialogHODIfficultyImageConfig>& c) {
    c.Base<DialogConfigData>();
    FIELDS(c, configSprites);
}

// A state beyond the list takes the last sprite: with two sprites, state 2 uses index 1. The list
// must not be empty there, or size() - 1 would wrap round to a huge index.
void DialogHODIfficultyImageConfig::SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition& condition) {
    if (!target) return Log::Error("tagret component is null in DialogHODIfficultyImageConfig");
    if (!configSprites.empty())
        target->Get<engine::Image>()->SetSprite(configSprites[std::min(StateOf(condition), configSprites.size() - 1)]);
}

void DialogHODifficultyUIElementConfig::UIElementData::Describe(ClassInfo<UIElementData>& c) {
    FIELDS(c, sprites, descriptionTextKey, textStyle);
}
void DialogHODifficultyUIElementConfig::Describe(ClassInfo<DialogHODifficultyUIElementConfig>& c) {
    c.Base<DialogConfigData>();
    FIELDS(c, configData);
}

void DialogHODifficultyUIElementConfig::SetConfigData(const Ref<SceneObject>& target,
                                                      DialogConfigCondition& condition) {
    const auto element = target ? target->Get<UIDifficultyModeElement>() : nullptr;
    if (!element) return Log::Error("tagret component is null in DialogHODifficultyUIElementConfig");
    const size_t state = StateOf(condition);
    element->UpdateActiveState(state > 0);
    // State 0 has no entry of its own and must leave here, since state - 1 is unsigned and would
    // wrap.
    if (state == 0 || configData.empty()) return;
    // The list starts at HARD, hence the shift by one: state 1 reads entry 0, state 2 entry 1.
    // With a single entry both read entry 0.
    const UIElementData& data = configData[std::min(state - 1, configData.size() - 1)];
    element->UpdateViewContent(data.sprites, data.descriptionTextKey, data.textStyle);
}

// ---- On a window

void DialogConfigItem::Describe(ClassInfo<DialogConfigItem>& c) { FIELDS(c, target, configData); }
void DialogConfigItemPack::Describe(ClassInfo<DialogConfigItemPack>& c) { FIELDS(c, condition, configItems); }

// The condition is asked once for the whole pack, not per item, because a difficulty condition
// would answer false the second time.
void DialogConfigItemPack::Apply() const {
    if (!condition->IsAvailable()) return;
    for (const DialogConfigItem& item : configItems) item.configData->SetConfigData(item.target, *condition);
}

void DialogConfigElement::Describe(ClassInfo<DialogConfigElement>& c) {
    c.Base<Component>();
    FIELDS(c, configItemPacks);
}

void DialogConfigElement::SetupConfigItems() const {
    for (const DialogConfigItemPack& pack : configItemPacks) pack.Apply();
}

void DialogConfigElement::UpdateConfigItems() const {
    for (const DialogConfigItemPack& pack : configItemPacks)
        if (pack.condition->updatable) pack.Apply();
}

} // namespace DialogConfig
