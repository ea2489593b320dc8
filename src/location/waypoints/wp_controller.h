#pragma once
#include "core/game/game_unit.h"
#include "location/waypoints/waypoints.h"

// Holds the ways of the current location, and closes those that a completed quest locks.
class WPController : public BaseGameUnit {
public:
    void SetWPSystem(const Ref<IWaypointSystem>& system);
    const Ref<IWaypointSystem>& WaypointSystem() const { return waypointSystem; }

    void OnGameStart() override;
    void OnGameReset() override;
    void OnGameEvent(const GameEventArgs& args) override;

private:
    void OnSceneChanged(std::string previous, std::string current);

    Ref<IWaypointSystem> waypointSystem;
};
