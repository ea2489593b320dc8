/*
 * Passes the game's events on to the current waypoint system, which may be null, so each use
 * checks for it.
 */
#include "location/waypoints/wp_controller.h"

#include "core/scenes/scene_loader.h"

void WPController::SetWPSystem(const Ref<IWaypointSystem>& system) {
    waypointSystem = system;
    if (!waypointSystem) return;
    waypointSystem->Initialize();
    waypointSystem->UpdateLockers();
}

void WPController::OnGameStart() {
    // Setting the same system again initializes it and works out its locks anew for the game that
    // starts, even if it was set earlier.
    SetWPSystem(waypointSystem);
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnSceneChanged.Add(this, &WPController::OnSceneChanged);
}

void WPController::OnGameReset() {
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnSceneChanged.RemoveAll(this);
}

void WPController::OnGameEvent(const GameEventArgs& args) {
    if (waypointSystem && args.eventType == GameEventType::QuestCompleted) waypointSystem->UpdateLockers();
}

void WPController::OnSceneChanged(std::string, std::string current) {
    if (waypointSystem) waypointSystem->OnLevelChanged(current);
}
