/*
 * Leads one event through its life: whether it counts for the player, what its parts are told, and
 * what of it is saved. Phase weighs the server's times, conditions, content and debts to the
 * player, and rests on started and isLeaving, which the life methods change. StartEvent and
 * EndEvent pass the word to the parts in their order. Keep carries the state to or from the save,
 * with the same calls for both directions.
 */
#include "events/special_events/special_event_item.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "events/special_events/event_record.h"
#include "events/special_events/event_ui_points.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "network/server/server_records.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

static const std::string OwesFarewell = "Farewell"; // key in the event's record

void SpecialEventItem::Describe(ClassInfo<SpecialEventItem>& c) {
    c.Base<Node>();
    FIELDS(c, id, popupName, priority, eventBundleId, checkConditionAlways, invitation, pointsUISettings, parts,
           conditions);
}

// ---- Its run

int SpecialEventItem::GetSecondsLeft() const { return Saturated(endDate - DateTimeUtils::GetServerTime()); }

void SpecialEventItem::SetTimeFromServer(const SpecialEventDTO& dto) {
    // The list counts in milliseconds, the event in seconds: 1700000000999 becomes 1700000000, and
    // 0 stays 0, which means no limit.
    startDate = dto.start / 1000;
    endDate = dto.end / 1000;
}

void SpecialEventItem::SetServerSettings(const SpecialEventDTO& dto) {
    SetTimeFromServer(dto);
    ServerSettingsLoaded = true;
    priority = dto.priority;
    order = dto.order;
}

// ---- How it stands with the player

bool SpecialEventItem::IsBundleReady() const {
    return eventBundleId.empty() || AssetBundlesLoader::Instance()->IsBundleCached(eventBundleId);
}

// In a room the time stands still: what was begun in time counts, however late it ends.
static int64_t TimeThatCounts() {
    const bool isInRoom = GameController::HasInstance() && Game()->HOEnterController() && HOEnter().BegunAt();
    // With endDate 1000, a room begun at 990 still counts at 1300, since 990 is what gets compared
    // with the end.
    return isInRoom ? HOEnter().BegunAt() : DateTimeUtils::GetServerTime();
}

bool SpecialEventItem::Runs() const {
    const int64_t now = TimeThatCounts();
    // Both limits belong to the run: at exactly endDate it still runs. An endDate of 0 or
    // alwaysRuns makes it untimed, so the clock can't end it.
    if (!IsNamed() || (!alwaysRuns && now < startDate) || (IsTimedEvent() && now > endDate) || !IsBundleReady())
        return false;
    return (started && !checkConditionAlways) || PassConditions();
}

EventPhase SpecialEventItem::Phase() const {
    if (StillCounts() && Runs()) return EventPhase::Counts;
    // Asked before the clock: a started event with endDate 1000 settles at 1200 while OwesPlayer
    // says so, and leaves otherwise. One that was never started and owes no farewell is Away then.
    if (IsOwing()) return EventPhase::Settles;
    return isLeaving || (started && IsTimedEvent() && TimeThatCounts() > endDate) ? EventPhase::Leaves
                                                                                  : EventPhase::Away;
}

bool SpecialEventItem::PassConditions() const {
    return std::all_of(conditions.begin(), conditions.end(), [](const auto& condition) { return condition->Ask(); });
}

bool SpecialEventItem::IsFueCompleted() const {
    return std::all_of(parts.begin(), parts.end(), [](const auto& part) { return part->IsFueCompleted(); });
}
bool SpecialEventItem::IsPartsCompleted() const {
    return std::all_of(parts.begin(), parts.end(), [](const auto& part) { return part->IsCompleted(); });
}

// ---- Its life

// One part that fails costs the others nothing.
template <class F> void SpecialEventItem::EachPart(F&& tell) {
    for (const Shared<EventPart>& part : parts) engine::Guard(this, [&] { tell(*part); });
}

void SpecialEventItem::Init() {
    if (std::exchange(inited, true)) return;
    EachPart([this](EventPart& part) { part.Init(this); });
}

void SpecialEventItem::StartEvent() {
    // Comes first, because reading the record overwrites started and isLeaving, which are set
    // below. The parts' StartEvent comes last for the same reason: it clears what they have just
    // read, such as IsViewed.
    LoadDataAdvanced(*Save()->SavesData()->specialEvents);
    Init();
    started = true;
    isLeaving = false;
    EachPart([](EventPart& part) { part.StartEvent(); });
}

void SpecialEventItem::ContinueEvent() {
    EachPart([](EventPart& part) { part.ContinueEvent(); });
}

void SpecialEventItem::UpdatedPrepared() {
    EachPart([](EventPart& part) { part.UpdateEvent(); });
}

void SpecialEventItem::EndEvent() {
    OnEndEvent.Raise();
    Init();
    EachPart([](EventPart& part) { part.EndEvent(); });
    // Has to be read before ForgetRun clears started; an event that the player never began owes no
    // farewell.
    isLeaving = started;
    ForgetRun();
}

void SpecialEventItem::ResetEvent() {
    EachPart([](EventPart& part) { part.ResetEvent(); });
    ForgetRun();
    inited = isLeaving = ServerSettingsLoaded = false;
    startDate = endDate = 0;
}

// Its parts read an empty record: what they keep goes with the run, whether they think of it or not.
void SpecialEventItem::ForgetRun() {
    started = hasInvited = false;
    // The empty record goes to KeepParts, not to Keep, which would also overwrite the isLeaving
    // that EndEvent has just set.
    SpecialEventSaveItem nothing;
    EventRecord record(nothing, EventRecord::Way::Read);
    KeepParts(record);
}

void SpecialEventItem::SaidGoodbye() {
    if (!std::exchange(isLeaving, false)) return;
    // Written straight into the record: with started and isLeaving both false, SaveDataAdvanced
    // skips an event that isn't named, and the old farewell would come back with the next load.
    if (const auto record = Save()->SavesData()->specialEvents->GetById(id)) record->SetBool(OwesFarewell, false);
}

void SpecialEventItem::OnGameEvent(const GameEventArgs& args) {
    EachPart([&args](EventPart& part) { part.OnGameEvent(args); });
}

// ---- Its record in the save

void SpecialEventItem::Keep(EventRecord& record) {
    // What the list tells of this run is newer than what the save remembers of it.
    if (!record.Reads() || !ServerSettingsLoaded) record.Value(record.item.endTime, endDate);
    // The record's way decides whether these lines read or write. started has to be read before
    // isLeaving is checked against it.
    record.Value(record.item.started, started);
    record.Flag(PartsFlags::ShowUp, hasInvited);
    record.Bool(OwesFarewell, isLeaving);
    isLeaving &= !started; // saves of older versions may have kept the farewell into the next run
    KeepParts(record);
}

void SpecialEventItem::KeepParts(EventRecord& record) {
    EachPart([&record](EventPart& part) { part.Keep(record); });
}

void SpecialEventItem::SaveDataAdvanced() {
    if (!CanProcessSave()) return;
    SpecialEventsBlock& block = *Save()->SavesData()->specialEvents;
    const Shared<SpecialEventSaveItem> item = block.GetById(id);
    EventRecord record(item ? *item : *block.CreateById(id), EventRecord::Way::Write);
    Keep(record);
}

void SpecialEventItem::LoadDataAdvanced(SpecialEventsBlock& block) {
    const Shared<SpecialEventSaveItem> item = block.GetById(id);
    EventRecord record(item ? *item : *block.CreateById(id), EventRecord::Way::Read);
    Keep(record);
}

void SpecialEventItem::CreateNewSaveData() {
    SpecialEventsBlock& block = *Save()->SavesData()->specialEvents;
    // LoadDataAdvanced creates a missing record too, so after it this logs an error and leaves the
    // record as it is.
    if (block.GetById(id)) return Log::Error("DATA ALREADY EXIST FOR " + id);
    block.CreateById(id);
}

// ---- On the screen

void SpecialEventItem::TryShowPopup() {
    if (!popupName.empty()) Windows()->GetWindow(popupName)->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

Ref<BaseDialog> SpecialEventItem::GetSpecialEventPopup() const {
    const Ref<BaseDialog> window = Windows()->GetWindow(popupName);
    window->Open();
    return window;
}

// Written down first: who closes the game now has been called all the same.
bool SpecialEventItem::Invite(Action<> open) {
    // hasInvited turns true when the garden agrees, not when it is asked, so true can come back
    // several times before that. StartCutScenePart and others take false as a sign that the player
    // was called before.
    if (hasInvited) return false;
    Game()->GardenSceneGameEventsQueue()->invitations.Ask(invitation, id, Action<>(this, [this, open] {
                                                              hasInvited = true;
                                                              Save()->SaveAll(false);
                                                              open();
                                                          }));
    return true;
}

Ref<EventUIPoints> SpecialEventItem::UIPointsData() const {
    return pointsUISettings ? pointsUISettings->GetUIPointsData(id) : nullptr;
}

// ---- Its parts

std::vector<Shared<EventPartHOTaskLogic>> SpecialEventItem::GetAdditionalHOTaskLogics() const {
    // The list shares ownership of the parts and keeps their order; it is empty if the event has
    // none of this kind.
    std::vector<Shared<EventPartHOTaskLogic>> logics;
    for (const Shared<EventPart>& part : parts)
        if (auto logic = part.As<EventPartHOTaskLogic>()) logics.push_back(std::move(logic));
    return logics;
}
