/*
 * Keeps the game's time in one shared state that the getters read and NextFrame moves. NextFrame
 * finds the unscaled step first, from the machine or from the step set by hand, and derives the
 * game step from it. RealNow and CalendarNow go round the frame: they read the machine directly,
 * or by hand the counters that Advance moves.
 */
#include "engine/base/clock.h"

#include <algorithm>
#include <ctime>

namespace engine {
namespace {

double Read(clockid_t id) {
    timespec t{};
    clock_gettime(id, &t);
    return double(t.tv_sec) + double(t.tv_nsec) * 1e-9;
}

struct State {
    double now = 0, unscaledNow = 0, delta = 0, unscaledDelta = 0;
    float scale = 1;
    int64_t frame = 0;
    double lastReading = Read(CLOCK_MONOTONIC);
    bool byHand = false;
    double frameSeconds = 0, real = 0, calendar = 0;
} state;

} // namespace

double Clock::Now() { return state.now; }
float Clock::Delta() { return float(state.delta); }
float Clock::Scale() { return state.scale; }
void Clock::SetScale(float scale) { state.scale = std::max(scale, 0.f); }
double Clock::UnscaledNow() { return state.unscaledNow; }
float Clock::UnscaledDelta() { return float(state.unscaledDelta); }
double Clock::RealNow() { return state.byHand ? state.real : Read(CLOCK_BOOTTIME); }
double Clock::CalendarNow() { return state.byHand ? state.calendar : Read(CLOCK_REALTIME); }
int64_t Clock::Frame() { return state.frame; }

void Clock::NextFrame() {
    if (state.byHand) {
        state.unscaledDelta = state.frameSeconds;
        Advance(state.frameSeconds);
    } else {
        const double reading = Read(CLOCK_MONOTONIC);
        state.unscaledDelta = reading - state.lastReading;
        state.lastReading = reading;
    }
    // The cap comes before the scale: a pause of 2 seconds at scale 0.5 moves game time by 0.33 *
    // 0.5 = 0.165, while unscaledNow below takes the full 2.
    state.delta = std::min(state.unscaledDelta, LongestFrame) * state.scale;
    state.now += state.delta;
    state.unscaledNow += state.unscaledDelta;
    ++state.frame;
}

void Clock::SetByHand(double frameSeconds, double calendar) {
    // This also takes a fresh lastReading, so after Reset the first frame isn't measured from an
    // old one.
    state = {};
    state.byHand = true;
    state.frameSeconds = frameSeconds;
    state.real = 1000;
    state.calendar = calendar;
}

bool Clock::IsByHand() { return state.byHand; }

void Clock::Advance(double seconds) {
    state.real += seconds;
    state.calendar += seconds;
}

void Clock::SetCalendar(double seconds) { state.calendar = seconds; }

void Clock::Reset() { state = {}; }

} // namespace engine
