#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/levels/match3_type.h"

namespace engine {
class InputField;
class Slider;
class Text;
} // namespace engine
namespace Match3Engine {
class Chip;
class Slot;
} // namespace Match3Engine

// The testers' panel, which the stall's pause button shows. Where the settings allow no cheats, it removes itself.
class CheatsLogic : public MonoSingleton<CheatsLogic> {
public:
    static void Describe(ClassInfo<CheatsLogic>& c);
    void OnStarted() override;

    void OnSettingsPressed(bool status) { devPanel->SetActive(status); }
    void OnGameSpeedChanged(float value);
    void ForceFinishlevel();

    // To the number that was typed, in the row that is played.
    void ChangeLevel();
    void ChangeLevelType(Match3Type type);
    bool SetDefLevel(int lev);
    bool SetInfLevel(int lev);
    bool SetEventLevel(int lev);

    // In the place of the selected fruit, if it may, else anywhere.
    Ref<Match3Engine::Chip> CheatGenerateBomb(int bombPower, bool forceRandom);
    Ref<Match3Engine::Chip> CheatGenerateBombRocket(int power, bool forceRandom);
    Ref<Match3Engine::Chip> CheatGenerateRainbow();

    void OpenM3Creator() { ShowCreator(true); }
    void CloseM3Creator() { ShowCreator(false); }

private:
    // What its buttons call.
    void PutBomb(int bombPower) { CheatGenerateBomb(bombPower, false); }
    void PutRocket(int power) { CheatGenerateBombRocket(power, false); }
    void ShowCreator(bool shown);
    void TakeBroom(); // players have no button for it, and none to swap freely
    void TakeFreeSwap();

    Ref<SceneObject> devPanel, m3Creator;
    Ref<engine::Slider> speedSlider;
    Ref<engine::Text> speedText;
    Ref<engine::InputField> inpLevel;
};
