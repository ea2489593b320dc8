/*
 * Moves animals along a queue of points, a step each frame, and removes them when the last is
 * passed. Walkers and flyers share Approach, which heads for the front point, and Pass, which
 * drops it once reached. A walker adds a pause; a flyer follows an unseen line and adds a swerve
 * to it.
 */
#include "location/animals/animal_movement.h"

#include "data/collections/enumerable.h"
#include "location/animals/animals_controller.h"
#include "location/ground.h"

void Describe(EnumNames<AnimalType>& names) {
    names.Add("Bird", AnimalType::Bird).Add("Hedgehog", AnimalType::Hedgehog).Add("Bat", AnimalType::Bat);
}

void Describe(EnumNames<AnimalMovementType>& names) {
    using T = AnimalMovementType;
    names.Add("None", T::None).Add("Spiral", T::Spiral).Add("Sinusoidal", T::Sinusoidal).Add("Linear", T::Linear);
    names.Add("Waypoints", T::Waypoints);
}

void BaseAnimalAI::RemoveAnimal() {
    // The controller hears first, as it reads the animal's data and route to send another.
    if (AnimalsController::HasInstance()) AnimalsController::Instance()->OnRemoveAnimalFromScene(*this);
    Object().Destroy();
}

bool BaseAnimalAI::Approach(Vector3& place, float step) const {
    const float way = Ground::Distance(place, wayPoints.front().wayPoint);
    // With 10 to go and a step of 2 it covers 0.2 of the way; a last step lands exactly on the
    // point. A distance of 0 takes the second branch, so nothing is divided by 0.
    place = way > step ? engine::Lerp(place, wayPoints.front().wayPoint, step / way) : wayPoints.front().wayPoint;
    return way <= step;
}

void BaseAnimalAI::Pass() {
    wayPoints.pop_front();
    if (wayPoints.empty()) RemoveAnimal();
}

// ---- On foot

void WaypointsMovementAI::Describe(ClassInfo<WaypointsMovementAI>& c) {
    c.Base<Component>();
    FIELDS(c, speed);
}

void WaypointsMovementAI::OnFrame() {
    if (!isAIRunning || wayPoints.empty() || Clock::Now() < pauseEndTime) return;
    Vector3 place = Object().Position();
    const bool isThere = Approach(place, speed * Clock::Delta());
    Object().SetPosition(place);
    if (!isThere) return;
    // The rest is read before Pass drops the point that holds it. Pass may destroy the object, so
    // it comes last.
    pauseEndTime = Clock::Now() + wayPoints.front().pauseTime;
    Pass();
}

// ---- In the air

void BirdMovementAI::Describe(ClassInfo<BirdMovementAI>& c) {
    c.Base<Component>();
    FIELDS(c, linearSpeed, sinForwardSpeed, amplitudeMax, spiralRadius, spiralTime);
    FIELDS(c, linearTimeOfMovement, sinusoidTimeOfMovement);
}

void BirdMovementAI::Begin(AnimalMovementType style) {
    using enum AnimalMovementType;
    movementType = style == Spiral || style == Sinusoidal ? style : Linear;
    time = 0;
    length = style == Spiral ? spiralTime
                             : (style == Sinusoidal ? sinusoidTimeOfMovement : linearTimeOfMovement).GetRandom();
}

// Each stretch begins and ends on the line.
Vector3 BirdMovementAI::Swerve() const {
    // Runs from 0 to a full turn over the stretch. The lower bound avoids a division by 0, and the
    // cap stops a late frame from going past the full turn.
    const float angle = 2 * engine::Pi * std::min(time / std::max(length, 1e-3f), 1.f);
    if (movementType == AnimalMovementType::Sinusoidal) return {0, amplitudeMax * std::sin(angle)};
    if (movementType != AnimalMovementType::Spiral) return {};
    // With a radius of 0.8, a quarter turn gives (0.8, 0.4) and half a turn (0, 0.8).
    return Vector3(std::sin(angle), (1 - std::cos(angle)) / 2) * spiralRadius;
}

void BirdMovementAI::OnFrame() {
    if (!isAIRunning || wayPoints.empty()) return;
    // Takes off the last frame's offset to find the line again. This must come before time or
    // style changes, or a different offset would be taken off and the line would drift.
    Vector3 line = Object().Position() - Swerve();
    if (time >= length)
        Begin(behaviourMotion.empty() ? AnimalMovementType::Linear
                                      : IEnumerableExtentions::PickRandom(behaviourMotion));
    time += Clock::Delta();
    const float speed = movementType == AnimalMovementType::Spiral       ? 0
                        : movementType == AnimalMovementType::Sinusoidal ? sinForwardSpeed
                                                                         : linearSpeed;
    const bool isThere = Approach(line, speed * Clock::Delta());
    Object().SetPosition(line + Swerve());
    if (!isThere) return;
    // The new swerve starts at 0, so an offset left on arrival becomes part of the new line,
    // without a jump.
    Begin(AnimalMovementType::Spiral);
    Pass();
}
