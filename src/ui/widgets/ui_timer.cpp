/*
 * Asks a function for a number at intervals and shows it as text. StartTimer sets the delay to 0,
 * so the first frame in which time passes already asks; StopTimer drops the function, and a
 * restart needs a new one.
 */
#include "ui/widgets/ui_timer.h"

void UiTimer::Describe(ClassInfo<UiTimer>& c) {
    c.Base<Component>();
    FIELDS(c, textSetter, startDelay);
}

void UiTimer::StartTimer(std::function<int()> function) {
    timeFunc = std::move(function);
    delay = 0;
    SetEnabled(true);
    Object().SetActive(true);
}

void UiTimer::StopTimer() {
    SetEnabled(false);
    Object().SetActive(false);
    timeFunc = nullptr;
}

void UiTimer::OnFrame() {
    delay -= Clock::Delta();
    if (delay >= 0 || !timeFunc) return;
    delay = startDelay;
    const int value = timeFunc();
    if (value < 0)
        StopTimer();
    else
        textSetter.SetText({value});
}
