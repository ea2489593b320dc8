#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Matched like fruit of its colour, but it stays and gains a bar. The hit after the last bar takes it.
class Cellphone : public Chip {
public:
    static constexpr int MAX_LEVEL = 4;
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }
    bool IsCharged() const { return level >= MAX_LEVEL; }
    bool ShieldsGrass() const override { return !IsCharged() || Chip::ShieldsGrass(); }
    void PlayIdleAnimation(bool queued) override;

    bool DoMatch() override { return TryCrush(); }
    bool DoExplode() override { return TryCrush(); }
    bool DoClear() override;
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }

private:
    bool TryCrush();
    int level = 1;
};

class CellphoneMiniLogic : public SpawnRestrictionMiniLogic<Cellphone> {
    const Match3Level::Goal* GetGoal(const FieldData& fd) const override {
        return fd.cellphoneGoal ? &*fd.cellphoneGoal : nullptr;
    }
    void InitChip() override { chipId = ChipType::Cellphone; }
};

} // namespace Match3Engine
