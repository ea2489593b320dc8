#include "match3/pieces/covers/water.h"

#include "match3/board/slot.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Water::SetUp(const CellData& cell) {
    whole = cell.whole;
    PieceLook::Show(*this);
}

void Water::OnFrame() {
    if (whole && Session()->CanISolveGravity()) TrySkipChip();
}

void Water::TrySkipChip() {
    Slot *const above = GetSlot()->Near(Side::Top), *const below = GetSlot()->Near(Side::Bottom);
    if (!above || !below || !above->GetChip() || below->GetChip() || !above->CanInteract() || !below->CanInteract())
        return;
    const Ref<Chip> chip = above->GetChip();
    if (!chip->CanInteract() || !chip->IsAtRest() || chip->LockGravity() || below->LockGravity() ||
        below->hasBirthPoint)
        return;
    below->SetChip(chip);
    above->OnChipRemoved.Raise();
}

} // namespace Match3Engine
