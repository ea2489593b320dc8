/*
 * Shows the scenes and windows by which an event introduces itself or says goodbye. Game events
 * reach OnGameEvent, which drops those that MovesOn refuses and those that come when the part is
 * done or busy. The introducing parts then go through EventItem->Invite as a rule and open once
 * the garden agrees, while the farewell waits for the phase Leaves. What is done is kept in the
 * event's record by Keep; isPlaying and isOpen last for the session and prevent a second start
 * meanwhile.
 */
#include "events/special_events/parts/window_parts.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "events/special_events/event_record.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "ui/windows/special_event_dialogs.h"
#include "ui/windows/ui_main_controller.h"

using Assets::Scripts::Cutscene::ActionManager;
using Assets::Scripts::Quests::QuestSystem;

static bool IsInGarden() { return SceneLoader::Instance()->CurrentSceneName() == GameConstants::GARDEN_SCENE; }

// A quest or a level was completed, the session began, or events were brought up to date.
static bool MovesOn(const GameEventArgs& args, bool withUpdates = true) {
    switch (args.eventType) {
    case GameEventType::QuestCompleted:
    case GameEventType::ProgressLoaded:
    case GameEventType::LevelCompleted:
        return true;
    default:
        // InitialCutscenePart and EndCutscenePart also react to refreshed events; the two start
        // parts pass false, so a mere refresh doesn't set them off.
        return withUpdates && args.eventType == GameEventType::SpecialEventsUpdated;
    }
}

// ---- Scenes

void CutScenePart::Describe(ClassInfo<CutScenePart>& c) {
    c.Base<EventPart>();
    FIELDS(c, questIdToStart);
}

void CutScenePart::PlayCutScene() {
    if (const auto quest = QuestSystem::Instance()->GetQuestByName(questIdToStart))
        quest->Start(false, true, false, false, Quest::QuestType::NONE);
}

void CutScenePart::PlayCutSceneQueued(const std::string& questId, Action<bool> callback) {
    if (questId.empty() || !ActionManager::GetStageNode(questId)) return callback(false);
    Game()->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<RunQuestGameEvent>(questId, Action<>([callback] { callback(true); })));
}

void CutScenePart::OpenCutSceneDialog(const std::string& questId, Action<> onSeen) {
    Windows()
        ->GetWindow("CutSceneDialog")
        ->ForceOpenInQueue([onSeen](PopupCallbackParameters) { onSeen(); }, {questId});
}

// ---- The first

void InitialCutscenePart::Describe(ClassInfo<InitialCutscenePart>& c) {
    c.Base<CutScenePart>();
    FIELDS(c, firstQuestIdToStart, isOpenEventPopup);
}

void InitialCutscenePart::OnGameEvent(const GameEventArgs& args) {
    // Who visits Pim isn't called to another event: it begins after the next room or start.
    if (SceneLoader::IsInBuddyScene()) return;
    // isPlaying turns true in Open, not when the invitation is asked for. Until the garden agrees,
    // a further matching event therefore asks again under the same id.
    if (!IsViewed && !isPlaying && MovesOn(args) && EventItem->IsAvailable()) PlayCutScene();
}

void InitialCutscenePart::PlayCutScene() {
    if (IsInGarden()) {
        // The player was called already and closed the game: that was an answer too.
        if (!EventItem->Invite({this, [this] { Open(isOpenEventPopup); }})) OnComplete();
    } else {
        OnComplete();
        if (isOpenEventPopup) EventItem->TryShowPopup();
    }
}

void InitialCutscenePart::Open(bool withPopup) {
    // Set before the dialog is queued, so that game events arriving while it waits or plays don't
    // start it again. SetInvited serves a player who came by the icon: Invite returns false from
    // then on.
    isPlaying = true;
    EventItem->SetInvited();
    // IsFirstStart is true unless a kind of event overrides it, so for a plain event
    // firstQuestIdToStart is the one that plays.
    OpenCutSceneDialog(EventItem->IsFirstStart() ? firstQuestIdToStart : questIdToStart,
                       {this, &InitialCutscenePart::OnComplete});
    if (withPopup) EventItem->TryShowPopup();
}

void InitialCutscenePart::OnComplete() {
    IsViewed = true;
    isPlaying = false;
}

void InitialCutscenePart::Keep(EventRecord& record) { record.Flag(PartsFlags::Started, IsViewed); }

// ---- The last

void EndCutscenePart::Describe(ClassInfo<EndCutscenePart>& c) {
    c.Base<CutScenePart>();
    FIELDS(c, firstQuestIdToStart, isOpenEventPopup);
}

void EndCutscenePart::OnGameEvent(const GameEventArgs& args) {
    if (MovesOn(args)) GameEventInvoke();
}

void EndCutscenePart::GameEventInvoke() {
    if (!IsCutSceneViewed && EventItem->Phase() == EventPhase::Leaves) PlayCutScene();
}

void EndCutscenePart::OnComplete() {
    IsCutSceneViewed = true;
    EventItem->SaidGoodbye();
}

void EndCutscenePart::PlayCutScene() {
    if (isPlaying) return;
    // In the garden the flag stays up until the scene was seen; elsewhere there is no scene, and
    // the farewell is over at once.
    isPlaying = IsInGarden();
    if (isPlaying)
        OpenCutSceneDialog(EventItem->IsFirstStart() ? firstQuestIdToStart : questIdToStart,
                           {this, [this] {
                                isPlaying = false;
                                OnComplete();
                                // Must follow OnComplete, so that the save holds the finished
                                // farewell and a restart doesn't play it again.
                                Save()->SaveAll(false);
                            }});
    else
        OnComplete();
    if (isOpenEventPopup) EventItem->TryShowPopup();
}

// A key of its own, apart from the Started flag: an InitialCutscenePart in the same event writes
// that one, and a seen introduction would otherwise count as a seen farewell.
void EndCutscenePart::Keep(EventRecord& record) { record.Bool("EndCutsceneViewed", IsCutSceneViewed); }

void FinishCutscenePart::PlayCutScene() { Windows()->GetWindow("CutSceneDialog")->OpenInQueue({}, {questIdToStart}); }

// ---- Once, after the next quest or level

void StartCutScenePart::Describe(ClassInfo<StartCutScenePart>& c) {
    c.Base<CutScenePart>();
    FIELDS(c, IsNeedToShowPopupWindow);
}

void StartCutScenePart::OnGameEvent(const GameEventArgs& args) {
    if (isStarted || isPlaying || !MovesOn(args, false)) return;
    if (!EventItem->Invite({this, [this] {
                                // Must come before the call: without a scene PlayCutSceneQueued
                                // calls OnSeen at once, and setting the flag afterwards would
                                // leave it true with nothing playing. OnSeen ignores its argument,
                                // so a missing scene counts as seen.
                                isPlaying = true;
                                PlayCutSceneQueued(questIdToStart, {this, &StartCutScenePart::OnSeen});
                            }}))
        isStarted = true;
}

void StartCutScenePart::OnSeen(bool) {
    isStarted = true;
    isPlaying = false;
    if (IsNeedToShowPopupWindow) EventItem->TryShowPopup();
}

void StartCutScenePart::Keep(EventRecord& record) { record.Flag(PartsFlags::Started, isStarted); }

// ---- Windows

void StartWindowEventPart::Describe(ClassInfo<StartWindowEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, window);
}

void StartWindowEventPart::OnGameEvent(const GameEventArgs& args) {
    if (isStarted || isOpen || !MovesOn(args, false)) return;
    if (!EventItem->Invite({this, &StartWindowEventPart::Open})) isStarted = true;
}

void StartWindowEventPart::Open() {
    isOpen = true;
    EventItem->SetInvited();
    EventItem->OnFueComplete();
    Windows()->GetWindow(window)->OpenInQueue({this,
                                               [this](PopupCallbackParameters) {
                                                   isOpen = false;
                                                   isStarted = true;
                                               }},
                                              {EventItem, true});
}

void StartWindowEventPart::Keep(EventRecord& record) { record.Flag(PartsFlags::Started, isStarted); }

void WindowEventPart::Describe(ClassInfo<WindowEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, window, invokerKeys);
}

bool WindowEventPart::CanOpenWindowWithParams(const UISpecialEventParams& params) const {
    // With no invokerKeys nobody may open it. The last test asks all parts of the event, so an
    // introduction that isn't finished keeps the window shut.
    return std::ranges::count(invokerKeys, params.invokerKey) && EventItem->IsAvailable() &&
           EventItem->IsFueCompleted();
}
// Doesn't repeat that test, so callers ask CanOpenWindowWithParams first. The window is opened
// directly, not through OpenInQueue.
void WindowEventPart::OpenWindow(const UISpecialEventParams& params) const {
    Windows()->GetWindow(window)->Open({}, {EventItem, params});
}
void WindowEventPart::CloseWindow() const { Windows()->GetWindow(window)->Close(); }
