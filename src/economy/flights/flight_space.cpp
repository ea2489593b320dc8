/*
 * Gives the flights of the interface their common ground: places to start from and land on, sounds
 * and effects, and one list of tweens that a tap speeds up. A tween enters the list through
 * Hurriable, Hurry marks and accelerates every entry, and WasHurried later tells a flight whether
 * that happened to it. The list belongs to the whole program, so flights of separate owners are
 * hurried together.
 */
#include "economy/flights/flight_space.h"

#include "core/audio/audio_manager.h"
#include "economy/flights/main_screen_effects.h"
#include "engine/animation/particles.h"
#include "engine/ui/canvas.h"
#include "ui/animation/path_point_array.h"
#include "ui/windows/ui_main_controller.h"

namespace {

constexpr float HurriedSpeed = 4;

struct RunningFlight {
    engine::Tween tween;
    bool hurried = false;
};
std::vector<RunningFlight> runningFlights;

} // namespace

SceneObject& FlightSpace::Layer() {
    return MainScreenEffects::HasInstance() ? MainScreenEffects::Instance()->Object() : Windows()->Object();
}

float FlightSpace::Unit() { return 72 * Layer().WorldScale().y; }

std::vector<Vector3> FlightSpace::Arc(Vector3 from, Vector3 to) {
    return {PathPointArray::CalculateP1(from.XY(), to.XY()), to.XY()};
}

Ref<SceneObject> FlightSpace::Anchor(const std::string& id) {
    const Ref<IAnchor> anchor = Windows()->anchorController.GetAnchor(id);
    return anchor ? &anchor->Transform() : nullptr;
}

Vector3 FlightSpace::PlaceOf(const Ref<SceneObject>& anchor) {
    const Rect screen = Windows()->GetCanvasRect().WorldRect();
    if (!anchor) return {screen.Center().x, screen.Top()};
    // The middle of an element, whichever edge it holds on to; one that has slid away is reached at the screen's edge.
    const engine::RectTransform* rect = engine::RectTransform::Of(anchor.Get());
    const Vector2 place = rect ? rect->WorldRect().Center() : anchor->Position().XY();
    // On a screen from 0 to 1000, an element centred at x 1200 gives 1000.
    return {std::clamp(place.x, screen.x, screen.Right()), std::clamp(place.y, screen.y, screen.Top())};
}

void FlightSpace::Bump(const Ref<SceneObject>& target) {
    if (!target) return;
    // A punch still swinging is brought to its end first, so that the next one starts from the
    // resting scale and quick landings don't add up.
    engine::Tween::Complete(target, "bump");
    engine::Tween::PunchScale(target, {0.38f, 0.38f}, 0.36f, 9, 0.35f).Id("bump");
}

void FlightSpace::Sound(const std::string& name) {
    if (!name.empty() && AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound(name, 1);
}

void FlightSpace::ShowEffect(const std::string& name, Vector3 place) {
    if (const Ref<SceneObject> effect = engine::ShowEffect(name, &Layer(), place)) effect->SetLocalScale({100, 100, 1});
}

// ---- Hurrying

engine::Tween FlightSpace::Hurriable(engine::Tween tween) {
    // Tidied only when the list is full, so that many may set off at once.
    if (runningFlights.size() == runningFlights.capacity())
        std::erase_if(runningFlights, [](const RunningFlight& flight) { return !flight.tween.IsAlive(); });
    // Registered unmarked: a flight that sets off after a tap keeps its own pace until the next
    // one.
    runningFlights.push_back({tween});
    return tween;
}

bool FlightSpace::WasHurried(const engine::Tween& tween) {
    const auto found = std::ranges::find(runningFlights, tween, &RunningFlight::tween);
    // A tween that was never registered, or has been tidied away, counts as not hurried.
    return found != runningFlights.end() && found->hurried;
}

void FlightSpace::Hurry() {
    for (RunningFlight& flight : runningFlights) {
        flight.hurried = true;
        flight.tween.Speed(HurriedSpeed);
    }
}
