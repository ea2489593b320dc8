/*
 * Moves chips from an entrance to the exit paired with it. Connect has to come first, as it finds
 * the partner that the other methods go through. After that the entrance checks its chip in
 * OnFrame and starts one transfer routine at a time, while the exit tells gravity whether a chip
 * may still come out of it.
 */
#include "match3/pieces/underlays/portal.h"

#include "match3/board/field_assistant.h"
#include "match3/kinds/features.h"
#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Portal::Describe(ClassInfo<Portal>& c) {
    c.Base<Substrate>();
    FIELDS(c, exitSprite);
}

// Reads portald of the other portals, so SetUp must have run on them before. Entrance -2 pairs
// with exit 2.
void Portal::Connect() {
    for (const Ref<Portal>& other : Board()->GetSubstrates<Portal>())
        if (!Connected && other->portald == -portald) Connected = other;
    Object().SetLocalAngles({0, 0, GravityAngle(*slot) + (IsInput() ? 0 : 180)});
    if (IsInput()) return;
    ArtRoot()->SetFirstRenderer(exitSprite);
    BuildGravityMap(*slot);
}

// Without an answer from the gravity map, the entrance decides: by its chip if it has one, else by
// its own lock, else by asking its generator in turn. That may be another exit, so asking cuts a
// loop short with false.
bool Portal::CanGenToSlot(const Slot& sl) {
    if (const std::optional<bool> answer = AskGravityMap(sl)) return *answer;
    const Ref<Slot> entrance = ConnectedSlot();
    if (!entrance || asking) return false;
    if (entrance->GetChip()) return !entrance->GetChip()->LockGravity();
    if (!entrance->slotGen) return !entrance->LockGravity();
    asking = true;
    const bool comes = entrance->slotGen->CanGenToSlot(*entrance);
    asking = false;
    return comes;
}

bool Portal::ValidateMove() {
    const Ref<Chip>& chip = slot->GetChip();
    const Slot& exit = *Connected->slot;
    if (!chip || exit.GetChip() || !chip->CanInteract() || !chip->IsAtRest() || chip->LockGravity()) return false;
    if (!slot->CanInteract() || !exit.CanInteract() || slot->LockGravity() || exit.LockGravity()) return false;
    // A new event count empties the list, so a chip that went through in the last event may pass
    // again.
    if (std::exchange(passedInEvent, Session()->EventCount) != Session()->EventCount) passed.clear();
    return !std::ranges::count(passed, chip);
}

void Portal::OnFrame() {
    if (!IsInput() || !Connected || transfer.IsRunning() || !Session()->CanISolveGravity() || !ValidateMove()) return;
    passed.push_back(slot->GetChip());
    transfer = StartRoutine(TransferChipRoutine(slot->GetChip()));
}

// It counts as a fall, so the chip isn't matched on its way and the board waits for it.
Routine Portal::TransferChipRoutine(Ref<Chip> chip) {
    const Ref<GravityFeature> gravity = chip->GetFeature<GravityFeature>();
    SlotReservation reserved;
    reserved.Add(slot);
    reserved.Add(Connected->slot);
    // The chip belongs to the exit from here on, though it is drawn at the entrance until its
    // local position is set to zero.
    Connected->slot->SetChip(chip);
    chip->OnStartGravity();
    if (gravity) gravity->ActivateGravity(false);
    PlaySound(Sound::Move);
    const float going = PlayWithCovers(*chip, "PortalIn");
    if (going > 0) co_await Seconds(going);

    reserved.Release();
    slot->OnChipRemoved.Raise();
    if (gravity) gravity->ActivateGravity(true);
    // The chip may have been destroyed or taken off its slot during the wait.
    if (!chip || !chip->parentSlot) co_return;
    chip->Object().SetLocalPosition({});
    chip->OnFinishGravity();
    if (chip->destroing) co_return;
    const float coming = PlayWithCovers(*chip, "PortalOut");
    chip->PlayIdleAnimation(true);
    if (coming > 0) co_await Seconds(coming);
}

} // namespace Match3Engine
