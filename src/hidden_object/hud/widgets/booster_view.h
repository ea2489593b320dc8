#pragma once
#include "data/events/event_listener.h"
#include "economy/booster_type.h"
#include "engine/scene/layout.h"
#include "hidden_object/rules/level_timer.h"

namespace engine {
class Animator;
class Button;
class Image;
class Text;
} // namespace engine

// A booster's button on the HUD: how many there are, or that it is locked or can be had for an ad. Every part of it but
// the button may be missing.
class BoosterView : public Component {
public:
    static void Describe(ClassInfo<BoosterView>& c);
    BoosterType Type() const { return _boosterType; }
    const Ref<engine::Button>& GetButton() const { return _button; }
    Event<BoosterType> OnUseButtonClick;

    // At the start and the end of each level.
    virtual void Initialize();
    virtual void Dispose() {}

    void ApplyModel(int count, bool locked);
    void SetFree(bool value);
    void SetActiveCountView(bool value); // a tutorial hides the count
    void Refuse(const char* reasonKey);  // says why a tap does nothing, from the sheet "Common"

    void Use();
    virtual void Hint() { // that it would help now
        if (!locked) Play(_hintAnimation);
    }
    void Default() { Play(_defaultAnimation); }

    // Where it rests when the HUD is in, for what flies to it.
    Vector3 PositionOrigin;
    void UpdateOriginPosition() { PositionOrigin = Object().Position(); }

    void OnCreated() override;
    void OnDisabled() override;

protected:
    virtual void ButtonClick() { OnUseButtonClick.Raise(_boosterType); }

private:
    void Play(const std::string& state);
    void Draw();
    Routine HideTooltipSoon();

    BoosterType _boosterType = BoosterType::None;
    Ref<engine::Animator> _animator;
    std::string _hintAnimation = "Hint", _defaultAnimation = "Default", _useAnimation = "Use";
    Ref<SceneObject> _plusContainer, _countContainer, _unlockedContainer, _lockedContainer, _free, _tooltip;
    Ref<engine::Text> _countText;
    Ref<engine::Button> _button, _lockedButton;
    static inline Ref<SceneObject> lastTooltip; // of any of them
    int count = 0;
    bool locked = false, applyModel = true;
};

// The lantern costs nothing, but has to fill up again. That only begins when the thing that it lit was found, and
// stands still with the level.
class FreeFlashLightBoosterView : public BoosterView {
public:
    static void Describe(ClassInfo<FreeFlashLightBoosterView>& c);
    void Initialize() override;
    void Dispose() override;
    bool IsReady() const { return readyToUse; }
    void Hint() override {
        if (readyToUse) BoosterView::Hint();
    }

protected:
    void ButtonClick() override;

private:
    void OnLevelStarted();
    void SetFill(float part);

    Ref<engine::Image> fillAmountImage, fillAmountGlowImage;
    engine::Wire onInitialize, onCooldown, onCooldownEnd;
    EventListener listener;
    LevelTimer timer;
    float cooldown = 0;
    bool readyToUse = true;
    std::string selectedHOId; // lit, and not found yet
};
