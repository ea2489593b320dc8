#pragma once
#include <memory>
#include <string>

namespace server {
class Valley;
}

// The game's own server, on this machine, with its data beside the save. While one lives the game asks it, unless its
// settings name another server. It needs the settings and the data folder, and must be there before the first scene.
class HomeValley {
public:
    // Without its calendar no event runs but those that testers ask for.
    explicit HomeValley(std::string dataFolder, bool hasCalendar = true);
    ~HomeValley();
    HomeValley(const HomeValley&) = delete;
    // For testers: a run of an event that no calendar has (Unix seconds), so that the valley's fair has it too. Answers
    // what the calendar says of that event.
    static std::string AddRun(const std::string& event, int64_t start, int64_t end, int order);
    static bool IsRunning() { return isRunning; }

private:
    std::unique_ptr<server::Valley> valley;
    int listener = 0; // to the log, in journeys
    static inline bool isRunning = false;
};
