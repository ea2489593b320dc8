/*
 * Registers classes under text names and gives the journey a question about scenes.
 * AddSessionClasses does both in one call; IsSceneOpen is then asked with a scene's name and
 * combines the state of the scene loader, the game, the loading windows and the location.
 */
#include "core/startup/session_classes.h"

#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "economy/lives/lives_controller.h"
#include "economy/rewards/special_tween_manager.h"
#include "engine/app/journey.h"
#include "events/tournaments/m3_tournament_settings.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/type_manager.h"
#include "sdk/configs/quillon_config_manager.h"
#include "services/native_dialog/native_dialog.h"
#include "shop/offers/offer_controllers.h"
#include "shop/offers/offers.h"
#include "shop/purchases/iap_controller.h"
#include "social/censor/censor.h"
#include "social/friends/friends_platform.h"
#include "social/requests/requests_manager.h"
#include "social/teams/teams_controller.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// "wait scene GardenScene": it is built, and no loading screen covers it any more.
static bool IsSceneOpen(const std::string& name) {
    // The loader's existence is tested first, since the question may come before there is one.
    if (!SceneLoader::HasInstance() || SceneLoader::Instance()->CurrentSceneName() != name) return false;
    const Ref<GameController>& game = GameController::Instance();
    // A name in LoadingSceneName means that another scene is on its way, even though the current
    // one still matches.
    if (!game->GameStarted() || !SceneLoader::Instance()->LoadingSceneName().empty()) return false;
    // HasWindow comes before GetWindow, so a loading screen that doesn't exist counts as not
    // covering anything. One that exists has to be closed.
    for (const char* id : {UIConstants::WINDOW_SCENE_LOADING_SCREEN, UIConstants::WINDOW_HO_LOADING_SCREEN})
        if (UIMainController::Instance()->HasWindow(id) && !UIMainController::Instance()->GetWindow(id)->IsClosed())
            return false;
    // The HO scene is open without a location being ready; for other scenes the location decides.
    return name == GameConstants::HO_SCENE || game->Locations()->IsLocationReady();
}

void AddSessionClasses() {
    // The word is the key by which a journey asks: "wait scene GardenScene" passes "GardenScene"
    // to IsSceneOpen.
    engine::Journey::AddQuestion("scene", IsSceneOpen);

    // The text is independent of the C++ name, so renaming a class leaves its key as it is. Where
    // a class lies in a namespace, the key has dots in place of the colons, as in
    // "Teams.TeamsController". A key has to match letter for letter what it is looked up by.
    Classes::Add<AnalyticsController>("AnalyticsController");
    Classes::Add<AnalyticsSettings>("AnalyticsSettings");
    Classes::Add<Assets::Scripts::Cutscene::ActionManager>("Assets.Scripts.Cutscene.ActionManager");
    Classes::Add<Assets::Scripts::Quests::QuestSystem>("Assets.Scripts.Quests.QuestSystem");
    Classes::Add<BadWordController>("BadWordController");
    Classes::Add<HODifficultyController>("HODifficultyController");
    Classes::Add<HOEntersViewController>("HOEntersViewController");
    Classes::Add<IapController>("IapController");
    Classes::Add<LevelLoadController>("LevelLoadController");
    Classes::Add<LivesController>("LivesController");
    Classes::Add<M3TournamentSettings>("M3TournamentSettings");
    Classes::Add<NativeDialog>("NativeDialog");
    Classes::Add<OfferManagerImpl>("OfferManagerImpl");
    Classes::Add<ProgressionOfferConfiguration>("ProgressionOfferConfiguration");
    Classes::Add<QuillonConfigManager>("QuillonConfigManager");
    Classes::Add<RequestsManager>("RequestsManager");
    Classes::Add<SessionOfferSettings>("SessionOfferSettings");
    Classes::Add<SocialController>("SocialController");
    Classes::Add<SpecialTweenManager>("SpecialTweenManager");
    Classes::Add<Teams::TeamsController>("Teams.TeamsController");
    Classes::Add<TypeManager>("TypeManager");
}
