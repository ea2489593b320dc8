/*
 * Works out a walker's speed from the share of its way still left, and its look from its
 * direction.
 */
#include "location/characters/character_movement.h"

#include "location/ground.h"

SlowDownCharacterMovement::SlowDownCharacterMovement(float startSpeed, float endSpeed,
                                                     const Ref<SceneObject>& transform, Vector3 endPosition)
    : startSpeed(startSpeed), endSpeed(endSpeed), transform(transform), endPosition(endPosition),
      totalDistance(transform ? Ground::Distance(transform->Position(), endPosition) : 0) {}

float SlowDownCharacterMovement::GetCurrentSpeed() const {
    if (!transform) return startSpeed;
    const float left =
        totalDistance > 0 ? std::min(Ground::Distance(transform->Position(), endPosition) / totalDistance, 1.f) : 0;
    // Half way along, left is 0.5 and its fourth power 0.0625, so either branch is 94% of the way
    // to the higher speed.
    return startSpeed < endSpeed ? engine::Lerp(startSpeed, endSpeed, 1 - std::pow(left, 4.f))
                                 : engine::Lerp(endSpeed, startSpeed, 1 - std::pow(1 - left, 4.f));
}

float ForwardMovementDirection::GetLookRotation(float current, Vector3 direction) const {
    // Standing still keeps the old look. Going left, atan2 gives -90, which the added 360 turns
    // into 270.
    if (direction.XY() == Vector2()) return current;
    return std::fmod(std::atan2(direction.x, direction.y * Ground::Slant) * 180 / engine::Pi + 360, 360.f);
}
