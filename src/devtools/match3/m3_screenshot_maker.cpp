/*
 * Steps through a range of match-3 levels and saves a picture of each. Run starts the LoadLevel
 * routine for the first level; that shows it, waits, captures it and has LoadNext start the
 * routine for the next.
 */
#include "devtools/match3/m3_screenshot_maker.h"

#include "engine/draw/painter.h"
#include "engine/draw/png.h"
#include "engine/files/files.h"
#include "engine/text/format.h"
#include "match3/stall_steps.h"

#include <filesystem>

void M3ScreenshotMaker::Run(int start, int end, float seconds) {
    loading.Stop();
    currentIndex = start;
    endIndex = end;
    waitTime = seconds;
    loading = StartRoutine(LoadLevel(start));
}

Routine M3ScreenshotMaker::LoadLevel(int index) {
    co_await Match3Engine::ShowMatch3Level(index);
    co_await Seconds(waitTime);
    Capture(index);
    co_await EndOfFrame();
    LoadNext();
}

void M3ScreenshotMaker::Capture(int index) {
    Log::Info("CAPTURE " + std::to_string(index));
    const std::filesystem::path file =
        engine::Files::DataFolder() + engine::Format("/m3/m3_screenshot_{0:0000}.png", index);
    std::error_code refused; // without the folder the picture can't be written either, which is told below
    std::filesystem::create_directories(file.parent_path(), refused);
    if (!engine::SavePng(engine::Painter::Picture(), file)) Log::Warning("there is no picture " + file.string());
}

void M3ScreenshotMaker::LoadNext() {
    // endIndex is included: Run(3, 5, ...) takes 3, 4 and 5. The first level is taken even if
    // endIndex is lower.
    if (++currentIndex <= endIndex) loading = StartRoutine(LoadLevel(currentIndex));
}
