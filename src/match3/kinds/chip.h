#pragma once
#include "events/bus/event_manager.h"
#include "match3/kinds/ability.h"

namespace Match3Engine {

class GravityFeature;
class ImpulsFeature;

// What takes up a slot: fruit, power-ups, boxes, creatures. As it comes, a chip falls, is swapped and selected, and
// nothing hurts it.
class Chip : public AbilityRoot {
public:
    enum class PowerupType : uint8_t { None, Bomb, Rainbow, BombRocket };
    static void Describe(ClassInfo<Chip>& c);

    // ---- From its template
    int collectId = 0; // as what goals count it; its id if left out
    PowerupType powerup = PowerupType::None;
    bool isSingle = false; // yogurt doesn't spread onto it

    // ---- Where it is, and what is going on with it
    Ref<Slot> parentSlot; // of a large chip the lower left one
    bool big = false;
    bool matching = false; // it is being matched, swapped or carried: nobody touches it, and gravity leaves it alone
    bool collapseToPowerup = false, destroing = false;
    int movementID = 0; // of its last arrival: a power-up is born where the newest chip is

    Ref<Slot> GetSlot() const override { return parentSlot; }
    Vector3 GetChipCenter() const override;
    bool IsFalling() const { return bool(falling); }
    // It lies still, in the very middle of its slot.
    bool IsAtRest() const { return parentSlot && !IsFalling() && Object().LocalPosition() == Vector3(); }
    bool SwapUnlocked() const { return !IsFalling() && !LockSwap(); }
    bool IsMatchable() const { return !destroing && !IsFalling() && !collapseToPowerup && !LockMatch(); }
    bool CanInteract() const { return !destroing && !IsFalling() && !collapseToPowerup && !matching; }

    // ---- Coming and going
    void Swap(Side side);
    // Leaves its slot, or all four of them; it is still seen where it was.
    void ParentRemove();
    void ParentChanged(const Ref<Slot>& toSlot);
    // Leaves the board and is gone.
    virtual void DestroyChip();
    // Leaves the board, and is still seen for so long.
    void DestroyChipAfter(float delay);
    // Goes without counting for anything.
    virtual void HideChip();
    // Trades places with the animal below it.
    void SwapAnimalWithChip();

    // ---- Movement
    template <class T> Ref<T> GetFeature() const { return Get<T>(); }
    // Shakes its picture, unless it is covered.
    void AddImpulse(Vector3 impulse, float delay, float damping);
    void OnStartGravity();
    void OnFinishGravity();
    // The hint: until something happens, or it is stopped.
    void Flashing(int eventCount);
    void StopFlashingAnim();

    // ---- What the board asks of some kinds
    // Whether the grass under it is safe from matches and blasts.
    virtual bool ShieldsGrass() const { return LockMatch() && powerup == PowerupType::None; }
    // Where a rocket should strike to serve this chip; none for nowhere.
    virtual Ref<Slot> GetSlotForBRocket() { return parentSlot; }
    // Of an animal on its way: the slots that it still has to cross, without the last.
    virtual std::vector<Ref<Slot>> RoadAhead() const { return {}; }
    // Of an animal: it is the place that another one walks to.
    virtual bool IsTarget() const { return false; }
    // A rocket lands on it.
    virtual void OnRocketHit();
    // For what wants to get down: whether a rocket on `slot` would help it. It may name a better one, or none.
    bool CheckBottomSlot(Ref<Slot>& slot);

    bool DoMatchNear(int nearId) override { return true; }
    void DoPressDown(IHandlerVisitor& visitor) override;
    void DoPressUp(IHandlerVisitor& visitor) override;
    void DoClick(IHandlerVisitor& visitor) override;
    void DoSwap(IHandlerVisitor& visitor, Side swapSide) override;
    void DoHighlight(float duration, float delay) override;
    void DoUnHighlight(float duration, float delay) override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

    void OnCreated() override;
    void OnDisabled() override;

private:
    Routine FlashingUntil(int eventCount);
    void LeaveBoard();

    Hold falling;
    RoutineHandle flashingRoutine;
    bool asksForSlot = false;
};
void Describe(EnumNames<Chip::PowerupType>& e);

// A chip that leaves the board through a collector.
class ICollectableItem {
public:
    virtual ~ICollectableItem() = default;
    // A collector has found it; it decides whether it goes.
    virtual void Collect() = 0;
    virtual bool CanCollect() const { return true; } // a clock only once it rings
};

// On the bus: hears of every chip of a colour that is crushed or collected.
struct IMatch3ColorChipHandler : virtual IEventHandler {
    virtual void OnColorChipCollect(Chip& chip) = 0;
    // Tells all of them.
    static void Announce(Chip& chip);
};

} // namespace Match3Engine
