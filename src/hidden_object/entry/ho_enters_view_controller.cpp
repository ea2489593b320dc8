/*
 * Puts a marker for each room into the location and opens them one at a time. A game event makes
 * UpdateEnters mark the rooms that are due, and OnFrame picks the first of these once the garden
 * is at rest and starts a cutscene that moves the camera and unlocks it. Marker changes come back
 * through OnMarkerChanged, which records the highest room opened and passes them on. Scripts can
 * also work on single markers by id.
 */
#include "hidden_object/entry/ho_enters_view_controller.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "economy/windows/reward_dialog.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/entry/markers/ho_enter_view.h"
#include "location/camera/camera_controller.h"
#include "location/customization/customization_dialogs.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void HOEntersViewController::Describe(ClassInfo<HOEntersViewController>& c) {
    c.Base<Component>();
    FIELDS(c, prefab, hoEntersRoot, cameraMoveTime, delayToUnlockEnter);
}

// The location is there before the first session is.
void HOEntersViewController::OnFrame() {
    if (!GameController::HasInstance() || !Game()->GameStarted()) return;
    if (spawnedEnters.empty()) SpawnEnters();
    // Who tries on looks wants to see the building.
    hoEntersRoot->SetActive(!Game()->isHOMode && !Windows()->GetWindowFromActive<LooksDialog>());
    // Markers wait here by their InProcess flag, so several rooms opened by one quest are shown
    // one after another, in the order of the settings.
    const auto waiting = std::ranges::find_if(spawnedEnters, [](const auto& marker) { return marker->InProcess; });
    if (waiting != spawnedEnters.end() && !cutscene.IsRunning() && IsGardenAtRest())
        cutscene = StartRoutine(ShowUnlockCutscene(*waiting));
}

void HOEntersViewController::SpawnEnters() {
    Game()->AddGameMonoUnit(this);
    for (const Ref<HOEnterSO>& room : HOEnter().HOEnterContainer()->enters) {
        const Ref<HOEnterView> marker = spawnedEnters.emplace_back(Clone(*prefab, hoEntersRoot.Get()));
        marker->Object().SetActive(!ActionManager::Instance()->isCutSceneOpen);
        // Subscribed before Init, so that a state the marker may report while it is being set up
        // is not lost.
        marker->OnStateChanged.Add(this, &HOEntersViewController::OnMarkerChanged);
        marker->Init(room);
    }
}

void HOEntersViewController::OnDestroyed() {
    // When everything is torn down, the game controller may be gone before this object is.
    if (GameController::HasInstance()) Game()->RemoveGameMonoUnit(this);
    MonoSingleton::OnDestroyed();
}

// Quests open rooms, and so do the stars that the player brings home.
void HOEntersViewController::OnGameEvent(const GameEventArgs& args) {
    if (args.eventType == GameEventType::QuestCompleted || args.eventType == GameEventType::LocationAssetsLoaded)
        UpdateEnters();
}

void HOEntersViewController::UpdateData() {
    for (const Ref<HOEnterView>& marker : spawnedEnters) marker->UpdateView();
}

void HOEntersViewController::UpdateEnters() {
    for (const Ref<HOEnterView>& marker : spawnedEnters)
        if (marker->NeedUnlockView() && !marker->InProcess) {
            // A marker that is already waiting is skipped above, so later events neither queue it
            // again nor track its opening twice.
            marker->AwaitUnlock();
            DefaultProvider::TrackHOOpen(marker->EnterSO()->Name());
        }
}

void HOEntersViewController::OnMarkerChanged(EnterViewStateData data) {
    int& highest = Save()->Progress()->hiddenObjectId;
    // Only ever grows: with 7 stored, unlocking room 3 leaves it at 7.
    if (data.state == EnterViewStateData::State::Unlock) highest = std::max(highest, data.id);
    OnEnterStateChanged.Raise(data);
}

bool HOEntersViewController::IsGardenAtRest() {
    return !Game()->isHOMode && !Windows()->HasOpenedWindows() && !ActionManager::Instance()->isRunning;
}

Routine HOEntersViewController::ShowUnlockCutscene(Ref<HOEnterView> marker) {
    co_await Seconds(delayToUnlockEnter);
    // A window or scenario may have started during the delay. The marker has not been touched yet,
    // so OnFrame finds it waiting again.
    if (!IsGardenAtRest()) co_return; // the camera goes there another time
    Game()->GetMainCamera()->MoveCameraByQuestTargetPosition(marker->EnterSO()->GetPosition(), 1,
                                                             CameraController::CommandPriority::Default);
    // Gives the camera time to arrive, with the same pause as before the move, so the player sees
    // the marker open.
    co_await Seconds(cameraMoveTime + delayToUnlockEnter);
    marker->Unlock(true);
    co_await Seconds(1);
}

Routine HOEntersViewController::ShowUnlockCoinsCutscene(Ref<HOEnterView> marker, Shared<RewardDialogData> gift) {
    // The reward window opens only after the unlocking routine has ended, and this one lasts until
    // the window is closed, so whoever awaits it goes on after both.
    Routine unlocking = ShowUnlockCutscene(marker);
    co_await unlocking;
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_COMPLETE_HIDDEN_OBJECT_REWARD_DIALOG);
    window->Open({}, {gift});
    while (!window->IsClosed()) co_await NextFrame();
}

// ---- One marker

Ref<HOEnterView> HOEntersViewController::GetEnterView(int id) const {
    for (const Ref<HOEnterView>& marker : spawnedEnters)
        if (marker->Id() == id) return marker;
    Log::Error("Can't find enter with Id: " + std::to_string(id));
    return {};
}

void HOEntersViewController::UnlockEnter(int id, bool useAnimation) {
    const Ref<HOEnterView> marker = GetEnterView(id);
    if (!marker) return;
    // Asked before Unlock changes the marker. One that is in process was already tracked by
    // UpdateEnters.
    if (marker->NeedUnlockView() && !marker->InProcess) DefaultProvider::TrackHOOpen(marker->EnterSO()->Name());
    marker->Unlock(useAnimation);
}

void HOEntersViewController::LockEnter(int id) {
    if (const auto marker = GetEnterView(id)) marker->Lock();
}

void HOEntersViewController::ShowEnter(int id) {
    if (const auto marker = GetEnterView(id)) marker->Object().SetActive(true);
}

void HOEntersViewController::HideEnter(int id) {
    if (const auto marker = GetEnterView(id)) marker->Object().SetActive(false);
}

void HOEntersViewController::SetAllActive(bool active) {
    for (const Ref<HOEnterView>& marker : spawnedEnters) marker->Object().SetActive(active);
}
