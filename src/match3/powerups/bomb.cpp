/*
 * Sets bombs off and spreads their blast over the board. Ignite decides whether a bomb may go and
 * marks it as exploding; the Crush routine then runs the blast, closes the event and destroys the
 * chip. The blast takes its slots from the bomb's own map or, after a swap of two bombs, from the
 * shape of their mix, and has each slot hit after a delay that grows with its distance. The
 * session's event count ties this together: a bomb that isn't forced refuses to go off while the
 * count is still the one it was created under.
 */
#include "match3/powerups/bomb.h"

#include "match3/input/booster_visitors.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/pool_manager.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Bomb::Describe(ClassInfo<Bomb>& c) {
    c.Base<Chip>();
    FIELDS(c, Radius, Energy, mixBombRange, highLightSp);
}

void Bomb::OnCreated() {
    Chip::OnCreated();
    if (Session()) birth = Session()->EventCount;
}

// ---- Going off

bool Bomb::Ignite(bool force) {
    if (isWorking || destroing || (!force && birth == Session()->EventCount)) return false;
    if (!parentSlot) {
        Log::Error("[Bomb.TryCrush] Bomb not in slot");
        return false;
    }
    // Both flags make IsExploding true. Since isWorking also blocks a second Ignite, it has to
    // outlast the pauses of a bomb with several blasts.
    return isWorking = matching = true;
}

bool Bomb::TryCrush(bool force) {
    if (!Ignite(force)) return false;
    StartRoutine(Crush());
    return true;
}

bool Bomb::ActivatePowerup() {
    return Session()->CanIAnimate() && !LockSwap() && !parentSlot->lockDoubleTap && TryCrush(false);
}

Routine Bomb::Crush() {
    const Hold exploding = Session()->animate.Take();
    co_await Blast();
    EndBlast();
    DestroyChip();
}

Routine Bomb::Blast() {
    const Point cell = parentSlot->Cell();
    const bool mixed = ExplosionMix != ExplosionMixType::None;
    parentSlot->TryDestroyGrass();
    reached.Add(parentSlot);
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    PlaySound(Sound::Crush);
    if (!mixed) ShowCrushEffect();

    // Built before the first wait, from the cell where the bomb stood when it went off.
    const ExplosionMap map =
        mixed ? BoostManager::GetExplosionMapForMix(ExplosionMix, cell.X, cell.Y) : GetExplosionMap(cell.X, cell.Y);
    float longest = 0;
    for (size_t i = 0; i < map.size(); ++i) {
        // A mixed map is sorted by wave, so a change of type starts the next one, 0.3 seconds
        // after the last. A wave whose slots were all taken by earlier ones has no entry and so
        // neither effect nor pause.
        if (mixed && (i == 0 || map[i].explosionType != map[i - 1].explosionType)) {
            if (i > 0) co_await Seconds(0.3f);
            PlayMixCrushEffects(map[i].explosionType);
        }
        // Keeps rockets from aiming at what this blast clears anyway. Slots with an ability stay
        // open to them.
        if (!mixed && !map[i].slot->GetFirstSlotAbility()) BombRocket::Reserve(map[i].slot);
        // Delays count from the start of their own wave, so waiting for the longest after the last
        // wave covers the earlier ones too.
        longest = std::max(longest, ProcessSlotDistance(map[i]));
    }
    Shock(map);
    Announce();
    if (Energy > 0 && Logic()) Logic()->CollectEnergy(Energy, *this);
    if (IsLastBlast()) Report(id);
    co_await Seconds(longest);
    reached.Release();
}

void Bomb::EndBlast() {
    ++Session()->EventCount;
    Session()->GetMovementID();
    // Reset only after the blast, since the map, the delays, the effects and Announce all read it.
    ExplosionMix = ExplosionMixType::None;
    BombRocket::unavailableTargetSlots.clear();
}

void Bomb::Announce() {
    EventManager::Call<IMatch3BombHandler>([this](auto& handler) { handler.OnBombCollect(*this, ExplosionMix); });
}

int Bomb::GetExplosionRadius() const {
    const BoostManager::MixShape* shape = BoostManager::ShapeOf(ExplosionMix);
    // For mixes with lines the wave spreads at an even pace from the first cell on; otherwise the
    // inner part is as wide as the bomb's own reach, 2 for Radius 1.
    return shape && shape->lines > 0 ? 1 : Radius + 1;
}

float Bomb::WaveDelay(float distance, int explosionRadius) {
    // The inner part takes 0.15 seconds in all, then each further cell 0.085. With radius 2, a
    // distance of 1 gives 0.075, 2 gives 0.15 and 4 gives 0.32. The radius must be above zero, as
    // it divides.
    const float beyond = distance - float(explosionRadius);
    return beyond <= 0 ? distance / float(explosionRadius) * 0.15f : 0.15f + beyond * 0.085f;
}

float Bomb::ProcessSlotDistance(const SlotDistance& s) {
    const float delay = WaveDelay(s.distance, GetExplosionRadius());
    Slot* const slot = s.slot.Get();
    // The timer is the slot's own, not the bomb's.
    slot->CallLater(delay, [slot] { slot->OnExplode(); });
    reached.Add(slot);
    return delay;
}

// ---- Looks

void Bomb::Shock(const ExplosionMap&) { Animations()->Explode(Position(), float(Radius + 3) * 0.9f, 15, 0.2f); }

void Bomb::ShowCrushEffect() { PlayRoundExplosion(Radius); }

void Bomb::PlayRoundExplosion(int radius) const {
    const float scale = 0.9f + 0.55f * float(radius);
    if (const Ref<EffectBase> blast = PoolManager::BombCrushEffect_Pool.Play(Position()))
        blast->Object().SetLocalScale({scale, scale, 1});
}

void Bomb::PlayLineExplosion(float angle, int count) const {
    // One streak runs through the middle, three also cover the neighbours on both sides. The
    // offsets turn with the angle, so at 90 degrees they lie left and right. `count` may be 3 at
    // most.
    constexpr float aside[] = {0, Constants::SLOT_DISTANCE, -Constants::SLOT_DISTANCE};
    for (int i = 0; i < count; ++i)
        if (const Ref<EffectBase> streak =
                PoolManager::LineCrushEffect_Pool.Play(Position() + Utils::Rotate2DVec({0, aside[i]}, angle)))
            streak->Object().SetLocalAngles({0, 0, angle});
}

void Bomb::PlayMixCrushEffects(ExplosionType wave) const {
    // Needs a mix that has a row in the table, as the shape is read without a check.
    const BoostManager::MixShape& shape = *BoostManager::ShapeOf(ExplosionMix);
    PlaySound(Sound::Crush);
    switch (wave) {
    case ExplosionType::Radial:
        return PlayRoundExplosion(shape.radius);
    case ExplosionType::HorLine:
        return PlayLineExplosion(0, shape.lines);
    case ExplosionType::VerLine:
        return PlayLineExplosion(90, shape.lines);
    case ExplosionType::Diagonal:
        PlayLineExplosion(45, 1);
        return PlayLineExplosion(-45, 1);
    }
}

void Bomb::DoHighlight(float duration, float delay) {
    if (highLightSp) engine::Tween::Fade(highLightSp, 0.7f, duration).Delay(delay);
}

void Bomb::DoUnHighlight(float duration, float delay) {
    if (highLightSp) engine::Tween::Fade(highLightSp, 0, duration).Delay(delay);
}

// ---- Touches

void Bomb::DoSwap(IHandlerVisitor& visitor, Side swapSide) {
    Chip::DoSwap(visitor, swapSide);
    PlaySound(Sound::Move);
}

bool Bomb::OnDefaultClick(const Ref<Slot>& selected) {
    // Only a tap on the slot that is already selected sets it off; the first one is an ordinary
    // click.
    if (selected != parentSlot) return Chip::OnDefaultClick(selected);
    // A new event, so that a bomb made by the previous one isn't refused by Ignite.
    ++Session()->EventCount;
    Session()->Act([this] { return ActivatePowerup(); });
    return true;
}

void Bomb::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return TryCrush(false); });
}

// ---- The double bomb

void DoubleBomb::Describe(ClassInfo<DoubleBomb>& c) {
    c.Base<Bomb>();
    FIELDS(c, Charge, alternativeLook);
}

bool DoubleBomb::DoClear() {
    // A clear makes do with one blast, but a bomb that is already going off keeps its count.
    if (!isWorking) Charge = 1;
    return Bomb::DoClear();
}

Routine DoubleBomb::Crush() {
    const Hold notJudged = Session()->processing.Take();
    // With Charge 2 the loop runs once at 1, then the count drops to 0 and the plain Crush makes
    // the last blast. Only at 0 does IsLastBlast hold, so the bomb is reported once.
    while (--Charge > 0) {
        {
            const Hold exploding = Session()->animate.Take();
            co_await Blast();
            if (alternativeLook) ArtRoot()->SetFirstRenderer(alternativeLook);
            PlayThenIdle(Constants::CHIP_APPEAR_ANIM);
            // Between blasts it is an ordinary chip again to look at, but isWorking stays set, so
            // a hit or swap can't start a second Crush.
            matching = lockSwap = false;
            co_await Seconds(0.5f);
            EndBlast();
        }
        co_await Until([] { return Session()->CanIWait(); });
        // It may have lost its slot while the board moved, and the next blast reads that slot.
        if (!parentSlot) co_return;
        matching = true;
        Radius = 1;
    }
    co_await Bomb::Crush();
}

} // namespace Match3Engine
