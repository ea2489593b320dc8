#pragma once
#include "match3/kinds/ability.h"

namespace Match3Engine {

// Fills a cell for good. Where it is `whole`, chips hop across it on their way down.
class Water : public Ability {
public:
    void SetUp(const CellData& cell) override;
    int Layers() const override { return whole; }
    void TrySkipChip();

    bool OnClear() override { return false; }
    void OnClick(IHandlerVisitor& visitor) override {}
    void OnHighlight(bool status) override {}
    void OnFrame() override;

    bool whole = false;
};

} // namespace Match3Engine
