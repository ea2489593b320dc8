#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Matched like fruit of its colour, which also reaches it from the side. One hit opens it, the next carries it off.
class Umbrella : public Chip {
public:
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }

    bool DoMatch() override {
        Hit();
        return false;
    }
    bool DoMatchNear(int nearId) override { return nearId == id && Hit(); }
    bool DoExplode() override { return Hit(); }
    bool DoClear() override { return TryCrush(); }
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

private:
    bool Hit();
    bool TryCrush();
    Routine ChangeLevelRoutine();

    int level = 2;
    RoutineHandle opening; // meanwhile it takes no hits
};

class UmbrellaMiniLogic : public SpawnRestrictionMiniLogic<Umbrella> {
    const Match3Level::Goal* GetGoal(const FieldData& fd) const override {
        return fd.umbrellaGoal ? &*fd.umbrellaGoal : nullptr;
    }
    void InitChip() override { chipId = ChipType::Umbrella; }
};

} // namespace Match3Engine
