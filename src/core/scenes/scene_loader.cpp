/*
 * Brings the game into its first location and afterwards swaps scenes, one request at a time. The
 * start runs from OnStarted over OnGameLoaded to BuildFirstScene; later changes run from Load over
 * LoadAfterAnimation and ChangeScene to OnSceneLoaded and OnSceneReady. Both ways meet in Build,
 * where the facade makes the location first and then the life in it. isSceneLoading is the lock
 * they share: OnGameLoaded or Load takes it, it is given back just before OnSceneChanged is
 * raised, and Load drops what comes in between.
 */
#include "core/scenes/scene_loader.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_facade.h"
#include "core/startup/begin_anew.h"
#include "core/startup/start_failure.h"
#include "data/device/app_utils.h"
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "location/camera/camera_controller.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "ui/hud/hud_manager.h"
#include "ui/loading/loading_screens.h"
#include "ui/ui_constants.h"

using SceneBuilder::ISceneFacade;

namespace {

Ref<UISceneLoadingScreen> StartScreen() {
    return Windows()->GetWindow<UISceneLoadingScreen>(UIConstants::WINDOW_SCENE_LOADING_SCREEN);
}
// Null while there is no main UI, so callers test the result.
Ref<UIHOLoadingScreen> LoadingScreen() {
    if (!UIMainController::HasInstance()) return {};
    return Windows()->GetWindow<UIHOLoadingScreen>(UIConstants::WINDOW_HO_LOADING_SCREEN);
}

} // namespace

void SceneLoader::Init() {
    lastSceneName = currentSceneName = GameConstants::START_SCENE;
    // The routines below run on across the unloading of scenes, so their owner must not go with
    // one of them.
    Object().KeepAcrossScenes();
}

// ---- The start of the game

void SceneLoader::OnStarted() {
    if (!gameLoader) return; // only tests have no game to start
    const Ref<UISceneLoadingScreen> screen = StartScreen();
    if (screen) {
        screen->OpenImmediately();
        screen->ShowRandomHintText();
        engine::Pictures first; // the loading screen's own, or it stays blurred behind all those of the garden
        first.AddShownBy(screen->Object());
        first.Prepare({});
    }
    AppUtils::EnableScreenSleep(false);
    engine::App::Timing("first scene");
    gameLoader->Load(Action<>(this, &SceneLoader::OnGameLoaded));
    // Even if Load calls back at once, this cannot overwrite the Locations mode, as
    // BuildFirstScene waits a frame before it sets that.
    if (screen) screen->ChangeLoadingMode(UISceneLoadingScreen::LoadingMode::Resources);
}

void SceneLoader::OnGameLoaded() {
    // lastSceneName keeps START_SCENE, so the first OnSceneChanged goes from there to the saved
    // location.
    currentSceneName = Save()->Progress()->sceneName;
    isSceneLoading = true; // another garden that comes now has to wait, or nobody would hear that the game has started
    Game()->FullReset();
    StartRoutine(StartFailure::AttemptRoutine("first scene", [this] { return BuildFirstScene(); }));
}

// In a frame of its own, as the game's units have just filled one.
Routine SceneLoader::BuildFirstScene() {
    co_await NextFrame();
    if (const auto screen = StartScreen()) screen->ChangeLoadingMode(UISceneLoadingScreen::LoadingMode::Locations);
    const Ref<ISceneFacade> facade = Facade();
    facade->Enter();
    Build(facade, Action<>(this, [this] {
              // Given back before the events, or a listener that asks for another scene would be
              // passed over.
              isSceneLoading = false;
              OnSceneChanged.Raise(lastSceneName, currentSceneName);
              TrackLoadingStage("LoadingCompleted");
              TrackLoadingStage("GameUI");
              OnGameStart.Raise();
              BeginAnew::IsThere();
          }));
}

// The callbacks hold copies of facade and built, because BuildLocation may call back long after
// this method has returned.
void SceneLoader::Build(const Ref<ISceneFacade>& facade, const Action<>& built) {
    facade->BuildLocation(Action<>(this, [this, facade, built, start = Clock::RealNow()] {
        DebugLogTime("OnBuildLocation: ", start);
        StartFailure::Attempt("BuildScene", Action<>(this, [this, facade, built] {
                                  const double begin = Clock::RealNow();
                                  facade->BuildScene();
                                  DebugLogTime("OnSceneBuildComplete: ", begin);
                                  engine::Guard(this, built);
                              }));
    }));
}

Ref<ISceneFacade> SceneLoader::Facade() { return engine::World::Get().FindFirst<ISceneFacade>(); }

// ---- Later changes

void SceneLoader::LoadGardenScene(const std::string& sceneName, Action<> actionBeforeLoad, Action<> actionAfterLoad) {
    Load({sceneName.empty() ? Save()->Progress()->sceneName : sceneName, std::move(actionBeforeLoad),
          std::move(actionAfterLoad)});
}

bool SceneLoader::IsInBuddyScene() {
    return HasInstance() && Instance()->currentSceneName == GameConstants::BUDDY_SCENE;
}

void SceneLoader::LoadBuddyScene() {
    // Closes the loading screen itself once the scene is ready; LoadGardenScene adds no such step
    // of its own.
    Load({std::string(GameConstants::BUDDY_SCENE), {}, Action<>(this, &SceneLoader::HideLoadingScreen)});
}

void SceneLoader::LoadSceneWithHideLoadingScreen(const std::string& sceneName) {
    Load({sceneName, {}, Action<>(this, &SceneLoader::HideLoadingScreen)});
}

void SceneLoader::TryStartHO(Action<> callback) {
    // Load would drop the request too, but only after isHOMode had been switched on for a level
    // that never comes. The callback isn't called then.
    if (isSceneLoading) return;
    Game()->isHOMode = true;
    // From inside a level, that level is unloaded first; over a location it is added.
    const bool isRestart = currentSceneName == GameConstants::HO_SCENE;
    Load({std::string(GameConstants::HO_SCENE), {}, std::move(callback), true, isRestart});
}

void SceneLoader::HideLoadingScreen() {
    if (const auto screen = LoadingScreen()) screen->Close();
}

void SceneLoader::Load(Request request) {
    // Tests and takes the lock in one step. A dropped request isn't queued, and neither of its
    // actions runs.
    if (std::exchange(isSceneLoading, true)) return;
    loadingSceneName = request.name;
    // The garden's event queue rests during a level or the buddy scene; nothing in this class
    // switches it on again.
    if (const auto& events = Game()->GardenSceneGameEventsQueue();
        events && (request.name == GameConstants::HO_SCENE || request.name == GameConstants::BUDDY_SCENE))
        events->SetActive(false);
    if (const auto screen = LoadingScreen()) screen->Open();
    StartRoutine(LoadAfterAnimation(std::move(request)));
}

// Takes the request by value, since the routine outlives Load; ChangeScene then works on this same
// copy.
Routine SceneLoader::LoadAfterAnimation(Request request) {
    if (const auto screen = LoadingScreen())
        while (screen && screen->IsWindowPlayAnim()) co_await NextFrame();
    Windows()->AutoCloseAllWindow(); // earlier, the old scene would flash up between them and the loading screen
    // The old scene is still whole here, so its facade can let go of things before any are
    // unloaded.
    if (const auto facade = Facade()) engine::Guard(this, [&] { facade->Dispose(); });
    OnStartLoadScene.Raise(request.name);
    co_await Seconds(0.1);
    engine::Guard(this, [&] { request.before(); });
    // Another try gets the same request, with whatever ChangeScene has already altered in it.
    co_await StartFailure::AttemptRoutine("load " + request.name, [&] { return ChangeScene(request); });
}

Routine SceneLoader::ChangeScene(Request& request) {
    engine::World& world = engine::World::Get();
    // More than one scene means a level above a location. Going back to that location unloads the
    // level, finds the location still loaded and skips the loop below; a restart unloads the level
    // and loads it again. A single scene is left for the non-additive load to replace.
    if (request.unloadActiveScene && world.SceneCount() > 1) {
        world.UnloadScene(world.ActiveScene().Name());
        co_await NextFrame();
    }
    while (!world.IsLoaded(request.name)) {
        const Shared<engine::SceneLoad> load = world.LoadScene(request.name, request.additive);
        while (!load->IsDone()) co_await NextFrame();
        // In place of a scene that isn't there, the player gets back to where they last were.
        const std::string home = Save()->Progress()->sceneName;
        // Also stops when home itself is missing, or the loop would never end.
        if (!load->WasMissing() || request.name == home) break;
        // Replaces the whole request: the old actions are gone, and the load is no longer
        // additive.
        request = {loadingSceneName = home};
    }
    const double start = Clock::RealNow();
    // Only now, when the new scene is loaded, so that what it shares with the old one still counts
    // as used.
    engine::AssetStore::ReleaseUnused();
    DebugLogTime("OnSceneResourcesUnloaded: ", start);
    // The next change unloads the active scene, and that has to be the level, not the location
    // beneath it.
    world.SetActiveScene(request.name);
    OnSceneLoaded(request.name, request.after);
}

void SceneLoader::OnSceneLoaded(const std::string& scene, const Action<>& callback) {
    // A second try comes from the same scene.
    if (!loadingSceneName.empty()) lastSceneName = std::exchange(currentSceneName, scene);
    // From here on LoadingSceneName() is empty while IsSceneLoading() stays true until the facade
    // is done.
    loadingSceneName.clear();
    const Ref<ISceneFacade> facade = Facade();
    // Without a facade, or with nothing to build, the change is complete at once.
    if (!facade || !facade->Enter()) return OnSceneReady(callback);
    Build(facade, Action<>(this, [this, callback] { OnSceneReady(callback); }));
}

void SceneLoader::OnSceneReady(const Action<>& callback) {
    isSceneLoading = false; // listeners may want the next scene at once
    OnSceneChanged.Raise(lastSceneName, currentSceneName);
    if (currentSceneName == GameConstants::HO_SCENE) {
        Windows()->HUDManager->HideHUD(UIAnimationMode::Immediate);
        if (const auto camera = Game()->GetMainCamera()) camera->MainCamera()->SetEnabled(false);
    }
    // Comes last, so the caller of a level finds the HUD hidden and the main camera off.
    callback();
}

// ---- Analytics

void SceneLoader::TrackLoadingStage(const std::string& stageName) {
    DTOLoadingStage record = CreateLoadingStageData(GlobalStorageController::Storage().GetLocalSaves());
    record.stage = stageName;
    AnalyticsController::Call<IGeneralAnalyticsHandler>([&](auto& handler) { handler.LoadingStage(record); });
}

// Without saves or progress the record keeps its defaults; without a quest block only the quest
// and the day do.
DTOLoadingStage SceneLoader::CreateLoadingStageData(const Shared<SavesData>& savesData) {
    DTOLoadingStage record;
    if (!savesData || !savesData->progress) return record;
    ProgressData& progress = *savesData->progress;
    record.bundleVersion = savesData->bundleVersion;
    record.coinsBalance = progress.Coins();
    record.keyBalance = progress.Keys();
    if (savesData->qb) {
        record.lastCompletedQuest = savesData->qb->lastCompletedQuest;
        record.gameDay = savesData->qb->currentDay;
    }
    record.totalKeys = progress.GetTotalEarnedKeys();
    // Leaves out the latest attempt: 5 is reported as 4.
    record.totalAttempts = progress.attempt - 1;
    return record;
}
