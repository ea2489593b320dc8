/*
 * Pieces that share one way out: CollectItem reports the piece and destroys it. Collect reaches it
 * only after its checks, DoClear directly. The clock feeds those checks with its level, which also
 * locks it in place until hits have filled it.
 */
#include "match3/pieces/goods/brought_down.h"

#include "match3/input/booster_visitors.h"
#include "match3/pieces/piece_look.h"

namespace Match3Engine {

static bool HoldsRainbow(const Slot* slot) { return slot && slot->Holds(Constants::RAINBOW); }

// ---- All of them

void CollectableChip::Collect() {
    if (CanCollect() && CanInteract() && IsAtRest() && !GetFirstAbility()) CollectItem();
}

void CollectableChip::CollectItem() {
    // The flag is set before anything else, so a second call while it leaves can't report it
    // twice.
    if (std::exchange(destroing, true)) return;
    PlaySound(Sound::Crush);
    Report(collectId);
    DestroyChip();
}

Side CollectableChip::GetSlideGravitySide(Side mainSide, int rand) {
    using enum Side;
    // A row for each gravity side, with the two diagonals that lean that way: row 2, for falling
    // down, holds BottomLeft and BottomRight.
    constexpr Side sides[][2] = {
        {Null, Null}, {TopRight, TopLeft}, {BottomLeft, BottomRight}, {BottomRight, TopRight}, {TopLeft, BottomLeft}};
    return sides[int(mainSide)][rand];
}

Ref<Slot> CollectableChip::GetSlotForBRocket() {
    // A covered piece answers with its own slot, and one without a slot with null.
    if (!parentSlot || GetFirstAbility()) return parentSlot;
    const Side down = parentSlot->gravitySide;
    Ref<Slot> below = parentSlot->Near(down);
    if (const Ref<IPortal> portal = parentSlot->GetSubstrate<IPortal>(); portal && !below)
        below = portal->ConnectedSlot();
    if (below && CheckBottomSlot(below)) return below;
    // `first` has to be 0 or 1: it picks a column of the table of diagonals, and 1 - first is the
    // other, so both get their turn in random order.
    const int first = Chance::Range(0, 2);
    for (const int which : {first, 1 - first})
        if (Ref<Slot> aslant = parentSlot->Near(GetSlideGravitySide(down, which)); aslant && CheckBottomSlot(aslant))
            return aslant;
    return {};
}

bool CollectableChip::OnDefaultClick(const Ref<Slot>& selected) {
    return !HoldsRainbow(selected.Get()) && Chip::OnDefaultClick(selected);
}

bool CollectableChip::OnSwapBoosterSwap(Side swapSide) {
    return !parentSlot || !HoldsRainbow(parentSlot->Near(swapSide));
}

// ---- Jam, and the things of a chest

void Juice::DoSwap(IHandlerVisitor& visitor, Side swapSide) {
    if (IsAtRest()) CollectableChip::DoSwap(visitor, swapSide);
}

bool Juice::OnDefaultClick(const Ref<Slot>& selected) {
    if (HoldsRainbow(selected.Get())) return false;
    PlaySound(Sound::Click);
    PlayThenIdle("Bell_toll");
    return true;
}

void DunmarsChestItem::Describe(ClassInfo<DunmarsChestItem>& c) {
    c.Base<CollectableChip>();
    FIELDS(c, sprites);
}

void DunmarsChestItem::InitializeArt(int which) {
    if (size_t(which) < sprites.size()) ArtRoot()->SetFirstRenderer(sprites[size_t(which)]);
}

// ---- The clock

void AlarmClock::SetLevel(int value) {
    level = value;
    // Both locks hold below MAX_LEVEL: at 3 it neither falls nor swaps, and the step to 4 frees
    // it.
    lockGravity = lockSwap = !CanCollect();
    PieceLook::Show(*this);
    PlayThenIdle("MoveArrow" + std::to_string(level));
}

bool AlarmClock::OnInteract() {
    if (CanCollect()) return false;
    SetLevel(level + 1);
    PlaySound(Sound::Match);
    if (CanCollect()) PlaySound(Sound::Move, 0.5f);
    return true;
}

void AlarmClock::PlayIdleAnimation(bool queued) {
    if (CanCollect()) PlayAnimation("BellClock", queued);
}

void AlarmClock::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return OnInteract(); });
}

} // namespace Match3Engine
