/*
 * Keeps the session going between the systems of the game. Init and FullReset set it up, and
 * FullReset also subscribes OnActiveSceneChanged to the scene loader. Once gameStarted is set,
 * OnFrame updates lives, counters, challenges, units and the garden's event queue, while OnPause
 * saves and swaps the reminders in and out. Scene changes switch the HUD and camera between level
 * and garden, run the actions that waited for the garden, and may lead to the energy shop's
 * tutorial. isHOMode ties the scene handlers together: while it is set, the work after loading a
 * scene is skipped.
 */
#include "core/game/game_controller.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/banner_placement.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/session_time_handler.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/input/input_controller.h"
#include "core/logs/debug_log.h"
#include "core/notifications/notifications_controller.h"
#include "core/scenes/scene_loader.h"
#include "core/startup/schedule_controller.h"
#include "core/timing/timer_kinetor.h"
#include "data/experiments/ab_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "economy/lives/lives_controller.h"
#include "economy/lives/pink_lives_save_data.h"
#include "events/challenge/daily_challenge_system.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "location/buildings/new_looks.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "persistence/analytics/tracker_data.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "services/notifications/local_notifications.h"
#include "shop/offers/offer_controllers.h"
#include "shop/offers/offer_manager.h"
#include "social/friends/friends_platform.h"
#include "story/ai/ai_actions.h"
#include "story/quests/quest_system.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"

using Assets::Scripts::Quests::QuestSystem;

void GameController::Describe(ClassInfo<GameController>& c) {
    c.Base<Component>();
    FIELDS(c, match3Manager);
}

GameController::GameController() : sessionTimeHandler(std::make_unique<SessionTimeHandler>()) {}
GameController::~GameController() = default;

void GameController::Init() {
    Object().KeepAcrossScenes();
    Actions = MakeShared<AIActions>();
    SocialController::CreateInstance(false);
}

void GameController::FullReset() {
    // Both controllers are made only when missing, so another full reset keeps those that exist.
    if (!ScheduleController()) ScheduleController = MakeShared<::ScheduleController>();
    if (!HOSelectorController()) HOSelectorController = MakeShared<::HOSelectorController>();
    TimerKinetor::CreateInstance(true);
    if (const auto offers = OfferManagerGetter()) offers->Init();
    Reset();
    SceneLoader::Instance()->OnSceneChanged.Add(this, &GameController::OnActiveSceneChanged);
    // The session is counted before Login and SessionOn go out to the analytics handlers.
    Save()->SavesData()->adjustData->AddSession();
    AnalyticsController::Call<IEnterAnalyticsHandler>([](auto& handler) { handler.Login(); });
    AnalyticsController::Call<IGeneralAnalyticsHandler>(
        [](auto& handler) { handler.SessionOn(AnalyticsUtils::GetSessionData()); });
}

// ---- Units

void GameController::AddGameUnit(Ref<IGameUnit> unit) {
    units.push_back(unit);
    // An updateable unit is in two lists: units brings it events, updateableUnits brings it a call
    // each frame.
    if (const auto updateable = unit.As<IUpdateableUnit>()) updateableUnits.push_back(updateable);
}

void GameController::AddGameMonoUnit(Ref<IGameUnit> unit) {
    // A unit that registers again is ignored, or it would hear each event twice. A new one is
    // reset at once, as it may join long after the others. AddGameUnit does neither.
    if (std::find(monoUnits.begin(), monoUnits.end(), unit) != monoUnits.end()) return;
    monoUnits.push_back(unit);
    unit->OnGameReset();
}

void GameController::RemoveGameMonoUnit(Ref<IGameUnit> unit) { std::erase(monoUnits, unit); }

void GameController::RaiseEvent(const GameEventArgs& args) {
    // Plain units hear an event before the mono units. The size is read anew each turn, so a unit
    // added to the list being walked hears this event too. Each call has its own guard, so that
    // one failing unit doesn't keep the event from the rest.
    for (const auto* list : {&units, &monoUnits})
        for (size_t i = 0; i < list->size(); ++i) // not by iterators, as a unit may add another
            if (const Ref<IGameUnit> unit = (*list)[i]) engine::Guard(this, [&] { unit->OnGameEvent(args); });
}

// ---- Controllers that aren't made by the session's steps

const Shared<::AbController>& GameController::AbController() {
    if (!abController) abController = MakeShared<::AbController>();
    return abController;
}

Ref<IOfferManager> GameController::OfferManagerGetter() {
    static Ref<IOfferManager> manager;
    // As long as there is no manager, each call looks again. Before the settings bundle is loaded
    // the result is null, so callers have to test it.
    if (!manager && AssetBundlesLoader::HasInstance() &&
        AssetBundlesLoader::Instance()->IsAssetBundleLoaded("settings"))
        manager = AssetBundlesLoader::Instance()->GetBundleAssetByName<OfferManagerImpl>("settings", "OfferManager");
    return manager;
}

Ref<IMatch3Manager> GameController::CurrentMatch3Getter() const { return match3Manager->GetCurrentMatch3Type(); }
Ref<IMatch3Manager> GameController::GetCurrentMatch3TypeByType(Match3Type type) const {
    return match3Manager->GetMatch3TypeByType(type);
}
void GameController::UpdateGameStatus(Match3Type type) { match3Manager->SetCurrentMatch3Type(type); }

// ---- The frame

void GameController::OnFrame() {
    if (!gameStarted) return;
    // Each part of the frame is guarded by itself, so an error in the game's update still leaves
    // the challenges and units their turn.
    engine::Guard(this, [this] { UpdateGame(); });
    if (DailyChallenges()) engine::Guard(this, [this] { DailyChallenges()->UpdateTimedChallenges(); });
    // Goes by index because an update may add units, which can move the list's storage.
    for (size_t i = 0; i < updateableUnits.size(); ++i)
        if (updateableUnits[i]) engine::Guard(this, [&] { updateableUnits[i]->Update(); });
    GardenSceneGameEventsQueue()->Update();
    LocalNotifications::ShowDue();
    // Developers try out changed buildings.
    if (engine::Input::KeyDown(engine::Key('o')) && DeveloperKeysWork()) Locations()->LoadLocation();
}

// Somebody may set the device's clock while the game runs. No time has passed by that, so endless energy goes on.
static void FollowClock(ProgressData& progress) {
    static std::optional<int64_t> lead; // of the device's clock over the one that nobody sets
    const int64_t now = DateTimeUtils::GetCurrentTime() - int64_t(Clock::RealNow());
    // The first call has no earlier lead and so gives 0. Later, if the device shows 1000 at real
    // time 100, the lead is 900. Set an hour ahead, it shows 4601 at real time 101, the lead is
    // 4500 and put is 3600. Moving the end times by as much leaves the time that remains
    // unchanged.
    const int64_t put = now - std::exchange(lead, now).value_or(now);
    // Clocks read in whole seconds needn't tick over together, so a shift of up to 2 seconds isn't
    // taken for a changed clock.
    if (std::abs(put) <= 2) return;
    progress.infEndTime += put;
    progress.pinkLivesSaveData->infinityFinishTime += put;
}

void GameController::UpdateGame() {
    const Shared<ProgressData> progress = GetProgress();
    if (!progress) return;
    // Comes before the lives, so that what reads the end times below finds them already moved to
    // the device's new clock.
    FollowClock(*progress);
    if (LivesController::HasInstance()) {
        LivesController::Instance()->UpdateHearts();
        LivesController::Instance()->UpdateInfiniteLives();
    } else {
        // Only made in this frame; its updates begin with the next.
        LivesController::CreateInstance(false);
    }
    CountTime(*progress);
}

void GameController::CountTime(ProgressData& progress) {
    constexpr int Day = 86400, NewVisit = 900; // seconds
    const int64_t now = DateTimeUtils::GetCurrentTime(), last = progress.lastUpdateTime;
    progress.playDuration += Clock::Delta();
    // Retention counts full days since creation and never falls here. At retention 0 an age of
    // 86400 changes nothing, while 86401 gives 1. After a long absence it jumps: an age of 300000
    // gives 3.
    if (const int age = Saturated(now - progress.createTime); age > (progress.retention + 1) * Day)
        progress.retention = age / Day;
    // The last time is renewed each frame, so a gap means that no frames ran. A gap of 900 seconds
    // is still the same visit, 901 is a new one.
    if (now > last + NewVisit) ++progress.signInCount;
    // Days are compared by whole division, not by 24 hours passed: from 86399 to 86400 is a new
    // day after one second. A last time of 0 resets nothing, nor does a clock set back.
    if (last >= 1 && now / Day > last / Day) progress.coinsSpendCurrentDay = progress.adsViewsCurrentDay = 0;
    progress.lastUpdateTime = now;
}

// ---- Pause

void GameController::OnPause(bool paused) {
    DebugLog("OnAppPause");
    // Whatever goes wrong here mustn't cost the save.
    engine::Guard(this, [&] {
        // The ads hear of the pause even before the game has started, unlike everything below.
        if (Ads()) Ads()->OnAppPause(paused);
    });
    if (!gameStarted || !GetProgress()) return;
    engine::Guard(this, [&] {
        // This return leaves only the lambda; saving and reminders still follow.
        if (SceneLoader::Instance()->CurrentSceneName() != GameConstants::HO_SCENE) return;
        if (paused)
            HOEnterController()->ProcessApplicationPause();
        else
            HOEnterController()->ProcessApplicationUnpause();
    });
    if (paused) {
        sessionTimeHandler->OnAppPause();
        const Ref<UIMainController>& windows = Windows();
        const bool isUpdating = windows && windows->IsOpened(UIConstants::DIALOG_CONTENT_UPDATE);
        // During an ad or a content update neither the save nor the flush happens, but the
        // reminders are still scheduled. Flush has to follow SaveAll, or the newest data wouldn't
        // be part of it.
        if (!Ads()->IsWatchingAd() && !isUpdating) {
            Save()->SaveAll(true);
            GlobalStorageController::Storage().Flush(); // the device may switch off before the game goes on
        }
        // Reminders are scheduled on leaving and cancelled on return, so they are pending only
        // while the player is away.
        Notifications()->ScheduleAllLocalNotifications();
        // Taken from the clock that nobody sets, so changing the device's time doesn't distort it.
        LastApplicationPauseTime = Clock::RealNow();
    } else {
        sessionTimeHandler->OnAppContinue();
        Notifications()->CancelAllLocalNotifications();
        LastApplicationReleaseTime = Clock::RealNow();
    }
    if (const auto offers = OfferManagerGetter()) offers->OnPause(paused);
}

// ---- Scenes

void GameController::OnActiveSceneChanged(std::string lastSceneName, std::string currentSceneName) {
    const bool isLevel = currentSceneName == GameConstants::HO_SCENE,
               wasLevel = lastSceneName == GameConstants::HO_SCENE;
    const bool isLocation = GameConstants::IsGardenScene(currentSceneName);
    const bool isStart = lastSceneName == GameConstants::START_SCENE;
    const Ref<UIMainController>& windows = Windows();
    const Shared<::HUDManager>& hud = windows->HUDManager;

    if (!isLevel) {
        // Cleared for every scene but the level. SceneLoadingFinished and SceneLoadingFinishedAnim
        // do nothing while it is still set.
        isHOMode = false;
        RaiseEvent(GameEventArgs(GameEventType::LocationAssetsLoaded));
        hud->ShowHUD();
        hud->EnableSceneUIButtons();
    }
    if (GetMainCamera()) GetMainCamera()->SetActivehysicsRaycaster(!isLevel);
    if (isLocation && !isStart) {
        // The list is emptied before the first action runs. Each runs once, and one that an action
        // adds waits for the next time the garden loads.
        for (const Action<>& action : std::exchange(actionsOnGardenLoad, {})) engine::Guard(this, [&] { action(); });
        MoveCameraToMainCharacter();
        // A save is asked for here only when nobody waits for the garden.
        if (OnGardenLoaded.IsEmpty())
            Save()->SaveAll(false);
        else
            OnGardenLoaded.RaiseOnce();
        GardenSceneGameEventsQueue()->Enqueue(MakeShared<RunZeroQuestsGameEvent>());
        windows->NotifyActiveWindows(UIEventsArgs(UIEventType::UpdateFrendiesIcon));
    }
    if (isLocation && isStart) {
        // The first view is that of the house, unless she would be missing from it.
        const Ref<BaseCharacter> heroine = Characters()->mainCharacter;
        // Jumps there at once, while a return to the garden glides through
        // MoveCameraToMainCharacter.
        if (const auto camera = GetMainCamera();
            camera && heroine && !camera->MainCamera()->Sees(heroine->GetPosition(), 0))
            camera->MoveCameraByTargetPositionImmediately(heroine->CameraPoint()->Position(), CommandPriority::Default);
        if (const auto analytics = ResourceManager::GetAnalyticsSettings())
            AnalyticsTutorialController::SendAnalyticsData(
                analytics->GetAnalyticsTutorialSettingsData().fueLoading.finishData);
        ShowEnergyShopFUEOnStart();
    }
    if (const auto offers = OfferManagerGetter()) offers->UpdateOfferPlacements();
    ShowOfferController()->Update();
    AdsOfferController()->Update();
    if (isLevel) {
        hud->HideDialogueBubble();
        hud->DisableSceneUIButtons();
    }
    // Only on the way from a level to the garden. The return is also reported to analytics as the
    // opening of the game's main window.
    if (wasLevel && isLocation) {
        SpecialEvents()->ReloadFromServer();
        DailyBonus()->Refresh();
        TryShowEnergyShopFUE();
        DTOWindowOpen record = AnalyticsUtils::GetWindowOpen();
        record.name = UIConstants::WINDOW_GAME_UI;
        AnalyticsController::Call<IGeneralAnalyticsHandler>([&](auto& handler) { handler.WindowOpen(record); });
    }
    CameraBannerSafeArea::UpdateSubscribtions();
}

void GameController::SceneLoadingFinished() {
    if (isHOMode) return;
    UpdateGameStatus(LevelLoadController::GetMatch3Type());
    GardenSceneGameEventsQueue()->SetActive(true);
    NewLooks::AskForNext();
    if (DailyChallenges()) DailyChallenges()->OnLocationLoaded();
}

void GameController::SceneLoadingFinishedAnim() {
    if (!isHOMode && QuestSystem::Instance()) QuestSystem::Instance()->TryRunZeroQuests();
}

Ref<CameraController> GameController::GetMainCamera() {
    // Searches the world again on each call until a camera is found, so the result can be null and
    // callers test it.
    if (!cachedCameraController) cachedCameraController = engine::World::Get().FindFirst<CameraController>();
    return cachedCameraController;
}

void GameController::MoveCameraToMainCharacter() {
    const Ref<CameraController> camera = GetMainCamera();
    if (camera && Characters() && Characters()->mainCharacter)
        camera->MoveCameraByTargetPosition(Characters()->mainCharacter->CameraPoint()->Position(),
                                           camera->defaultLerpValue, CameraController::CommandPriority::Default);
}

// ---- The energy shop's tutorial

// -1 when there is no next level.
int GameController::EnergyCostOfNextLevel() {
    // Gives -1 here as well, so that the callers' single test for a negative cost covers both a
    // tutorial that can't be shown and a missing level.
    if (!FUE()->CanShowFUE(FUEId::ENERGY_SHOP)) return -1;
    const Shared<HOInitializationData> level = HOSelectorController()->Select(MakeShared<DefaultProvider>(1));
    return level ? level->EnergyCost() : -1;
}

void GameController::ShowEnergyShopFUEOnStart() {
    const int cost = EnergyCostOfNextLevel();
    if (cost < 0) return;
    // The cost is fixed now, but the energy is looked at only when the schedule gets to it, in
    // ShowEnergyShopFUE.
    MakeShared<CustomSchedule>("EnergyShopFUE", Action<>(this, [this, cost] { ShowEnergyShopFUE(cost); }))->Schedule();
}

void GameController::TryShowEnergyShopFUE() {
    const int cost = EnergyCostOfNextLevel();
    const Ref<LivesController>& lives = LivesController::Instance();
    // Only too little energy leads on: at a cost of 10, an energy of 9 does and 10 doesn't.
    if (cost < 0 || lives->IsInfiniteLives() || lives->GetLivesAmount<StandardLives>() >= cost) return;
    // Tied to this controller, while the action scheduled below has no owner and merely carries
    // this one along to the window queue.
    const Action<> show(this, [this, cost] { ShowEnergyShopFUE(cost); });
    MakeShared<CustomSchedule>("EnergyShopFUE", Action<>([show] {
                                   Windows()->GetWindow(UIConstants::DIALOG_FAKE)->ForceOpenInQueue({}, {show});
                               }))
        ->Schedule();
}

void GameController::ShowEnergyShopFUE(int energyCost) {
    const Ref<LivesController>& lives = LivesController::Instance();
    // Asked again because energy may have come back, or become endless, between scheduling and
    // now.
    if (lives->IsInfiniteLives() || energyCost <= lives->GetLivesAmount<StandardLives>()) return;
    const Shared<FUEConfig> tutorial = FUE()->CreateFUEConfig(FUEId::ENERGY_SHOP);
    // Subscribed before the tutorial is shown, so that its being seen can't be missed. What gets
    // saved as viewed is ENERGY_SHOP_ENTER_DIALOG, another id than that of the tutorial made here.
    tutorial->OnFUESeen.Add(
        this, [this](const Ref<FUEConfig>&) { FUE()->SaveFueAsViewed(FUEId::ENERGY_SHOP_ENTER_DIALOG, true); });
    FUE()->ShowFue(tutorial);
}
