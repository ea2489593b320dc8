#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Nothing hurts it: it has to be brought down to a collector.
class CollectableChip : public Chip, public ICollectableItem {
public:
    // Only when it lies still and uncovered.
    void Collect() override;
    void CollectItem();
    // Whatever is in its way.
    Ref<Slot> GetSlotForBRocket() override;

    bool DoClear() override {
        CollectItem();
        return true;
    }
    // It makes nothing together with a rainbow.
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    bool OnSwapBoosterSwap(Side swapSide) override;

private:
    static Side GetSlideGravitySide(Side mainSide, int rand);
};

// A jar of jam.
class Juice : public CollectableChip {
public:
    void DoSwap(IHandlerVisitor& visitor, Side swapSide) override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;
};

class JuiceMiniLogic : public SpawnRestrictionMiniLogic<Juice> {
    const Match3Level::Goal* GetGoal(const FieldData& fd) const override { return fd.jam ? &*fd.jam : nullptr; }
    void InitChip() override { chipId = ChipType::Jam; }
};

// One of the things that a chest held.
class DunmarsChestItem : public CollectableChip {
public:
    static void Describe(ClassInfo<DunmarsChestItem>& c);
    void InitializeArt(int which);

private:
    std::vector<Ref<engine::Sprite>> sprites;
};

// Stuck in its place until matches beside it and blasts have wound it on to ring.
class AlarmClock : public CollectableChip {
public:
    static constexpr int MAX_LEVEL = 4;
    void SetUp(const CellData& cell) override { SetLevel(cell.alarmClock); }
    int Layers() const override { return level; }
    bool CanCollect() const override { return level >= MAX_LEVEL; }
    // One step; false when it rings already.
    bool OnInteract();
    Ref<Slot> GetSlotForBRocket() override { return CanCollect() ? CollectableChip::GetSlotForBRocket() : parentSlot; }
    void PlayIdleAnimation(bool queued) override;

    bool DoMatchNear(int nearId) override { return OnInteract(); }
    bool DoExplode() override { return OnInteract(); }
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

private:
    void SetLevel(int value);
    int level = 0;
};

} // namespace Match3Engine
