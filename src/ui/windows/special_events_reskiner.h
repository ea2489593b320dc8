#pragma once
#include "engine/draw/sprite.h"
#include "hidden_object/looks/reskin_elements.h"
#include "ui/text/text_styles.h"

// Pictures and texts for the elements of a window, by the names of their objects; the first one serves for the rest.
class SpecialEventUIElementConfig : public engine::Asset {
public:
    struct SpriteUIElementData {
        static void Describe(ClassInfo<SpriteUIElementData>& c);
        std::string elementId;
        Ref<engine::Sprite> sprites;
    };
    struct TextUIElementData {
        static void Describe(ClassInfo<TextUIElementData>& c);
        std::string elementId, descriptionTextSheet, descriptionTextKey;
        Ref<TextStyleBase> textStyle;
    };
    static void Describe(ClassInfo<SpecialEventUIElementConfig>& c);
    void SetConfigData(const Ref<SceneObject>& target) const;

private:
    std::vector<SpriteUIElementData> spriteConfigData;
    std::vector<TextUIElementData> textConfigData;
};

// Dresses the windows of tournaments for the one that they show; others leave the last dress on.
namespace Dialog::Reskins {
class SpecialEventsReskiner : public BaseReskiner {
public:
    static void Describe(ClassInfo<SpecialEventsReskiner>& c);
    void UpdateChecker(M3TournamentType tournamentType) { CheckCondition(tournamentType); }
    using BaseReskiner::CheckCondition;
    void CheckCondition(M3TournamentType tournamentType) override;
    void ReSkin() override;

private:
    Ref<SpecialEventUIElementConfig> topScoreConfig, bonusTimeConfig;
    bool bonusTime = false;
};
} // namespace Dialog::Reskins
