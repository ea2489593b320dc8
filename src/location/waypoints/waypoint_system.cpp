#include "location/waypoints/waypoint_system.h"

#include "engine/base/polygon.h"
#include "location/ground.h"

void Describe(EnumNames<WaypointsZone>& names) {
    names.Add("Quests", WaypointsZone::Quests).Add("Passerby1", WaypointsZone::Passerby1);
    names.Add("Car", WaypointsZone::Car).Add("Dolphin", WaypointsZone::Dolphin).Add("Pets", WaypointsZone::Pets);
    names.Add("Pony", WaypointsZone::Pony).Add("Perrine", WaypointsZone::Perrine);
}

void WaypointData::Describe(ClassInfo<WaypointData>& c) { FIELDS(c, nodeName, position, neighbors); }

void WaypointMap::Describe(ClassInfo<WaypointMap>& c) { FIELDS(c, zone, reach, points); }

const WaypointData* WaypointMap::Find(std::string_view name) const {
    for (const WaypointData& point : points)
        if (!name.empty() && point.nodeName == name) return &point;
    return nullptr;
}

WaypointMap::Place WaypointMap::Nearest(Vector3 p) const {
    Place nearest;
    nearest.distance = std::numeric_limits<float>::max();
    for (int from = 0; from < int(points.size()); ++from)
        for (const int to : points[size_t(from)].neighbors) {
            if (size_t(to) >= points.size()) continue;
            const Vector3 a = points[size_t(from)].position, b = points[size_t(to)].position;
            const Vector3 place = engine::Lerp(a, b, engine::NearestPart(a.XY(), b.XY(), p.XY()));
            if (const float distance = (p - place).Length(); distance < nearest.distance)
                nearest = {from, to, place, distance};
        }
    return nearest;
}

std::vector<Vector3> WaypointMap::FindPath(Vector3 start, Vector3 end) const {
    const Place first = Nearest(start), last = Nearest(end);
    if (first.from < 0) return {};
    if (last.distance > reach) end = last.position + (end - last.position) * (reach / last.distance);
    if (first.from == last.from && first.to == last.to) return {end};

    // From both ends of the first way to all points, the nearest ones first.
    constexpr float unknown = std::numeric_limits<float>::max();
    std::vector<float> cost(points.size(), unknown);
    std::vector<int> before(points.size(), -1);
    std::vector<bool> done(points.size());
    const auto reachPoint = [&](int point, float distance, int from) {
        if (distance >= cost[size_t(point)]) return;
        cost[size_t(point)] = distance;
        before[size_t(point)] = from;
    };
    const auto at = [this](int point) { return points[size_t(point)].position; };
    for (const int point : {first.from, first.to}) reachPoint(point, Ground::Distance(first.position, at(point)), -1);
    for (;;) {
        int current = -1;
        for (int i = 0; i < int(points.size()); ++i)
            if (!done[size_t(i)] && cost[size_t(i)] < (current < 0 ? unknown : cost[size_t(current)])) current = i;
        if (current < 0) break;
        done[size_t(current)] = true;
        for (int i = 0; i < int(points.size()); ++i) {
            const auto leadsTo = [this](int a, int b) {
                const std::vector<int>& to = points[size_t(a)].neighbors;
                return std::find(to.begin(), to.end(), b) != to.end();
            };
            if (!done[size_t(i)] && (leadsTo(current, i) || leadsTo(i, current)))
                reachPoint(i, cost[size_t(current)] + Ground::Distance(at(current), at(i)), current);
        }
    }

    const auto whole = [&](int point) {
        return cost[size_t(point)] == unknown ? unknown
                                              : cost[size_t(point)] + Ground::Distance(at(point), last.position);
    };
    const int arrival = whole(last.from) <= whole(last.to) ? last.from : last.to;
    if (whole(arrival) == unknown) return {};
    std::vector<Vector3> path{end};
    if (last.distance > 0) path.push_back(last.position);
    for (int point = arrival; point >= 0; point = before[size_t(point)]) path.push_back(at(point));
    path.push_back(first.position);
    std::reverse(path.begin(), path.end());
    path.erase(std::unique(path.begin(), path.end()), path.end());
    return path;
}

void ScriptableWaypointSystem::Describe(ClassInfo<ScriptableWaypointSystem>& c) {
    c.Base<Asset>();
    FIELDS(c, maps);
}

const WaypointMap* ScriptableWaypointSystem::MapOf(WaypointsZone zone) const {
    for (const WaypointMap& map : maps)
        if (map.zone == zone) return &map;
    return nullptr;
}

std::vector<Vector3> ScriptableWaypointSystem::FindPath(WaypointsZone zone, Vector3 start, Vector3 end) const {
    const WaypointMap* map = MapOf(zone);
    return map ? map->FindPath(start, end) : std::vector<Vector3>();
}

std::optional<Vector3> ScriptableWaypointSystem::GetNamedPoint(WaypointsZone zone, std::string_view name) const {
    const WaypointMap* map = MapOf(zone);
    const WaypointData* point = map ? map->Find(name) : nullptr;
    if (point) return point->position;
    Log::Error("The ways have no point " + std::string(name));
    return {};
}
