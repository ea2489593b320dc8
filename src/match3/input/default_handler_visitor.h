#pragma once
#include "match3/input/handlers.h"

namespace Match3Engine {

class Piece;

// Normal play: a chip is dragged onto its neighbour, or tapped and then the neighbour is. What was tapped decides
// first whether the tap gets that far.
class DefaultHandlerVisitor : public IHandlerVisitor {
public:
    static DefaultHandlerVisitor& GetInstance();

    const Ref<Slot>& GetSelectedSlot() const { return selectedSlot; }
    void DeselectSelectedSlot();

    void OnDeactivate() override { DeselectSelectedSlot(); }
    void OnClick(Slot& slot) override;
    void OnClick(Chip& chip) override;
    void OnClick(Ability& ability) override;
    void OnClick(Substrate& substrate) override;
    void OnSwap(Chip& chip, Side swapSide) override;

private:
    void Tap(Piece& piece);
    Ref<Slot> selectedSlot;
};

} // namespace Match3Engine
