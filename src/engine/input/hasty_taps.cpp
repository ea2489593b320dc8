/*
 * Remembers for a short while which controls have changed, and where the last tap went, to tell
 * whether a new tap was meant for what was there before. IsMeantForAnother has to be asked before
 * Tapped hears of the same tap, which would replace the one it compares with.
 */
#include "engine/input/hasty_taps.h"

#include "engine/base/clock.h"
#include "engine/draw/screen.h"
#include "engine/scene/scene_object.h"

#include <vector>

namespace engine::HastyTaps {
namespace {

// IsMeantForAnother also tells a new control by its ForNew, so the other two must differ from it.
constexpr double ForNew = 0.5, ForRenewed = 1, ForGliding = 0.25; // seconds
constexpr double Haste = 2; // between two taps of somebody who only wants to go on

struct Change {
    Ref<SceneObject> control;
    double time, lasts;
};
std::vector<Change> changes; // of the last second

struct Tap {
    Ref<SceneObject> object;
    Vector2 position;
    // So long ago that no change counts as following a tap before the first one.
    double time = -1e9;
} last;

void Note(SceneObject& control, double lasts) {
    const double now = Clock::UnscaledNow();
    std::erase_if(changes, [now](const Change& change) {
        // A time ahead of now means that the clock was set back.
        return !change.control || now > change.time + change.lasts || now < change.time;
    });
    changes.push_back({&control, now, lasts});
}

} // namespace

void Appeared(SceneObject& control) { Note(control, ForNew); }
void MeansSomethingElse(SceneObject& control) { Note(control, ForRenewed); }
void GlidesBy(SceneObject& control) { Note(control, ForGliding); }
void Tapped(SceneObject* object, Vector2 screen) { last = {object, screen, Clock::UnscaledNow()}; }

bool IsMeantForAnother(const SceneObject& control, Vector2 screen) {
    const double now = Clock::UnscaledNow();
    const float near = 0.08f * float(std::min(Screen::Width(), Screen::Height()));
    const bool goesOnHere = last.object.Get() != &control && (last.position - screen).Length() < near;
    return std::any_of(changes.begin(), changes.end(), [&](const Change& change) {
        if (change.control.Get() != &control || now < change.time || now >= change.time + change.lasts) return false;
        // A new control refuses only after a tap nearby on something else: tapped at 10, appeared
        // at 11.5, it refuses until 12.
        return change.lasts != ForNew || (goesOnHere && last.time <= change.time && last.time > change.time - Haste);
    });
}

} // namespace engine::HastyTaps
