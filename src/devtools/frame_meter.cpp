#include "devtools/frame_meter.h"

#include "core/scenes/scene_loader.h"
#include "devtools/whole_game.h"
#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/base/background.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/draw/surface.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "match3/levels/level_load_controller.h"
#include "story/quests/quest_system.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>
#include <fstream>
#include <map>
#include <sstream>

namespace {

// The most that the process has held so far.
double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

class FrameMeter {
public:
    void Begin(int oneIn) {
        if (engine::Screen::Current() != engine::Screen::Kind::Window) throw std::runtime_error("there is no window");
        if (std::exchange(every, std::max(oneIn, 1))) return;
        engine::World::Get().Each(engine::Phase::Layout, [this] {
            const int left = every - 1 - int(frames++ % uint64_t(every));
            counts = left == 0;
            // The driver holds on to a picture that was given back until it draws again, as it does at once for a
            // player.
            const bool picturesChanged =
                std::exchange(pictureBytes, engine::Surface::UsedBytes()) != engine::Surface::UsedBytes();
            engine::Painter::onlyForPictures = left > CatchingUp && !picturesChanged;
            // The frames in between take no time, so all that was sent for would come late.
            engine::Background::takesItsTime = left == 1 || every == 1;
        });
        engine::App::frameShown.Add([this](double seconds) {
            if (counts) Note(seconds * 1000);
        });
    }

    void End(double mostMilliseconds, double mostMegabytes) {
        double slowest = 0;
        std::puts("\nmilliseconds of a whole frame: the middle one / 19 of 20 are faster; megabytes: the most so far");
        std::printf("day %13s %13s %13s  pictures  process\n", Places[0], Places[1], Places[2]);
        for (auto& [number, day] : days) {
            std::printf("%3d", number);
            for (const char* place : Places) {
                std::vector<double>& times = day.times[place];
                std::printf(times.empty() ? "%14s" : "%s%7.1f /%5.1f", "", Part(times, 0.5), Part(times, 0.95));
                if (times.size() >= EnoughFrames) slowest = std::max(slowest, Part(times, 0.5));
            }
            std::printf("%10.0f %8.0f\n", day.pictures, day.process);
        }
        std::printf("\n%-32s frames  middle  19 of 20  longest\n", "all days");
        for (auto& [place, times] : all)
            std::printf("%-32s %6zu %7.1f %9.1f %8.1f\n", place.c_str(), times.size(), Part(times, 0.5),
                        Part(times, 0.95), Part(times, 1));
        std::printf("\nslowest place and day %.1f ms (limit %.0f), memory %.0f MB (limit %.0f)\n", slowest,
                    mostMilliseconds, PeakMegabytes(), mostMegabytes);
        if (all.empty()) throw std::runtime_error("no frame was measured");
        if (slowest > mostMilliseconds || PeakMegabytes() > mostMegabytes)
            throw std::runtime_error("a limit is missed");
    }

private:
    static constexpr const char* Places[] = {"garden", "room", "board"};
    // Frames that are drawn before one that counts: they read at once what a player's screen would have got bit by bit.
    static constexpr int CatchingUp = 2;
    static constexpr size_t EnoughFrames = 10; // for their middle one to mean something
    struct Day {
        std::map<std::string, std::vector<double>> times;
        double pictures = 0, process = 0;
    };

    static double Part(std::vector<double>& times, double share) {
        std::ranges::sort(times);
        return times.empty() ? 0 : times[size_t(share * double(times.size() - 1))];
    }

    // One of the three places, or the window that lies over it.
    static std::string Place() {
        const auto& windows = Windows()->GetActiveWindows();
        if (windows.empty() || !windows.back() || SceneLoader::Instance()->IsSceneLoading()) return "(changing scenes)";
        const std::string& top = windows.back()->nameId;
        if (HOEnter().IsLevelRunning() && !Windows()->HasOpenedWindows()) return Places[1];
        if (top == "HUDController") return Places[2];
        return top == "GameUI" ? Places[0] : top;
    }

    void Note(double milliseconds) {
        if (!HasGameStarted()) return;
        const std::string place = Place();
        Day& day = days[QuestSystem::Instance()->GetCurrentDayNumber()];
        day.times[place].push_back(milliseconds);
        day.pictures = std::max(day.pictures, double(engine::Surface::UsedBytes()) / (1 << 20));
        day.process = PeakMegabytes();
        all[place].push_back(milliseconds);
    }

    int every = 0;
    bool counts = false;
    size_t pictureBytes = 0;
    uint64_t frames = 0;
    std::map<int, Day> days;
    std::map<std::string, std::vector<double>> all;
};

} // namespace

void AddFrameMeterSteps() {
    static FrameMeter meter;
    engine::Journey::AddStep("measure", [](const std::string& oneIn) { meter.Begin(std::stoi(oneIn)); });
    engine::Journey::AddStep("measured", [](const std::string& limits) {
        double milliseconds = 0, megabytes = 0;
        std::istringstream(limits) >> milliseconds >> megabytes;
        meter.End(milliseconds, megabytes);
    });
}
