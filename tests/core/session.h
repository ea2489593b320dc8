/*
 * Builds a small game controller for tests that don't need a started game. The controllers are
 * created and assigned but not started, and whatever isn't assigned here is left as CreateInstance
 * made it.
 */
#pragma once
#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/notifications/notifications_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "journal/journal_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"

// The game's root with those controllers that saves, content and frames ask for, without the rest of a session.
inline GameController& MakeSmallSession() {
    // The instance is made first, as the controllers are stored in its fields. The caller gets a
    // reference to that instance, not a copy.
    GameController& game = *GameController::CreateInstance(true);
    game.Ads = MakeShared<AdsController>();
    game.AssetBundlesTaskController = MakeShared<AssetBundlesTaskController>();
    game.Characters = MakeShared<CharactersController>();
    game.GardenSceneGameEventsQueue = MakeShared<GameEventsQueue>();
    game.HOEnterController = MakeShared<HOEnterController>();
    game.Journal = MakeShared<JournalController>();
    game.Locations = MakeShared<LocationController>();
    game.Notifications = MakeShared<Notifications::NotificationsController>();
    return game;
}
