#pragma once
#include "engine/base/hold.h"
#include "prelude.h"

// What the game keeps from doing while something that isn't a window of it lies over it, as an overlay, a card of the
// notice-board or the store's stage: the back key is the cover's, and the garden begins nothing that nobody would see.
class GameWaits {
public:
    void Begin(); // until the end, or its owner's
    void End();

private:
    Hold backKey, garden;
};
