/*
 * Alternates between resting and walking to a random place round where the animal first stood, in
 * its parent's space. `currentSpeed` is the switch: at 0 `left` counts down, otherwise the animal
 * heads for `target`.
 */
#include "location/animals/wandering_animal.h"

#include "location/animals/animals_controller.h"
#include "location/ground.h"

void WanderingAnimal::Describe(ClassInfo<WanderingAnimal>& c) {
    c.Base<Component>();
    FIELDS(c, area, speed, rest);
}

void WanderingAnimal::OnCreated() {
    home = Object().LocalPosition();
    // Starts from 0 and not from rest.x, so animals created together set off at different moments.
    left = Random::Range(0.f, rest.y);
}

void WanderingAnimal::Flee() { Go(speed * 2.5f); }

void WanderingAnimal::Go(float itsSpeed) {
    // The root spreads places evenly over the ellipse: 0.25 gives half the radius, which encloses
    // a quarter of the area.
    const float angle = Random::Range(0.f, 2 * engine::Pi), far = std::sqrt(Random::Value());
    target = home + Vector3(std::cos(angle) * far * area.x, std::sin(angle) * far * area.y);
    currentSpeed = itsSpeed;
}

void WanderingAnimal::OnFrame() {
    if (AnimalsController::HasInstance() && AnimalsController::Instance()->IsPaused()) return;
    if (currentSpeed == 0) {
        left -= Clock::Delta();
        if (left <= 0) Go(speed);
        return;
    }
    const Vector3 place = Object().LocalPosition();
    const float way = Ground::Distance(place, target), step = currentSpeed * Clock::Delta();
    Object().SetLocalPosition(way > step ? engine::Lerp(place, target, step / way) : target);
    if (way > step) return;
    currentSpeed = 0;
    left = Random::Range(rest.x, rest.y);
}
