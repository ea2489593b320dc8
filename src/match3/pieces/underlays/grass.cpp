/*
 * Wears grass down by one layer for a match or a hammer, both by way of TryCrush. While layers
 * remain it changes its look; after the last it leaves the slot, is reported and destroys itself.
 */
#include "match3/pieces/underlays/grass.h"

#include "match3/board/slot.h"
#include "match3/input/booster_visitors.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/piece_look.h"

namespace Match3Engine {

void Grass::SetUp(const CellData& cell) {
    level = cell.leaf;
    PieceLook::Show(*this);
}

void Grass::TryCrush() {
    if (level < 1) return;
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    if (--level > 0) {
        PieceLook::Show(*this);
        return ShowStep(id);
    }
    slot->RemoveSubstrate(*this);
    ReportAsIcon(*this, id);
    Object().Destroy();
}

bool Grass::OnMatch() {
    PlaySound(Sound::Match);
    TryCrush();
    return false;
}

void Grass::OnClear() {
    // Clearing ignores the layers left: from 3 it goes straight to 1, and TryCrush then removes
    // the grass.
    level = 1;
    TryCrush();
}

void Grass::OnClick(IHandlerVisitor& visitor) { visitor.OnClick(*this); }

void Grass::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] {
        TryCrush();
        return true;
    });
}

} // namespace Match3Engine
