/*
 * Handles the board's input while a booster is in use, in place of the default visitor. The broom
 * passes a click to the piece, whose own handler may call ApplyHammer with what shall happen when
 * the broom lands. The swap remembers the first slot pressed, shows where its chip may go, and
 * takes the second press as the target or as a cancel. Both finish by giving control back to the
 * default visitor. Both are shared instances, so their state outlives a single use and has to be
 * reset between uses.
 */
#include "match3/input/booster_visitors.h"

#include "engine/ui/canvas.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/input/default_handler_visitor.h"
#include "match3/input/image_mask_controller.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "tutorial/steps/step_tutorials.h"

namespace Match3Engine {

static void RefreshBoosterButtons() {
    if (const Ref<HUDController> hud = Session()->HUDGetter()) hud->RefreshBoosterButtons();
}

// ---- The broom

HammerHandlerVisitor& HammerHandlerVisitor::GetInstance() {
    static HammerHandlerVisitor instance;
    return instance;
}

// The visitor hands itself over, so that the piece can call ApplyHammer on it.
void HammerHandlerVisitor::OnClick(Slot& slot) { slot.OnHammerClick(*this); }
void HammerHandlerVisitor::OnClick(Chip& chip) { chip.OnHammerClick(*this); }
void HammerHandlerVisitor::OnClick(Ability& ability) { ability.OnHammerClick(*this); }
void HammerHandlerVisitor::OnClick(Substrate& substrate) { substrate.OnHammerClick(*this); }

void HammerHandlerVisitor::ApplyHammer(Piece& target, std::function<bool()> action) {
    // Clicks during a strike are dropped. A strike lasts about a second, longer than the wait for
    // its action, so one broom can't land twice.
    if (!strike.IsRunning()) strike = Board()->Run(Strike(&target, std::move(action)));
}

Routine HammerHandlerVisitor::Strike(Ref<Piece> target, std::function<bool()> action) {
    const Hold notJudged = Session()->processing.Take();
    // Taken now, as the target may be gone after the wait or through the action, and the crush
    // effect still needs the place.
    const Vector3 position = target->GetChipCenter();
    const Ref<EffectBase> broom = PoolManager::HammerBoosterEffect_Pool.Play(position);
    co_await Seconds(0.5f);
    ++Session()->EventCount;
    // The order matters: the action runs only for a target that still exists and lies in a slot.
    // If it answers false, the visitor stays and the broom can be tried again.
    if (target && target->GetSlot() && action()) {
        PoolManager::HammerBoosterCrushEffect_Pool.Play(position);
        ShotSound(Constants::BROOM_USE_SOUND);
        Control()->SetVisitor(DefaultHandlerVisitor::GetInstance());
    }
    RefreshBoosterButtons();
    co_await Seconds(0.5f);
    if (broom) broom->Despawn();
    // The level may have ended during the waits.
    if (Logic()) Logic()->MovementIDChanged();
}

// ---- The free swap

SwapBoosterHandlerVisitor& SwapBoosterHandlerVisitor::GetInstance() {
    static SwapBoosterHandlerVisitor instance;
    return instance;
}

void SwapBoosterHandlerVisitor::OnActivate() {
    const Ref<engine::Canvas> canvas = LevelLoadController::Instance()->HUDCanvas();
    if (!canvas || FUEController::IsFueActive()) return;
    // Remembered before the canvas is lifted, for OnDeactivate to put back. During a tutorial
    // nothing is lifted and this stays empty, so nothing is put back either.
    defaultSorting = {canvas->SortingLayer(), canvas->SortingOrder()};
    canvas->SetSortingLayer(Constants::SWAP_BOOSTER_SORTING_LAYER);
    canvas->SetSortingOrder(std::max(canvas->SortingOrder(), Constants::SWAP_BOOSTER_SORTING_ORDER));
}

void SwapBoosterHandlerVisitor::OnDeactivate() {
    const Ref<engine::Canvas> canvas = LevelLoadController::Instance()->HUDCanvas();
    // Emptied as it is read, so that a later deactivation can't bring back old values.
    if (const auto before = std::exchange(defaultSorting, {}); before && canvas) {
        canvas->SetSortingLayer(before->first);
        canvas->SetSortingOrder(before->second);
    }
    Deselect();
}

void SwapBoosterHandlerVisitor::OnPressDown(Chip& chip) {
    if (!FUEController::IsFueActive()) Select(*chip.parentSlot);
}

void SwapBoosterHandlerVisitor::Select(Slot& slot) {
    // Pressing the selected slot again changes nothing; the booster stays on.
    if (selectedSlot == &slot) return;
    if (!selectedSlot) {
        selectedSlot = &slot;
        slot.ShowSelection();
        return ShowSwapMap(slot);
    }
    const Side side = Utils::GetSwapSideBySlot(*selectedSlot, slot);
    // The chip is looked up again, since it may have left the slot after the first press. Without
    // a chip or a side to swap to, the second press ends the booster.
    if (side != Side::Null && selectedSlot->GetChip())
        OnSwap(*selectedSlot->GetChip(), side);
    else
        Close();
}

void SwapBoosterHandlerVisitor::OnSwap(Chip& chip, Side swapSide) {
    const auto onSuccessSwap = [this] {
        Close();
        if (Logic()) Logic()->MovementIDChanged();
    };
    const auto onFailSwap = [this] {
        // In a tutorial a failed swap leaves the booster on, so that the step can be tried again.
        if (!FUEController::IsFueActive()) Close();
    };
    // A swap knows from its start whether it is forced, so that no later one can be.
    Animations()->forceSwap = true;
    Animations()->SwapChipTo(chip, swapSide, onSuccessSwap, onFailSwap);
    Animations()->forceSwap = false;
}

void SwapBoosterHandlerVisitor::Deselect() {
    // The field is cleared as it is read, so that the next use starts without a selection.
    if (const Ref<Slot> slot = std::exchange(selectedSlot, nullptr)) slot->HideSelection();
    if (moveMask) moveMask->Object().Destroy();
}

void SwapBoosterHandlerVisitor::Close() {
    RefreshBoosterButtons();
    Control()->SetVisitor(DefaultHandlerVisitor::GetInstance());
}

// A neighbour counts if it isn't locked, holds no chip that refuses swaps, and has no wall
// between; an empty slot will do. With only left and top open the result is 16 + 1 + 4 = 21. If
// the centre itself fails, the result is Empty, whatever lies around it.
uint8_t SwapBoosterHandlerVisitor::GetSlotMask(const Slot& centerSlot) {
    const auto checkSlotForSwap = [](const Slot* slot) {
        return slot && !FieldAssistant::IsSlotLocked(*slot) && (!slot->GetChip() || !slot->GetChip()->LockSwap());
    };
    if (!checkSlotForSwap(&centerSlot)) return Empty;
    uint8_t mask = Center;
    for (const auto& [side, bit] :
         {std::pair{Side::Left, Left}, {Side::Right, Right}, {Side::Top, Top}, {Side::Bottom, Bottom}})
        if (checkSlotForSwap(centerSlot.Near(side)) && !centerSlot.GetWall(side)) mask |= bit;
    return mask;
}

// The table covers all fifteen combinations of open sides, so null is left for Empty and for
// Center alone. A mask of 21 finds Top | Left, which is shape "5" unturned.
const SwapBoosterHandlerVisitor::MaskSettings* SwapBoosterHandlerVisitor::CheckPatternForMask(uint8_t slotMask) {
    // clang-format off
    static constexpr MaskSettings patterns[] = {
        {Left | Right | Top | Bottom, "4", 0},
        {Top | Bottom | Left, "3", 0}, {Top | Left | Right, "3", 90}, {Top | Bottom | Right, "3", 180}, {Bottom | Left | Right, "3", 270},
        {Top | Bottom, "2", 0},        {Left | Right, "2", 90},
        {Top | Left, "5", 0},          {Top | Right, "5", 90},        {Bottom | Right, "5", 180},       {Bottom | Left, "5", 270},
        {Top, "1", 0},                 {Right, "1", 90},              {Bottom, "1", 180},               {Left, "1", 270},
    };
    // clang-format on
    for (const MaskSettings& settings : patterns)
        if ((settings.pattern | Center) == slotMask) return &settings;
    return nullptr;
}

void SwapBoosterHandlerVisitor::ShowSwapMap(const Slot& centerSlot) {
    const MaskSettings* settings = CheckPatternForMask(GetSlotMask(centerSlot));
    // A chip with nowhere to go ends the booster at its first press.
    if (!settings) return Close();
    // The shapes are three cells wide and are made for cells of 100 pixels.
    const Vector3 place = FieldCamera::WorldToScreenPoint(centerSlot.Position());
    const float scale = FieldCamera::GetFieldScale() * Constants::SLOT_DISTANCE;
    moveMask = UIImageMaskController::Create(settings->name, place, 0.5f, 1, scale * 1.2f, scale, 0.4f);
    // Without a mask the slot stays selected and the swap can still be made.
    if (!moveMask) return;
    moveMask->rotation = settings->rotation;
    moveMask->ApplyParams();
}

} // namespace Match3Engine
