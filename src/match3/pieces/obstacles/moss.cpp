/*
 * Moss that loses a level with each hit and regains one when a move passes without. LevelDown
 * notes the move in `lastHit`, and LevelUp does nothing while that is still the current move.
 */
#include "match3/pieces/obstacles/moss.h"

#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Moss::Describe(ClassInfo<Moss>& c) {
    c.Base<Chip>();
    FIELDS(c, skins);
}

void Moss::SetUp(const CellData& cell) {
    // Skin ids count from 1; 0 wraps round to a huge number, fails the check and leaves the colour
    // alone.
    if (const size_t skin = size_t(cell.mossSkinId) - 1; skin < skins.size())
        ArtRoot()->FirstRenderer()->SetColor(skins[skin]);
    PieceLook::Show(*this);
}

void Moss::LevelDown() {
    lastHit = Session()->Move();
    PlaySound(Sound::Crush);
    if (--level < 1) {
        PlayEffect(Constants::MOSS_DESTROY_EFFECT);
        PlayCrushEffect();
        return DestroyChip();
    }
    PieceLook::Show(*this);
    PlayEffect(Constants::MOSS_LEVEL_DOWN_EFFECT);
    PlayThenIdle("MossLevelDown");
}

void Moss::LevelUp() {
    if (lastHit == Session()->Move() || level >= MAX_LEVEL) return;
    ++level;
    PieceLook::Show(*this);
    PlaySound(Sound::Move);
    PlayEffect(Constants::MOSS_LEVEL_UP_EFFECT);
    PlayThenIdle("MossLevelUp");
}

bool Moss::OnDefaultClick(const Ref<Slot>& selected) {
    if (level < MAX_LEVEL) return false;
    PlayEffect(Constants::MOSS_TAP_EFFECT);
    PlayThenIdle("MossTap");
    return true;
}

Routine MossMiniLogic::ProcessRoutine() {
    // Growth waits for the board to rest, so hits that come while chips still fall are noted in
    // `lastHit` first.
    co_await WaitForStillBoard();
    for (const Ref<Moss>& moss : Board()->GetChips<Moss>()) moss->LevelUp();
}

} // namespace Match3Engine
