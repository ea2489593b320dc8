#pragma once
#include <cstdint>

enum class GameServerTimerStatus { NotConnected, Reliable, NotReliable };
struct GameServerTimerResult {
    GameServerTimerStatus status;
    int64_t value; // Unix seconds
};

// A clock that the player can't move: the server's time, which goes on by the device's clock for 40 seconds after each
// answer and then stands still.
class GameServerTimer {
public:
    void UpdateServerTS(int64_t ts); // milliseconds
    GameServerTimerResult GetCurrentServerTS() const;

private:
    int64_t _serverTS = 0; // 0: none came yet
    int64_t _diff = 0;     // what the server's clock was ahead of the device's then
};
