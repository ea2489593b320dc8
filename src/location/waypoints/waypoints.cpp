/*
 * Pairs the values of the waypoint enums with their text names, and leaves the measuring of
 * distances to Ground.
 */
#include "location/waypoints/waypoints.h"

#include "location/ground.h"

// The names are written out by hand in all three tables: a new enum value has none until it is
// added here.
void Describe(EnumNames<WaypointsZone>& names) {
    names.Add("Quests", WaypointsZone::Quests).Add("Passerby1", WaypointsZone::Passerby1);
    names.Add("Car", WaypointsZone::Car).Add("Dolphin", WaypointsZone::Dolphin).Add("Pets", WaypointsZone::Pets);
    names.Add("Pony", WaypointsZone::Pony).Add("Perrine", WaypointsZone::Perrine);
}

void Describe(EnumNames<WaypointType>& names) {
    names.Add("Default", WaypointType::Default).Add("Teleport", WaypointType::Teleport);
}

void Describe(EnumNames<WaypointMethod>& names) {
    names.Add("ExactPosition", WaypointMethod::ExactPosition).Add("ClosestWaypoint", WaypointMethod::ClosestWaypoint);
}

float WaypointUtils::GetWaypointDistance(Vector3 a, Vector3 b) { return Ground::Distance(a, b); }
