/*
 * Finds the rules of one level in its room's list of difficulty steps, or in the preset of the
 * buddy event. The standard helper picks the step by progress, and the base class reads its
 * answers from whatever Configuration returns. The event helpers also look up their event's save
 * part when asked.
 */
#include "hidden_object/data/game_data_helper.h"

#include "core/game/game_controller.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"

static Ref<HOEventSavePart> SavePartOfEvent(std::string_view id) {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(id);
    return event ? event->GetPart<HOEventSavePart>() : Ref<HOEventSavePart>();
}

int IGameDataHelper::GetTaskItemsCount(HOModeType mode) const {
    const auto& tasks = Configuration().tasks;
    // If a mode is listed twice, its first entry counts.
    const auto task = std::ranges::find(tasks, mode, &GameConfiguration::TaskInfo::ModeType);
    return task == tasks.end() ? 0 : task->Count;
}

GameDataHelper::GameDataHelper(GameConfiguration::HOConfigurations hoConfigurations, int progressValue)
    : hoConfigurations(std::move(hoConfigurations)), progressValue(std::max(progressValue, 0)) {}

const GameConfiguration::Configuration& GameDataHelper::Configuration() const {
    static const GameConfiguration::Configuration nothing; // from which no level can be built
    const auto& steps = hoConfigurations.configurations;
    // With 3 steps, progress 1 gives the second and progress 5 the third. The constructor has
    // raised negative progress to 0, so the cast can't wrap around.
    return steps.empty() ? nothing : steps[std::min(size_t(progressValue), steps.size() - 1)];
}

std::vector<int> GameDataHelper::StarPoints() const {
    std::vector<int> points;
    // Steps worth 100, 200 and 300 points at progress 1 give {200, 300}. At progress 3 the list is
    // empty, though Configuration still answers with the last step.
    for (size_t step = size_t(progressValue); step < hoConfigurations.configurations.size(); ++step)
        points.push_back(hoConfigurations.configurations[step].starPoints);
    return points;
}

Ref<HOEventSavePart> RRGameDataHelper::EventHOData() const { return SavePartOfEvent("RoyalRushTournamentEvent"); }

void BuddyEventHelper::Initialize(BuddyEventCustomData::Preset itsPreset,
                                  GameConfiguration::Configuration itsConfiguration, bool isAB) {
    preset = std::move(itsPreset);
    configuration = std::move(itsConfiguration);
    isConfigAB = isAB;
}

Ref<HOEventSavePart> BuddyEventHelper::EventHOData() const { return SavePartOfEvent("BuddyEvent"); }
