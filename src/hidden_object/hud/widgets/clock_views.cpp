/*
 * Shows the time left on the HUD, as digits or as a sign for unlimited time, and raises an alarm
 * near the end. OnRestrictionEnable starts and stops the hands and has the last word on the alarm:
 * SetAlarm turns on only while the clock runs, and then switches the animation and fades the
 * ticking in or out. TimeRestrictionView adds a slider and a background that cross-fades to
 * another sprite.
 */
#include "hidden_object/hud/widgets/clock_views.h"

#include "core/audio/audio_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/tweens.h"
#include "engine/text/format.h"
#include "engine/ui/slider.h"

void TimerView::Describe(ClassInfo<TimerView>& c) {
    c.Base<Component>();
    FIELDS(c, clockHourArrowAnimation, clockMinuteArrowAnimation, timeText, infinityTime, clockIconTr);
    FIELDS(c, notMutchTimeLeftCondition, clockAnimator, clockCountDownAnimation, clockIdleAnimation);
    FIELDS(c, clockAudionSource, volumeChangeTime);
    METHODS(c, SetOnClockVolume);
}

void TimerView::OnEnabled() {
    if (!AudioManager::HasInstance()) return;
    AudioManager::Instance()->OnSwitchSound.Add(this, &TimerView::OnSwitchSound);
    // The present setting is applied at once, so the mute is right before the first switch.
    OnSwitchSound(AudioManager::Instance()->Sound());
}

void TimerView::OnSwitchSound(bool on) {
    if (clockAudionSource) clockAudionSource->muted = !on;
}

void TimerView::SetTime(int seconds) {
    // Repeated calls with the same second cost nothing. 125 seconds give "02:05".
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    timeText->SetText(engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
    timeText->Object().SetActive(true);
    if (infinityTime) infinityTime->SetActive(false);
}

void TimerView::SetInfinityTime() {
    // With -1 here, the next SetTime from 0 up counts as a change and brings the digits back.
    shownSeconds = -1;
    timeText->Object().SetActive(false);
    if (infinityTime) infinityTime->SetActive(true);
}

// The value isn't kept. If it comes while the clock stands, it has to be sent again after the
// start.
void TimerView::NotMuchTimeLeft(bool value) { SetAlarm(value && running); }

void TimerView::OnRestrictionEnable(bool value) {
    running = value;
    if (!running) SetAlarm(false);
    for (const auto& hand : {clockHourArrowAnimation, clockMinuteArrowAnimation})
        for (const engine::Tween& turn : hand ? hand->All() : std::vector<engine::Tween>()) {
            if (running)
                turn.Play();
            else
                turn.Stop();
        }
}

void TimerView::SetAlarm(bool on) {
    // Without this, a repeated call would start the animation and the fade anew.
    if (std::exchange(alarmed, on) == on) return;
    if (clockAnimator) clockAnimator->Play(on ? clockCountDownAnimation : clockIdleAnimation);
    SetOnClockVolume(on);
}

void TimerView::SetOnClockVolume(bool on) {
    if (!clockAudionSource) return;
    if (on && !clockAudionSource->IsPlaying()) {
        clockAudionSource->volume = 0;
        clockAudionSource->Play();
    }
    clockAudionSource->FadeTo(on ? 1 : 0, volumeChangeTime, !on);
}

// ---- With a bar

void TimeRestrictionView::Describe(ClassInfo<TimeRestrictionView>& c) {
    c.Base<TimerView>();
    FIELDS(c, progressSlider, timeBackGround, timeBgReplacer, defaultTimeSprite, notMutchTimeLeftSprite,
           changeColorDuration);
}

void TimeRestrictionView::SetTimeProgress(float progress) { progressSlider->SetValue(progress); }

void TimeRestrictionView::NotMuchTimeLeft(bool value) {
    TimerView::NotMuchTimeLeft(value);
    // This is kept apart from the alarm, as the background changes even while the clock stands.
    if (std::exchange(notMutchTimeState, value) == value) return;
    // An older fade must not finish now, or its last step would hide the replacer in the middle of
    // the new one.
    changeImage.Kill();
    timeBgReplacer->Object().SetActive(true);
    timeBgReplacer->SetSprite(value ? notMutchTimeLeftSprite : defaultTimeSprite);
    // The replacer starts clear and fades in over the old background, which takes its sprite once
    // it is covered.
    timeBgReplacer->SetColor(timeBackGround->GetColor().WithAlpha(0));
    changeImage = engine::Tween::Fade(timeBgReplacer, 1, changeColorDuration).Then(this, [this] {
        timeBackGround->SetSprite(timeBgReplacer->GetSprite());
        timeBgReplacer->Object().SetActive(false);
    });
}
