/*
 * Household pieces that act on a hit. HouseholdChip lets a hit through only while `destroing` is
 * unset, so an OnInteract that ends its piece has to see that the flag is set, directly or through
 * LeaveAfter. Candles wait for each other: the last one lit starts the burning out of all.
 */
#include "match3/pieces/obstacles/household.h"

#include "engine/ui/text.h"
#include "match3/board/field_assistant.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// ---- Candles

bool Candle::OnInteract() {
    // A candle that burns already takes no hit, so it can't start the common end again.
    if (std::exchange(isIgnited, true)) return false;
    PieceLook::Show(*this);
    PlaySound(Sound::Match);
    PlayThenIdle("Ignite");
    ShowStep(ChipType::Candle);
    const std::vector<Ref<Candle>> all = Board()->GetChips<Candle>();
    if (std::ranges::all_of(all, [](const Ref<Candle>& candle) { return candle->isIgnited; }))
        for (const Ref<Candle>& candle : all) candle->StartRoutine(candle->BurnOut());
    return true;
}

// For a moment they are all seen burning.
Routine Candle::BurnOut() {
    const Hold notJudged = Session()->processing.Take();
    destroing = true;
    co_await Seconds(0.5f);
    Report(ChipType::Candle);
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    LeaveAfter(*this, Constants::CHIP_DESTROY_ANIM);
}

// ---- The tray

void CoffeeTray::Describe(ClassInfo<CoffeeTray>& c) {
    c.Base<HouseholdChip>();
    FIELDS(c, cups);
}

bool CoffeeTray::OnInteract() {
    // The children are used up in order: with 8 cups left it takes child 0, with 1 left child 7.
    SceneObject& cup = cups->Child(size_t(TRAY_ITEMS_COUNT - coffeeItems--));
    const Vector3 offset = cup.Position() - GetChipCenter();
    cup.SetActive(false);
    PlayEffect("Drops", offset);
    PlaySound(Sound::Crush);
    ReportAsIcon(*this, ChipType::CoffeeTray, offset);
    if (coffeeItems > 0)
        PlayThenIdle("CoffeeTray");
    else
        LeaveAfter(*this, "CoffeeTrayDestroy");
    return true;
}

bool CoffeeTray::OnDefaultClick(const Ref<Slot>& selected) {
    Chip::OnDefaultClick(selected);
    PlayThenIdle("CoffeeTray");
    return true;
}

// ---- The cap

void Cap::Describe(ClassInfo<Cap>& c) {
    c.Base<HouseholdChip>();
    FIELDS(c, moveCountT);
}

void Cap::SetUp(const CellData& cell) {
    movesCount = std::min(cell.countFreeMoves, 99);
    if (moveCountT) moveCountT->SetText("+" + std::to_string(movesCount));
}

bool Cap::OnInteract() {
    PlaySound(Sound::Crush);
    PlayCrushEffect();
    // The moves are given at once; LeaveAfter then sets `destroing`, so a further hit can't add
    // them again.
    Session()->SetMovesCount(Session()->MovesCount() + movesCount);
    LeaveAfter(*this, Constants::CHIP_DESTROY_ANIM);
    return true;
}

// ---- The toaster

bool Toaster::OnInteract() {
    // Set here because the routine destroys it only after the clip, and a hit meanwhile would
    // start a second one.
    destroing = true;
    StartRoutine(Pop());
    return true;
}

Routine Toaster::Pop() {
    const Hold moving = Session()->animate.Take();
    PlaySound(Sound::Crush);
    PlayEffect("Toaster");
    co_await PlayToEnd("Toaster3");
    ReportAsIcon(*this, ChipType::ToasterItem, {0, 0.7f});
    PlayCrushEffect();
    DestroyChip();
}

} // namespace Match3Engine
