/*
 * Builds a game session from a fixed table of named steps, which GameController::Reset runs from
 * top to bottom on one controller. The old units are told of the reset and dropped first, then the
 * save is read, and after that controllers are created or fetched and many of them registered as
 * units. Steps pass things on through the controller and the global instances, so a step can use
 * only what is already there when its row comes. The save's uploadSave is off from ReadSave until
 * OnGameStart has told the units; claims and purchases are handled after that.
 */
#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/logs/debug_log.h"
#include "core/notifications/notifications_controller.h"
#include "core/settings/game_settings.h"
#include "core/startup/schedule_controller.h"
#include "data/device/app_utils.h"
#include "data/experiments/ab_controller.h"
#include "data/feedback/user_feedback_controller.h"
#include "economy/claims/claim.h"
#include "economy/lives/lives_controller.h"
#include "economy/mail/mail_system.h"
#include "economy/mail/return_bonus.h"
#include "economy/resources/game_resources_controller.h"
#include "engine/app/app.h"
#include "engine/scene/layout.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "journal/journal_controller.h"
#include "location/buildings/customization_reward_handler.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/environment/env_interaction_controller.h"
#include "location/location_controller.h"
#include "location/waypoints/wp_controller.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/task_logic.h"
#include "match3/managers/type_manager.h"
#include "network/ads/valuable_user_service.h"
#include "network/push/pn_controller.h"
#include "network/server/game_server.h"
#include "network/valleys.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/repair/repair_save_manager.h"
#include "persistence/repair/stars_progress_fix.h"
#include "persistence/storage_controller.h"
#include "sdk/configs/quillon_config_manager.h"
#include "shop/offers/offer_controllers.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "shop/purchases/iap_controller.h"
#include "social/achievements/social_services.h"
#include "social/censor/censor.h"
#include "social/invites/invite_controller.h"
#include "social/requests/messages_manager.h"
#include "social/requests/requests_manager.h"
#include "social/teams/teams_controller.h"
#include "story/quests/quest_system.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"

using Assets::Scripts::Quests::QuestSystem;

// How a session is built. The order decides who finds whom, and in which order the units hear of everything.
struct SessionSteps {
    using Game = GameController;
    // One row of the table. Reset hands the name to the timing after run has returned; the names
    // are string literals, so the bare pointer stays valid as long as the program runs.
    struct Step {
        const char* name;
        std::function<void(Game&)> run;
    };
    static const std::vector<Step> all;

    // A new controller; NewUnit for one that is a unit of the session.
    template <class T> static auto New(Slot<T> Game::*slot) {
        // Only the pointer to member is captured; the controller arrives when the step runs. The
        // assignment puts a fresh object into the slot at each reset and registers nothing, so
        // this step alone doesn't make the object hear unit events.
        return [slot](Game& game) { game.*slot = MakeShared<T>(); };
    }
    template <class T> static auto NewUnit(Slot<T> Game::*slot) {
        // The slot is filled before the registration, because the call operator on `game.*slot`
        // yields the very object that AddGameUnit takes.
        return [slot](Game& game) {
            game.*slot = MakeShared<T>();
            game.AddGameUnit((game.*slot)());
        };
    }

    static void ClearGameUnits(Game& game);
    static void ReadSave(Game& game);
    static void InitLivesController(Game& game);
    static void InitHudManager(Game& game);
    static void InitTeamsController(Game& game);
    static void InitUINotifications(Game& game);
    static void InitWayPointController(Game& game);
    static void NotifyUIProgressLoaded(Game& game);
    static void ClearRequestsManager(Game& game);
    static void CreateMatch3LevelLoadController(Game& game);
    static void SetHODifficultyController(Game& game);
    static void UpdateHOEntersViewController(Game& game);
    static void OnGameStart(Game& game);
};

// Rows can't be moved freely. InitQuestSystem hands on a block of the save and so follows
// ReadSave; ApplyJournalProgress, CreateAssetBundleTasks and ShowOldUserHUDStarsFUE use slots that
// rows further up have filled. Between StopGame and StartGame gameStarted is false, so what is
// built there belongs to a session that doesn't count as started yet.
const std::vector<SessionSteps::Step> SessionSteps::all = {
    {"ClearGameUnits", ClearGameUnits},
    {"DisposeSchedule",
     [](Game& game) {
         // The slot may be empty, so it is tested first. An existing controller is disposed before
         // ReadSave changes the save under it.
         if (game.ScheduleController()) game.ScheduleController()->Dispose();
     }},
    {"ReadSave", ReadSave},
    {"InitLivesController", InitLivesController},
    {"InitQuestSystem", [](Game&) { QuestSystem::Instance()->Initialize(Save()->QuestBlock()); }},
    {"InitHudManager", InitHudManager},
    {"UpdateGameStatus", [](Game& game) { game.UpdateGameStatus(Match3Type::Default); }},
    {"StopGame", [](Game& game) { game.gameStarted = false; }},
    {"LogReset", [](Game&) { DebugLog("GameController reset"); }},
    {"ResetInvite", NewUnit(&Game::Invite)},
    {"InitGameEventsQueue", NewUnit(&Game::GardenSceneGameEventsQueue)},
    {"InitCharactersController", NewUnit(&Game::Characters)},
    {"InitJournal",
     [](Game& game) {
         game.Journal = MakeShared<JournalController>();
         // This is the first half of the journal's setup. ApplyProgress follows in a row of its
         // own, after ProgressLoaded has been raised and just before gameStarted becomes true.
         game.Journal()->ReadXml();
     }},
    {"InitEnvironmentInterection", NewUnit(&Game::EnvironmentInterection)},
    {"InitNotificationController", New(&Game::Notifications)},
    {"InitFueController", NewUnit(&Game::FUE)},
    {"InitBadFordFilter",
     [](Game& game) {
         game.Censor = MakeShared<Censor>();
         BadWordController::CreateInstance(true);
     }},
    {"InitTeamsController", InitTeamsController},
    {"InitSpecialEventsController", NewUnit(&Game::SpecialEvents)},
    {"InitAdsController", NewUnit(&Game::Ads)},
    {"CacheValuableUser",
     [](Game& game) {
         game.ValuableUser = MakeShared<ValuableUserService>();
         game.ValuableUser()->CacheValuableUser();
     }},
    {"InitMailSystem", New(&Game::MailSystem)},
    {"InitGameResourcesController", NewUnit(&Game::GameResources)},
    {"InitUINotifications", InitUINotifications},
    {"InitAssetBundlesTaskController", New(&Game::AssetBundlesTaskController)},
    {"InitLocationsController", NewUnit(&Game::Locations)},
    {"InitHOEnterController", New(&Game::HOEnterController)},
    {"InitWayPointController", InitWayPointController},
    {"FixOldUserStarsProgress", [](Game&) { StarsProgressFix().Fix(); }},
    {"UpdateCameraSettings",
     [](Game& game) {
         // Without a main camera there is nothing to update, and the step passes without an error.
         if (game.GetMainCamera()) game.GetMainCamera()->UpdateCameraSettings();
     }},
    {"RaiseProgressLoaded", [](Game& game) { game.RaiseEvent(GameEventArgs(GameEventType::ProgressLoaded)); }},
    {"NotifyUIProgressLoaded", NotifyUIProgressLoaded},
    {"InitDailyBonusController", NewUnit(&Game::DailyBonus)},
    {"InitUserFeedbackController", NewUnit(&Game::UserFeedback)},
    {"InitPNController", NewUnit(&Game::PN)},
    {"CreateAssetBundleTasks", [](Game& game) { game.AssetBundlesTaskController()->CreateTasks(false); }},
    {"MoveCameraToMainCharacter", [](Game& game) { game.MoveCameraToMainCharacter(); }},
    {"InitCustomizationRewardHandler", New(&Game::CustomizationRewardHandler)},
    {"SetBundleVersion",
     [](Game&) { Save()->SavesData()->bundleVersion = AssetBundlesLoader::Instance()->BundleVersion(); }},
    {"ApplyJournalProgress", [](Game& game) { game.Journal()->ApplyProgress(); }},
    {"StartGame", [](Game& game) { game.gameStarted = true; }},
    {"SetUserAbsenceTime", [](Game& game) { game.SetUserAbsenceTime(); }},
    {"UpdateInfiniteLives", [](Game&) { LivesController::Instance()->UpdateInfiniteLives(); }},
    {"InitReturnBonusController", [](Game&) { MakeShared<ReturnBonusController>()->Schedule(); }},
    {"ClearRequestsManager", ClearRequestsManager},
    {"CheckFriendsPlatformLogin", [](Game& game) { game.CheckFriendsPlatformLogin(); }},
    {"CheckUpdateRewardByVersion", [](Game& game) { game.CheckUpdateRewardByVersion(); }},
    {"ShowOldUserHUDStarsFUE", [](Game& game) { game.FUE()->ShowOldUserHUDStarsFUE(); }},
    {"CreateMatch3LevelLoadController", CreateMatch3LevelLoadController},
    {"PayPromisedMatch3Win", [](Game&) { Match3Engine::LevelFinishHandler::PayPromisedWin(); }},
    {"UpdateDragThreshold",
     [](Game&) { AppUtils::UpdateDragThreshold(ResourceManager::GetGameSettings()->sceneDragThreshold); }},
    {"InitSocialServices", [](Game&) { SocialServices::Init(); }},
    {"InitSoftBankPromoController",
     [](Game& game) {
         // NewUnit returns a function, which is called here on the spot. It fills the slot that
         // the next line reads, so the two lines can't be swapped.
         NewUnit (&Game::SoftBankPromoController)(game);
         game.SoftBankPromoController()->Update();
     }},
    {"CheckUserName", [](Game& game) { game.CheckUserName(); }},
    {"CheckLastHOSession", [](Game& game) { game.CheckLastHOSession(); }},
    {"SetHODifficultyController", SetHODifficultyController},
    {"UpdateHOEntersViewController", UpdateHOEntersViewController},
    {"InitRepairSaveManager", New(&Game::RepairSaveManager)},
    {"UpdateIAPMaxPayment", [](Game&) { Save()->IAPHistory()->maxPayment->Update(); }},
    {"InitIconController", New(&Game::IconController)},
    {"InitSpecialOffers", MakeOfferControllers},
    {"UpdateRemoteConfigs", [](Game&) { QuillonConfigManager::CreateInstance(true)->UpdateConfigs(); }},
    {"UnlockLivesSaveAll", [](Game&) { LivesController::Instance()->UnlockLivesSaveAll(); }},
    {"OnReset", [](Game& game) { game.OnReset.Raise(); }},
    {"ResolveUserHadPreviousVersion", [](Game& game) { game.ResolveUserHadPreviousVersionDependecy(); }},
    {"OnGameStart", OnGameStart},
    {"AskOpenClaims", [](Game&) { Claims::AskAll(); }},
    {"DeliverPurchases", [](Game&) { IapController::Instance()->OnSessionStarted(); }},
};

// There is no catch here: a step that throws ends the reset, and the rows after it don't run. If
// CreateMatch3LevelLoadController throws, for example, the units have been created but don't get
// their OnGameStart from this run.
void GameController::Reset() {
    for (const SessionSteps::Step& step : SessionSteps::all) {
        step.run(*this);
        engine::App::Timing(step.name);
    }
}

// ---- The longer steps, in the same order

void SessionSteps::ClearGameUnits(Game& game) {
    // Units come first and monoUnits second, the reverse of OnGameStart. Each list is walked as a
    // copy, so a unit that adds or removes units while it is being told doesn't invalidate the
    // loop. Empty references are skipped.
    for (const auto* list : {&game.units, &game.monoUnits})
        for (const Ref<IGameUnit>& unit : std::vector(*list))
            if (unit) engine::Guard(&game, [&] { unit->OnGameReset(); });
    // Emptied only after the units have been told. The list monoUnits is left alone, so its
    // entries go over into the next session, while those in units have to be registered again by
    // later steps.
    game.units.clear();
    game.updateableUnits.clear();
}

void SessionSteps::ReadSave(Game&) {
    Save()->ReadAll();
    // Stays false while the session is being built from the save, and turns true in OnGameStart,
    // after the units have been told.
    Save()->uploadSave = false;
}

void SessionSteps::InitLivesController(Game& game) {
    // The lives controller is already registered while its Initialize runs, unlike
    // UINotifications, which joins the units only after Init.
    const Ref<LivesController>& lives = LivesController::CreateInstance(true);
    game.AddGameUnit(lives);
    lives->Initialize();
}

void SessionSteps::InitHudManager(Game&) {
    Windows()->InitHUDManager();
    // Reached through the HUDManager, so it has to come after InitHUDManager.
    Windows()->HUDManager->UpdateBuildingInteriorIcons(false);
}

void SessionSteps::InitTeamsController(Game& game) {
    // The settings asset is loaded and initialized once and then kept across resets, as long as
    // the member is set.
    if (!game.teamsController) {
        game.teamsController = AssetBundlesLoader::Instance()->GetSettingsAsset<Teams::TeamsController>(
            "settings", "Teams", "TeamsController", "asset");
        game.teamsController->Init();
    }
    // Outside the condition on purpose: ClearGameUnits has emptied units, so a kept controller
    // must be registered again too.
    game.AddGameUnit(game.teamsController);
}

void SessionSteps::InitUINotifications(Game& game) {
    game.UINotifications = MakeShared<UINotificationsController>();
    // Init stands between creation and registration. NewUnit would register the controller first,
    // and a unit event could then reach it before it is initialized.
    game.UINotifications()->Init();
    game.AddGameUnit(game.UINotifications());
}

void SessionSteps::InitWayPointController(Game& game) {
    // A way point controller from an earlier session is kept with its state; only the registration
    // is repeated.
    if (!game.WayPoints()) game.WayPoints = MakeShared<WPController>();
    game.AddGameUnit(game.WayPoints());
}

void SessionSteps::NotifyUIProgressLoaded(Game&) {
    const Ref<UIMainController>& windows = Windows();
    // Windows are told separately, with arguments of their own kind. The units' ProgressLoaded
    // went out one step earlier, before the DailyBonus, UserFeedback, PN and
    // SoftBankPromoController units are created; those learn of the session through OnGameStart.
    windows->NotifyActiveWindows(UIEventsValueChangedArgs(UIEventType::ProgressLoaded, 0));
    windows->NotifyActiveWindows(UIEventsArgs(UIEventType::UpdateFrendiesIcon));
}

void SessionSteps::ClearRequestsManager(Game&) {
    // No request of an earlier session may remain in the list. MessagesManager is used through its
    // instance and only told that a session begins.
    RequestsManager::CreateInstance(true)->Requests.clear();
    MessagesManager::Instance()->BeginSession();
}

void SessionSteps::CreateMatch3LevelLoadController(Game&) {
    // While an instance exists, a later reset neither loads the layout nor makes a second
    // controller.
    if (LevelLoadController::HasInstance()) return;
    const auto source = ResourceManager::GetResource<engine::Layout>("Match3", "LevelLoadController");
    // A missing layout is fatal for the reset: the exception leaves Reset, and the steps below are
    // not reached.
    if (!source) throw std::runtime_error("Can't find resources : LevelLoadController in Match3 folder");
    source->Make();
}

void SessionSteps::SetHODifficultyController(Game& game) {
    // Fetched anew at each reset, unlike the teams controller, and neither initialized nor
    // registered as a unit here.
    game.hoDifficultyController = AssetBundlesLoader::Instance()->GetSettingsAsset<HODifficultyController>(
        "settings", "HOEnter/Difficulty", "HODifficultyController", "asset");
}

void SessionSteps::UpdateHOEntersViewController(Game&) {
    // Refreshes a view controller that is already there; the test keeps the step from asking for
    // one that isn't.
    if (HOEntersViewController::HasInstance()) HOEntersViewController::Instance()->UpdateData();
}

// By the machine's clock, which the game's may be ahead of.
static void LookWhetherHeStays(GameController& game) {
    // Asks again after each third of LongEnough and stops once HasStayed says yes. If LongEnough
    // were 30, the checks would come about every 10, so the answer is noticed at most about one
    // such interval late. The function holds game by reference, so the controller must outlive the
    // pending call.
    game.CallLater(Valleys::LongEnough / 3, [&game] {
        if (!Valleys::HasStayed()) LookWhetherHeStays(game);
    });
}

void SessionSteps::OnGameStart(Game& game) {
    // Here monoUnits come first. The lists are copied again, so a unit registered by another's
    // OnGameStart isn't told in this round.
    for (const auto* list : {&game.monoUnits, &game.units})
        for (const Ref<IGameUnit>& unit : std::vector(*list))
            if (unit) engine::Guard(&game, [&] { unit->OnGameStart(); });
    // Only now, with the units started, is uploadSave turned on again; AskOpenClaims and
    // DeliverPurchases already run with it on.
    Save()->uploadSave = true;
    LookWhetherHeStays(game);
}
