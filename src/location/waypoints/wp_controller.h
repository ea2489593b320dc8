#pragma once
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"

// The ways of one location.
class IWaypointSystem {
public:
    virtual ~IWaypointSystem() = default;
};
class WaypointSystem : public engine::Asset, public IWaypointSystem {
public:
    static void Describe(ClassInfo<WaypointSystem>& c) { c.Base<Asset>(); }
};

// Finds ways for those who walk about the location. So far nobody does.
class WPController : public BaseGameUnit {
public:
    void SetWPSystem(Ref<IWaypointSystem> system) { waypoints = system; }

private:
    Ref<IWaypointSystem> waypoints;
};
