/*
 * Fills a bottle with one colour after another. The mini logic feeds a collected chip to a single
 * bottle, and FillIn and OnProccesing show the level rise. PourOut reports the full bottle,
 * empties it and either sets it up for the next colour or destroys it after the last.
 */
#include "match3/pieces/vessels/color_bottle.h"

#include "match3/kinds/berry.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/pool_manager.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void ColorBottle::Describe(ClassInfo<ColorBottle>& c) {
    c.Base<Vessel>();
    FIELDS(c, luquidRenderer, luquidTopRenderer, liquidEnumeration, liquidRange);
}

void ColorBottle::SetUp(const CellData& cell) {
    colorEnumeration = Match3Level::NumbersOf(cell.cbColorId);
    SetCapacity(float(cell.cBCapacity));
    SetLiquidSkin();
}

void ColorBottle::SetLiquidSkin() {
    ProccesSpeed = Constants::COLOR_BOTTLE_FILLING_SPEED;
    // Colours above 6 share entry 6. The list must reach as far as the colour, as at throws beyond
    // its end.
    const Color liquid = liquidEnumeration.at(size_t(std::min(WantedColor(), 6)));
    luquidRenderer->SetColor(liquid);
    luquidTopRenderer->SetColor(engine::Lerp(liquid, Color(), 0.4f));
    PieceLook::Show(*this);
    OnProccesing();
}

void ColorBottle::OnProccesing() {
    if (PoolManager::unseen || !luquidRenderer->Sprite()) return;
    const float shown = engine::Lerp(liquidRange.x, liquidRange.y, FillingProgress() / Capacity());
    luquidRenderer->OwnMaterial()->SetFloat("_Direction", 2);
    luquidRenderer->OwnMaterial()->SetFloat("_Filled", shown);
    const float height = luquidRenderer->Sprite()->Art().inked.height / engine::Sprite::PixelsPerUnit;
    // The surface sits at zero when the bottle is full and sinks from there: with a range of 0.1
    // to 0.9, half full and a height of 2, it lies at (0.5 - 0.9) * 2 = -0.8.
    luquidTopRenderer->Object().SetLocalPosition({0, (shown - liquidRange.y) * height});
}

void ColorBottle::FillIn(float amount) {
    // PourOut passes a negative amount, which gets no bump.
    if (amount > 0) PlayThenIdle(Constants::CHIP_BUMPDOWN_ANIM);
    Vessel::FillIn(amount);
}

Routine ColorBottle::PourOut() {
    // Held through the waits until the routine ends, by either way out.
    const Hold notJudged = Session()->processing.Take();
    PlaySound(Sound::Crush);
    PlayEffect("Full");
    ReportAsIcon(*this, ChipType::ColorBottle);
    co_await Seconds(0.2f);
    ProccesSpeed = Constants::COLOR_BOTTLE_UNFILLING_SPEED;
    FillIn(-Capacity());
    co_await While([&] { return Processing(); });
    // With two colours the index goes to 1 and the bottle starts again; the next time it reaches 2
    // and the bottle is crushed.
    if (++targetColorIndex < colorEnumeration.size()) {
        ReserveCapacity(-Capacity());
        SetLiquidSkin();
        co_return;
    }
    const Hold moving = Session()->animate.Take();
    destroing = true;
    co_await PlayToEnd("ColorBottleCrush");
    PlayCrushEffect();
    OnClear(); // clears what covers the bottle
    DestroyChip();
}

Ref<Slot> ColorBottle::GetSlotForBRocket() {
    return Board()->GetRandomSlot(
        [this](Slot& slot) { return slot.GetChip<Berry>() && slot.GetChip()->id == WantedColor(); });
}

bool ColorBottleMiniLogic::ChipCollectHandler(const CollectItemData& data) {
    Ref<ColorBottle> best;
    for (const Ref<ColorBottle>& bottle : Board()->GetItems<ColorBottle>())
        if (bottle->Wants(data.id) && (!best || bottle->Capacity() >= best->Capacity())) best = bottle;
    if (best) best->Feed(data);
    return bool(best);
}

} // namespace Match3Engine
