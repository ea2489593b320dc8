/*
 * Blasts the four neighbours of a bomb rocket and sends rockets to chosen targets. TryCrush starts
 * the blast and, while the level is still open, creates a Rocket for each target; these fly on
 * their own and hit their slot on landing. A shared list of reserved slots keeps targets apart
 * from what is about to be cleared. Entries are taken out again when the blast ends or a rocket
 * lands.
 */
#include "match3/powerups/bomb_rocket.h"

#include "engine/animation/particles.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/powerups/rocket_targets.h"
#include "match3/session/session_assistant.h"
#include "ui/animation/tweener_utils.h"

namespace Match3Engine {

void BombRocket::Describe(ClassInfo<BombRocket>& c) {
    c.Base<Bomb>();
    FIELDS(c, oneRocket, twoRocket);
}

void BombRocket::Reserve(const Ref<Slot>& slot) {
    std::erase(unavailableTargetSlots, nullptr); // slots of earlier boards are gone
    // Null, blocked and already listed slots are turned down, so the list holds no duplicates.
    if (IsAvailable(slot)) unavailableTargetSlots.push_back(slot);
}

bool BombRocket::IsAvailable(const Ref<Slot>& slot) {
    return slot && !std::ranges::count(unavailableTargetSlots, slot) && !std::ranges::count(fueBlockedSlots, slot);
}

void BombRocket::Initialize(int count) {
    rocketCount = count;
    ArtRoot()->SetFirstRenderer(count == 1 ? oneRocket : twoRocket);
}

bool BombRocket::TryCrush(bool) {
    if (!Ignite(true)) return false;
    // Without a level, or after it is finished, there is only the blast.
    const bool aims = Logic() && !Logic()->IsFinished();
    StartRoutine(Crush());
    if (aims) TrySpamRocket(ChooseRocketTargets(rocketCount));
    return true;
}

void BombRocket::ExplodeWithoutRockets() {
    if (Ignite(true)) StartRoutine(Crush());
}

Routine BombRocket::Crush() {
    const Hold exploding = Session()->animate.Take();
    // Ignite refuses from here on, whatever `force` says.
    destroing = true;
    // Kept for after the wait, when parentSlot may have changed.
    const Ref<Slot> own = parentSlot;
    own->TryDestroyGrass();
    reached.Add(own);
    // Reserved before the wait, so that rockets chosen during the blast look elsewhere.
    Reserve(own);
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    // Radius 0 reaches one cell: a neighbour at distance 1 is in, a diagonal one at 1.41 is out.
    const ExplosionMap map = BoostManager::GetExplosionRadial(own->x, own->y, 0);
    float longest = 0;
    for (const SlotDistance& entry : map) {
        // No blast hurts these two, so a rocket may still be of use there.
        if (!entry.slot->Holds(Constants::ANIMAL) && !entry.slot->Holds(Constants::JAM)) Reserve(entry.slot);
        longest = std::max(longest, ProcessSlotDistance(entry));
    }
    co_await Seconds(longest);

    Announce();
    if (Energy > 0 && Logic()) Logic()->CollectEnergy(Radius + 1, *this);
    reached.Release();
    // Takes out its own entries one by one, so that reservations made by others stay. A locked
    // slot may be waiting for a rocket, and its entry goes when that lands.
    std::erase(unavailableTargetSlots, own);
    for (const SlotDistance& entry : map)
        if (!entry.slot->locked) std::erase(unavailableTargetSlots, entry.slot);
    DestroyChip();
}

void BombRocket::TrySpamRocket(const std::vector<Ref<Slot>>& targetList) {
    float delay = 0;
    for (size_t i = 0; i < targetList.size(); ++i) {
        // Rockets for the same slot follow each other by 0.3 seconds: targets A, A, A, B get 0,
        // 0.3, 0.6 and 0. This needs equal targets to stand side by side in the list.
        delay = i > 0 && targetList[i] == targetList[i - 1] ? delay + 0.3f : 0;
        const Ref<Rocket> rocket = Content()->GetItem<Rocket>(Constants::ROCKET);
        rocket->SetPosition(Position());
        rocket->ArtRoot()->Raise(int(i));
        rocket->MoveToSlot(targetList[i], delay);
    }
}

// ---- In flight

void Rocket::Describe(ClassInfo<Rocket>& c) {
    c.Base<Chip>();
    FIELDS(c, moveSpeed, moveCurve, shadow, shadowSize);
}

Routine Rocket::Fly(Ref<Slot> slot, float delay) {
    constexpr float Dive = 0.45f;
    // Held until the routine ends, so through the landing as well.
    const Hold flying = Session()->gravity.Take();
    slot->locked = slot->waitChip = true;
    PlaySound(Sound::Move);
    PlayAnimation("Fly_Bomb_Rocket");
    co_await Seconds(GetAnimationLength("Fly_Bomb_Rocket") + delay);

    const Vector3 start = Position(), target = slot->GetChipCenter();
    // The root keeps long flights short: at speed 100, a length of 400 takes 3 seconds and 100
    // takes 2.
    const float whole = std::sqrt((target - start).Length() / moveSpeed) + 1;
    const float seconds = whole + TweenerUtils::GetDuration(start, target);
    TweenerUtils::MoveBySpiral(&Object(), start, target, whole).Ease(moveCurve);
    engine::ParticleEmitter::PlayAll(Object());
    Vector3 last = start;
    for (float time = 0; time < seconds; time += Clock::Delta()) {
        // Its head points where it goes.
        if (const Vector3 step = Position() - last; step.Length() > 1e-3f)
            Object().SetLocalAngles({0, 0, Utils::AngleOf(step)});
        last = Position();
        // Rises to 1 in the first half second and sinks back to 0 during the dive. The shadow
        // moves away and darkens with it, up to an alpha of 0.25.
        const float height = std::min({time / 0.5f, (seconds - time) / Dive, 1.f});
        if (shadow) {
            shadow->Object().SetPosition(last + shadowSize * height);
            shadow->SetColor(shadow->Color().WithAlpha(0.25f * height));
        }
        // The check keeps the dive animation from starting anew on each frame.
        if (time >= seconds - Dive && !IsAnimationPlaying("Destroy_Bomb_Rocket")) PlayAnimation("Destroy_Bomb_Rocket");
        co_await NextFrame();
    }
    // The loop counts frame times, so the tween may not be quite done when it ends.
    engine::Tween::Complete(&Object());
    OnMoveComplete(*slot);
}

void Rocket::OnMoveComplete(Slot& slot) {
    // A new event, so that a bomb made in the last one can be set off by this hit.
    ++Session()->EventCount;
    // Opened before the hit, so the chip reacts in a slot that is no longer shut.
    slot.locked = slot.waitChip = false;
    std::erase(BombRocket::unavailableTargetSlots, &slot);
    // Looked up on landing, as the chip may have changed since the target was chosen. An empty
    // slot takes the hit itself.
    if (slot.GetChip())
        slot.GetChip()->OnRocketHit();
    else
        slot.OnExplode();
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    engine::ParticleEmitter::StopAll(Object());
    DestroyChipAfter(0.5f); // its trail lingers
}

} // namespace Match3Engine
