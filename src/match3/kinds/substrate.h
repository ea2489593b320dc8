#pragma once
#include "match3/kinds/piece.h"

namespace Match3Engine {

// What lies under the chip of a slot and stays there: grass, a portal, a belt, a wall.
class Substrate : public Piece {
public:
    Ref<Slot> slot;
    Ref<Slot> GetSlot() const override { return slot; }

    // A match or a blast in its slot that nothing shields it from; the slot is cleared; a tap finds no chip there.
    virtual bool OnMatch() { return false; }
    virtual void OnClear() {}
    virtual void OnClick(IHandlerVisitor& visitor) {}
};

// Nothing is swapped and nothing falls across it. Both slots have one, and one of the two is seen.
class Wall : public Substrate {
public:
    void Initialize(Side side);
    Side wallSide = Side::Null;
};

// Where chips come from for the slots below it: a birth point, or the exit of a portal.
class IGenerator {
public:
    virtual ~IGenerator() = default;
    // Whether a chip can still come straight down into this slot of its map.
    virtual bool CanGenToSlot(const Slot& slot) = 0;
    // Its slot, and those that chips fall through from there.
    const std::vector<Ref<Slot>>& GetGravityMap() const { return gravityMap; }

protected:
    // Makes the map, and itself the generator of all slots on it.
    void BuildGravityMap(Slot& first);
    // What the map itself says to CanGenToSlot; nothing when all is empty up to the first slot.
    std::optional<bool> AskGravityMap(const Slot& slot) const;

private:
    std::vector<Ref<Slot>> gravityMap;
};

// What gravity knows of a portal.
class IPortal : public IGenerator {
public:
    virtual bool IsInput() const = 0;
    virtual Ref<Slot> ConnectedSlot() const = 0; // none without a partner
};

} // namespace Match3Engine
