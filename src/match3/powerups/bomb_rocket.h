#pragma once
#include "match3/powerups/bomb.h"

namespace Match3Engine {

// Clears its four neighbours, and fires rockets at what the level's goals need most.
class BombRocket : public Bomb {
public:
    static void Describe(ClassInfo<BombRocket>& c);

    // No rocket picks these: what a tutorial forbids, and what a blast or another rocket is about to clear.
    static inline std::vector<Ref<Slot>> fueBlockedSlots, unavailableTargetSlots;
    static void Reserve(const Ref<Slot>& slot);
    static bool IsAvailable(const Ref<Slot>& slot);

    int rocketCount = 1;
    void Initialize(int count);
    int Layers() const override { return rocketCount > 1 ? rocketCount : 0; }

    // Also in the event that made it.
    bool TryCrush(bool force) override;
    void ExplodeWithoutRockets();
    bool DoExplode() override { return TryCrush(false); }

private:
    Routine Crush() override;
    void TrySpamRocket(const std::vector<Ref<Slot>>& targetList);

    Ref<engine::Sprite> oneRocket, twoRocket;
};

// What a bomb rocket fires. It loops up, dives onto its slot and stands in none; the board waits for it as for a fall.
class Rocket : public Chip {
public:
    static void Describe(ClassInfo<Rocket>& c);

    // The slot is shut until it has landed.
    void MoveToSlot(const Ref<Slot>& slot, float delay) { StartRoutine(Fly(slot, delay)); }

private:
    Routine Fly(Ref<Slot> slot, float delay);
    void OnMoveComplete(Slot& slot);

    float moveSpeed = 100; // a flight takes a second, and the root of its length over this
    engine::Curve moveCurve;
    Ref<engine::SpriteRenderer> shadow;
    Vector3 shadowSize; // how far that lies beside it
};

} // namespace Match3Engine
