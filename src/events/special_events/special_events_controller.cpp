/*
 * Keeps the session's own copies of the special events and leads each through its life: its record
 * is read, a finished run is ended, dates from a list are merged in, then the event is prepared
 * and, in Start, begun or told the news. The save and the server's answers may arrive in either
 * order, so progressLoaded tells whether the save counts yet, and an early list is parked in
 * allEvents. Where a list is merged, ending comes first, because an event whose old run isn't
 * settled turns its next run away. Update decides when the list is asked for again.
 */
#include "events/special_events/special_events_controller.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/startup/schedule_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/time/date_time_utils.h"
#include "economy/mail/return_bonus.h"
#include "engine/files/preferences.h"
#include "events/fair/tournament_points.h"
#include "events/fair/tournament_reward_event.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "events/special_events/event_record.h"
#include "events/special_events/own_runs.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_event_settings.h"
#include "events/subscription/boost_parts.h"
#include "events/subscription/subscription_event.h"
#include "network/features/feature_interfaces.h"
#include "network/home_valley.h"
#include "network/server/game_server.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

// Lists carry milliseconds, the valley takes seconds: 1'700'000'000'000 becomes 1'700'000'000. The
// valley's text is only used where the run brings none. It is written into the caller's run, so
// KeepOwnRun has to call this before it stores its copy.
static void TellValley(SpecialEventDTO& run) {
    const std::string usual = HomeValley::AddRun(run.id, run.start / 1000, run.end / 1000, run.order);
    if (run.customData.empty()) run.customData = usual;
}
// Asks the save anew at each call and dereferences what it gets, so the save must already have its
// events block.
static SpecialEventsBlock& EventsBlock() { return *Save()->SavesData()->specialEvents; }

// Each session plays with copies, so that nothing of another save lives on in them.
SpecialEventsController::SpecialEventsController()
    : TournamentPoints(MakeShared<TournamentPointsController>()), lastUpdateTime(Clock::RealNow()) {
    // Without bundles settings stays null: there are no events then, and Update returns before it
    // would ask for a reload.
    if (AssetBundlesLoader::HasInstance())
        settings = AssetBundlesLoader::Instance()->GetBundleAssetByName<SpecialEventSettings>("settings",
                                                                                              "SpecialEventSettings");
    // Null entries of the asset are dropped here, which lets the finding functions and IsReady
    // dereference each event without a test.
    if (settings)
        for (const Ref<SpecialEventItem>& item : settings->items)
            if (item) events.push_back(item->Clone().As<SpecialEventItem>());
    if (AssetBundlesLoader::HasInstance())
        if (const auto sold = AssetBundlesLoader::Instance()->GetBundleAssetByName<SubscriptionSettings>(
                "settings", "SubscriptionSettings"))
            subscriptions = sold->Clone().As<SubscriptionSettings>();
    for (const Shared<SpecialEventItem>& event : events) event->Init();
    EachSubscription([](SubscriptionEvent& event) {
        event.Init();
        // Free moves belong to the garden that was here before.
        if (const auto moves = event.GetPart<BoostFreeMovesPart>()) moves->EndEvent();
    });
    if (SceneLoader::HasInstance())
        SceneLoader::Instance()->OnSceneChanged.Add(this, &SpecialEventsController::ActiveSceneChanged);
    if (UIMainController::HasInstance()) Windows()->reskinWindowsDict.clear();
    if (const std::string runs = engine::Preferences::GetText(OwnRuns::Key); OwnRuns::areKept && !runs.empty())
        engine::FromJson(runs, ownRuns);
    // Passed by reference, so a run stored without customData has the valley's text before Merge
    // hands it to its event.
    for (SpecialEventDTO& run : ownRuns) TellValley(run);
    Schedule();
    GameServer::Instance().SpecialEvents->GetAllSpecialEvents({this, &SpecialEventsController::OnGotAllSpecialEvents});
}

// Walks a copy of the vector, so tell may change events without breaking the loop, and the copy
// keeps an event alive until its turn is over. One that is added meanwhile isn't told.
template <class F> void SpecialEventsController::Each(F&& tell) {
    for (const Shared<SpecialEventItem>& event : std::vector(events)) engine::Guard(event.get(), [&] { tell(*event); });
}

// Unlike Each this walks the list itself, so tell must not add or remove items. Without
// subscriptions it does nothing.
template <class F> void SpecialEventsController::EachSubscription(F&& tell) {
    if (subscriptions)
        for (const Shared<SubscriptionEvent>& event : subscriptions->items)
            engine::Guard(event.get(), [&] { tell(*event); });
}

void SpecialEventsController::ActiveSceneChanged(std::string lastSceneName, std::string currentSceneName) {
    Each([&](SpecialEventItem& event) { event.ActiveSceneChanged(lastSceneName, currentSceneName); });
}

// ---- The session

void SpecialEventsController::OnGameEvent(const GameEventArgs& args) {
    switch (args.eventType) {
    case GameEventType::ProgressLoaded:
        LoadEvents();
        // Frees the events whose run is over by the dates in the save. Were they still started,
        // IsNextRun would hold back their next run in the Merge that follows.
        EndEvents();
        InitializeCachedEvents();
        EndEvents(); // also what the list ends earlier than the save knew: its players get what they have earned
        // Merge sets listLoaded. With neither a cached list nor a tester's run nothing was merged,
        // and the records are left alone.
        if (listLoaded) ResetEvents(false);
        // progressLoaded is set by now, so the parked list is used this time and not parked again.
        // The exchange empties allEvents first, so it is looked at once.
        if (allEvents) OnGotAllSpecialEvents(std::exchange(allEvents, nullptr));
        break;
    case GameEventType::SaveProgress:
        // Until then the events don't hold what the save holds, and writing them out could
        // overwrite the player's records.
        if (!progressLoaded) break;
        Each([](SpecialEventItem& event) { event.SaveDataAdvanced(); });
        EachSubscription([](SubscriptionEvent& event) { event.SaveDataAdvanced(); });
        break;
    case GameEventType::QuestCompleted:
    case GameEventType::LevelCompleted:
        // Both are asked: a started event may no longer be available, and an available one is only
        // started in Tell.
        Each([&args](SpecialEventItem& event) {
            if (event.Started() && event.IsAvailable()) event.OnGameEvent(args);
        });
        break;
    default:
        break;
    }
}

void SpecialEventsController::LoadEvents() {
    EventsBlock().FixNullElements();
    Each([](SpecialEventItem& event) { event.LoadDataAdvanced(EventsBlock()); });
    EachSubscription([](SubscriptionEvent& event) { event.LoadDataAdvanced(EventsBlock()); });
}

// Goes by the last stored list, without waiting for the server. If there is none but testers have
// runs, an empty list is merged so that those runs still take effect.
void SpecialEventsController::InitializeCachedEvents() {
    progressLoaded = true;
    const List& list = cachedEvents.Load();
    if (list || !ownRuns.empty()) Merge(list ? *list : std::vector<SpecialEventDTO>());
    PrepareEvents();
    isReady = true;
}

void SpecialEventsController::PrepareEvents() {
    TournamentPoints->ScheduleFlyPointsPopup();
    Each([](SpecialEventItem& event) { event.Prepare(); });
    TournamentPoints->UpdateTournaments(false);
}

// ---- In the garden

bool SpecialEventsController::IsReady() const {
    // isReady only says that the preparations were begun or forced. Each event has its own say as
    // well, since it may need longer. Without events all_of is true and the two flags decide.
    return isReady && progressLoaded &&
           std::all_of(events.begin(), events.end(), [](const auto& event) { return event->IsReady; });
}

void SpecialEventsController::Schedule() {
    // Lowered before the unit is added, so that what was prepared for the last round doesn't pass
    // for this one. Whoever calls this has to see to it that isReady is raised again.
    isReady = false;
    if (GameController::HasInstance() && Game()->ScheduleController())
        Game()->ScheduleController()->Add(Ref<ISchedule>(this));
}

void SpecialEventsController::Start() {
    bool isNew = false;
    Each([&](SpecialEventItem& event) {
        if (!event.IsAvailable()) return;
        // Asked before Tell, which starts the event and would hide that it is new.
        isNew |= !event.Started();
        Tell(event);
    });
    // Those that are over hear of it once more. Without a last scene, that was all.
    Each([&](SpecialEventItem& event) {
        if (event.Started() || event.Phase() != EventPhase::Leaves || event.HasPart<EndCutscenePart>()) return;
        isNew = true;
        event.OnGameEvent(specialEventsArgs);
        event.SaidGoodbye();
    });
    // One says goodbye at each return, behind the fair's news if that is short, and none where a present welcomes the
    // player back or another is owed.
    Invitations& invitations = Game()->GardenSceneGameEventsQueue()->invitations;
    const auto results = GetSpecialItemById<TournamentRewardEventItem>(GameConstants::ID_EVENT_TOURNAMENT_REWARD);
    const bool isTaken = ReturnGift::IsWaiting() || (results && results->IsShowing());
    // SayGoodbye comes last because it acts at once. If a present or an owed invitation goes
    // first, && stops before it, and the event keeps its last scene for a later return.
    const bool isLeaving = !isTaken && !invitations.IsOwing() && SayGoodbye();
    if (isTaken || isLeaving) invitations.OnTaken();
    isNew |= isLeaving;
    if (isNew) Save()->SaveAll(false);
    TournamentPoints->UploadPoints();
    Windows()->NotifyActiveWindows(uiSpecialEventsArgs);
}

bool SpecialEventsController::SayGoodbye() {
    // The first in the order of events wins, so with two waiting the other has its turn at a later
    // call. SaidGoodbye isn't called here, unlike in Start: the event remains a candidate until
    // its own Phase changes.
    const auto event = std::ranges::find_if(events, [](const Shared<SpecialEventItem>& each) {
        return !each->Started() && each->Phase() == EventPhase::Leaves && each->HasPart<EndCutscenePart>();
    });
    if (event == events.end()) return false;
    engine::Guard(event->get(), [&] { (*event)->OnGameEvent(GameEventArgs(GameEventType::SpecialEventsUpdated)); });
    return true;
}

// Starts the event if need be, then brings it up to date. OnGameEvent doesn't pass ProgressLoaded
// on, so the event gets it here, ahead of the first update and only while KnowsSession is false.
void SpecialEventsController::Tell(SpecialEventItem& event) {
    if (!event.Started()) event.StartEvent();
    event.UpdatedPrepared();
    if (!std::exchange(event.KnowsSession, true)) event.OnGameEvent(GameEventArgs(GameEventType::ProgressLoaded));
    event.OnGameEvent(specialEventsArgs);
}

// ---- The list

// What comes from outside is an id that content knows, times that a date can have, and a text of some length.
static bool IsSound(const SpecialEventDTO& dto) {
    constexpr int64_t Latest = 253'402'300'799'000; // the year 9999
    // Both times are milliseconds. The upper bound, about 2.5e14, is far below the 9.2e18 that
    // int64_t holds, so adding seconds to such a time can't overflow. The text may have up to
    // 65'536 bytes.
    return dto.start >= 0 && dto.start <= Latest && dto.end >= 0 && dto.end <= Latest &&
           dto.customData.size() <= 64 * 1024;
}

// While the last run still owes the player something, the next one waits.
static bool IsNextRun(const SpecialEventItem& event, const SpecialEventDTO& dto) {
    // The start is cut to seconds to match EndDate. For a started run that ended at 1000, a start
    // of 1'000'000 gives 1000 and is the next run, which waits. A start of 999'000 gives 999 and
    // counts as the same run with new dates.
    return event.Started() && event.IsEventEndByTime() && dto.start / 1000 >= event.EndDate();
}

void SpecialEventsController::Merge(const std::vector<SpecialEventDTO>& list) {
    listLoaded = true;
    // Lowered for all events first, so that one missing from this list doesn't keep the mark of an
    // earlier list.
    for (const Shared<SpecialEventItem>& event : events) event->ServerSettingsLoaded = false;
    // Testers' runs come second and so win over the list where both name an event. The braces copy
    // both vectors, so a change to ownRuns during the loop does no harm.
    for (const std::vector<SpecialEventDTO>& each : {list, ownRuns})
        for (const SpecialEventDTO& dto : each)
            if (const auto event = GetSpecialItemById(dto.id); event && IsSound(dto) && !IsNextRun(*event, dto))
                engine::Guard(event.get(), [&] {
                    event->SetServerSettings(dto);
                    event->SaveDataAdvanced();
                });
}

// When the others will run. One in which the player takes part keeps the dates of his run.
void SpecialEventsController::OnGotAllSpecialEvents(List list) {
    if (!progressLoaded) {
        allEvents = list; // looked at once the save has been read
        return;
    }
    if (!list) return;
    // This list only fills gaps: an event with ServerSettingsLoaded set, or a started one, is
    // passed over. That is why a parked list is looked at after Merge and not before.
    for (const SpecialEventDTO& dto : *list)
        if (const auto event = GetSpecialItemById(dto.id);
            event && IsSound(dto) && !event->ServerSettingsLoaded && !event->Started())
            event->SetTimeFromServer(dto);
}

void SpecialEventsController::ReloadFromServer() {
    // Set when asking and not when the answer comes, or Update could ask again at each call while
    // it waits.
    lastUpdateTime = Clock::RealNow();
    Schedule();
    canProcessOnGotCallback = true;
    // The answer and a timer of 3.5 seconds race each other. A timer left over from an earlier
    // reload would fire too soon and shut out the answer to this one.
    InvokeHelper::RemoveInvoke(reloadWaitFinishInvokeId);
    reloadWaitFinishInvokeId =
        InvokeHelper::Invoke({this, &SpecialEventsController::PrepareWaitFinish}, WAIT_FOR_READY_TIME_LIMIT);
    GameServer::Instance().SpecialEvents->GetSpecialEvents({this, &SpecialEventsController::OnGotSpecialEvents});
}

void SpecialEventsController::OnGotSpecialEvents(List list) {
    if (!canProcessOnGotCallback) return;
    InvokeHelper::RemoveInvoke(reloadWaitFinishInvokeId);
    progressLoaded = true;
    EndEvents();
    // A null list leaves events and cache as they were, so the last good list is still there at
    // the next start. An empty list does count and replaces the cached one.
    if (list) {
        Merge(*list);
        cachedEvents.Save(*list);
    }
    PrepareEvents();
    isReady = true;
}

// No answer came in time: what was known before still counts.
void SpecialEventsController::PrepareWaitFinish() {
    EndEvents();
    Each([](SpecialEventItem& event) { event.ForcePrepare(); });
    // An answer that comes after this is dropped, since the garden may already have started with
    // the old dates. The next ReloadFromServer lets answers in again.
    canProcessOnGotCallback = false;
    progressLoaded = isReady = true;
}

// Since this was last asked; then other events run now.
static bool WasClockSet() {
    // How far GetServerTime is ahead of RealNow. It stays put while both run at the same pace and
    // jumps when one is set: from 5 to -3595 if RealNow goes forward an hour, a change of 3600.
    static std::optional<double> lead; // on the clock that nobody sets
    const GameServerTimerResult now = GameServer::Instance().GetServerTime();
    if (now.status != GameServerTimerStatus::Reliable) return false;
    const double present = double(now.value) - Clock::RealNow();
    // The first reliable call compares present with itself and gives false. Each later one
    // replaces lead, so a jump is reported once and slow drift doesn't add up.
    return std::abs(present - std::exchange(lead, present).value_or(present)) > 60;
}

void SpecialEventsController::Update() {
    // A delay of 0 turns off all that follows, the checks for a set clock and for a long session
    // included.
    if (!progressLoaded || !settings || settings->updateEventsDelay <= 0) return;
    const std::string& scene = SceneLoader::Instance()->CurrentSceneName();
    // lastUpdateTime isn't touched here, so a reload that falls due in these scenes is made up for
    // after them.
    if (scene == GameConstants::BUDDY_SCENE || scene == GameConstants::HO_SCENE) return;
    const double paused = Game()->LastApplicationPauseTime;
    // With the last update at 1000, a pause at 1500 and a delay of 300 this holds once RealNow is
    // past 1800. The reload then moves lastUpdateTime beyond 1500, so one pause brings one reload.
    const bool wasAway = paused > lastUpdateTime && Clock::RealNow() > paused + settings->updateEventsDelay;
    // Who leaves the game open, or wakes his machine, finds what a start would bring: other events, and today's post.
    // The valley tells the date first: by yesterday's no letter box is due, and a parcel would call instead.
    constexpr double Long = 3600;
    const bool isOld = Clock::RealNow() > lastUpdateTime + Long && !Windows()->HasOpenedWindows() &&
                       GameServer::Instance().GetServerTime().status != GameServerTimerStatus::NotReliable;
    // WasClockSet is called even if another reason already holds. Otherwise its lead would be out
    // of date, and the same jump would cause a second reload.
    if (const bool wasSet = WasClockSet(); !wasAway && !wasSet && !isOld) return;
    if (isOld) {
        Game()->GardenSceneGameEventsQueue()->invitations.OnLeave();
        Game()->DailyBonus()->Start();
    }
    ReloadFromServer();
}

// ---- Ends

void SpecialEventsController::EndEvents() {
    EventsBlock().FixNullElements();
    Each([this](SpecialEventItem& event) {
        if (event.Started() && event.Phase() == EventPhase::Leaves) End(event);
    });
}

// Who never met it isn't told goodbye. What it still owes gets into the save in which its record is gone.
void SpecialEventsController::End(SpecialEventItem& event) {
    // Held until the function returns. Without it EndEvent could save while the old record is
    // still there, and a start from that save would end the run once more.
    const Hold together = Save()->SaveTogether();
    if (event.Started()) event.EndEvent();
    ClearRecord(event);
    event.SaveDataAdvanced();
}

// Both halves belong together: if the event kept its old data, its next SaveDataAdvanced could
// bring the removed record back.
void SpecialEventsController::ClearRecord(SpecialEventItem& event) {
    EventsBlock().RemoveById(event.id);
    event.CreateNewSaveData();
}

// By a clock that is behind a list names nothing that has begun. So the player's run keeps its record until its end.
void SpecialEventsController::ResetEvents(bool resetAll) {
    EventsBlock().FixNullElements();
    Each([&](SpecialEventItem& event) {
        if (!resetAll && (!event.CanResetEvent() || (event.IsTimedEvent() && event.GoesOn()))) return;
        // The same order as in RunNow: the event resets itself while it still has its old data,
        // then gets new data, and Init comes last to work on that.
        event.ResetEvent();
        ClearRecord(event);
        event.Init();
    });
}

void SpecialEventsController::EndEventDirectly(std::string_view eventId, bool endForce) {
    const Shared<SpecialEventItem> event = GetSpecialItemById(eventId);
    if (!event || !(endForce || event->IsEventEnd())) return;
    EventsBlock().FixNullElements();
    End(*event);
}

// Doesn't ask the server, and does nothing if the cached list is missing or doesn't name the
// event. IsNextRun isn't asked, so the listed dates are set even on a started run.
void SpecialEventsController::StartEventDirectly(std::string_view eventId) {
    const Shared<SpecialEventItem> event = GetSpecialItemById(eventId);
    const List& list = cachedEvents.Load();
    if (!event || !list) return;
    const auto dto = std::ranges::find(*list, eventId, &SpecialEventDTO::id);
    if (dto == list->end() || !IsSound(*dto)) return;
    event->SetServerSettings(*dto);
    event->SaveDataAdvanced();
    if (event->IsAvailable()) Tell(*event);
    Windows()->NotifyActiveWindows(uiSpecialEventsArgs);
}

// The valley's fair and the next start of the game know it, too.
void SpecialEventsController::KeepOwnRun(SpecialEventDTO& run) {
    // Leaves one run for each id, the newest, at the end of the list.
    std::erase_if(ownRuns, [&](const SpecialEventDTO& other) { return other.id == run.id; });
    TellValley(run);
    ownRuns.push_back(run);
    if (!OwnRuns::areKept) return;
    engine::Preferences::SetText(OwnRuns::Key, engine::ToJson(ownRuns));
    engine::Preferences::Save();
}

void SpecialEventsController::EndIn(std::string_view eventId, int seconds) {
    const auto run = std::ranges::find(ownRuns, eventId, &SpecialEventDTO::id);
    if (run == ownRuns.end()) return Log::Error("No tester has begun " + std::string(eventId));
    // A copy, because KeepOwnRun erases the entry that run points to before it stores the new one.
    SpecialEventDTO shorter = *run;
    shorter.end = (DateTimeUtils::GetServerTime() + seconds) * 1000;
    KeepOwnRun(shorter);
    GetSpecialItemById(eventId)->SetTimeFromServer(shorter);
}

void SpecialEventsController::RunNow(std::string_view eventId, int seconds) {
    const Shared<SpecialEventItem> event = GetSpecialItemById(eventId);
    if (!event) return Log::Error("There is no event " + std::string(eventId));
    const int64_t now = DateTimeUtils::GetServerTime();
    const List& list = cachedEvents.Load();
    SpecialEventDTO run;
    if (list)
        if (const auto known = std::ranges::find(*list, eventId, &SpecialEventDTO::id); known != list->end())
            run = *known;
    run.id = eventId;
    // A new run gets an order one higher than the event's present one. A run that is only being
    // ended keeps its order.
    run.order = event->Order() + (seconds > 0);
    run.start = seconds > 0 ? now * 1000 : event->StartDate() * 1000;
    // At 1000, 600 seconds give a run from 1'000'000 to 1'600'000. With 0 the start stays and the
    // end is 999'000, a second ago, so that EndEvents finds the run over.
    run.end = (now + seconds - (seconds <= 0)) * 1000;
    KeepOwnRun(run);
    // A new run begins without the old record, and EndEvent isn't called for the old run. When
    // ending, the record has to stay, since EndEvents passes over an event that isn't started.
    if (seconds > 0) {
        event->ResetEvent();
        ClearRecord(*event);
        event->Init();
    }
    event->SetServerSettings(run);
    // Here the ends come after the new dates, because it is those dates that make the run over.
    EndEvents();
    // Lowers isReady, so it has to come before the line that raises it.
    Schedule();
    PrepareEvents();
    isReady = true;
}
