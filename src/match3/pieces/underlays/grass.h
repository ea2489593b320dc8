#pragma once
#include "match3/kinds/substrate.h"

namespace Match3Engine {

// Worn away, layer by layer, by the matches and blasts on its cell.
class Grass : public Substrate {
public:
    void SetUp(const CellData& cell) override;
    int Layers() const override { return level; }
    void TryCrush();

    bool OnMatch() override;
    void OnClear() override;
    void OnClick(IHandlerVisitor& visitor) override;
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

private:
    int level = 1;
};

} // namespace Match3Engine
