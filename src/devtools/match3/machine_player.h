#pragma once
#include "match3/board/slot.h"

namespace Match3Engine {

// Plays as a casual player would: it notices about half of the possible moves, and makes the best of those.
class MachinePlayer {
public:
    // A swap to that side; with Side::Null, two taps that set a power-up off.
    struct Turn {
        Ref<Slot> slot;
        Side side = Side::Null;
    };
    explicit MachinePlayer(uint64_t seed) : whim{seed} {}
    // For a board at rest; none when there is no move.
    std::optional<Turn> Choose();

private:
    Random::Stream whim;
};

} // namespace Match3Engine
