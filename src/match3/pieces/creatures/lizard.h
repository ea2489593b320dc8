#pragma once
#include "match3/kinds/mini_logic.h"
#include "match3/kinds/substrate.h"

namespace Match3Engine {

// Matched like fruit of its colour, and caught by that. Over the upper edge it gets away.
class Lizard : public Chip {
public:
    bool TryCrush();
    void HideChip() override;

    bool DoMatch() override { return TryCrush(); }
    bool DoExplode() override { return TryCrush(); }
    bool DoClear() override { return TryCrush(); }
    bool DoMatchNear(int nearId) override { return false; }
};

class LizardHole : public Substrate {
public:
    void SetUp(const CellData& cell) override;
    bool plus = false; // only used when the others don't suffice
    int color = -1;    // of its lizards; -1: any
};

// After each move all lizards climb a cell, and new ones come out as long as the goal wants more than there are.
class LizardMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;
    void Process() override { Work(MainRoutine()); }
    void AddLizardOnField(int count);

private:
    static bool CanClimbTo(const Slot& above);
    Routine MainRoutine();
    Routine Climb();
    int maxOnField = 0;
};

} // namespace Match3Engine
