#pragma once
#include "economy/booster_type.h"
#include "hidden_object/data/level_data.h"

namespace engine {
class Animator;
class ParticleSystem;
} // namespace engine
class ComboView;
class TimerView;

// Shows before a level what a booster that was taken along does: its picture comes up in the middle of the screen and
// flies to the part of the HUD that it changes.
class BoosterPreview : public Component {
public:
    static void Describe(ClassInfo<BoosterPreview>& c);
    BoosterType Type() const { return boosterType; }
    // The HUD looks as it would without the booster.
    virtual void Initialize(const Shared<IHiddenObjectSceneContextReadyData>& level) {}
    void Animate(Action<> callback);
    void Dispose();

protected:
    virtual void OnLanded() {}

private:
    Routine Fly(Action<> callback);

    BoosterType boosterType = BoosterType::None;
    Ref<SceneObject> icon, targetPointTr;
    std::string showItemAnimName = "Show", flyItemAnimName = "Fly";
    float delayBeforeShowItem = 0;
    Ref<SceneObject> flyItem;
};

class ClockBoosterPreview : public BoosterPreview {
public:
    static void Describe(ClassInfo<ClockBoosterPreview>& c);
    void Initialize(const Shared<IHiddenObjectSceneContextReadyData>& level) override;

protected:
    void OnLanded() override;

private:
    void ShowTime(int less) const;
    Ref<TimerView> clockView;
    Ref<engine::Animator> clockAnimator;
    std::string clockAnimationName;
    Ref<TimeRestrictionController> restrictionController;
};

class MaxComboBoosterPreview : public BoosterPreview {
public:
    static void Describe(ClassInfo<MaxComboBoosterPreview>& c);
    void Initialize(const Shared<IHiddenObjectSceneContextReadyData>& level) override;

protected:
    void OnLanded() override;

private:
    Ref<engine::ParticleSystem> particle;
    Ref<ComboView> comboView;
};

// The previews that a HUD has, by their boosters.
class PreLevelBoosterPreview : public Component {
public:
    static void Describe(ClassInfo<PreLevelBoosterPreview>& c);
    bool ContainsAnimation(BoosterType type) const { return bool(Find(type)); }
    void Initialize(BoosterType type, const Shared<IHiddenObjectSceneContextReadyData>& level);
    void PlayAnimation(BoosterType type, Action<> callback); // calls back at once when there is none
    void Dispose();

private:
    Ref<BoosterPreview> Find(BoosterType type) const;
    std::vector<Ref<BoosterPreview>> boosterPreviews;
};
