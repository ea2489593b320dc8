#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

namespace engine {
class Animator;
class SoundSource;
class Sprite;
class Tweens;
} // namespace engine

// The clock on the HUD. When little time is left it trembles and ticks, as long as it runs. Every part but the text may
// be missing.
class TimerView : public Component {
public:
    static void Describe(ClassInfo<TimerView>& c);
    float NotMutchTimeLeftCondition() const { return notMutchTimeLeftCondition; } // seconds
    const Ref<SceneObject>& ClockIconTransform() const { return clockIconTr; }

    void SetTime(int seconds);
    void SetInfinityTime();
    virtual void SetTimeProgress(float progress) {}
    virtual void NotMuchTimeLeft(bool value);
    void OnRestrictionEnable(bool value);
    void SetOnClockVolume(bool on);
    void Dispose() { OnRestrictionEnable(false); }

    void OnEnabled() override;

private:
    void SetAlarm(bool on);
    void OnSwitchSound(bool on);

    Ref<engine::Tweens> clockHourArrowAnimation, clockMinuteArrowAnimation;
    Ref<engine::Text> timeText;
    Ref<SceneObject> infinityTime, clockIconTr;
    float notMutchTimeLeftCondition = 40;
    Ref<engine::Animator> clockAnimator;
    std::string clockCountDownAnimation = "CountDown", clockIdleAnimation = "Idle";
    Ref<engine::SoundSource> clockAudionSource;
    float volumeChangeTime = 0.5f;
    bool running = false, alarmed = false;
    int shownSeconds = -1;
};

// With a bar that runs empty, and changes its colour near the end.
class TimeRestrictionView : public TimerView {
public:
    static void Describe(ClassInfo<TimeRestrictionView>& c);
    void SetTimeProgress(float progress) override;
    void NotMuchTimeLeft(bool value) override;

private:
    Ref<engine::Slider> progressSlider;
    Ref<engine::Image> timeBackGround, timeBgReplacer;
    Ref<engine::Sprite> defaultTimeSprite, notMutchTimeLeftSprite;
    float changeColorDuration = 0.2f;
    engine::Tween changeImage;
    bool notMutchTimeState = false;
};
