#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Two by two cells, and there for good. After each move it throws snowballs that freeze chips; a blast stuns it for
// three moves.
class Iceberg : public Chip {
public:
    static constexpr int BLOCK_LEVEL = 3;
    static void Describe(ClassInfo<Iceberg>& c);
    void SetUp(const CellData& cell) override;
    // The stars round its head.
    int Layers() const override { return stunned ? std::min(blockLevel + 1, BLOCK_LEVEL) : 0; }
    // Its step after a move.
    void TrySpawnIce();
    void BlockIcebergSpawn(int moves);
    bool AllowedChipPredicate(const Slot& slot) const;

    bool DoExplode() override {
        BlockIcebergSpawn(BLOCK_LEVEL);
        return true;
    }

private:
    void SpawnIce();
    Routine ThrowSnowball(Ref<Slot> target);

    float snowBallSpeed = 1;
    int maxFreezeLevel = 4, spawnCount = 1;
    int blockLevel = 0; // moves that it still sits out
    bool stunned = false;
    Holds flying;
};

class IcebergMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override { complete = true; }
    void Process() override { Work(SpawnIce()); }

private:
    Routine SpawnIce();
};

} // namespace Match3Engine
