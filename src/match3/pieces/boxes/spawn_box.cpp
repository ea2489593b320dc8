/*
 * Runs the boxes that throw new chips onto the board. A hit on a box lowers its counter and may
 * call Spawn, which starts one shared routine: it picks and reserves slots, makes chips through
 * GetSpawnChip, flies them over, swaps them in for the fruit there and ends with OnSpawnComplete.
 * There each kind decides what follows: the fruit box refills, the others may break and report
 * what did not land. The throws counter tells a box that a throw is still under way.
 */
#include "match3/pieces/boxes/spawn_box.h"

#include "match3/kinds/berry.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/pool_manager.h"
#include "match3/pieces/goods/brought_down.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// ---- The throw

void SpawnBox::Describe(ClassInfo<SpawnBox>& c) {
    c.Base<Chip>();
    FIELDS(c, spawnStartPoints);
}

bool SpawnBox::AllowedChipPredicate(const Slot& slot) const {
    if (slot.waitChip || slot.LockReplace() || slot.GetSubstrate(Constants::TRANSPORTER) ||
        slot.GetSubstrate(Constants::PORTAL))
        return false;
    const Ref<Chip>& chip = slot.GetChip();
    // An empty slot will do. A berry has to be free, not on its way into a power-up, not of the
    // box's own kind and not wanted by the goal: a box with collectId 3 passes over berries with
    // id 3.
    return !chip || (chip.As<Berry>() && !chip->LockReplace() && !chip->collapseToPowerup && chip->id != collectId &&
                     !Logic()->IsTileNeedForCompleteTarget(chip->id));
}

// The routine is static and gets a Ref in place of this, so it can outlast the box and check for
// it at the end.
void SpawnBox::Spawn(int count, bool destroyChip) { Board()->Run(SpawnRoutine(this, count, destroyChip)); }

// What is in the air lands even if the box is gone by then.
Routine SpawnBox::SpawnRoutine(Ref<SpawnBox> box, int count, bool destroyChip) {
    constexpr int LIFT = 50;
    constexpr float FADING = 0.2f;
    struct Flight {
        Ref<Slot> slot;
        Ref<Chip> chip;
        Ref<EffectBase> trail;
    };
    SessionAssistant& session = *Session();
    // These are locals of the routine, so all three holds last until it returns, OnSpawnComplete
    // included.
    const Hold moving = session.animate.Take(), waiting = session.waiting.Take(), matching = session.matching.Take();
    SlotReservation reserved;
    std::vector<Flight> flights;
    float longest = 0;
    // A count and not a flag: PopcornBag does not ask IsThrowing before it throws, and the end of
    // one throw must not hide another.
    ++box->throws;
    for (const Ref<Slot>& slot :
         Board()->GetRandomSlots([&](Slot& s) { return box->AllowedChipPredicate(s); }, count)) {
        const Ref<Chip> chip = box->GetSpawnChip();
        reserved.Add(slot);
        // The size of flights is the index of this chip, as it is added only below. With two start
        // points the third chip leaves from the first again; the list must not be empty.
        chip->SetPosition(box->GetChipCenter() +
                          box->spawnStartPoints.at(flights.size() % box->spawnStartPoints.size()));
        chip->ArtRoot()->Raise(LIFT);
        const Ref<EffectBase> trail = PoolManager::FlyParticle_Pool.Play(chip->Position());
        if (trail) trail->Object().SetParent(&chip->Object());
        const Vector3 punch = Utils::Rotate2DVec({0, 0.5f}, float(Chance::Range(0, 360)));
        longest = std::max(longest, Animations()->CollectElemFlyTo(&chip->Object(), slot->Position(), punch, 0, 0.5f,
                                                                   0.7f, 1, false, 8));
        flights.push_back({slot, chip, trail});
    }
    if (!flights.empty()) {
        // The old fruit fades during the last 0.2 seconds of the longest flight: if that takes
        // 0.9, the wait is 0.7 and then 0.2.
        co_await Seconds(longest - FADING);
        for (const Flight& flight : flights)
            if (const Ref<Berry> old = flight.slot->GetChip<Berry>()) old->PlayAnimation(Constants::CHIP_FADEOUT_ANIM);
        co_await Seconds(FADING);
    }

    int landed = 0;
    for (const auto& [slot, chip, trail] : flights) {
        if (trail) trail->DespawnNow();
        if (!chip) continue;
        // Ends what is left of the flight, so that no tween moves the chip after it is put in its
        // slot.
        engine::Tween::Complete(&chip->Object());
        // The fruit has to go first, because the check below takes a chip still in the slot for
        // one to keep.
        if (const Ref<Berry> old = slot->GetChip<Berry>()) old->HideChip();
        if (slot->GetChip()) { // another piece that is worth more has come there meanwhile
            chip->HideChip();
            continue;
        }
        chip->ArtRoot()->Raise(-LIFT);
        chip->SetPosition(slot->Position());
        slot->SetChip(chip);
        chip->movementID = session.GetMovementID();
        chip->PlayThenIdle(Constants::CHIP_BUMPDOWN_ANIM);
        ++landed;
    }
    reserved.Release();
    if (!box) co_return;
    --box->throws;
    // Chips that vanished or were hidden on landing count as missing too, not only those that
    // found no slot: 4 asked for and 3 landed gives 1.
    box->OnSpawnComplete(landed, count - landed, destroyChip);
}

// ---- Fruit

void Fruitbox::SetUp(const CellData& cell) {
    collectId = cell.fruitBox;
    PieceLook::Show(*this, collectId);
}

bool Fruitbox::TryCrush() {
    // The level stays at 0 until the throw has landed. A hit in that time is used up without
    // effect, or the level would drop below 0 and start a second throw.
    if (IsThrowing()) return true;
    --level;
    PlayCrushEffect();
    PlaySound(Sound::Match);
    PieceLook::Show(*this, collectId);
    PlayThenIdle(Constants::CHIP_DAMAGE_ANIM);
    if (level > 0) return true;
    PlaySound(Sound::Crush);
    Spawn(Constants::FRUITBOX_CHIP_CHANGE_COUNT, false);
    return true;
}

Ref<Chip> Fruitbox::GetSpawnChip() {
    return Board()->GetNewChip(collectId == ChipType::Nut ? Constants::NUT
                                                          : Constants::BERRY + std::to_string(collectId));
}

void Fruitbox::OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) {
    level = Constants::FRUITBOX_MAX_LEVEL;
    PieceLook::Show(*this, collectId);
    PlayThenIdle(Constants::CHIP_BUMPDOWN_ANIM);
}

bool Fruitbox::OnDefaultClick(const Ref<Slot>& selected) {
    Chip::OnDefaultClick(selected);
    PlayThenIdle("FruitboxTap");
    return true;
}

// ---- Shovels

void GardenBox::SetUp(const CellData& cell) {
    level = cell.gardenBox;
    hits.Begin();
    PieceLook::Show(*this);
}

bool GardenBox::DoExplode() {
    // hits.Take comes last, so a blast that is turned away during a throw does not use up the
    // take.
    if (level < 1 || IsThrowing() || !hits.Take()) return true;
    --level;
    PlaySound(Sound::Match);
    PieceLook::Show(*this);
    PlayThenIdle(Constants::CHIP_DAMAGE_ANIM);
    // From level 2 to 1 it throws the usual number and stays; from 1 to 0 it throws a single
    // shovel and is destroyed once that is down.
    Spawn(level > 0 ? Constants::GARDENBOX_CHIP_CHANGE_COUNT : 1, level < 1);
    return true;
}

Ref<Chip> GardenBox::GetSpawnChip() { return Board()->GetNewChip(Constants::SHOVEL); }

void GardenBox::OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) {
    for (; missingCount > 0; --missingCount) ReportAsIcon(*this, ChipType::Shovel);
    if (!destroyChip) return;
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    DestroyChip();
}

// ---- The chest

bool DunmarsChest::Attack() {
    // Tests and sets the flag in one step. Of two calls at once the first takes HP from 4 to 3,
    // and the second finds the flag set and changes nothing.
    if (HP < 1 || std::exchange(shaking, true)) return false;
    --HP;
    CallLater(0.1, [this] { shaking = false; });
    PlaySound(Sound::Match);
    PlayEffect("Hit");
    PieceLook::Show(*this);
    PlayThenIdle(Constants::CHIP_DAMAGE_ANIM);
    if (HP < 1) Spawn(SPAWN_ITEM_COUNT, true);
    return true;
}

bool DunmarsChest::AllowedChipPredicate(const Slot& slot) const {
    return SpawnBox::AllowedChipPredicate(slot) && !slot.GetSubstrate(Constants::COLLECTOR);
}

Ref<Chip> DunmarsChest::GetSpawnChip() {
    const Ref<DunmarsChestItem> item = Board()->GetNewChip<DunmarsChestItem>(Constants::DUNMARs_CHEST_ITEM);
    // Counts up from 0, so the four things of a full throw get the art numbers 0 to 3.
    item->InitializeArt(spawnCounter++);
    return item;
}

void DunmarsChest::OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) {
    for (; missingCount > 0; --missingCount) ReportAsIcon(*this, ChipType::DunmarsChestItem);
    PlaySound(Sound::Crush);
    PlayCrushEffect();
    // Leaves without looking at destroyChip, since its only throw is the one at HP 0.
    LeaveAfter(*this, Constants::CHIP_DESTROY_ANIM);
}

bool DunmarsChest::OnDefaultClick(const Ref<Slot>& selected) {
    PlaySound(Sound::Click);
    PlayThenIdle("DunmarsChest_Tap");
    return false;
}

// ---- Popcorn

void PopcornBag::SetUp(const CellData& cell) {
    collectId = ChipType::Popcorn;
    popcornSpawnCount = std::max(cell.popcornSpawnCount, 0);
    acts.Begin();
}

void PopcornBag::TryCrush(bool force) {
    if (level < 1 || !acts.Take()) return;
    if (force) {
        --level;
        PlayCrushEffect();
        PlaySound(Sound::Crush);
        // The first forced hit, from 2 to 1, only damages the bag. The second falls through to the
        // throw below, with CRUSH_SPAWN_COUNT and destroyChip set.
        if (level > 0) {
            PieceLook::Show(*this);
            return PlayThenIdle(Constants::CHIP_DAMAGE_ANIM);
        }
    }
    PlaySound(Sound::Move);
    PlayThenIdle("PopcornboxCrush");
    Spawn(force ? CRUSH_SPAWN_COUNT : popcornSpawnCount, force);
}

Ref<Chip> PopcornBag::GetSpawnChip() { return Board()->GetNewChip(Constants::POPCORN); }

void PopcornBag::OnSpawnComplete(int spawnedCount, int missingCount, bool destroyChip) {
    // The goal grows only by what has landed, and only while it still wants popcorn: 3 thrown and
    // 2 landed raises it by 2.
    if (spawnedCount > 0 && StillWanted(ChipType::Popcorn, 0) > 0) RaiseGoal(ChipType::Popcorn, spawnedCount);
    if (!destroyChip) return;
    ReportAsIcon(*this, id);
    LeaveAfter(*this, Constants::CHIP_DESTROY_ANIM);
}

Routine PopcornMiniLogic::SpawnPopcorn() {
    co_await WaitForStillBoard();
    // Unforced, so no layer is lost; a bag whose act for this event is already taken stays quiet.
    for (const Ref<PopcornBag>& bag : Board()->GetChips<PopcornBag>()) bag->TryCrush(false);
}

} // namespace Match3Engine
