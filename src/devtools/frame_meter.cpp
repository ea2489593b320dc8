/*
 * Times each frame of a journey from two hooks of the engine and judges the whole run against
 * limits at the end. Begin() installs the hooks: one restarts the clocks, the other hands the
 * frame's length to Note(), which files it under the story's day and the place on the screen and
 * lets NoteParts() keep the longest frames with their causes. End() prints what was gathered and
 * throws if a limit is missed, but the hooks stay.
 */
#include "devtools/frame_meter.h"

#include "core/scenes/scene_loader.h"
#include "devtools/frame_parts.h"
#include "devtools/processor_watch.h"
#include "devtools/whole_game.h"
#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/base/background.h"
#include "engine/draw/screen.h"
#include "engine/draw/surface.h"
#include "engine/text/format.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "match3/levels/level_load_controller.h"
#include "story/quests/quest_system.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>
#include <ctime>
#include <fstream>
#include <map>
#include <sstream>
#include <sys/resource.h>

namespace {

// Pages of files that this process has waited for. A machine may take those back that nobody used for a minute.
long PagesRead() {
    rusage used;
    getrusage(RUSAGE_SELF, &used);
    return used.ru_majflt;
}

// The most that the process has held since the game started: what it did before a restart doesn't count.
double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    // The line gives kilobytes after the six characters of its name: 460800 becomes 450.
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

class FrameMeter {
public:
    // Can succeed only once per process, since nothing takes the hooks away again and parts stays
    // set, even after End().
    void Begin() {
        if (engine::Screen::Current() != engine::Screen::Kind::Window) throw std::runtime_error("there is no window");
        if (parts) throw std::runtime_error("it measures already");
        engine::Background::takesItsTime = true;
        parts = std::make_unique<FrameParts>(engine::World::Get());
        processors = std::make_unique<ProcessorWatch>();
        usedBefore = std::clock();
        readBefore = PagesRead();
        engine::App::frameBegins.Add([this] {
            parts->Clear();
            parts->Begin();
            processors->TakeLongest();
        });
        engine::App::frameShown.Add([this](double seconds) { Note(float(seconds * 1000)); });
    }

    void End(float mostMilliseconds, float longestMilliseconds, double mostMegabytes) {
        float slowest = 0;
        std::map<std::string, Times> all;
        // Read before the lists are copied below, since the copies could raise the peak
        // themselves.
        const double megabytes = PeakMegabytes();
        std::puts("\nmilliseconds of a whole frame: the middle one / 19 of 20 are faster; megabytes: the most so far");
        std::printf("day %13s %13s %13s  pictures  process\n", Places[0], Places[1], Places[2]);
        for (auto& [number, day] : days) {
            // Copied before the loop below, where day.times[place] adds an empty list for a place
            // that the day never had; the lists made in this pass then stay out of the totals.
            for (const auto& [place, times] : day.times) std::ranges::copy(times, std::back_inserter(all[place]));
            std::printf("%3d", number);
            for (const char* place : Places) {
                Times& times = day.times[place];
                // Both formats are 14 wide, so the columns hold. The one for an empty list uses
                // only the first argument; printf ignores the rest.
                std::printf(times.empty() ? "%14s" : "%s%7.1f /%5.1f", "", Part(times, 0.5), Part(times, 0.95));
                // Only the three places count for this limit; windows and scene changes show up in
                // the totals and in slowestOfAll.
                slowest = std::max(slowest, Part(times, 0.95));
            }
            std::printf("%10.0f %8.0f\n", day.pictures, day.process);
        }
        std::printf("\n%-32s frames  middle  19 of 20  longest  too long\n", "all days");
        for (auto& [place, times] : all)
            std::printf("%-32s %6zu %7.1f %9.1f %8.1f %9td\n", place.c_str(), times.size(), Part(times, 0.5),
                        Part(times, 0.95), Part(times, 1),
                        std::ranges::count_if(times, [&](float time) { return time > mostMilliseconds; }));
        std::puts("\nthe longest frames: what the game and all threads worked, how long a processor stood still, and "
                  "how many pages of files were read");
        for (const Long& frame : longest) std::printf("%6.1f  %s\n", frame.milliseconds, frame.what.c_str());
        std::printf("\nwhere the process grew\n%s", growth.c_str());
        std::printf("\n19 of 20 frames at the slowest place and day %.1f ms (limit %.0f), the longest without the time "
                    "that a processor stood still %.1f ms (limit %.0f), memory %.0f MB (limit %.0f)\n",
                    slowest, mostMilliseconds, slowestOfAll, longestMilliseconds, megabytes, mostMegabytes);
        if (all.empty()) throw std::runtime_error("no frame was measured");
        if (slowest > mostMilliseconds || slowestOfAll > longestMilliseconds || megabytes > mostMegabytes)
            throw std::runtime_error("a limit is missed");
    }

private:
    static constexpr const char* Places[] = {"garden", "room", "board"};
    using Times = std::vector<float>;
    struct Day {
        std::map<std::string, Times> times;
        double pictures = 0, process = 0;
    };

    // Sorts the list it is given, so the order of the frames is lost. The index is cut down: of
    // ten times, 0.5 takes the fifth (4.5 becomes 4), 0.95 the ninth (8.55 becomes 8) and 1 the
    // longest.
    static float Part(Times& times, double share) {
        std::ranges::sort(times);
        return times.empty() ? 0 : times[size_t(share * double(times.size() - 1))];
    }

    // One of the three places, or the window that lies over it.
    static std::string Place() {
        const auto& windows = Windows()->GetActiveWindows();
        if (windows.empty() || !windows.back() || SceneLoader::Instance()->IsSceneLoading()) return "(changing scenes)";
        const std::string& top = windows.back()->nameId;
        // Asked before the names, as the room counts only while no window is open over it; with
        // one open, the names below decide.
        if (HOEnter().IsLevelRunning() && !Windows()->HasOpenedWindows()) return Places[1];
        if (top == "HUDController") return Places[2];
        return top == "GameUI" ? Places[0] : top;
    }

    std::string Moment() const {
        return engine::Format("day {0}, frame {1}, {2} since {3}", QuestSystem::Instance()->GetCurrentDayNumber(),
                              Clock::Frame(), here, Clock::Frame() - hereSince);
    }

    struct Long {
        float milliseconds;
        std::string what;
    };
    void NoteParts(float milliseconds) {
        parts->End();
        const std::clock_t used = std::clock(), all = used - std::exchange(usedBefore, used);
        const long read = PagesRead(), pages = read - std::exchange(readBefore, read);
        const float stoodStill = processors->TakeLongest();
        // A frame of 50 ms in which a processor stood still for 20 counts as 30 here.
        slowestOfAll = std::max(slowestOfAll, milliseconds - stoodStill);
        // Comes after the readings above: each frame must move usedBefore and readBefore on, or
        // the next frame's share would hold this one's too.
        if (longest.size() == MostLong && milliseconds <= longest.back().milliseconds) return;
        Long frame{milliseconds, Moment() + ":"};
        // Parts are rounded to whole milliseconds, and those that come to 0 are left out: 400
        // microseconds vanish, 1600 are told as 2.
        for (size_t i = 0; i < std::size(parts->spent); ++i)
            if (const int ms = int(parts->spent[i] / 1000 + 0.5))
                frame.what += engine::Format(" {0} {1}", FrameParts::Names[i], ms);
        frame.what += engine::Format(" all threads {0}, still {1}, read {2}", all * 1000 / CLOCKS_PER_SEC,
                                     int(stoodStill), pages);
        // The list runs from long to short, hence std::greater; a newcomer goes behind its equals,
        // and beyond 40 the last one drops out.
        longest.insert(std::ranges::upper_bound(longest, milliseconds, std::greater(), &Long::milliseconds), frame);
        if (longest.size() > MostLong) longest.pop_back();
    }

    void Note(float milliseconds) {
        if (!HasGameStarted()) return;
        // Has to come before NoteParts(), whose Moment() tells here and hereSince.
        if (std::string place = Place(); place != here) {
            here = std::move(place);
            hereSince = Clock::Frame();
        }
        NoteParts(milliseconds);
        Day& day = days[QuestSystem::Instance()->GetCurrentDayNumber()];
        day.times[here].push_back(milliseconds);
        day.pictures = std::max(day.pictures, double(engine::Surface::UsedBytes()) / (1 << 20));
        day.process = PeakMegabytes();
        // A line is written once the peak is 4 MB above the last one told, so slow growth adds up
        // until it shows: after 300 the next comes at 304 or more.
        if (day.process < grown + 4) return;
        grown = day.process;
        growth += engine::Format("{0} MB, {1} of them pictures: {2}\n", int(grown), engine::Surface::UsedBytes() >> 20,
                                 Moment());
    }

    std::map<int, Day> days;
    double grown = 0;
    std::string growth;
    std::unique_ptr<FrameParts> parts;
    std::unique_ptr<ProcessorWatch> processors;
    float slowestOfAll = 0; // of single frames, but for the time that a processor stood still
    static constexpr size_t MostLong = 40;
    std::vector<Long> longest;   // the longest first
    std::clock_t usedBefore = 0; // by all threads
    long readBefore = 0;
    std::string here;
    int64_t hereSince = 0; // a window's first frames are those in which it opens
};

} // namespace

void AddFrameMeterSteps() {
    // Static, as the hooks keep its address long after this function has returned.
    static FrameMeter meter;
    engine::Journey::AddStep("measure", [](const std::string&) { meter.Begin(); });
    engine::Journey::AddStep("measured", [](const std::string& limits) {
        float milliseconds = 0, longest = 0, megabytes = 0;
        std::istringstream(limits) >> milliseconds >> longest >> megabytes;
        meter.End(milliseconds, longest, megabytes);
    });
}
