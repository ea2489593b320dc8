#pragma once
#include "core/singletons/mono_singleton.h"

// Takes a picture of one match-3 level after the other: m3/m3_screenshot_0001.png in the data folder.
class M3ScreenshotMaker : public MonoSingleton<M3ScreenshotMaker> {
public:
    // Each level is shown for so many seconds first. A second run ends the one before.
    void Run(int startIndex, int endIndex, float waitTime);

private:
    Routine LoadLevel(int index);
    void LoadNext();
    static void Capture(int index);

    int currentIndex = 0, endIndex = 0;
    float waitTime = 0;
    RoutineHandle loading;
};
