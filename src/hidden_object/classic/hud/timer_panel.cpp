/*
 * Runs the level's clock and the views that go with it. Init prepares the timer at rest and
 * StartTimer sets it going; from then on OnFrame passes its time to UpdateLabel, which writes the
 * label, switches the alarm of the last seconds and may launch a lesson. While classic time stands
 * still, or while CountLabel owns the label, OnFrame leaves it alone. The last two classes show
 * the time left as a bar and the countdown before a level.
 */
#include "hidden_object/classic/hud/timer_panel.h"

#include "core/audio/sound_controller.h"
#include "data/language/language.h"
#include "engine/animation/animator.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"

void TimerPanel::Describe(ClassInfo<TimerPanel>& c) {
    c.Base<HiddenObjectKinetor>();
    FIELDS(c, _label, _addTimeLabel, _infinityImage, _timerAnimator);
}

void TimerPanel::Init(TimerType itsType, float time, Action<> endTimeAction) {
    HideAdditionTime();
    type = itsType == TimerType::ticker ? TimerType::direct : itsType;
    _infinityImage->Object().SetActive(type == TimerType::infinity);
    startTime = allTime = time;
    // No real second equals -1, so the first UpdateLabel writes even 00:00.
    lastTime = -1;
    // Stays off until StartTimer, so the label set below can bring neither alarm nor lesson.
    showLessTime = false;
    timer.Cancel();
    timer.Run(false);
    if (type == TimerType::infinity) return _label->SetText("");
    if (type == TimerType::direct)
        timer.CountUp();
    else
        timer.CountDown(time, {this, [this, endTimeAction] {
                                   UpdateLabel(0); // the level stands still before the next frame
                                   endTimeAction();
                               }});
    UpdateLabel(time);
}

void TimerPanel::StartTimer(bool itsShowLessTime, float itsTimeToStartPanic) {
    showLessTime = itsShowLessTime;
    timeToStartPanic = itsTimeToStartPanic;
    timer.Run(true);
}

void TimerPanel::OnFrame() {
    if (timer.IsSet() && !labelCounts && !ClassicTime::StandsStill()) UpdateLabel(timer.Time());
}

void TimerPanel::UpdateLabel(float timerSeconds) {
    // A countdown is rounded up, so 0.2 still shows 00:01 and zero appears at the very end. Time
    // that runs upwards goes to the nearest second.
    const int seconds = int(type == TimerType::direct ? std::nearbyint(timerSeconds) : std::ceil(timerSeconds));
    if (seconds != lastTime) {
        _label->SetText(engine::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
        lastTime = seconds;
        if (!showLessTime) return;
        // Zero does not count as near the end, so the final update also stops the clock's sound.
        const bool isNearEnd = seconds < 60 && float(seconds) <= timeToStartPanic && seconds > 0;
        if (isNearEnd != playEndSound) SwitchEndingTimeView(isNearEnd);
    }
    // Stands outside the test for a new second and is thus tried again each frame, for instance
    // while another lesson is still working.
    CheckShowTutorial(timerSeconds);
}

void TimerPanel::CheckShowTutorial(float remainTime) {
    if (remainTime > 15 || remainTime <= 0 || !showLessTime || type != TimerType::countdown || !level) return;
    if (level->gameData.eventMode != HiddenObjectEventMode::Default) return;
    const Ref<TutorialManager> lessons = TutorialManager::Instance();
    if (lessons && !lessons->IsWorking()) lessons->LaunchTutorial(TutorialType::HOBoosterChronometerTutorial);
}

void TimerPanel::SwitchEndingTimeView(bool state) {
    // Lets a change through and nothing else, so the sound is not started again every second.
    if (playEndSound == state) return;
    playEndSound = state;
    _timerAnimator->SetBool("State", state);
    if (state)
        SoundController::PlaySound(SoundsSFXName::HO_clock, true);
    else
        SoundController::StopSound(SoundsSFXName::HO_clock);
}

// ---- More time, or less

void TimerPanel::AddTime(float seconds) {
    // Lost time does not shorten the total, so it counts as used. With 40 of 60 left, +10 gives 50
    // of 70 and 20 used, while -10 gives 30 of 60 and 30 used.
    allTime += std::max(seconds, 0.f);
    HideAdditionTime(); // it appears anew each time
    _addTimeLabel->SetText(engine::Format("{0}{1}", seconds < 0 ? "-" : "+", std::abs(seconds)));
    _addTimeLabel->Object().SetActive(true);
    if (type == TimerType::infinity) return;
    timer.Run(true);
    // A loss larger than what is left stops at 0.
    timer.Set(std::max(timer.Time() + seconds, 0.f));
}

void TimerPanel::HideAdditionTime() { _addTimeLabel->Object().SetActive(false); }

void TimerPanel::ShowAdditionTime(float additionValue) { StartRoutine(CountLabel(additionValue / 5)); }

Routine TimerPanel::CountLabel(float step) {
    const Hold pause = ClassicTime::Stop();
    labelCounts = true;
    // Changes the label and not the timer, whose time is set in AddTime. With 40 left and +10 it
    // shows 40, 42, 44, 46 and 48. With 3 left and -10 it shows 3 and 1, and ends before going
    // below zero.
    for (int shown = 0; shown < 5 && float(shown) * step + float(GetRemainTime()) >= 0; ++shown) {
        UpdateLabel(timer.Time() + step * float(shown));
        co_await Seconds(0.01);
    }
    labelCounts = false;
}

// ---- What is left

int TimerPanel::GetRemainTime() const {
    const float left = std::ceil(timer.Time());
    // A time beyond the total gives 0, as does a level without a limit.
    return type == TimerType::infinity || left > allTime ? 0 : int(left);
}
int TimerPanel::GetUsedTime() const {
    // A percentage of the time given at the start, so added time can carry it past 100: 60 seconds
    // plus 30 with 10 left make 80 / 60, or 133.
    return allTime == 0 || startTime == 0 ? 0 : int((allTime - float(GetRemainTime())) / startTime * 100);
}
int TimerPanel::GetUsedSeconds() const { return allTime == 0 ? 0 : int(allTime - float(GetRemainTime())); }

// ---- Its companions

void TimerProgressView::Describe(ClassInfo<TimerProgressView>& c) {
    c.Base<Component>();
    FIELDS(c, _progressImage, _timerPanel);
}
void TimerProgressView::Init(const Ref<TimerPanel>& timerPanel) {
    _progressImage->SetFillAmount(1);
    _timerPanel = timerPanel;
}
void TimerProgressView::OnFrame() {
    // Moves in whole seconds, as GetRemainTime does. Added time enlarges the total too: 30 of 60
    // is a half, and after +30 it is 60 of 90.
    if (_timerPanel && _timerPanel->AllTime() > 0)
        _progressImage->SetFillAmount(float(_timerPanel->GetRemainTime()) / _timerPanel->AllTime());
}

void StartTimeLevelPanel::Describe(ClassInfo<StartTimeLevelPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _animText, _animator);
}
void StartTimeLevelPanel::Init(Action<> endAction) {
    // Lets the panel disappear again if Init is called for another countdown.
    hasGone = false;
    timer.CountDown(4, std::move(endAction), {this, &StartTimeLevelPanel::UpdateText});
    timer.Run(true);
    UpdateText(4);
}
void StartTimeLevelPanel::UpdateText(float time) {
    _animText->SetText(Language::Get(time > 1 ? "Older.Level.Ready" : "Older.Level.Go", "HiddenObject"));
    // The timer calls this repeatedly, and the flag lets the animation start once. It begins with
    // 1 left on the timer, ahead of the end action.
    if (time <= 1 && !std::exchange(hasGone, true)) _animator->Play("Disappear");
}
