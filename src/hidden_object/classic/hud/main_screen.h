#pragma once
#include "data/older_game/game_values.h"
#include "hidden_object/classic/components.h"

namespace engine {
class Figure;
class Image;
class RawImage;
class Text;
} // namespace engine

// The counters of the classic screens.
struct MainScreenHOView {
    static void Describe(ClassInfo<MainScreenHOView>& c);
    void Initialize(HiddenObjectEventMode mode) { _eventMode = mode; }
    void EnableEnergyBar(bool isPinkEnergy) const;
    void UpdateCoins(int count) const;
    void UpdateStarCount(int count) const;
    static std::string FormatString(int count); // 250 K, 1 M

    Ref<engine::Text> _coinLabel, _starLabel;
    Ref<SceneObject> _energyBar, _pinkEnergyBar, _starsPanel; // may be missing
    HiddenObjectEventMode _eventMode = HiddenObjectEventMode::None;
};

// They follow the older game's purse.
class MainScreenHO : public HiddenObjectKinetor {
public:
    static void Describe(ClassInfo<MainScreenHO>& c);
    void UpdateValues();
    void ChangeValue(GameValueType type, int currentValue) const; // shows another one for a moment

    void OnCreated() override;
    void OnStarted() override { UpdateValues(); }
    void OnFocus(bool focused) override {
        if (focused) UpdateValues();
    }

private:
    MainScreenHOView _view;
};

// Marks a screen on which rewards may fly.
class MainScreenHOEffects : public MonoSingleton<MainScreenHOEffects> {
public:
    Event<> OnUnlimitedEnergyEffectEnded;
};

// ---- Small views of the same screens

// The one who claps at a win.
class DravekHOAnimation : public Component {
public:
    static void Describe(ClassInfo<DravekHOAnimation>& c);
    void OnEnabled() override;

private:
    Ref<engine::Figure> _skeleton;
    std::string _startAnimation = "Win_applause", _nextAnimation = "Idle_Breath", _medalSuffixAnimation = "_Medal";
};

// Takes its picture from the built-in resources, unless it has one.
class ResourceImageLoader : public Component {
public:
    static void Describe(ClassInfo<ResourceImageLoader>& c);
    void OnCreated() override;

private:
    Ref<engine::RawImage> _rawImage;
    Ref<engine::Image> _image;
    std::string ImagePath;
};
