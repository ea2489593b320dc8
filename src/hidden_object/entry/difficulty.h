#pragma once
#include "engine/draw/sprite.h"
#include "ui/text/text_styles.h"

// Whether the hidden-object levels are harder than usual. So far never.
class HODifficultyController : public engine::Asset {
public:
    bool IsHardMode() const { return false; }
};

// Marks a level's window as hard.
class UIDifficultyModeElement : public Component {
public:
    void UpdateActiveState(bool state) { Object().SetActive(state); }
    void UpdateViewContent(const std::vector<Ref<engine::Sprite>>& sprites, const std::string& localizationKey,
                           const Ref<TextStyleBase>& textStyle) {}
};
