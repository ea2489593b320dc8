/*
 * Counts what leaves the board against the goals of the level and decides when they are met.
 * Initialize fills `collecting` and the HUD's crates; from then on Collect finds an open goal for
 * a piece, raises `collectedNow` at once and starts a routine that raises `collected` after the
 * flight. Both counts go through one test, AreAllMet: the early one locks input and promises the
 * win, the late one serves IsComplete. What the player sees comes from GoalsAsSeen, which works on
 * copies and leaves the real counts alone.
 */
#include "match3/levels/collect_level_logic.h"

#include "match3/board/chip_set.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/input/control_assistant.h"
#include "match3/kinds/mini_logic.h"
#include "match3/looks/fly_animation.h"
#include "match3/looks/pool_manager.h"
#include "match3/pieces/obstacles/household.h"
#include "match3/pieces/underlays/grass.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

void CollectLevelLogic::Initialize(int levelNum, const FieldData& fd) {
    LevelLogic::Initialize(levelNum, fd);
    collecting = FieldAssistant::GetTargetsList(fd);

    for (const CollectingProgressData& goal : collecting) lockReplaceIds.push_back(goal.id);
    const auto addColors = [this](const std::vector<int>& colors) {
        lockReplaceIds.insert(lockReplaceIds.end(), colors.begin(), colors.end());
    };
    for (const Match3Level::LineData& line : fd.lines)
        for (const CellData& cell : line.cells) addColors(Match3Level::NumbersOf(cell.cbColorId));
    if (fd.colorBottles)
        for (const Match3Level::ColorBottleData& bottle : *fd.colorBottles) addColors(bottle.colorEnumeration);
    // What is left are the colours that goals, cells or bottles name but the chip set doesn't
    // have. An id named twice stays twice.
    std::erase_if(lockReplaceIds, [](int id) { return !IsColor(id) || ChipSet::HasChip(id); });

    if (const auto hud = HUDController::Current())
        for (const CollectingProgressData& goal : collecting) hud->AddSlotToCollectPanel(goal.id, goal.need);
    // The listeners run after the crates are made and before their first figures, so a goal that
    // they change is shown with its new numbers.
    OnInitialized.Raise();
    UpdateCollectingDataInHUD();
}

bool CollectLevelLogic::Collect(const CollectItemData& data) {
    // Goals with one id fill up in turn: with needs of 10 and 5, the eleventh piece goes to the
    // second. Once both are full, the base class gets it.
    const auto goal = std::ranges::find_if(
        collecting, [&](const auto& each) { return each.id == data.id && !each.IsTargetComplete(); });
    if (goal == collecting.end() || IsFinished()) return LevelLogic::Collect(data);
    ++goal->collectedNow;
    StartRoutine(CollectChipRoutine(data, size_t(goal - collecting.begin())));
    if (IsJudged() && IsCompleteNow()) {
        Control()->LockInput();
        PromiseWin(); // what still flies to the stall can't change that
    }
    return true;
}

// Takes the data by value and the goal as an index, since it runs on after Collect has returned.
Routine CollectLevelLogic::CollectChipRoutine(CollectItemData data, size_t goal) {
    Hold notJudged = Session()->processing.Take();
    const Ref<HUDController> hud = HUDController::Current();
    Ref<EffectBase> flying;
    float seconds = 0.1f;
    if (hud && !data.simple) {
        flying = PoolManager::CopyChip(data);
        seconds = flying->Get<FlyAnimation>()->FlyTo(hud->GetCollectPanelSlotPos(data.id));
        ShotSound("MatchFly", 0.4f);
    }
    co_await Seconds(seconds);
    ++collecting[goal].collected;
    ShowGoal(data.id, false);
    if (flying) flying->Despawn();
    if (const auto crate = hud ? hud->GetCollectPanelSlot(data.id) : nullptr) crate->PlayPulseAnimation();
    ShotSound(data.simple || data.onCollectSound.empty() ? "TilesCollected" : data.onCollectSound);
    // Given back by hand, as the hold would otherwise last past TryFinishLevel to the end of the
    // routine.
    notJudged.Release();
    TryFinishLevel();
}

bool CollectLevelLogic::AreAllMet(int CollectingProgressData::*counted) const {
    // all_of is true for an empty list, so without this a level with no goals that isn't judged
    // would count as complete once its mini-logics are.
    if (collecting.empty() && !IsJudged()) return false;
    return std::ranges::all_of(collecting, [counted](const auto& goal) { return goal.*counted >= goal.need; }) &&
           MiniLogicAssistant::Instance()->IsAllMiniLogicsComplete();
}

CollectingProgressData* CollectLevelLogic::GetCollectingProgressData(int id) {
    const auto goal = std::ranges::find(collecting, id, &CollectingProgressData::id);
    return goal == collecting.end() ? nullptr : &*goal;
}

std::vector<CollectingProgressData> CollectLevelLogic::GoalsAsSeen() const {
    std::vector<CollectingProgressData> goals = collecting;
    for (CollectingProgressData& goal : goals) {
        // Each layer beyond the last adds one to the need: a goal of 10 with one lawn of 3 layers
        // shows 12, and 11 after that lawn loses a layer.
        if (goal.id == ChipType::Grass)
            for (const Ref<Grass>& grass : Board()->GetSubstrates<Grass>()) goal.need += grass->Layers() - 1;
        if (goal.id == ChipType::Candle) {
            // With 8 needed and 3 still unlit, 5 count as done.
            const int unlit = int(std::ranges::count(Board()->GetChips<Candle>(), false, &Candle::isIgnited));
            goal.collected = goal.collectedNow = goal.need - unlit;
        }
    }
    return goals;
}

void CollectLevelLogic::UpdateCollectingDataInHUD() const {
    for (const CollectingProgressData& goal : collecting) ShowGoal(goal.id, true);
}

// Goals with one id share their crate.
void CollectLevelLogic::ShowGoal(int id, bool noPartEffect) const {
    const Ref<HUDController> hud = HUDController::Current();
    if (!hud) return;
    int collected = 0, need = 0;
    for (const CollectingProgressData& goal : GoalsAsSeen())
        if (goal.id == id) {
            collected += goal.collected;
            need += goal.need;
        }
    hud->SetCollectPanelSlotData(id, collected, need, noPartEffect);
}

std::vector<int> CollectLevelLogic::GetNeedCollectList(bool lowProbability) const {
    std::vector<int> ids;
    for (const CollectingProgressData& goal : collecting)
        if (!goal.IsTargetComplete() && (!lowProbability || ChipSet::GetChipProbability(goal.id) <= 99))
            ids.push_back(goal.id);
    return ids;
}

std::vector<int> CollectLevelLogic::GetNotCollectedList() const {
    const std::vector<int> wanted = GetNeedCollectList(false);
    std::vector<int> ids;
    // Counts on the ids from Cherry to Nut having no gaps. A goal that is already full no longer
    // keeps its id off this list.
    for (int id = ChipType::Cherry; id <= ChipType::Nut; ++id)
        if (std::ranges::count(wanted, id) == 0) ids.push_back(id);
    return ids;
}

} // namespace Match3Engine
