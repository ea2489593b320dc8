#pragma once
#include "match3/kinds/mini_logic.h"
#include "match3/kinds/substrate.h"

namespace Match3Engine {

// A cell of a conveyor belt. The cells of one number are a ring, in the order of their places.
class Transporter : public Substrate {
public:
    static void Describe(ClassInfo<Transporter>& c);
    void SetUp(const CellData& cell) override;
    void Connect() override;
    // What it carries: its chip, or else what lies on top of its slot.
    Ref<IAbility> GetChip() const;
    // The next one is too far to slide there.
    bool CanTeleport() const;

    int trNum = 0, trId = 0;
    Ref<Transporter> Next;

private:
    Side ArrowSide() const;

    int arrowSide = 0; // 1 right, 2 left, 3 top, 4 bottom; 0: towards the next
    Ref<SceneObject> arrow;
};

// After each move all belts carry their loads one cell on.
class TransporterMiniLogic : public LevelMiniLogic {
public:
    static constexpr float TELEPORT_MIN_DISTANCE = 1.5f, MOVE_DURATION = 0.4f;
    void Initialize(const FieldData& fd) override;
    void Process() override { Work(Move()); }

private:
    bool AreLoadsAtRest() const;
    Routine Move();
    static Routine TeleportTileRoutine(Ref<IAbility> item);

    std::vector<Ref<Transporter>> allTransporters;
};

} // namespace Match3Engine
