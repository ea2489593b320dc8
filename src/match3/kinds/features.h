#pragma once
#include "engine/draw/renderer.h"
#include "match3/board/constants.h"
#include "match3/board/side.h"

namespace Match3Engine {

class Chip;

// A way in which a chip moves; its template says which it has.
class FeatureBeh : public Component {
public:
    virtual void Initialize(Chip& owner) { chip = &owner; }

protected:
    Chip* chip = nullptr; // on the same object
};

// Brings the chip to the middle of its slot, faster and faster, straight or at 45 degrees.
class GravityFeature : public FeatureBeh {
public:
    static void Describe(ClassInfo<GravityFeature>& c);

    // The chip has another slot. Sideways it goes faster.
    void Aim();
    void ChangeGravitySpeed(float newAcceleration, float speedLimit);
    void ActivateGravity(bool status) { lockMove = !status; }
    // A new chip seems to come from beyond the edge: its picture follows the chip that fell before it, and catches up
    // where that goes on.
    void ComeFrom(Side side);

    void OnFrame() override;

private:
    void TryMoveChipByGravity();
    void CatchUp();
    // Whole rows of fruit that rush past flicker, which can bring on seizures. So a new chip that comes from afar is only
    // hinted at until it is there.
    static constexpr float Hinted = 0.2f;
    float SlotsLeft() const;
    void ComeOut();

    float acceleration = Constants::VERTICAL_GRAVITATION_ACCELERATION;
    float velocityLimit = Constants::VERTICAL_GRAVITATION_MAX_SPEED;
    float velocity = 0;
    Vector3 behind; // where the picture still is
    float catchUpSpeed = 0;
    bool lockMove = false;
    Ref<engine::FadeGroup> fade; // while it is only hinted at
};

// Lets the chip's picture swing about its place when something pushes it. The chip itself stays where it is.
class ImpulsFeature : public FeatureBeh {
public:
    static void Describe(ClassInfo<ImpulsFeature>& c);
    static constexpr float DAMPING = 6;

    void AddImpulse(Vector3 force, float delay, float itsDamping);
    void ActivateImpuls(bool status) { lockImpulse = !status; }
    void ResetImpulse();
    void SetRest(Vector3 place); // about which it swings
    // A finger lies on it: it rises, and leans that way until it is let go.
    void Hold(Vector3 towards);
    void LetGo();

    Event<> OnStartImpulse, OnFinishImpulse;

    void OnFrame() override;

private:
    struct Delayed {
        float delay, damping;
        Vector3 force;
    };
    void Push(Vector3 force, float itsDamping);
    void UpdateImpulse(float seconds);

    Ref<SceneObject> impulseTransform;
    std::vector<Delayed> delayedList;
    Vector3 impulse, offset, rest;
    float damping = DAMPING;
    bool moving = false, lockImpulse = false;
};

} // namespace Match3Engine
