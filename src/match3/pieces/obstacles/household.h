#pragma once
#include "match3/kinds/chip.h"

namespace engine {
class Text;
}

namespace Match3Engine {

// A thing of the house that answers a blast and a match beside it alike.
class HouseholdChip : public Chip {
public:
    bool DoExplode() override { return !destroing && OnInteract(); }
    bool DoMatchNear(int nearId) override { return DoExplode(); }

protected:
    virtual bool OnInteract() = 0;
};

// Lit by a hit. When all of the board burn, they count together.
class Candle : public HouseholdChip {
public:
    int Layers() const override { return isIgnited; }
    bool DoClear() override { return DoExplode(); }
    bool isIgnited = false;

private:
    bool OnInteract() override;
    Routine BurnOut();
};

// Two by two cells; each hit on any of them takes a cup.
class CoffeeTray : public HouseholdChip {
public:
    static constexpr int TRAY_ITEMS_COUNT = 8;
    static void Describe(ClassInfo<CoffeeTray>& c);
    int Layers() const override { return coffeeItems; }
    bool OnDefaultClick(const Ref<Slot>& selected) override;

private:
    bool OnInteract() override;
    Ref<SceneObject> cups; // they go from its first child on
    int coffeeItems = TRAY_ITEMS_COUNT;
};

// Brings more moves.
class Cap : public HouseholdChip {
public:
    static void Describe(ClassInfo<Cap>& c);
    void SetUp(const CellData& cell) override;
    int Layers() const override { return movesCount; }
    bool DoClear() override { return DoExplode(); }

private:
    bool OnInteract() override;
    Ref<engine::Text> moveCountT;
    int movesCount = 0;
};

// Pops, and its toast counts.
class Toaster : public HouseholdChip {
    bool OnInteract() override;
    Routine Pop();
};

// Keeps a cell free of everything else.
class Empty : public Chip {};

} // namespace Match3Engine
