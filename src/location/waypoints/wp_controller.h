#pragma once
#include "core/game/game_unit.h"
#include "location/waypoints/waypoint_system.h"

// Finds ways for those who walk about the location. So far no way is ever closed.
class WPController : public Watched, public IGameUnit {
public:
    void SetWPSystem(const Ref<IWaypointSystem>& system) { waypointSystem = system; }
    const Ref<IWaypointSystem>& WaypointSystem() const { return waypointSystem; }

    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}

private:
    Ref<IWaypointSystem> waypointSystem;
};
