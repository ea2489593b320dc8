#pragma once
#include "match3/kinds/ability.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Lies on a chip, and goes with anything that touches it.
class Yogurt : public Ability {
public:
    static void Describe(ClassInfo<Yogurt>& c);
    void Initialize();
    void SetUp(const CellData& cell) override { Initialize(); }

    bool OnMatch() override {
        OnInteract();
        return false;
    }
    bool OnExplode() override { return OnInteract(); }
    bool OnMatchNear(int nearId) override;
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }
    void DestroyAbility() override;

private:
    std::vector<Ref<engine::Sprite>> sprites; // it takes one of them
};

// After a move that removed none, the yogurt runs onto one more chip, and its goal grows with it.
class YogurtMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;
    void Process() override { Work(AddYogurt()); }
    void ResetAll() override;

private:
    static bool CanSpreadTo(const Slot& slot);
    Routine AddYogurt();
    int prevYogurtCount = 0;
};

} // namespace Match3Engine
