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
    HomeValley();
    ~HomeValley();
    HomeValley(const HomeValley&) = delete;

private:
    std::unique_ptr<server::Valley> valley;
    int listener = 0; // to the log, in journeys
};
