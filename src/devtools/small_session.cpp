/*
 * Builds a game root by hand and fills in a chosen set of controllers, so that code which asks the
 * root for them finds them without a full start of the game. The caller gets a reference to the
 * instance that GameController created.
 */
#include "devtools/small_session.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_events_queue.h"
#include "core/notifications/notifications_controller.h"
#include "economy/mail/mail_system.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "journal/journal_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "network/push/pn_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"

GameController& MakeSmallSession() {
    GameController& game = *GameController::CreateInstance(true);
    game.Ads = MakeShared<AdsController>();
    game.AssetBundlesTaskController = MakeShared<AssetBundlesTaskController>();
    game.Characters = MakeShared<CharactersController>();
    game.FUE = MakeShared<FUEController>();
    game.GardenSceneGameEventsQueue = MakeShared<GameEventsQueue>();
    game.HOEnterController = MakeShared<HOEnterController>();
    game.Journal = MakeShared<JournalController>();
    game.Locations = MakeShared<LocationController>();
    game.MailSystem = MakeShared<MailSystem>();
    game.Notifications = MakeShared<Notifications::NotificationsController>();
    game.PN = MakeShared<PNController>();
    // Only this controller is initialised here, and only once the others are in their places. The
    // others are left as their constructors made them.
    game.UINotifications = MakeShared<UINotificationsController>();
    game.UINotifications()->Init();
    return game;
}
