/*
 * Counts hits in `level` and leaves on the hit after it is full; a clear skips the count.
 */
#include "match3/pieces/goods/cellphone.h"

#include "match3/pieces/piece_look.h"

namespace Match3Engine {

void Cellphone::SetUp(const CellData& cell) {
    id = cell.cellphoneColorId;
    level = cell.cellphoneLevel;
    PieceLook::Show(*this);
    PlayIdleAnimation(true);
}

void Cellphone::PlayIdleAnimation(bool queued) {
    if (IsCharged()) PlayAnimation("OnChargedCellphone", queued);
}

bool Cellphone::TryCrush() {
    // From level 1, three hits charge it to 4 and the fourth ends here, where DoClear answers
    // false if it is already leaving.
    if (IsCharged()) return DoClear();
    ++level;
    PieceLook::Show(*this);
    PlaySound(Sound::Match);
    PlayThenIdle("OnMatchCellphone");
    return true;
}

bool Cellphone::DoClear() {
    if (std::exchange(destroing, true)) return false;
    PlaySound(Sound::Move);
    PlayCrushEffect();
    Report(ChipType::Cellphone);
    DestroyChip();
    return true;
}

} // namespace Match3Engine
