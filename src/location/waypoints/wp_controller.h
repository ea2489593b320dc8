#pragma once
#include "core/game/game_unit.h"
#include "location/waypoints/waypoint_system.h"

// Finds ways for those who walk about the location. So far no way is ever closed.
class WPController : public BaseGameUnit {
public:
    void SetWPSystem(const Ref<IWaypointSystem>& system) { waypointSystem = system; }
    const Ref<IWaypointSystem>& WaypointSystem() const { return waypointSystem; }

private:
    Ref<IWaypointSystem> waypointSystem;
};
