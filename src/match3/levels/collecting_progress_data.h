#pragma once

namespace Match3Engine {

// How far one goal is.
struct CollectingProgressData {
    int id = 0;           // a ChipType
    int collectedNow = 0; // have left the board
    int collected = 0;    // have landed in their crate
    int need = 0;
    int priority = 0; // the highest stands first

    bool IsTargetComplete() const { return collectedNow >= need; }
};

} // namespace Match3Engine
