/*
 * Puts together the data of the next hidden-object level. The controller keeps the provider it was
 * given and lets it build the selection, which can then be repeated without naming the provider
 * again. The ordinary provider runs one fixed sequence of steps, in which the kinds derived from
 * it replace the rules, the helper, the main logic or the save; the buddy event builds its
 * selection on its own. Selecting isn't a mere query: it writes the chosen mode and the order of
 * play into the save of that kind of level.
 */
#include "hidden_object/entry/ho_selector_controller.h"

#include "analytics/analytics_controller.h"
#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/experiments/ab_helper.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/context/scene_context.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"
#include "hidden_object/tasks/standard_ho_task_logic.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using GameConfiguration::HOConfigurationNoTime;

namespace {

const HOConfigurationNoTime& RulesNamed(std::string_view name) {
    return AbHelper::GetAbConfigByName<GameConfiguration::HOConfigurationNoTimeScriptableObject>("ho_configs", name)
        ->GetConfig();
}

// Either returns a list with at least one step or throws, so callers may index it without a check
// of their own.
const GameConfiguration::HOConfigurations& StepsOf(const HOConfigurationNoTime& rules, int hoId) {
    const GameConfiguration::HOConfigurations* steps = rules.GetHOConfigurations(hoId);
    if (!steps || steps->configurations.empty())
        throw std::runtime_error("room " + std::to_string(hoId) + " has no rules");
    return *steps;
}

// For kinds of levels whose rules don't grow with the stars: of 3 steps it takes index 2. It
// relies on StepsOf having refused an empty list, which would give -1.
template <class Helper> Shared<IGameDataHelper> AtLastStep(const GameConfiguration::HOConfigurations& steps) {
    return MakeShared<Helper>(steps, int(steps.configurations.size()) - 1);
}

// Keeps each value once, the latest at the end: 1 moved in 3, 1, 2 gives 3, 2, 1. Repeating a
// selection therefore doesn't make the list longer. A list that doesn't exist is left alone.
void MoveToEnd(const SavedList<int>& list, int value) {
    if (!list) return;
    std::erase(*list, value);
    list->push_back(value);
}

// ---- What events bring

template <class T = SpecialEventItem> Shared<T> EventOfLevels(std::string_view id) {
    return Game()->SpecialEvents()->template GetSpecialItemById<T>(id);
}

// Those of all running events that take part in ordinary levels.
std::vector<Shared<EventPartHOTaskLogic>> RunningEventLogics(bool main) {
    // Logics marked isDefinedInProvider are skipped here, so that they don't slip into levels of
    // other kinds. The provider of their event fetches its main logic through OwnMainLogic, which
    // doesn't look at the mark.
    std::vector<Shared<EventPartHOTaskLogic>> logics;
    for (const Shared<SpecialEventItem>& event : Game()->SpecialEvents()->events)
        if (event->IsAvailable() && event->Started())
            for (const Shared<EventPartHOTaskLogic>& logic : event->GetAdditionalHOTaskLogics())
                if (!logic->isDefinedInProvider && logic->IsMainTaskLogic() == main) logics.push_back(logic);
    return logics;
}

// The event must exist. Null means that it has no main logic, and the callers then choose another.
Shared<IMainHOTaskLogic> OwnMainLogic(std::string_view eventId) {
    for (const Shared<EventPartHOTaskLogic>& logic : EventOfLevels(eventId)->GetAdditionalHOTaskLogics())
        if (logic->IsMainTaskLogic()) return logic.As<IMainHOTaskLogic>();
    return {};
}

} // namespace

// The provider must not be null and must fill enterData, because the room's id is read from it at
// once. That id goes into the main progress even when the level itself is remembered in an event's
// save. The overload without a provider doesn't write it.
Shared<HOInitializationData> HOSelectorController::Select(Shared<IHOSelectorProvider> provider) {
    CurrentProvider = std::move(provider);
    Select();
    const Shared<HOInitializationData>& selection = Selected;
    Save()->Progress()->selectedHO = selection->enterData->id;
    return selection;
}

void HOSelectorController::ShowHOEnterWindow(std::optional<int> room) {
    RoyalRushHOTaskLogic::ChooseItsRooms(false);
    if (room)
        Windows()->GetWindow(UIConstants::DIALOG_ENTER)->Open({}, {*room});
    else
        Windows()->HUDManager->OpenEnterDialog();
}

// ---- Ordinary levels

Shared<IHOSaveData> DefaultProvider::UniversalSaveData() const { return Save()->Progress(); }
const HOConfigurationNoTime& DefaultProvider::StandardRules() { return RulesNamed("HOConfigurationNoTime"); }

Shared<HOInitializationData> DefaultProvider::Select() {
    const Shared<IHOSaveData> save = UniversalSaveData();
    const auto selection = MakeShared<HOInitializationData>();
    // The helper needs the stars in the room's record, and the streak needs the helper, so these
    // steps can't change places.
    selection->enterSO = HOEnter().HOEnterContainer()->GetEnterSO(hoIndex);
    selection->enterData = save->GetHOEnterData(hoIndex);
    HOEnterData& room = *selection->enterData;
    selection->helper = CreateHelper(room);
    selection->streak = HOEnter().StreakFor(selection->helper->EventHOData());
    CreateIfMissing(room.playedModesIds);
    CreateIfMissing(room.hoSelectorSaveData);

    HOSelectorSystem::HOSelectorSaveData& saved = *room.hoSelectorSaveData;
    // The saved mode is kept as long as the room's attempt is the one it was chosen for: saved at
    // attempt 4, it comes again while the room is at 4 and is replaced once the room is at 5. It
    // is also replaced if the present rules have no items for it.
    if (saved.savedAttempt == room.attempt && selection->helper->GetTaskItemsCount(HOModeType(saved.hoMode)) != 0) {
        selection->hoMode = HOModeType(saved.hoMode);
        selection->presetDifficulty = saved.presetDifficulty;
    } else {
        selection->hoMode = GetNextMode(saved.hoMode, *room.playedModesIds, selection->helper->Configuration());
    }
    // Storing the attempt along with the mode is what makes the next selection find the same level
    // again. The mode also goes into the room's played modes, from which GetNextMode sees what is
    // still new.
    saved.hoId = hoIndex;
    saved.hoMode = int(selection->hoMode);
    saved.savedAttempt = room.attempt;
    MoveToEnd(save->LastPlayedHO(), hoIndex);
    MoveToEnd(save->LastPlayedHOModes(), saved.hoMode);
    MoveToEnd(room.playedModesIds, saved.hoMode);

    selection->mainTaskLogic = GetTaskLogic();
    selection->eventTaskLogics = RunningEventLogics(false);
    selection->sceneContext = [] { return MakeShared<HiddenObjectSceneContexTime>(); };
    return selection;
}

HOModeType DefaultProvider::GetNextMode(int lastMode, const std::vector<int>& playedModes,
                                        const GameConfiguration::Configuration& step) {
    const auto& chances = step.modeProbabilities;
    // Takes the first mode in the order of the rules that has a chance of at least 1 and isn't
    // among the played ones. Words are not returned from here; the next check brings them, unless
    // they came last.
    const auto unplayed = std::find_if(chances.begin(), chances.end(), [&](const auto& mode) {
        return mode.Chance >= 1 && std::count(playedModes.begin(), playedModes.end(), int(mode.ModeType)) == 0;
    });
    if (unplayed != chances.end() && unplayed->ModeType != HOModeType::words) return unplayed->ModeType;
    if (lastMode != int(HOModeType::words)) return HOModeType::words;
    // Each chance is taken off the draw until it falls below zero. With chances 30 and 50, a draw
    // of 45 goes to 15 and then to -35, so the second mode wins; a draw of 85 is left at 5 and
    // ends in words. A mode with a chance of 0 or less can't win.
    int draw = RandFuncs::RndRange(100);
    for (const auto& mode : chances)
        if ((draw -= std::max(mode.Chance, 0)) < 0) return mode.ModeType;
    return HOModeType::words;
}

Shared<IGameDataHelper> DefaultProvider::CreateHelper(const HOEnterData& room) const {
    return MakeShared<GameDataHelper>(StepsOf(Rules(), hoIndex), room.starsEarned);
}

Shared<IMainHOTaskLogic> DefaultProvider::GetTaskLogic() const {
    // An event's main logic takes the place of the standard one. If several events bring one, the
    // first in the list of events wins.
    const auto ofEvents = RunningEventLogics(true);
    if (ofEvents.empty()) return MakeShared<StandardHOTaskLogic>();
    return ofEvents.front().As<IMainHOTaskLogic>();
}

void DefaultProvider::TrackHOOpen(const std::string& hoName) {
    AnalyticsController::Call(&IHOAnalyticsHandler::HOOpen, AnalyticsUtils::GetOpenHOData(hoName));
}

// ---- For coins

const HOConfigurationNoTime& CoinModeProvider::Rules() const { return RulesNamed("HOConfigurationCoinModeNoTime"); }
Shared<IMainHOTaskLogic> CoinModeProvider::GetTaskLogic() const { return MakeShared<CoinModeHOTaskLogic>(); }
// The room's record isn't used, as the step is always the last. The save is not overridden for
// coin levels, so they share mode and attempt with the ordinary ones.
Shared<IGameDataHelper> CoinModeProvider::CreateHelper(const HOEnterData&) const {
    return AtLastStep<CoinModeGameDataHelper>(StepsOf(Rules(), hoIndex));
}

// ---- Of events

Shared<IHOSaveData> RoyalRushProvider::UniversalSaveData() const {
    return EventOfLevels(GameConstants::ID_EVENT_ROYAL_RUSH)->GetPart<HOEventSavePart>()->saveData;
}
const HOConfigurationNoTime& RoyalRushProvider::Rules() const { return RulesNamed("HOConfigurationRoyalRushNoTime"); }
Shared<IGameDataHelper> RoyalRushProvider::CreateHelper(const HOEnterData&) const {
    return AtLastStep<RRGameDataHelper>(StepsOf(Rules(), hoIndex));
}
// Without a logic of its own, the event falls back to the ordinary choice, which may still be the
// main logic of another running event.
Shared<IMainHOTaskLogic> RoyalRushProvider::GetTaskLogic() const {
    const Shared<IMainHOTaskLogic> own = OwnMainLogic(GameConstants::ID_EVENT_ROYAL_RUSH);
    return own ? own : DefaultProvider::GetTaskLogic();
}

Shared<IHOSaveData> BuddyProvider::UniversalSaveData() const {
    return EventOfLevels(GameConstants::ID_EVENT_BUDDY)->GetPart<HOEventSavePart>()->saveData;
}

// Room and mode come from the event's preset, so no mode is drawn and the lists of played rooms
// and modes stay untouched. Logics of other events aren't added either: eventTaskLogics stays
// empty.
Shared<HOInitializationData> BuddyProvider::Select() {
    const BuddyEventCustomData::Preset preset =
        EventOfLevels<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY)->CurrentPreset();
    const Shared<IHOSaveData> save = UniversalSaveData();
    *save->HOSelectorSaveData() = {preset.hoId, int(preset.mode), save->Attempt(), 0};

    const auto selection = MakeShared<HOInitializationData>();
    selection->enterSO = HOEnter().HOEnterContainer()->GetEnterSO(preset.hoId);
    selection->enterData = save->GetHOEnterData(preset.hoId);
    selection->takesHelpers = false;
    selection->hoMode = preset.mode;
    const auto helper = MakeShared<BuddyEventHelper>();
    // The event's helper starts from the ordinary rules of the room, at the step that the player's
    // stars in the ordinary record have reached, not those in the event's record.
    const GameDataHelper standard(StepsOf(DefaultProvider::StandardRules(), preset.hoId),
                                  HOEnter().GetStandardHOEnterData(preset.hoId)->starsEarned);
    helper->Initialize(preset, standard.Configuration(), false);
    selection->helper = helper;
    const Shared<HOEventSaveData> own = helper->EventHOData()->saveData;
    // Points at the counter inside the event's save, so that a change made through the selection
    // lands there and not in the player's own streak.
    selection->streak = {own, &own->streak};
    selection->mainTaskLogic = OwnMainLogic(GameConstants::ID_EVENT_BUDDY);
    if (!selection->mainTaskLogic) selection->mainTaskLogic = MakeShared<StandardHOTaskLogic>();
    selection->sceneContext = [] { return MakeShared<HiddenObjectSceneContext>(); };
    return selection;
}
