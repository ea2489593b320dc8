#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/substrate.h"

namespace Match3Engine {

// One of a pair: what comes to rest on the entrance -n goes on from the exit n as soon as that is free. To gravity an
// exit is where new chips come from.
class Portal : public Substrate, public IPortal {
public:
    static void Describe(ClassInfo<Portal>& c);
    void SetUp(const CellData& cell) override { portald = cell.rabbitHole; }
    void Connect() override;

    bool IsInput() const override { return portald < 0; }
    Ref<Slot> ConnectedSlot() const override { return Connected ? Connected->slot : nullptr; }
    bool CanGenToSlot(const Slot& sl) override;

    void OnFrame() override;

    int portald = 0;
    Ref<Portal> Connected;

private:
    bool ValidateMove();
    Routine TransferChipRoutine(Ref<Chip> chip);

    Ref<engine::Sprite> exitSprite;
    RoutineHandle transfer;
    // An exit may lead back to its own entrance. Then nobody asks himself, and no chip goes round twice in one event.
    bool asking = false;
    std::vector<Ref<Chip>> passed;
    int passedInEvent = -1;
};

} // namespace Match3Engine
