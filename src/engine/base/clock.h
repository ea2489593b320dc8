#pragma once
#include <cstdint>

namespace engine {

// The four clocks of the game. They move once a frame, except CalendarNow and RealNow, which may be asked for at any
// time. In tests and journeys all of them stand still until they are advanced.
namespace Clock {
// Game time in seconds: follows the scale, stands still at 0.
double Now();
float Delta();
float Scale();
void SetScale(float scale);

// The same without the scale.
double UnscaledNow();
float UnscaledDelta();

// Seconds since the machine started, also counting while the app or the machine sleeps.
double RealNow();

// Seconds since 1970 (UTC) by the device's calendar.
double CalendarNow();

// Frames since the start.
int64_t Frame();

// Moves on to the next frame. A long pause counts as one frame of at most `LongestFrame` game seconds.
inline constexpr double LongestFrame = 0.33;
void NextFrame();

// From now on the clocks only move when told: each frame by `frameSeconds`, and by Advance.
void SetByHand(double frameSeconds, double calendar = 1'750'000'000);
bool IsByHand();
// Real and calendar time that passes without frames, as while the app is in the background.
void Advance(double seconds);
void SetCalendar(double seconds);
// Back to the machine's own clocks, starting at 0.
void Reset();
} // namespace Clock

} // namespace engine
