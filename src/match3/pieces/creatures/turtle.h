#pragma once
#include "match3/kinds/chip.h"

namespace Match3Engine {

// A match of its shell's colour beside it pushes it a cell on, over whatever lies there, and gives it the next colour.
// It counts when it reaches the edge, a wall or water.
class Turtle : public Chip {
public:
    static void Describe(ClassInfo<Turtle>& c);
    void SetUp(const CellData& cell) override;
    int WantedColor() const override { return colorsID.empty() ? -1 : colorsID[colorIndex]; }
    // Whether it sets off.
    bool TryCrush(bool dontDeleteContent);
    void DestroyChip() override;

    bool DoMatchNear(int nearId) override;
    bool DoExplode() override;
    bool DoClear() override { return TryCrush(true); }
    void OnRocketHit() override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

private:
    bool CanMoveToNext(const Slot& next) const;
    static void DeleteSlotCotent(Slot& slot);
    Routine StepAfter(Ref<Chip> rainbow);
    Routine MoveToNextSlot(Ref<Slot> next, bool clearsFirst);
    void NextColor();

    float moveSpeed = 0.4f;  // seconds for a step
    Ref<SceneObject> facing; // drawn looking right
    Side moveSide = Side::Right;
    std::vector<int> colorsID;
    size_t colorIndex = 0;
    bool random = false, underWay = false;
};

} // namespace Match3Engine
