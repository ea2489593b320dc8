#pragma once
#include "match3/kinds/chip.h"

namespace Match3Engine {

// Plain fruit; its id is its colour. Whatever reaches it crushes it, and its slot is free from that moment.
class Berry : public Chip {
public:
    bool TryCrush();

    bool DoMatch() override { return TryCrush(); }
    bool DoExplode() override { return TryCrush(); }
    bool DoClear() override { return TryCrush(); }
};

} // namespace Match3Engine
