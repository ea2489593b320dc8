/*
 * Wears down by levels: Hit takes one and either starts the opening routine or, when none is left,
 * lets TryCrush report and destroy it. DoClear goes straight to TryCrush whatever the level.
 */
#include "match3/pieces/goods/umbrella.h"

#include "match3/input/booster_visitors.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Umbrella::SetUp(const CellData& cell) {
    id = cell.umbrellaColorId;
    level = cell.umbrella;
    PieceLook::Show(*this);
}

bool Umbrella::Hit() {
    if (opening.IsRunning()) return true;
    // From level 2 the first hit leaves 1 and opens it; the next leaves 0 and crushes it.
    if (--level < 1) return TryCrush();
    opening = StartRoutine(ChangeLevelRoutine());
    return true;
}

// A line that it is still in waits until it is open.
Routine Umbrella::ChangeLevelRoutine() {
    const Hold notJudged = Session()->processing.Take();
    lockMatch = true;
    PlayEffect(Constants::TAP_EFFECT);
    PlaySound(Sound::Match);
    PlayThenIdle("Umbrella_Rotation");
    const float seconds = GetAnimationLength("Umbrella_Rotation");
    co_await Seconds(seconds);
    co_await NextFrame();
    lockMatch = false;
    // The new look waits until the turn is over, though Layers gives the new level from the hit
    // on.
    PieceLook::Show(*this);
}

bool Umbrella::TryCrush() {
    if (std::exchange(destroing, true)) return false;
    IMatch3ColorChipHandler::Announce(*this);
    PlaySound(Sound::Crush);
    PlayCrushEffect();
    Report(ChipType::Umbrella);
    DestroyChip();
    return true;
}

void Umbrella::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return Hit(); });
}

} // namespace Match3Engine
