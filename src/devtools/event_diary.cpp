/*
 * Writes a diary of the game's events to standard output, one line for each happening. Keep runs
 * as a routine: it hangs an Outlet on the analytics, listens for invitations, and compares known
 * events and open windows with those of the frame before. Close prints once how each available
 * event stands at the end. The journey step "diary" starts the first, or with the word "closed"
 * calls the second.
 */
#include "devtools/event_diary.h"

#include "analytics/analytics_controller.h"
#include "analytics/records/event_records.h"
#include "analytics/records/player_records.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "devtools/whole_game.h"
#include "engine/app/journey.h"
#include "engine/input/input.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events_block.h"
#include "events/wishes/daily_task_event_item.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_controller.h"

#include <cstdio>
#include <set>

namespace EventDiary {
namespace {

// Joins the words with spaces after the current day: Tell("met", "fair", "3") on day 12 prints
// "event 12 met fair 3". Each line is flushed at once, so that it isn't lost in the buffer if the
// program ends abruptly.
template <class... Words> void Tell(const Words&... words) {
    std::string line = "event " + std::to_string(QuestSystem::Instance()->GetCurrentDayNumber());
    ((line += ' ', line += words), ...);
    std::puts(line.c_str());
    std::fflush(stdout);
}

// It called the player over, or a booth's slate opened after the first room that counted.
bool IsKnown(const SpecialEventItem& event) {
    // Null for an event that is no tournament, which then becomes known only through its completed
    // lesson.
    const auto booth = dynamic_cast<const TournamentEventItem*>(&event);
    return event.IsAvailable() && event.Started() &&
           (event.IsFueCompleted() || (booth && booth->IsJoined() && booth->IsStartFlowCompleted()));
}
std::string RunOf(const SpecialEventItem& event) { return std::to_string(event.Order()); }
// The number has to be a value of the enum, since the name found is used without a test.
std::string KindOf(int wish) { return std::string(*engine::detail::NamesOf<DailyTasks::DailyTaskType>().NameOf(wish)); }

// Events report what they give, as everything does.
struct Outlet : Component, IGeneralAnalyticsHandler, ISpecialAnalyticsEventHandler {
    static void TellOf(const char* what, const DTODailyTask& wish) {
        // Ids in the records are one higher than the enum's values, so id 1 stands for value 0.
        // Close has the enum itself and subtracts nothing.
        Tell(what, std::to_string(wish.dailyTaskDifficulty), KindOf(wish.dailyTaskId - 1));
    }
    void EventAvailable(const DTOEventAvailable& run) override {
        Tell("begins", run.name, std::to_string(run.pcEventId));
    }
    void DailyTaskGet(const DTODailyTask& wish) override { TellOf("wished", wish); }
    void DailyTaskComplete(const DTODailyTask& wish) override { TellOf("fulfilled", wish); }
    void RewardCollect(const DTOReward& record) override {
        // Leaves out rewards that come neither from the daily bonus nor from a special event.
        if (record.source != "DailyBonus" && !Game()->SpecialEvents()->GetSpecialItemById(record.source)) return;
        std::string things;
        const std::pair<const char*, int> all[] = {{"coins", record.coins},
                                                   {"energy", record.energy},
                                                   {"magnet", record.magnet},
                                                   {"radar", record.radar},
                                                   {"stamp", record.stamp},
                                                   {"clock", record.clock},
                                                   {"flashlight", record.flashlight},
                                                   {"minutes_without_counting", record.unlimitedEnergy},
                                                   {"keys", record.keys},
                                                   {"stars", record.stars}};
        // Only what was really given is named: 50 coins and 1 magnet from the daily bonus become
        // "gave DailyBonus 50 coins 1 magnet".
        for (const auto& [name, count] : all)
            if (count > 0) things += ' ' + std::to_string(count) + ' ' + name;
        Tell("gave", record.source + things);
    }
};

void OnRing(InvitationKind kind, std::string name) {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(name);
    // A ring whose name belongs to no special event is told with run "0". The last number is the
    // play time so far, cut to a whole number.
    Tell("rings", *engine::detail::NamesOf<InvitationKind>().NameOf(int(kind)), name, event ? RunOf(*event) : "0",
         std::to_string(int(Save()->Progress()->playDuration)));
}

// Not what opens unasked to a player's eyes: a hint's empty window, and what flies to its counter.
bool IsSeenAsWindow(const BaseDialog& window) {
    return window.nameId != "FakeDialog" && window.nameId != "FlyObjectDialog";
}

Routine Keep() {
    // Waits by itself for the analytics and then for the game, so the step may come before either
    // is ready.
    co_await Until([] { return AnalyticsController::HasInstance(); });
    const Ref<SceneObject> object = SceneObject::Create("diary");
    // The Outlet sits on this object, which would otherwise go with the scene and take the
    // listening with it.
    object->KeepAcrossScenes();
    AnalyticsController::Instance()->AddHandler(Ref<IAnalyticsHandler>(object->Add<Outlet>().Get()));
    co_await Until(HasGameStarted);
    Game()->GardenSceneGameEventsQueue()->invitations.OnRing.Add(OnRing);
    std::set<std::string> known;
    // What is already known at the start is noted silently, so that it isn't told as newly met.
    for (const auto& event : Game()->SpecialEvents()->events)
        if (IsKnown(*event)) known.insert(event->id);
    std::vector<Ref<BaseDialog>> before; // the windows that were open in the last frame
    for (double touched = Clock::Now();;) {
        co_await NextFrame();
        if (!engine::Input::Touches().empty()) touched = Clock::Now();
        // True only when something changed: insert reports a first time, erase reports that a
        // known event no longer is. The inner test then tells of the gains alone. A forgotten
        // event leaves the set, so it is told again when it returns.
        for (const auto& event : Game()->SpecialEvents()->events)
            if (IsKnown(*event) ? known.insert(event->id).second : known.erase(event->id) > 0)
                if (IsKnown(*event)) Tell("met", event->id, RunOf(*event));
        const std::vector<Ref<BaseDialog>> open(Windows()->GetActiveWindows().begin(),
                                                Windows()->GetActiveWindows().end());
        const Ref<BaseDialog> now = open.empty() ? nullptr : open.back();
        // The exchange stores this frame's windows and yields those of the last one. The topmost
        // counts as new if it wasn't open then, even if it lay under another.
        const bool isNew = std::ranges::count(std::exchange(before, open), now) == 0;
        // The size is tested before the window is used, because it is null when none is open; a
        // single open window isn't told either. Windows that open within 1.5 seconds of a touch
        // are taken as the player's own doing and left out, as are those during a scenario or a
        // lesson.
        if (isNew && open.size() > 1 && IsSeenAsWindow(*now) && IsInGarden() && Clock::Now() > touched + 1.5 &&
            !ActionManager::IsPlaying() && !Game()->FUE()->IsFUEDialogOpened())
            Tell("window", now->nameId);
    }
}

void Close() {
    for (const auto& event : Game()->SpecialEvents()->events) {
        if (!event->IsAvailable()) continue;
        // An event without a record in the save is told with progress 0.
        const auto record = Save()->SavesData()->specialEvents->GetById(event->id);
        Tell("stands", event->id, RunOf(*event), std::to_string(record ? record->progress : 0),
             IsKnown(*event) ? "known" : "unknown");
        // Only a board of daily tasks passes the cast, and only its unfinished wishes are told.
        // The complexity is divided by 100 as whole numbers, so 300 becomes 3 and 250 becomes 2.
        if (const auto board = event.As<DailyTasks::DailyTaskEventItem>())
            for (const auto& wish : board->RuntimeActiveTasks)
                if (!wish->IsDone())
                    Tell("hopes", std::to_string(wish->complexity / 100), KindOf(int(wish->taskType)),
                         std::to_string(wish->Progress) + " of " + std::to_string(wish->maxProgress));
    }
}

} // namespace
} // namespace EventDiary

void AddEventDiarySteps() {
    // Any word but "closed" starts another Keep with its own Outlet, so start it once in a
    // journey, or lines will be printed twice.
    engine::Journey::AddStep("diary", [](const std::string& what) {
        if (what == "closed")
            EventDiary::Close();
        else
            engine::World::Get().routines.Start(nullptr, EventDiary::Keep());
    });
}
