/*
 * Holds the rules that the steps at the stall share, and the search for the slots they point at. A
 * step clears its touch rights and silences the hints, then waits for the board to rest or lets
 * the player go on, and then opens the few slots that MayTouch lets through. Swap locks, the HUD's
 * buttons and the hint flag are given back by a Finally registered beside each change. Searches
 * filter the board's slots with Matches and turn the result into areas and positions on the
 * screen.
 */
#include "tutorial/steps/stall/stall_step.h"

#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/input/default_handler_visitor.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/field_camera.h"
#include "match3/pieces/covers/water.h"
#include "match3/session/session_assistant.h"
#include "match3/statistics/level_analytics.h"

namespace Match3Engine {

// ---- Every step

bool FUEAction::IsAtHome() const { return HUDController::Current() && Logic() && !Logic()->IsFinished(); }

void FUEAction::SetSceneBeforAction() {
    areAllOpen = false;
    openSlots.clear();
    DefaultHandlerVisitor::GetInstance().DeselectSelectedSlot();
    Session()->StopHintsAnim();
    Session()->showHint = false;
    // The session is captured and checked, since it may be gone by the time the step ends.
    Finally([session = Session()] {
        if (session) session->showHint = true;
    });
}

Routine FUEAction::Approach() {
    while (!FieldCamera::Instance()->IsFieldShown || !Session()->CanIFinish()) co_await NextFrame();
    if (Session()->isPlaying && Session()->MovesCount() > 0) Control()->UnlockInput();
}

// The end of the wait doesn't tell its reason: it may be isDue, the last move or a completed
// level, so callers have to look at the board again.
Routine FUEAction::LetPlayUntil(std::function<bool()> isDue) {
    areAllOpen = true;
    while (!isDue() && Session()->MovesCount() > 0 && !Logic()->IsCompleteNow()) co_await NextFrame();
    areAllOpen = false;
}

bool FUEAction::MayTouch(const Slot& slot) const {
    return areAllOpen || std::ranges::count(openSlots, slot.GetSlot()) > 0;
}

void FUEAction::BlockNearSlots(const Slot& slot, const Slot& checkSlot) {
    for (const Side side : Utils::straightSides) {
        const Ref<Slot> near = slot.Near(side);
        // The exchange comes last, so a slot that is skipped isn't locked. One that was locked
        // before is skipped too, and its lock outlives the step. Open slots must be set before the
        // call, or they would be locked as well.
        if (!near || near.Get() == &checkSlot || MayTouch(*near) || std::exchange(near->lockSwap, true)) continue;
        Finally([near] {
            if (near) near->lockSwap = false;
        });
    }
}

void FUEAction::DisableButtons() {
    const Ref<HUDController> hud = HUDController::Current();
    hud->DisableButtons();
    Finally([this, hud] {
        // The buttons stay as they are once the level has finished or the HUD is gone.
        if (hud && IsAtHome()) hud->EnableButtons();
    });
}

void FUEAction::SendAnalytics(const DTOAnalyticsTutorial&) {
    if (Logic()) Logic()->AnalyticsCollector()->OnTutorStepSeen();
}

void FUEAction::OnTutorialSeen(const std::string& key) {
    if (Logic()) Logic()->AnalyticsCollector()->OnTutorCompleted(key);
}

void FUEWaitUntilMoveCondition::Describe(ClassInfo<FUEWaitUntilMoveCondition>& c) {
    c.Base<FUECondition>();
    FIELDS(c, movesCount);
}

void FUEWaitUntilMoveCondition::Begin() { startMoves = Session()->MovesCount(); }

bool FUEWaitUntilMoveCondition::IsMet(float) const {
    // With 20 moves at the start and movesCount 1, 19 left gives 1 and ends it; 25 left gives -5,
    // which ends it too.
    const int spent = startMoves - Session()->MovesCount();
    return spent >= movesCount || spent < 0;
}

// ---- What is pointed at

bool StallTargets::Has(const Slot& slot, std::string_view kind) {
    if (kind == Constants::WALL)
        return std::ranges::any_of(Utils::straightSides, [&](Side side) { return slot.GetWall(side); });
    if (kind == Constants::WATER) { // there is only something to learn where fruit hops across
        const Ref<Water> water = slot.GetAbility<Water>();
        return water && water->whole;
    }
    const auto isIt = [kind](const auto& piece) {
        const std::string_view name = piece ? std::string_view(piece->GetMechSettingsName()) : "";
        // What follows the kind may be digits alone: "Lizard" fits "Lizard" and "Lizard12", but
        // not "LizardEgg".
        return name.starts_with(kind) && name.find_first_not_of("0123456789", kind.size()) == name.npos;
    };
    const auto& chip = slot.GetChip();
    return isIt(chip) || (chip && std::ranges::any_of(chip->GetAbilities(), isIt)) ||
           std::ranges::any_of(slot.GetAbilities(), isIt) || std::ranges::any_of(slot.GetSubstrates(), isIt);
}

Vector2 StallTargets::Middle(const Slot& slot) { return FieldCamera::WorldToScreenPoint(slot.Position()).XY(); }

std::optional<Rect> StallTargets::Area(const Slots& slots) {
    const float cell = FieldCamera::GetFieldScale() * 100 * Constants::SLOT_DISTANCE;
    std::optional<Rect> all;
    for (const Ref<Slot>& slot : slots) {
        if (!slot) return {};
        // A square round the middle: at (300, 200) with a cell of 80 it begins at (260, 160).
        const Rect one{Middle(*slot).x - cell / 2, Middle(*slot).y - cell / 2, cell, cell};
        all = AreaAround(all.value_or(one), one);
    }
    return all;
}

Ref<Slot> StallTargets::FindSlot(Vector2 cell) { return Board()->GetSlot(int(cell.x), int(cell.y)); }

bool FUESearchStepData::Aim() {
    found = Board()->allSlots;
    // Filters a copy, so the board's own list stays whole and its order is kept.
    std::erase_if(found, [this](const Ref<Slot>& slot) { return !Matches(*slot); });
    return !found.empty();
}

std::optional<Rect> FUESearchStepData::Area() const { return StallTargets::Area(found); }

std::vector<Vector2> FUESearchStepData::GetPositions() const {
    std::vector<Vector2> positions;
    for (const Ref<Slot>& slot : found) positions.push_back(StallTargets::Middle(*slot));
    return positions;
}

void FUESearchByChipStepData::Describe(ClassInfo<FUESearchByChipStepData>& c) {
    c.Base<FUEWithAdditionalItemsStepData>();
    FIELDS(c, idChip);
}

bool FUESearchByChipStepData::Matches(const Slot& slot) const { return slot.GetChip() && slot.GetChip()->id == idChip; }

} // namespace Match3Engine
