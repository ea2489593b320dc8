#include "match3/levels/level_logic.h"

#include "match3/board/chip_set.h"
#include "match3/board/gravity.h"
#include "match3/kinds/mini_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/line_bomb.h"

namespace Match3Engine {

void LevelLogic::Initialize(int levelNum, const FieldData& fd) {
    const int steps = LevelLoadController::Instance()->currLevelBalance.steps;
    movesCount = steps < 1 ? 50 : steps;
    MiniLogicAssistant::Instance()->Initialize(fd);
    GravityAssistant::Instance()->Initialize();
}

void LevelLogic::DeInitialize() {
    StopRoutines();
    MiniLogicAssistant::Instance()->DeInitialize();
    BombRocket::fueBlockedSlots.clear();
    GravityAssistant::Instance()->DeInitialize();
}

void LevelLogic::SetMovesCount(int value) {
    if (value < movesCount) {
        for (const Ref<LineBomb>& bomb : Board()->GetChips<LineBomb>()) bomb->ChangeLineExplosion(0.5f);
        if (value > 0 && !IsFinished()) MiniLogicAssistant::Instance()->ProcessMiniLogic();
        ProcessFirstMove();
    }
    movesCount = value;
}

void LevelLogic::MovementIDChanged() { Board()->OnMovement.Raise(); }

bool LevelLogic::RandomSlotForBombCondition(const Slot& slot) const {
    return FieldAssistant::CanReplaceChip(slot, true, false) &&
           !std::ranges::count(lockReplaceIds, slot.GetChip()->id) &&
           !FieldAssistant::IsAnyNearSlot(slot, [](Slot& near) { return near.Holds(Constants::RAINBOW); });
}

void CollectLevelLogic::Initialize(int levelNum, const FieldData& fd) {
    LevelLogic::Initialize(levelNum, fd);
    collecting = FieldAssistant::GetTargetsList(fd);
    for (const CollectingProgressData& goal : collecting)
        if (IsColor(goal.id) && !ChipSet::HasChip(goal.id)) lockReplaceIds.push_back(goal.id);
    OnInitialized.Raise();
}

bool CollectLevelLogic::IsComplete() const {
    return !collecting.empty() && GetNeedCollectList(false).empty() &&
           MiniLogicAssistant::Instance()->IsAllMiniLogicsComplete();
}

bool CollectLevelLogic::Collect(const CollectItemData& data) {
    for (CollectingProgressData& goal : collecting)
        if (goal.id == data.id && !goal.IsTargetComplete()) {
            goal.collected = ++goal.collectedNow;
            return true;
        }
    return LevelLogic::Collect(data);
}

CollectingProgressData* CollectLevelLogic::GetCollectingProgressData(int id) {
    const auto found = std::ranges::find(collecting, id, &CollectingProgressData::id);
    return found == collecting.end() ? nullptr : &*found;
}

std::vector<int> CollectLevelLogic::GetNeedCollectList(bool lowProbability) const {
    std::vector<int> ids;
    for (const CollectingProgressData& goal : collecting)
        if (!goal.IsTargetComplete() && (!lowProbability || ChipSet::GetChipProbability(goal.id) <= 99))
            ids.push_back(goal.id);
    return ids;
}

} // namespace Match3Engine
