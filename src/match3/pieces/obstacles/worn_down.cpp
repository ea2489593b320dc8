/*
 * Obstacles of several layers that lose at most one to hits in each event. WornChip does the
 * counting, calls OnLayerLost for each layer and Crush after the last; the kinds decide there what
 * is reported. Their DoClear goes past the layer by layer count, each in its own way.
 */
#include "match3/pieces/obstacles/worn_down.h"

#include "match3/input/booster_visitors.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// ---- All of them

void WornChip::Initialize(int layers) {
    level = layers;
    // This spends the current event, so what created the chip can't hurt it as well.
    hits.Begin();
    PieceLook::Show(*this);
}

bool WornChip::TryCrush() {
    if (level < 1 || !hits.Take()) return false;
    --level;
    PlaySound(Sound::Crush);
    OnLayerLost();
    if (level < 1) {
        Crush();
        return true;
    }
    PieceLook::Show(*this);
    PlayThenIdle(Constants::CHIP_DAMAGE_ANIM);
    return true;
}

bool WornChip::DoMatchNear(int nearId) {
    PlaySound(Sound::Match);
    TryCrush();
    return true;
}

void WornChip::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return TryCrush(); });
}

// ---- Earth

bool Ground::DoClear() {
    PlaySound(Sound::Crush);
    PlayCrushEffect();
    Crush();
    return true;
}

void Ground::Crush() {
    ReportAsIcon(*this, ChipType::Ground);
    DestroyChip();
}

bool Ground::OnDefaultClick(const Ref<Slot>& selected) {
    PlayEffect(Constants::GROUND_TAP_EFFECT, {0.2f, 0.2f});
    return RefuseTap();
}

// ---- Jelly

void ColorBlock::SetUp(const CellData& cell) {
    color = cell.colorBoxColorId;
    Initialize(cell.block);
}

bool ColorBlock::DoClear() {
    // One layer is left for TryCrush to take. If this event has already had its hit, the chip
    // stays and is redrawn with that one layer.
    level = 1;
    if (!TryCrush()) PieceLook::Show(*this);
    return true;
}

// It splashes as its fruit would.
void ColorBlock::OnLayerLost() { Content()->PlayItemCrushEffect(Constants::BERRY + std::to_string(color), Position()); }

void ColorBlock::Crush() {
    Report(ChipType::ColorBlock);
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    DestroyChipAfter(GetAnimationLength(Constants::CHIP_DESTROY_ANIM));
}

// ---- Ladybugs

void Bottle::OnLayerLost() { ReportAsIcon(*this, ChipType::Ladybug); }

bool Bottle::DoClear() {
    PlaySound(Sound::Crush);
    // Each layer stands for one ladybug, so with 3 left it reports three; level 0 then makes
    // TryCrush refuse later hits.
    for (; level > 0; --level) OnLayerLost();
    Crush();
    return true;
}

void Bottle::Crush() {
    PlayCrushEffect();
    DestroyChip();
}

} // namespace Match3Engine
