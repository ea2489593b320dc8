/*
 * Counts matching levels won in a row and finds the pack that this row has reached. OnGameEvent
 * changes ProgressLevels, Keep passes it through the event's record, and the pack and its rewards
 * are worked out from it on each call.
 */
#include "events/tower/streak_event.h"

#include "core/game/game_unit.h"
#include "events/special_events/event_record.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/match3/match3_block.h"
#include "persistence/storage_controller.h"

void StreakEventPart::Describe(ClassInfo<StreakEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, typesFilter, packs, sourceId);
}

int StreakEventPart::GetPackIndex() const {
    // Searches downwards, which needs rising levels. With packs at 1, 3 and 5, a row of 4 gives
    // index 1; a row of 0 gives -1, as does an empty list.
    int index = int(packs.size()) - 1;
    while (index >= 0 && ProgressLevels < packs[size_t(index)].level) --index;
    return index;
}

Shared<RewardsList> StreakEventPart::GetRewardList() const {
    const int index = GetPackIndex();
    return index < 0 ? nullptr : MakeShared<RewardsList>(packs[size_t(index)].pack->GetRewards());
}

bool StreakEventPart::IsMatch3LevelTypeMatch(const Match3LevelType& type) const {
    return std::ranges::any_of(typesFilter, [&](const Match3LevelType& filter) { return filter.CheckFilter(type); });
}

bool StreakEventPart::IsActive() const {
    return EventItem->IsAvailable() && EventItem->IsFueCompleted() &&
           IsMatch3LevelTypeMatch(LevelLoadController::GetMatch3LevelType());
}

void StreakEventPart::OnGameEvent(const GameEventArgs& args) {
    const auto* level = dynamic_cast<const LevelCompletedEventArgs*>(&args);
    // A level of another type neither lengthens the row nor breaks it.
    if (level && IsMatch3LevelTypeMatch(level->type)) ProgressLevels = level->isCompleted ? ProgressLevels + 1 : 0;
}

// A level that the game didn't live to end breaks the row.
void StreakEventPart::Keep(EventRecord& record) {
    // Comes before the check, or the stored count would overwrite the reset.
    record.Progress(ProgressLevels);
    const Match3Block& levels = *Save()->SavesData()->match3Block;
    if (record.Reads() && levels.levelStarted &&
        IsMatch3LevelTypeMatch({levels.currentMatch3Type, levels.currentMatch3Key}))
        ProgressLevels = 0;
}

void StreakEventPart::OnPopupAction() {
    // An empty filter ends here too.
    if (std::ranges::none_of(typesFilter, [](const auto& type) { return type.match3Type == Match3Type::Default; }))
        return Log::Error("Sequence mode is not supported!");
    LevelLoadController::OpenStall();
}
