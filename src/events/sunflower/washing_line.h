#pragma once
#include "engine/animation/clip_player.h"
#include "engine/ui/text.h"
#include "events/special_events/windows/special_event_windows.h"

class LineEventItem;

// A line event of several lines, one a stage. On each a platform travels from one end to the other, where a present
// hangs; its passenger jumps from there to the next. It lies in a LineEventDialog.

enum class LineEventCharacterAnimationType { Left, Right, Stay };

class UILineProgress : public Component {
public:
    static void Describe(ClassInfo<UILineProgress>& c);
    // 0 to 1. At its end a platform is out of sight.
    void SetPosition(float value);
    void AnimatePosition(float from, float to, float duration);
    void Hide(float duration);
    void UpdateCurrentLevelLabel(int currentLevel);
    void HideCurrentLevelLabel() { goCurrentLevelLabel->SetActive(false); }

    const Ref<SceneObject>& CharacterRoot() const { return characterRoot; }
    const Ref<SceneObject>& JumpPosition() const { return jumpPosition; }
    LineEventCharacterAnimationType CharacterAnimationType() const { return characterAnimationType; }
    LineEventCharacterAnimationType CharacterJumpType() const { return characterJumpType; }

private:
    void Place(float value);

    Ref<SceneObject> target, characterRoot, jumpPosition, goCurrentLevelLabel;
    Ref<engine::Text> currentLevelText;
    Vector2 fromPosition, toPosition, hidePosition;
    float sag = 0; // how far the line hangs down in its middle
    LineEventCharacterAnimationType characterAnimationType = LineEventCharacterAnimationType::Right;
    LineEventCharacterAnimationType characterJumpType = LineEventCharacterAnimationType::Right;
};

// Hangs where a stage ends.
class UILineReward : public Component {
public:
    static void Describe(ClassInfo<UILineReward>& c);
    void OnCreated() override;
    void SetData(int targetLevel) { textElement->SetText(std::to_string(targetLevel)); }
    void ResetTransform(); // to where it was at first
    const Ref<SceneObject>& GetTooltipPoint() const { return tooltipPoint; }
    void PlayParticles() { particles->SetActive(true); }

private:
    Ref<engine::Text> textElement;
    Ref<SceneObject> tooltipPoint, particles;
    Ref<SceneObject> parent;
    Vector3 position, angles, scale;
};

// What a stage brought, shown large until it flies to its counters.
class UILineEventReward : public Component {
public:
    static void Describe(ClassInfo<UILineEventReward>& c);
    void PlayRewardAnimationWithDelay(Action<> callback);
    void PlayRewardAnimation(); // once
    const Ref<UIRouletteReward>& Reward() const { return reward; }
    const Ref<SceneObject>& ChestRoot() const { return chestRoot; }

private:
    Ref<UIRouletteReward> reward;
    Ref<SceneObject> chestRoot;
    float animationDelay = 0;
    bool rewardTaken = false;
    Action<> callbackFinishAnimation;
};

class UILineEventCharacter : public Component {
public:
    virtual void AttachToPlatform(const Ref<UILineProgress>& line);
    virtual void Jump(const Ref<UILineProgress>& from) {}
};

// What happens during a jump, one after the other, is the window's to say: <event orbisEvent="HidePlatform(0.4)"/>
struct DelayedOrbisEvent {
    static void Describe(ClassInfo<DelayedOrbisEvent>& c);
    engine::Wire orbisEvent;
    float delay = 0;
};

class UILineEventSpineCharater : public UILineEventCharacter {
public:
    static void Describe(ClassInfo<UILineEventSpineCharater>& c);
    void AttachToPlatform(const Ref<UILineProgress>& line) override;
    void Jump(const Ref<UILineProgress>& from) override;

    // ---- For those events
    void PlaySequence();
    void HidePlatform(float duration) { line->Hide(duration); }
    void Jump(float duration);

private:
    float PlaySpineAnimation(const std::string& animationName); // its length
    Routine Run(std::vector<DelayedOrbisEvent> events);
    Routine Play(std::vector<std::string> names);

    Ref<engine::ClipPlayer> spine;
    std::string leftIdle, rightIdle;
    std::vector<std::string> leftJumpSequence, rightJumpSequence;
    std::vector<DelayedOrbisEvent> leftJumpEvents, rightJumpEvents, stayEvents;
    Ref<UILineProgress> line; // from which it jumps
    RoutineHandle jumping, playing;
};

class UILineEventWindow : public UISpecialEventWindow {
public:
    static void Describe(ClassInfo<UILineEventWindow>& c);
    using UISpecialEventWindow::OpenWindow;
    // With `changed` it shows the level before, and the step from there.
    void OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters) override;
    void CloseWindow() override;
    void UpdateAll();
    void CloseReward();
    void PlayFinalParticles() { SetFinalParticles(true); }
    void StopFinalParticles() { SetFinalParticles(false); }

private:
    std::pair<int, int> Stage(int index) const {
        return {index == 0 ? 0 : values.at(size_t(index) - 1), values.at(size_t(index))};
    }
    void SetFinalParticles(bool on) {
        if (finalParticles) finalParticles->SetActive(on);
    }
    void UpdateLabels();
    Routine Animate();

    std::vector<Ref<UILineProgress>> progressLines;
    std::vector<Ref<UILineReward>> lineRewards;
    Ref<UILineEventReward> lineEventReward;
    Ref<UILineEventCharacter> character;
    Ref<SceneObject> finalParticles;
    float animationDelay = 0, moveDuration = 0;

    Ref<LineEventItem> lineEvent;
    std::vector<int> values; // the levels at which the stages end
    int currentLevel = 0, currentLineIndex = 0;
    RoutineHandle moving;
};
