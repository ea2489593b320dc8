#pragma once
#include "match3/kinds/ability.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// A cover of several layers. Each hit takes one; a blast always is a hit, and its kind says what else is.
class LayeredCover : public Ability, public IPower {
public:
    int Power() const override { return power; }
    void SetPower(int layers) override;

    // False when there was no layer left.
    bool OnInteract() override;
    bool OnExplode() override { return OnInteract(); }
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }
    // It is still seen while it falls apart.
    void DestroyAbility() override;

protected:
    virtual void OnPowerChanged();
    // With the sound of a match before it.
    bool MatchHit();

private:
    int power = 0;
};

// A crate, alone in its cell or hiding a chip.
class Block : public LayeredCover {
public:
    void SetUp(const CellData& cell) override { SetPower(cell.block); }
    bool OnMatch() override {
        OnInteract();
        return false;
    }
    bool OnMatchNear(int nearId) override {
        MatchHit();
        return true;
    }
    void OnFocused() override { ShowChip(false); }
    void OnUnfocused() override { ShowChip(true); }

private:
    void ShowChip(bool shown);
};

// Round a chip that is still matched. Matches beside it only count where they would for the chip itself.
class Ice : public LayeredCover {
public:
    static bool CanCrushOnMatchNear(const Chip& chip);
    void SetUp(const CellData& cell) override { SetPower(cell.ice); }
    bool OnMatch() override {
        MatchHit();
        return false;
    }
    bool OnMatchNear(int nearId) override;
};

// Fills a cell. Only its last layer gives way to a match beside it.
class Stone : public LayeredCover {
public:
    void SetUp(const CellData& cell) override { SetPower(cell.rock); }
    bool OnMatch() override { return true; }
    bool OnMatchNear(int nearId) override;
};

// Earth round a chip.
class Soil : public LayeredCover {
public:
    void SetUp(const CellData& cell) override { SetPower(cell.soil); }
    bool OnMatch() override {
        OnInteract();
        return true;
    }
    bool OnMatchNear(int nearId) override {
        MatchHit();
        return true;
    }
};

// Ropes that tie a chip down.
class LockAbility : public LayeredCover {
public:
    static bool IsAttackingChipOnMatchNear(const Chip& root, int nearId);
    void SetUp(const CellData& cell) override { SetPower(cell.locks); }
    bool OnMatch() override { return MatchHit(); }
    bool OnMatchNear(int nearId) override;
};

// One that counts for the goal of its id when it goes, and can't be touched.
class GoalCover : public LayeredCover {
public:
    bool OnClear() override;
    void OnClick(IHandlerVisitor& visitor) override {}
    void DestroyAbility() override;
};

// Only blasts free it from its ivy, and then take it away.
class Statue : public GoalCover {
public:
    void SetUp(const CellData& cell) override { SetPower(cell.statue); }
    // What is under the ivy.
    void SetArt(const Ref<engine::Sprite>& sprite);
};

// All statues of a level are the one that its goal shows.
class StatueMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;
    void SetStatuesArt();
};

// Floats on water, and wants matches of its colour beside it.
class Lifebuoy : public GoalCover {
public:
    void Initialize(int color, int layers);
    void SetUp(const CellData& cell) override { Initialize(cell.lifebuoy, cell.lifebuoyPower); }
    int WantedColor() const override { return colorId; }
    bool OnMatch() override {
        OnInteract();
        return false;
    }
    bool OnMatchNear(int nearId) override { return nearId == colorId && OnInteract(); }

private:
    int colorId = 0;
};

// New lifebuoys come up on free water after each move.
class LifebuoyMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;
    void Process() override { Work(Spawn()); }

private:
    Routine Spawn();
    int maxOnField = 0;
    MinMaxValueInt lifebuoySpawnCount;
};

} // namespace Match3Engine
