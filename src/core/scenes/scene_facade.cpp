/*
 * Builds a scene when it is entered and takes it down when it is left, once for the garden and
 * once for the buddy event. In the garden Enter has to come first, as it finds the save that the
 * building steps read; BuildScene then schedules the closing of the loading screens, which waits
 * for the location and for the pictures of an opening scene. The buddy event loads everything in
 * BuildScene and afterwards keeps its camera fitted from frame to frame. Neither enters nor
 * disposes while a level is the current scene.
 */
#include "core/scenes/scene_facade.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_loader.h"
#include "core/scenes/scene_settings.h"
#include "core/startup/schedule.h"
#include "core/timing/invoke_helper.h"
#include "economy/lives/lives_controller.h"
#include "engine/app/app.h"
#include "engine/assets/pictures.h"
#include "engine/draw/renderer.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "location/animals/animals_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/location_controller.h"
#include "location/passers/passers_controller.h"
#include "location/waypoints/wp_controller.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/repair/repair_save_manager.h"
#include "persistence/storage_controller.h"
#include "story/actions/text_actions.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/loading/blackout_screen.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using Assets::Scripts::Quests::QuestSystem;

namespace SceneBuilder {
namespace {

const std::string& CurrentScene() { return SceneLoader::Instance()->CurrentSceneName(); }
bool IsLevelOpen() { return CurrentScene() == GameConstants::HO_SCENE; }

// Not every location has them.
void PauseWalkers(bool pause) {
    if (AnimalsController::Instance()) AnimalsController::Instance()->PauseSystem(pause);
    if (PassersController::Instance()) PassersController::Instance()->PauseSystem(pause);
}

// One part of the scene, and how long it took.
void Build(const char* message, const std::function<void()>& part) {
    const double start = Clock::RealNow();
    part();
    DebugLogTime(message, start);
}

} // namespace

// A false answer leaves the lives, the saved scene name and sceneSave as they were.
bool SceneFacade::Enter() {
    if (IsLevelOpen()) return false;
    // Before all that may fail: nobody shall pay for the garden's rooms with the buddy's energy.
    LivesController::Instance()->SetCurrentLives<StandardLives>();
    Save()->Progress()->sceneName = CurrentScene(); // where the next start begins
    cameraController->MainCamera()->SetEnabled(true);
    if (const auto settings = ResourceManager::GetSceneSettings()) settings->SetCurrentScene(CurrentScene());
    sceneSave = Save()->SavesData()->GetSceneSave(CurrentScene());
    return true;
}

void SceneFacade::BuildLocation(Action<> callback) {
    // Coming back from a level is not enough for the short way: a new controller has built nothing
    // yet, so builtBy must still be the same one.
    const Shared<LocationController>& locations = Game()->Locations();
    // Back from a level the buildings still stand; only their pictures had gone.
    if (builtBy == locations && SceneLoader::Instance()->LastSceneName() == GameConstants::HO_SCENE) {
        DebugLog("BuildLocation: load sprites only");
        locations->LoadLocation();
        engine::Pictures soon; // the garden's pictures that had to make room for the level's
        for (const auto& picture : engine::World::Get().FindAll<engine::SpriteRenderer>()) soon.Add(picture->Sprite());
        // The callback is handed on here and in the full load below, so the caller hears of the
        // end either way.
        return soon.Prepare(std::move(callback));
    }
    DebugLog("BuildLocation: load all location");
    builtBy = locations;
    locations->Initialize();
    locations->LoadLocation(sceneSave->lb, std::move(callback));
}

void SceneFacade::BuildScene() {
    Build("OnInitCameraContrains: ", [&] { cameraController->InitCameraConstraints(); });
    Build("OnInitializeWPSystem: ", [&] {
        if (const auto settings = ResourceManager::GetSceneSettings())
            Game()->WayPoints()->SetWPSystem(settings->CurrentSceneData().waypointSystem);
    });
    Build("OnSceneBuildCharactersLocal: ", [&] {
        // People of an earlier session may still stand there.
        const Shared<CharactersController> former = std::exchange(characters, Game()->Characters());
        // On a first build there is no former controller, and one that is still in use must not be
        // disposed just before it is initialized again.
        if (former && former != characters) former->Dispose();
        Game()->Characters()->Initialize(sceneSave->cb);
        Game()->Characters()->LoadStartCharactersIdles();
    });
    Build("OnSceneBuildPassersLocal: ", [&] {
        if (PassersController::Instance()) PassersController::Instance()->Initialize();
        if (AnimalsController::Instance()) AnimalsController::Instance()->Initialize();
        PauseWalkers(false);
    });
    Build("OnSceneRepairSave: ", [&] { Game()->RepairSaveManager()->RepairSave(sceneSave->lb); });
    Build("OnSceneApplyFixes: ", [&] { QuestSystem::Instance()->ApplyFixes(); });
    ScheduleHideLoadingScreen();
    const Shared<HUDManager>& hud = Windows()->HUDManager;
    hud->SetDefaultHUD();
    hud->ShowHUD();
    hud->UpdateElements();
}

// A scene that plays by itself as soon as the player can see something.
static Shared<Quest> OpeningScene() {
    const QuestSystem& story = *QuestSystem::Instance();
    const Shared<Quest> next = story.GetAnyAvailableQuest();
    // Null also when the next quest waits for the player or the story doesn't start quests by
    // itself; callers take it as having no opening scene.
    return next && next->autostart && story.startsQuestsByItself ? next : nullptr;
}

void SceneFacade::ScheduleHideLoadingScreen() {
    // Shared, because the callbacks that write and read it outlive this function. It starts as
    // true, so that without an opening scene only the location is waited for.
    const auto isSceneRead = MakeShared<bool>(true);
    if (const Shared<Quest> scene = OpeningScene())
        if (const auto begin = ActionManager::GetActionNode<ShowCutSceneAction>(scene->actionsOnFinish)) {
            *isSceneRead = false;
            // The flag is lowered before the reading begins; the other way round, a callback that
            // came at once would be overwritten and the loading screen would stay.
            begin->ReadPictures([isSceneRead] { *isSceneRead = true; });
        }
    const auto isReady = [isSceneRead] { return *isSceneRead && Game()->Locations()->IsLocationReady(); };
    // The start is taken now, when the schedule is made, so the time logged at the end covers the
    // whole wait.
    const auto hide = [start = Clock::RealNow()] {
        // Leaving here also skips SceneLoadingFinished and the timing mark.
        if (Game()->isHOMode) return; // a level was entered at once, and the screen is now its own
        // It begins without a glimpse of the garden before.
        if (OpeningScene()) Windows()->HUDManager->BlackoutScreen()->Show("");
        // Whichever of the two is open gets closed. This comes after the blackout, which has to
        // cover the garden before they go.
        for (const char* id : {UIConstants::WINDOW_SCENE_LOADING_SCREEN, UIConstants::WINDOW_HO_LOADING_SCREEN})
            if (const auto screen = Windows()->GetWindow(id); screen && screen->IsOpened()) screen->Close();
        DebugLogTime("OnSceneBuildTimerLocal: ", start);
        Game()->SceneLoadingFinished();
        engine::App::Timing("location ready");
    };
    MakeShared<CustomSchedule>("HideLoadingScreen", Action<>(hide), isReady)->Schedule();
}

void SceneFacade::Dispose() {
    if (IsLevelOpen()) return;
    // The walkers stop first, before the characters and the location are taken away.
    PauseWalkers(true);
    Game()->Characters()->Dispose();
    Game()->Locations()->UnloadLocation();
}

// ---- The buddy event

void BuddySceneFacade::Describe(ClassInfo<BuddySceneFacade>& c) {
    c.Base<Component>();
    FIELDS(c, cameraController, buddySpawnCutSceneName, buddyCharacterName, cameraPosition, cameraZoomValue, seenAcross,
           lowestSeen, buddyPositions, land);
}

bool BuddySceneFacade::Enter() { return !IsLevelOpen(); }

void BuddySceneFacade::BuildScene() {
    const Shared<SceneSaveData> save = Save()->SavesData()->GetSceneSave(CurrentScene());
    Game()->Characters()->Initialize(save->cb);
    Game()->Locations()->Initialize();
    Game()->Locations()->LoadLocation(save->lb, {});
    // The buddy is made in the callback, so nothing below may count on him being in the scene.
    ActionManager::Instance()->TryPlayCutscene(
        buddySpawnCutSceneName, Action<Shared<Quest>>(this, [this](const Shared<Quest>&) { SpawnBuddyCharacter(); }));
    SetupCamera();
    const Ref<LivesController>& lives = LivesController::Instance();
    // The pink lives join the collection before they are made the current ones. Dispose doesn't
    // set the standard lives back; SceneFacade::Enter does, when the garden is entered.
    lives->AddLivesToCollection<PinkLives>();
    lives->SetCurrentLives<PinkLives>();
    lives->UnlockLivesSaveAll();
    const Shared<HUDManager>& hud = Windows()->HUDManager;
    hud->HideDialogueBubble();
    hud->SetBuddyEventHUD();
    hud->ShowHUD();
    Game()->Locations()->LoadLocation();
    PauseWalkers(true);
}

// On a narrow screen all of its views take in more, so that nothing is missing at their sides.
void BuddySceneFacade::FitCamera() {
    // Read only once, because defaultZoomOrthographicSize is overwritten below and a second
    // reading would widen a size already widened. While it is zero, OnFrame knows that the camera
    // isn't set up.
    if (!usualSize) usualSize = cameraController->defaultZoomOrthographicSize;
    aspect = cameraController->MainCamera()->Aspect();
    // The orthographic size is half the height seen, hence the 2. With usualSize 6, zoom 1.5 and
    // aspect 1.5 the view is 12 across; if seenAcross is 15, the size grows by 1.25 to 7.5, which
    // shows just 15. On a wider screen the factor stays 1 and the usual size holds.
    const float across = 2 * aspect * usualSize / cameraZoomValue;
    const float size = usualSize * std::max(1.f, seenAcross / across);
    cameraController->defaultZoomOrthographicSize = size;
    // The limit must admit the zoomed size, or the wider view would be cut back. It is only raised
    // here, so turning to a wide screen again doesn't lower it.
    cameraController->maxOrthographicSize = std::max(cameraController->maxOrthographicSize, size / cameraZoomValue);
}

void BuddySceneFacade::OnFrame() {
    if (!usualSize || IsLevelOpen()) return;
    const bool isTurned = aspect != cameraController->MainCamera()->Aspect();
    // Exchanged on every frame, before any decision, so that the end of a scene shows up as
    // exactly one frame with wasPlaying true and isScenePlaying false.
    const bool wasPlaying = std::exchange(isScenePlaying, ActionManager::IsPlaying());
    if (isTurned) FitCamera();
    // A playing scene keeps the camera to itself. If the screen turns meanwhile, only the sizes
    // are fitted, and the camera glides back once the scene has ended; a turn outside a scene is
    // answered with a jump.
    if (!isScenePlaying && (isTurned || wasPlaying)) ShowAll(isTurned);
}

void BuddySceneFacade::ShowAll(bool immediately) {
    const float size = cameraController->defaultZoomOrthographicSize / cameraZoomValue;
    // Keeps the lower edge of the view from sinking below lowestSeen. With size 5 and lowestSeen
    // -3 the middle is at least at 2, so a cameraPosition.y of 1 is lifted to 2 and the edge lies
    // at -3.
    const Vector3 middle{cameraPosition.x, std::max(cameraPosition.y, lowestSeen + size)};
    const float rate = immediately ? 1000 : cameraController->CutsceneLerpValue;
    cameraController->MoveCameraByTargetPosition(middle, rate, CameraController::CommandPriority::Default);
    cameraController->ZoomCameraByQuest(cameraZoomValue, immediately, false);
}

void BuddySceneFacade::SetupCamera() {
    cameraController->MainCamera()->SetEnabled(true);
    // Has to come before ShowAll, which works out the view from the size set here.
    FitCamera();
    cameraController->DisableCameraConstraints(true);
    cameraController->DisableUserCameraMove(true);
    ShowAll(true);
}

void BuddySceneFacade::SpawnBuddyCharacter() {
    const Ref<BaseCharacter> buddy = Game()->Characters()->GetCharacterByName(buddyCharacterName);
    if (!buddy) return;
    const auto event = Game()->SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
    // Where he was seen last; a scene takes him on from there.
    const bool hasTime = event->LastStreakValue == event->StreakValue;
    // Days beyond the list share its last place: with five positions a value of 7 gives index 4.
    // The list must hold at least one position, as at() throws otherwise.
    const size_t place = std::min(size_t(event->LastStreakValue), buddyPositions.size() - 1);
    Game()->Characters()->CreateCharacterInScene(buddyCharacterName, buddyPositions.at(place), {0, 180, 0}, hasTime,
                                                 {});
    if (const auto movement = buddy->MovementController()) {
        movement->DoNotDeleteAfter();
        movement->SetDirectionImmediately(0);
    }
    if (const auto ai = buddy->CharacterAI()) {
        if (hasTime)
            ai->LoadStartGameActions(true);
        else
            ai->Pause(true);
    }
}

// Its land is a large picture, which only some windows show besides. It is still seen for a moment.
void BuddySceneFacade::Dispose() {
    if (IsLevelOpen()) return;
    Game()->Characters()->Dispose();
    Game()->Locations()->UnloadLocation();
    engine::Pictures own;
    own.Add(land);
    // The callback owns a copy of the list and doesn't capture this component, which may be gone
    // by the time it runs. It is mutable because releasing changes that copy.
    InvokeHelper::Invoke([own]() mutable { own.ReleaseUnused(); }, 1);
}

} // namespace SceneBuilder
