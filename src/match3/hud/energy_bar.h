#pragma once
#include "engine/animation/tween.h"
#include "ui/animation/element_animation.h"

namespace engine {
class ParticleSystem;
}

// The vase that blasts fill. Its flower grows with it, and flies onto the board when it is full.
class EnergyBar : public Component {
public:
    static void Describe(ClassInfo<EnergyBar>& c);

    float Value = 0; // 0 to 1
    bool IsX3ScoreActive = false;

    Vector3 GetChipBornPos() const { return rainbow->Object().Position(); }
    Vector3 GetEnergyPos() const; // where what is collected flies
    void PlayFilledAnim() { rainbow->Play("Flashing"); }
    void StopFilledAnim() { rainbow->Stop("Flashing"); }
    void PlayRefreshAnim(); // a new flower
    void ShowRainbow() { rainbow->Object().SetActive(true); }
    void HideRainbow() { rainbow->Object().SetActive(false); }

    void OnFrame() override;

private:
    Ref<engine::ClipPlayer> rainbow;
    Ref<engine::Image> liquid;
    Ref<engine::ParticleSystem> bubblesPS;
    float prevVal = -1;
};

// A word of praise for a chain of blasts. It shows itself once and goes.
class UIExplosionChainPopupTween : public UIElementBaseAnimation {
public:
    struct Gradient {
        static void Describe(ClassInfo<Gradient>& c) { FIELDS(c, top, bottom); }
        Color top, bottom;
    };
    static void Describe(ClassInfo<UIExplosionChainPopupTween>& c);

    int length = 0;
    void ShowElement(UIAnimationMode mode) override;
    void HideElement(UIAnimationMode mode) override { Object().Destroy(); }
    bool IsAnimationPlaying() override { return seq.IsPlaying(); }

private:
    std::vector<float> scales; // by the length
    std::vector<Gradient> colors;
    engine::Tween seq;
};
