#pragma once
#include "match3/kinds/mini_logic.h"
#include "match3/pieces/manners.h"

namespace Match3Engine {

// A chip that throws new ones onto the board, each in the place of a fruit or into an empty cell. The board stands
// still until they have landed.
class SpawnBox : public Chip {
public:
    static void Describe(ClassInfo<SpawnBox>& c);
    virtual bool AllowedChipPredicate(const Slot& slot) const;

protected:
    // `destroyChip` is only handed on to OnSpawnComplete.
    void Spawn(int count, bool destroyChip);
    bool IsThrowing() const { return throws > 0; }
    // In no slot yet.
    virtual Ref<Chip> GetSpawnChip() = 0;
    // Missing are those for which there was no room.
    virtual void OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) = 0;

private:
    static Routine SpawnRoutine(Ref<SpawnBox> box, int count, bool destroyChip);

    std::vector<Vector2> spawnStartPoints{{}}; // from its centre, in turn
    int throws = 0;
};

// Any match beside it and any blast takes a slat. Without any it throws fruit of its kind, and is as new.
class Fruitbox : public SpawnBox {
public:
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }
    bool DoMatch() override { return true; }
    bool DoMatchNear(int nearId) override { return TryCrush(); }
    bool DoExplode() override { return TryCrush(); }
    bool DoClear() override { return true; }
    bool OnDefaultClick(const Ref<Slot>& selected) override;

private:
    bool TryCrush();
    Ref<Chip> GetSpawnChip() override;
    void OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) override;
    int level = Constants::FRUITBOX_MAX_LEVEL;
};

// Each blast shakes shovels out of it, and the last one breaks it.
class GardenBox : public SpawnBox {
public:
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }
    bool DoMatch() override { return true; }
    bool DoMatchNear(int nearId) override { return false; }
    bool DoExplode() override;
    bool DoClear() override { return true; }

private:
    Ref<Chip> GetSpawnChip() override;
    void OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) override;
    int level = 1;
    OncePerEvent hits;
};

// Two by two cells. Four hits open it; its things then have to be brought down.
class DunmarsChest : public SpawnBox {
public:
    static constexpr int MAX_HP = 4, SPAWN_ITEM_COUNT = 4;
    int Layers() const override { return HP; }
    // False while it still shakes from the last one: a match along two of its cells is one hit.
    bool Attack();
    bool AllowedChipPredicate(const Slot& slot) const override;

    bool DoMatchNear(int nearId) override { return Attack(); }
    bool DoExplode() override { return Attack(); }
    bool OnDefaultClick(const Ref<Slot>& selected) override;

private:
    Ref<Chip> GetSpawnChip() override;
    void OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) override;
    int HP = MAX_HP, spawnCounter = 0;
    bool shaking = false;
};

// Two by two cells. After each move it throws popcorn, which the goal then wants too; two blasts put an end to it.
class PopcornBag : public SpawnBox {
public:
    static constexpr int CRUSH_SPAWN_COUNT = 3, MAX_LEVEL = 2;
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }
    // A hit if it is forced, else its throw after a move; only one of them in an event.
    void TryCrush(bool force);

    bool DoExplode() override {
        TryCrush(true);
        return true;
    }
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }

private:
    Ref<Chip> GetSpawnChip() override;
    void OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) override;
    int level = MAX_LEVEL, popcornSpawnCount = 1;
    OncePerEvent acts;
};

class PopcornMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override { complete = true; }
    void Process() override { Work(SpawnPopcorn()); }

private:
    Routine SpawnPopcorn();
};

} // namespace Match3Engine
