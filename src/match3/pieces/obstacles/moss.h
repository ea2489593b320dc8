#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Two hits get rid of it, unless a move without one lies between them: then it has grown again.
class Moss : public Chip {
public:
    static constexpr int MAX_LEVEL = 2;
    static void Describe(ClassInfo<Moss>& c);
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }
    void LevelDown();
    void LevelUp();
    void DoInteraction(bool matchMissed) {
        if (matchMissed)
            LevelUp();
        else
            LevelDown();
    }

    bool DoMatchNear(int nearId) override {
        LevelDown();
        return true;
    }
    bool DoExplode() override {
        LevelDown();
        return true;
    }
    bool OnDefaultClick(const Ref<Slot>& selected) override;

private:
    std::vector<Color> skins; // tints, of which the level names one
    int level = MAX_LEVEL;
    int lastHit = -1; // the move
};

class MossMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override { complete = true; }
    void Process() override { Work(ProcessRoutine()); }

private:
    Routine ProcessRoutine();
};

} // namespace Match3Engine
