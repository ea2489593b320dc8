/*
 * Turns the events of a level into requests for tutorials by key. The base constructor asks for
 * the lesson of the level's mode and unlocks the flashlight, the derived ones add their own keys,
 * and RequestAny comes after them so that a keyed lesson goes first. With a score, finds drive two
 * counters and restart the countdown for a player who is stuck. The timed controller builds on
 * that one and holds back its RequestAny until its own keys have been asked for. The callbacks
 * capture the controller, so Dispose has to be called before it goes.
 */
#include "tutorial/steps/room/hidden_object_fue_controllers.h"

#include "core/game/game_controller.h"
#include "economy/booster_type.h"
#include "engine/draw/screen.h"
#include "events/special_events/event_task_logics.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/miss_click.h"
#include "hidden_object/rules/time_restriction.h"
#include "match3/session/session_assistant.h"
#include "tutorial/fue_controller.h"
#include "tutorial/steps/room/room_step.h"

// ---- Every level

BaseHiddenObjectFueController::BaseHiddenObjectFueController(Shared<IHiddenObjectController> controller,
                                                             Shared<InitializationData> data)
    : controller(std::move(controller)), initializationData(std::move(data)) {
    CheckHiddenObjectMode(initializationData->ModeType);
    UnlockBoosters();
}

// Not behind a window, nor after the last find.
void BaseHiddenObjectFueController::Request(const std::string& key) const {
    // The request is dropped and not kept for later, so a moment that passes while the room is
    // disabled is lost unless a caller asks again.
    if (controller->Enabled() && Match3Engine::SessionAssistant::HasInstance())
        Match3Engine::Session()->StartCustom(key);
}

void BaseHiddenObjectFueController::RequestAny() {
    if (Match3Engine::SessionAssistant::HasInstance()) Match3Engine::Session()->StartFue();
    // Read after the keyed requests as well, so a lesson that one of them started counts too.
    // OnItemFound uses this to leave out the combo.
    beganWithLesson = Match3Engine::FUEController::IsFueActive();
}

void BaseHiddenObjectFueController::CheckHiddenObjectMode(HOModeType modeType) const {
    // A mode without an entry here asks for nothing. The keys are spelled by hand and don't follow
    // one pattern: garbage has Mode in its key, singleItem hasn't.
    const std::pair<HOModeType, const char*> keys[] = {
        {HOModeType::garbage, "GarbageMode"},       {HOModeType::silhouette, "SilhouetteMode"},
        {HOModeType::reverse, "ReverseMode"},       {HOModeType::mirror, "MirrorMode"},
        {HOModeType::difference, "DifferenceMode"}, {HOModeType::singleItem, "SingleItem"},
        {HOModeType::threeItems, "ThreeItems"}};
    for (const auto& [mode, key] : keys)
        if (mode == modeType) Request(key);
}

void BaseHiddenObjectFueController::UnlockBoosters() const {
    // The one case that isn't due is scene 1 with no keys earned. A later scene or a single key is
    // enough, and the lock is tested first so that a booster isn't unlocked twice.
    const bool isDue = initializationData->SceneId > 1 || initializationData->KeysEarnedCount > 0;
    if (isDue && Game()->BoosterLocked(BoosterType::FlashLight)) Game()->UnlockBooster(BoosterType::FlashLight);
}

HiddenObjectFueController::HiddenObjectFueController(Shared<IHiddenObjectController> controller,
                                                     Shared<InitializationData> data)
    : BaseHiddenObjectFueController(std::move(controller), std::move(data)) {
    Request("Restriction");
    RequestAny();
}

// ---- With a score

HiddenObjectFueControllerNoTime::HiddenObjectFueControllerNoTime(Shared<IHiddenObjectController> room,
                                                                 Shared<InitializationData> data, bool requestsAny)
    : BaseHiddenObjectFueController(std::move(room), std::move(data)) {
    // The parameter is called room so that controller means the member here. A parameter of that
    // name would hide it, and it has already been moved from.
    listener.On(controller->OnItemFound, [this](std::string) { OnItemFound(); });
    listener.On(controller->OnItemCollectFinish, [this](std::string) { OnItemCollectFinish(); });
    // The bool isn't needed, as WaitForNextFind asks the room itself whether it is enabled.
    // Enabling and disabling both come through here, which starts the countdown or keeps it
    // waiting.
    listener.On(controller->OnEnable, [this](bool) { WaitForNextFind(); });
    if (const auto hud = RoomTargets::Hud())
        listener.On(hud->OnBoosterUse, [](BoosterType type) { Game()->FUE()->OnBoosterUsed(type); });
    AskForFirefly();
    WaitForNextFind();
    // HiddenObjectFueControllerTime passes false and makes this call at the end of its own
    // constructor.
    if (requestsAny) RequestAny();
}

void HiddenObjectFueControllerNoTime::Dispose() {
    BaseHiddenObjectFueController::Dispose();
    // The firefly has a listener of its own, which the base's Dispose doesn't reach, and the
    // countdown has to be cancelled as well.
    firefly.Stop();
    stuck.Cancel();
}

bool HiddenObjectFueControllerNoTime::IsBackInFirstRoom() const {
    return initializationData->SceneId == 1 && initializationData->KeysEarnedCount > 0;
}

// True means that the lesson was asked for, not that it began. WaitForNextFind falls back on the
// lantern when this is false.
bool HiddenObjectFueControllerNoTime::TellToPush() const {
    if (initializationData->SceneId != 1 || IsBackInFirstRoom() || Game()->FUE()->IsFUEShowed("PushRoom")) return false;
    const IHiddenObjectProgressData& task = *controller->Progress();
    const bool isAnyBeyond = std::ranges::any_of(task.GetAvailableItems(), [&](const std::string& id) {
        // Just the horizontal place counts. On a screen 1000 wide, things at -5 and 1001 are
        // beyond it, while those at 0 and 1000 are not.
        const float x = LevelScene::OnScreen(*task.GetHiddenObject(id)->GetScenelet()).x;
        return x < 0 || x > float(engine::Screen::Width());
    });
    if (isAnyBeyond) Request("PushRoom");
    return isAnyBeyond;
}

void HiddenObjectFueControllerNoTime::OnItemFound() {
    WaitForNextFind();
    // The second level teaches the view, the third the clock; none that began with a lesson has another.
    const bool isDue = IsBackInFirstRoom() && initializationData->KeysEarnedCount > 2 && !beganWithLesson;
    // The counter comes first in the condition, so it rises with finds that aren't due too. It is
    // never set back, so the second find of the level is the one chance for this lesson.
    if (++collectedCountCombo == 2 && isDue && initializationData->ModeType != HOModeType::difference) Request("Combo");
}

void HiddenObjectFueControllerNoTime::OnItemCollectFinish() {
    // Both sides are integers, so the ratio is rounded down. 1920 by 1080 gives 1 and asks for
    // MoveCamera; 2400 by 1080 gives 2 and asks for Zoom.
    const int aspectRatio = engine::Screen::Width() / engine::Screen::Height();
    if (++collectedCountMoveCamera == 1 && IsBackInFirstRoom())
        Request(aspectRatio < maxAspectRatioToShowFUE ? "MoveCamera" : "Zoom");
    else
        TellToPush();
}

// Once in a level, when the first one shows.
void HiddenObjectFueControllerNoTime::AskForFirefly() {
    const auto candy = EventManager::GetHandler<VorudUruzadeHOTaskLogic>();
    if (!candy || !candy->FireflyView) return;
    // A firefly that is already out may have sent its event before this controller listened, so it
    // is handled at once.
    if (candy->FireflyView->IsFireflyShowed) return ShowVorudUruzadeFUE();
    firefly.On(candy->FireflyView->OnShowFirefly, [this] { ShowVorudUruzadeFUE(); });
}

void HiddenObjectFueControllerNoTime::ShowVorudUruzadeFUE() {
    // Stopped before the other tests, so a second sighting doesn't ask again, even if this one
    // leads to no lesson.
    firefly.Stop();
    const auto candy = EventManager::GetHandler<VorudUruzadeHOTaskLogic>();
    if (!candy || Game()->FUE()->IsFUEShowed("VorudUruzade")) return;
    Request("VorudUruzade");
    // It flies on when a step hands the room back.
    if (Match3Engine::FUEController::IsFueActive()) candy->FireflyController->PauseTimerListeners();
}

// Puts the lantern back to idle and starts the wait afresh. It runs at the start, at each find and
// whenever the room is switched.
void HiddenObjectFueControllerNoTime::WaitForNextFind() {
    const Ref<IGameHudView> hud = IGameHudView::Current();
    if (hud) hud->SetIdleBoosterAnimation(BoosterType::FreeFlashLight);
    stuck.CountDown(StuckSeconds, listener.Bind([this, hud] {
        if (!TellToPush()) Request("UseLantern");
        // The lantern beckons whichever lesson was asked for, and also when neither of them comes.
        if (hud) hud->SetHintBoosterAnimation(BoosterType::FreeFlashLight);
    }));
    // In a disabled room the new countdown is held. Enabling the room calls this method again, so
    // the wait then begins with its full length.
    stuck.Run(controller->Enabled());
}

// ---- With a clock

HiddenObjectFueControllerTime::HiddenObjectFueControllerTime(Shared<IHiddenObjectController> room,
                                                             Shared<InitializationData> data,
                                                             TimeRestrictionController& clock,
                                                             IMissClickController& misses)
    : HiddenObjectFueControllerNoTime(std::move(room), std::move(data), false) {
    // Without a limit there is no clock to explain, nothing for a miss to take and no shortage, so
    // just the lessons of the base remain.
    if (!clock.IsInfinity) {
        Request("Restriction");
        listener.On(misses.OnMissClicked, [this](const MissClickedData& miss) {
            if (miss.Penalty > 0) Request("Miss");
        });
    }
    // Rounds of three are always short.
    if (!clock.IsInfinity && initializationData->ModeType != HOModeType::threeItems)
        listener.On(clock.OnUpdateEvent, [this](const TimeRestrictionData& time) {
            // The flag is exchanged after the time test has passed, so updates above the limit
            // leave it alone. At 15 nothing happens, at 14.9 the lesson is asked for, and later
            // updates find the flag set.
            if (time.CurrentTime < ShortOfTime && !std::exchange(wasShortOfTime, true)) Request("UseClock");
        });
    RequestAny();
}
