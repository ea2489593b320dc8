#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Collected by anything that touches it: a match that it is in, one beside it, a blast.
class TouchedChip : public Chip {
public:
    // False when it is on its way already.
    virtual bool TryCrush();
    bool DoMatch() override {
        TryCrush();
        return false;
    }
    bool DoMatchNear(int nearId) override { return TryCrush(); }
    bool DoExplode() override { return TryCrush(); }
    bool DoClear() override { return TryCrush(); }
};

class Popcorn : public TouchedChip {};
class Shovel : public TouchedChip {};

// The broom takes the nut alone, not the grass under it.
class Nut : public TouchedChip {
public:
    void OnHammerClick(HammerHandlerVisitor& visitor) override;
};

// Fruit like any other of its colour, but it counts for the goal of its star.
class BerryWithStar : public TouchedChip {
public:
    bool TryCrush() override;
    bool DoMatch() override { return TryCrush(); }
    bool DoMatchNear(int nearId) override { return true; }
    void OnCreated() override;
};

class NutsMiniLogic : public SpawnRestrictionMiniLogic<Nut> {
    const Match3Level::Goal* GetGoal(const FieldData& fd) const override { return fd.nuts ? &*fd.nuts : nullptr; }
    void InitChip() override { chipId = ChipType::Nut; }
};

class BerryWithStarMiniLogic : public SpawnRestrictionMiniLogic<BerryWithStar> {
public:
    // The level wants stars of any colour.
    static bool CollectAllBerries();

private:
    const Match3Level::Goal* GetGoal(const FieldData& fd) const override {
        return fd.starGoal1 ? &*fd.starGoal1 : nullptr;
    }
    void InitChip() override;
};

} // namespace Match3Engine
