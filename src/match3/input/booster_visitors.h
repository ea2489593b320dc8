#pragma once
#include "match3/input/handlers.h"

namespace Match3Engine {

class Piece;
class UIImageMaskController;

// The broom: a tap strikes a piece once, and its kind says what that does. Normal play comes back after a strike that
// did something.
class HammerHandlerVisitor : public IHandlerVisitor {
public:
    static HammerHandlerVisitor& GetInstance();

    // For the pieces' OnHammerClick. The action comes when the broom lands, unless the target is gone by then, and
    // answers whether the broom was used.
    void ApplyHammer(Piece& target, std::function<bool()> action);

    void OnActivate() override { strike = {}; }
    void OnClick(Slot& slot) override;
    void OnClick(Chip& chip) override;
    void OnClick(Ability& ability) override;
    void OnClick(Substrate& substrate) override;

private:
    static Routine Strike(Ref<Piece> target, std::function<bool()> action);
    RoutineHandle strike;
};

// The free swap: a chip is picked, the screen darkens but for where it may go, and it goes there without needing a
// match or a move.
class SwapBoosterHandlerVisitor : public IHandlerVisitor {
public:
    enum SlotMask : uint8_t { Empty = 0, Left = 1, Right = 2, Top = 4, Bottom = 8, Center = 16 };
    // One of the five shapes of the hole, turned with the clock until it lies over these cells.
    struct MaskSettings {
        uint8_t pattern;
        const char* name;
        float rotation;
    };

    static SwapBoosterHandlerVisitor& GetInstance();
    static uint8_t GetSlotMask(const Slot& centerSlot);
    // Null when the chip can't go anywhere.
    static const MaskSettings* CheckPatternForMask(uint8_t slotMask);

    void OnActivate() override;
    void OnDeactivate() override;
    void OnPressDown(Chip& chip) override;
    void OnSwap(Chip& chip, Side swapSide) override;

private:
    void Select(Slot& slot);
    void Deselect();
    void ShowSwapMap(const Slot& centerSlot);
    void Close();

    Ref<Slot> selectedSlot;
    Ref<UIImageMaskController> moveMask;
    std::optional<std::pair<std::string, int>> defaultSorting; // of the HUD, while it is lifted
};

} // namespace Match3Engine
