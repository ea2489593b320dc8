#pragma once
#include "engine/animation/animator.h"
#include "match3/kinds/ability.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Sits on a chip. A match of that chip or a blast catches it, and the chip stays.
class ButterflyAbility : public Ability {
public:
    static constexpr float ART_ROTATE_COEF = 30; // degrees by which its picture leans
    static void Describe(ClassInfo<ButterflyAbility>& c);

    // From where it is seen to the chip that it belongs to now. The board and the player wait for it.
    void FlyHome() { flight = StartRoutine(Fly()); }
    bool IsFlying() const { return flight.IsRunning(); }

    bool OnMatch() override { return OnInteract(); }
    bool OnExplode() override { return OnInteract(); }
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    void DestroyAbility() override;

private:
    Routine Fly();

    Ref<engine::Animator> animator;
    float flySpeed = 5; // units a second
    RoutineHandle flight;
};

// Every few moves new butterflies come, and every few moves all of them fly to other chips.
class ButterflyMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override { settings = *fd.butterflySettings; }
    void Process() override;
    bool IsComplete() const override;
    void ResetAll() override;
    static bool AllowedPredicate(const Slot& slot);

private:
    static Vector3 GetSpawnPosition();
    Routine Processing();
    void SpawnButterflies();
    static void MoveButterflies();

    Match3Level::ButterflySettings settings;
    int spawnStepDelayCounter = 0, moveStepDelayCounter = 0;
};

} // namespace Match3Engine
