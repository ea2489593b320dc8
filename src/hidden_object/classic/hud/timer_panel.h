#pragma once
#include "hidden_object/classic/components.h"
#include "hidden_object/classic/held_timer.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

// The clock of a classic level. Near its end it trembles and ticks.
class TimerPanel : public HiddenObjectKinetor {
public:
    static void Describe(ClassInfo<TimerPanel>& c);
    void Init(TimerType type, float time, Action<> endTimeAction);
    void StartTimer(bool showLessTime, float timeToStartPanic);
    void StopTimer() { timer.Run(false); }
    void AddTime(float seconds); // or takes it; also goes on after the end
    void ShowAdditionTime(float additionValue);
    void HideAdditionTime();
    void SwitchEndingTimeView(bool state);

    TimerType GetType() const { return type; }
    float AllTime() const { return allTime; } // that the level has had, with all that was added
    int GetRemainTime() const;                // 0 while a part of a second is more than there was
    int GetUsedTime() const;                  // in percent of what it began with
    int GetUsedSeconds() const;

    void OnFrame() override;
    void OnDisabled() override { SwitchEndingTimeView(false); }

private:
    void UpdateLabel(float timerSeconds);
    void CheckShowTutorial(float remainTime);
    Routine CountLabel(float step);

    Ref<engine::Text> _label, _addTimeLabel;
    Ref<engine::Image> _infinityImage;
    Ref<engine::Animator> _timerAnimator;
    ClassicTimer timer;
    TimerType type = TimerType::infinity;
    float startTime = 0, allTime = 0;
    int lastTime = -1;
    bool playEndSound = false, showLessTime = false, labelCounts = false;
    float timeToStartPanic = 0;
};

// Runs empty with the clock.
class TimerProgressView : public Component {
public:
    static void Describe(ClassInfo<TimerProgressView>& c);
    void Init(const Ref<TimerPanel>& timerPanel);
    void OnFrame() override;

private:
    Ref<engine::Image> _progressImage;
    Ref<TimerPanel> _timerPanel;
};

// "Ready?" and "Go!", before a level of the speed league.
class StartTimeLevelPanel : public Component {
public:
    static void Describe(ClassInfo<StartTimeLevelPanel>& c);
    void Init(Action<> endAction);

private:
    void UpdateText(float time);
    Ref<engine::Text> _animText;
    Ref<engine::Animator> _animator;
    ClassicTimer timer;
    bool hasGone = false;
};
