/*
 * Normal play, where a drag and a pair of taps end in the same OnSwap. A tap first goes to the
 * tapped piece, and if that lets it through, to the slot, which is then selected or swapped with
 * the one selected before. The selected slot is the one thing remembered between taps.
 */
#include "match3/input/default_handler_visitor.h"

#include "match3/board/slot.h"
#include "match3/hud/hud_controller.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

static bool MayBeSelected(const Slot& slot) {
    return slot.SwapUnlocked() && slot.GetChip() && slot.GetChip()->SwapUnlocked();
}

// Who plays on is done with the settings.
static void CloseSettingsMenu() {
    const Ref<HUDController> hud = Session()->HUDGetter();
    if (hud && hud->IsBoosterButtonsShown()) hud->OnSettingsPressed(false);
}

DefaultHandlerVisitor& DefaultHandlerVisitor::GetInstance() {
    static DefaultHandlerVisitor instance;
    return instance;
}

void DefaultHandlerVisitor::DeselectSelectedSlot() {
    if (const Ref<Slot> slot = std::exchange(selectedSlot, nullptr)) slot->HideSelection();
}

void DefaultHandlerVisitor::OnClick(Slot& slot) {
    const Ref<Slot> before = selectedSlot;
    DeselectSelectedSlot();
    // `before` outlives the deselection above, so it can still be compared. If its chip has begun
    // to fall or was locked since, no swap is tried and the tapped slot may be selected instead.
    const Side side = before && MayBeSelected(*before) ? Utils::GetSwapSideBySlot(*before, slot) : Side::Null;
    if (side != Side::Null) {
        OnSwap(*before->GetChip(), side);
    } else if (before != &slot && MayBeSelected(slot)) {
        selectedSlot = &slot;
        slot.ShowSelection();
        slot.GetChip()->PlaySound(Sound::Click);
    }
    CloseSettingsMenu();
}

void DefaultHandlerVisitor::Tap(Piece& piece) {
    // Taken before the piece reacts, so the tap goes to the slot where the piece lay, whatever the
    // reaction does to it.
    const Ref<Slot> slot = piece.GetSlot();
    if (piece.OnDefaultClick(selectedSlot) && slot) OnClick(*slot);
}

void DefaultHandlerVisitor::OnClick(Chip& chip) { Tap(chip); }
void DefaultHandlerVisitor::OnClick(Ability& ability) { Tap(ability); }
void DefaultHandlerVisitor::OnClick(Substrate& substrate) { Tap(substrate); }

void DefaultHandlerVisitor::OnSwap(Chip& chip, Side swapSide) {
    // On a refusal a dragged chip leaves the selection and the settings menu as they were.
    if (!chip.OnSwapBoosterSwap(swapSide)) return;
    DeselectSelectedSlot();
    chip.Swap(swapSide);
    CloseSettingsMenu();
}

} // namespace Match3Engine
