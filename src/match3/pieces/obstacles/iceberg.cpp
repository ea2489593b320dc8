/*
 * At its step an iceberg either sits out a stun or throws snowballs at random chips that it may
 * freeze. The mini logic waits for a still board and calls TrySpawnIce on each iceberg; SpawnIce
 * picks the targets and starts a ThrowSnowball for each, which adds the ice on landing. The holds
 * in `flying` keep a new step from starting while a ball is in the air.
 */
#include "match3/pieces/obstacles/iceberg.h"

#include "match3/kinds/mechanics.h"
#include "match3/looks/pool_manager.h"
#include "match3/pieces/covers/layers.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Iceberg::Describe(ClassInfo<Iceberg>& c) {
    c.Base<Chip>();
    FIELDS(c, snowBallSpeed);
}

void Iceberg::SetUp(const CellData& cell) {
    maxFreezeLevel = cell.icebergMaxFreezeLevel;
    spawnCount = cell.icebergSpawnCount;
}

void Iceberg::BlockIcebergSpawn(int moves) {
    blockLevel = moves;
    stunned = true;
    PlayCrushEffect();
    PlaySound(Sound::Match);
    PieceLook::Show(*this);
    PlayThenIdle(Constants::CHIP_DAMAGE_ANIM);
}

void Iceberg::TrySpawnIce() {
    if (flying.Any()) return;
    const int stars = Layers();
    if (blockLevel > 0) {
        // After a blast `blockLevel` is 3 and three steps count it down, showing 3, 2 and 1 stars;
        // the fourth clears `stunned` and throws.
        --blockLevel;
    } else {
        stunned = false;
        SpawnIce();
    }
    if (Layers() == stars) return;
    PlayCrushEffect();
    PieceLook::Show(*this);
}

bool Iceberg::AllowedChipPredicate(const Slot& slot) const {
    const Ref<Chip>& chip = slot.GetChip();
    if (slot.waitChip || slot.GetSubstrate(Constants::PORTAL) || !chip || !chip->CanInteract() || chip->id == id)
        return false;
    if (!MechanicsAssistant::IsElementPassable(*chip, MechanicsAssistant::Instance()->icebergAllowedChips))
        return false;
    const Ref<Ice> ice = chip->GetFirstAbility<Ice>();
    // Ice may be thickened while its power is below `maxFreezeLevel`; a chip without ice must have
    // no cover at all.
    return ice ? ice->Power() < maxFreezeLevel : !chip->GetFirstAbility();
}

void Iceberg::SpawnIce() {
    const Slots targets =
        Board()->GetRandomSlots([this](Slot& slot) { return AllowedChipPredicate(slot); }, spawnCount);
    if (targets.empty()) return;
    PlaySound(Sound::Crush);
    PlayThenIdle("Throw");
    for (const Ref<Slot>& target : targets) StartRoutine(ThrowSnowball(target));
}

Routine Iceberg::ThrowSnowball(Ref<Slot> target) {
    const Hold own = flying.Take(), moving = Session()->animate.Take(), matching = Session()->matching.Take();
    SlotReservation reserved;
    reserved.Add(target);
    const Ref<Chip> chip = target->GetChip();
    const Ref<EffectBase> snowball = PoolManager::Snowball_Pool.Play(GetChipCenter());
    // Glide ends at local zero, which under this parent is the target slot.
    if (snowball) snowball->Object().SetParent(&target->Object());
    // At speed 1 a distance of 3 takes 3.2 seconds, and the wait is the same when there is no
    // snowball to show.
    const float seconds = 0.2f + (target->Position() - GetChipCenter()).Length() / snowBallSpeed;
    co_await Glide(snowball ? &snowball->Object() : nullptr, seconds, engine::Ease::InOutSine, 0.25f);

    if (snowball) snowball->DespawnNow();
    PoolManager::IceDust_Pool.Play(target->Position());
    PlaySound(Sound::Move);
    // The chip may have moved or changed during the flight, so its slot and CanInteract are
    // checked again before it freezes.
    if (!chip || chip->parentSlot != target || !chip->CanInteract()) co_return;
    if (const Ref<Ice> ice = chip->GetFirstAbility<Ice>())
        ice->SetPower(ice->Power() + 1);
    else
        Board()->SetIce(*chip);
    chip->GetFirstAbility()->PlayAnimation(Constants::CHIP_APPEAR_ANIM);
}

Routine IcebergMiniLogic::SpawnIce() {
    co_await WaitForStillBoard();
    for (const Ref<Iceberg>& iceberg : Board()->GetChips<Iceberg>()) iceberg->TrySpawnIce();
}

} // namespace Match3Engine
