#pragma once
#include "ui/text/text_formatters.h"

// Shows what a function tells, such as the seconds that are left, and hides itself when that is negative.
class UiTimer : public Component {
public:
    static void Describe(ClassInfo<UiTimer>& c);
    void StartTimer(std::function<int()> function);
    void StopTimer();
    void OnFrame() override;

private:
    FormatTextSetter textSetter;
    float startDelay = 1, delay = 0; // seconds between two looks
    std::function<int()> timeFunc;
};
