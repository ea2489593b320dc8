/*
 * Takes collectable items off the collector cells. The mini logic gathers the collectors once,
 * then tries them in each frame in which nothing holds animate.
 */
#include "match3/pieces/underlays/collector.h"

#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Collector::SetUp(const CellData& cell) { Object().SetLocalAngles({0, 0, GravityAngle(*slot)}); }

void Collector::TryCollectTarget() {
    const Ref<Chip> chip = slot->GetChip();
    auto* const item = dynamic_cast<ICollectableItem*>(chip.Get());
    if (!item) return;
    item->Collect();
    // The reference turns empty when Collect has destroyed the chip; an item that stays gets no
    // effect.
    if (!chip) PlayCrushEffect();
}

void CollectorMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    cachedCollectors = Board()->GetSubstrates<Collector>();
}

void CollectorMiniLogic::OnFrame() {
    if (Session()->animate.Any()) return;
    for (const Ref<Collector>& collector : cachedCollectors)
        if (collector) collector->TryCollectTarget();
}

} // namespace Match3Engine
