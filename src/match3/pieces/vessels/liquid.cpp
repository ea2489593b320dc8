/*
 * Pours matched chips into vessels and moves the level that is shown. Feeding reserves a unit,
 * flies a copy of the chip over, then raises the limit. A routine draws the progress after that
 * limit and, once level with it, calls the hook for full or empty.
 */
#include "match3/pieces/vessels/liquid.h"

#include "match3/input/booster_visitors.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/fly_animation.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

void ILiquidBottle::FillIn(float amount) {
    const float before = std::exchange(limit, std::clamp(limit + amount, 0.f, capacity));
    // A running routine picks up the new limit by itself, so no second one is started. Pouring
    // into a bottle whose limit is at capacity changes nothing and starts nothing.
    if (limit != before && !std::exchange(processing, true))
        dynamic_cast<Component&>(*this).StartRoutine(FillRoutine());
}

Routine ILiquidBottle::FillRoutine() {
    while (progress != limit) {
        // Gaps above three units close faster: at speed 1, a gap of 6 starts at two units a
        // second. The last step lands exactly on the limit, which the loop's comparison needs.
        const float gap = limit - progress, step = ProccesSpeed * std::max(gap / 3, 1.f) * Clock::Delta();
        progress = std::abs(gap) <= step ? limit : progress + std::copysign(step, gap);
        OnProccesing();
        co_await NextFrame();
    }
    // Cleared before the hooks, so that a hook which calls FillIn gets a new routine.
    processing = false;
    if (Filled())
        OnFilled();
    else if (Emptied())
        OnEmptied();
}

void LiquidBottle::Describe(ClassInfo<LiquidBottle>& c) {
    c.Base<Component>();
    c.Property(
        "ProccesSpeed", [](LiquidBottle& b) { return b.ProccesSpeed; },
        [](LiquidBottle& b, const float& v) { b.ProccesSpeed = v; });
    c.Property(
        "capacity", [](LiquidBottle& b) { return b.Capacity(); },
        [](LiquidBottle& b, const float& v) { b.SetCapacity(v); });
}

void Vessel::Feed(const CollectItemData& data) {
    // Promised before the flight: with capacity 3 and three chips in the air, Wants already says
    // no.
    ReserveCapacity(1);
    Board()->Run(CollectChipRoutine(this, data));
}

// What a full one then does has holds of its own, so a last move isn't judged too early.
Routine Vessel::CollectChipRoutine(Ref<Vessel> vessel, CollectItemData data) {
    const Hold notJudged = Session()->processing.Take();
    const Ref<EffectBase> copy = PoolManager::CopyChip(data);
    const Ref<FlyAnimation> flight = copy->Get<FlyAnimation>();
    const float seconds = flight ? flight->FlyTo(vessel->GetChipCenter()) : 0;
    ShotSound(Constants::MATCH_FLY, 0.4f);
    co_await Seconds(seconds);
    if (copy) copy->DespawnNow();
    // The routine runs on the board, so the vessel may be gone after the flight.
    if (!vessel) co_return;
    if (!vessel->Processing()) vessel->PlaySound(Sound::Move);
    vessel->FillIn(1);
    co_await While([&] { return vessel && vessel->Processing(); });
}

void Vessel::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [] { return false; });
}

void FeedingMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    Logic()->OnCollectItem.Add(this, &FeedingMiniLogic::ChipCollectHandler);
}

} // namespace Match3Engine
