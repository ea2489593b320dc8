#pragma once
#include "prelude.h"

// How fast a walker is at the moment, in units a second.
class ICharacterMovement {
public:
    virtual ~ICharacterMovement() = default;
    virtual float GetCurrentSpeed() const = 0;
};

class ConstantSpeedCharacterMovement : public ICharacterMovement {
public:
    explicit ConstantSpeedCharacterMovement(float speed) : speed(speed) {}
    float GetCurrentSpeed() const override { return speed; }

private:
    float speed;
};

// From one speed to another on the way to a place: it speeds up early, and brakes late.
class SlowDownCharacterMovement : public ICharacterMovement {
public:
    SlowDownCharacterMovement(float startSpeed, float endSpeed, const Ref<SceneObject>& transform, Vector3 endPosition);
    float GetCurrentSpeed() const override;

private:
    float startSpeed, endSpeed;
    Ref<SceneObject> transform;
    Vector3 endPosition;
    float totalDistance;
};

// Which way a walker looks when it goes along `direction`: degrees about the upright, 180 being towards the player and
// 90 to the right. `current` stays where it goes nowhere.
class ICharacterMovementDirection {
public:
    virtual ~ICharacterMovementDirection() = default;
    virtual float GetLookRotation(float current, Vector3 direction) const = 0;
};

class ForwardMovementDirection : public ICharacterMovementDirection {
public:
    float GetLookRotation(float current, Vector3 direction) const override;
};

class BackwardMovementDirection : public ForwardMovementDirection {
public:
    float GetLookRotation(float current, Vector3 direction) const override {
        return ForwardMovementDirection::GetLookRotation(current, -direction);
    }
};
