/*
 * Pieces that go at the first hit, with `destroing` letting that through only once. The star berry
 * settles which goal it counts for before it hands over to the shared TryCrush.
 */
#include "match3/pieces/goods/touched.h"

#include "match3/input/booster_visitors.h"

namespace Match3Engine {

bool TouchedChip::TryCrush() {
    if (std::exchange(destroing, true)) return false;
    matching = true;
    PlaySound(Sound::Crush);
    PlayCrushEffect();
    // When Report answers true the chip goes at once; otherwise it plays its own end and stays for
    // the length of that clip.
    if (Report(collectId)) {
        DestroyChip();
        return true;
    }
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    DestroyChipAfter(GetAnimationLength(Constants::CHIP_DESTROY_ANIM));
    return true;
}

void Nut::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return TryCrush(); });
}

void BerryWithStar::OnCreated() {
    collectId = StarOf(id);
    TouchedChip::OnCreated();
}

bool BerryWithStar::TryCrush() {
    // The flag is only read here: the shared TryCrush sets it and would refuse if it were already
    // up.
    if (destroing) return false;
    IMatch3ColorChipHandler::Announce(*this);
    if (BerryWithStarMiniLogic::CollectAllBerries()) collectId = ChipType::BerriesWS;
    return TouchedChip::TryCrush();
}

bool BerryWithStarMiniLogic::CollectAllBerries() {
    const auto& wanted = Board()->fieldData->starGoal1;
    return wanted && wanted->colorId == ChipType::BerriesWS;
}

void BerryWithStarMiniLogic::InitChip() {
    chipId = goal->colorId;
    if (bornChance == 0) bornChance = 100;
    if (!CollectAllBerries()) return;
    for (const Match3Level::Fruits& fruit : Board()->fieldData->fruits) spawnIds.push_back(StarOf(fruit.num));
}

} // namespace Match3Engine
