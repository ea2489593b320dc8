/*
 * Holds a location's ways as lists of points, one list per zone, and answers questions about paths
 * before the call returns. A question goes from the system to the map of its zone, which joins its
 * points if that has not happened yet, lets A* search leg by leg and hands the result to the
 * task's callback. Joined points hold raw pointers into the same list, so it must not grow or move
 * afterwards. Locks are kept apart from the joining: they change only when UpdateLockers runs, and
 * until then all points are open.
 */
#include "location/waypoints/waypoint_system.h"

#include "engine/base/polygon.h"
#include "location/story_state.h"
#include "location/waypoints/scene_waypoints.h"

void WaypointData::Describe(ClassInfo<WaypointData>& c) {
    FIELDS(c, nodeName, ID, position, links, neighbors_id, groupId, wpType, questLockerId);
}

// Worked out afresh on each call, so a point also opens again if its quest no longer counts as
// completed. Without a quest it never locks.
void WaypointData::UpdateLock() { locked = !questLockerId.empty() && StoryState::IsQuestCompleted(questLockerId); }

// ---- One zone

void ScriptableWaypointPathFinder::Describe(ClassInfo<ScriptableWaypointPathFinder>& c) {
    FIELDS(c, zone, searchMethod, points);
}

void ScriptableWaypointPathFinder::Initialize() {
    if (std::exchange(isInitialized, true)) return;
    for (WaypointData& point : points) {
        // The place in the list replaces whatever ID the content gave, because neighbors_id and
        // GetByIndex count by place.
        point.ID = int(&point - points.data());
        const std::string called = "WaypointNode with name \"" + point.nodeName + "\"";
        // Find returns the first bearer of a name. If points 0 and 3 share one, the error comes at
        // point 3, and links by that name lead to point 0.
        if (!point.nodeName.empty() && Find(point.nodeName) != &point) Log::Error(called + " already exists.");
        for (const int id : point.neighbors_id) {
            // A negative id becomes a huge size_t, so this one comparison refuses both ends of the
            // range.
            if (size_t(id) < points.size())
                point.neighbors.push_back(&points[size_t(id)]);
            else
                Log::Error(called + " has no neighbor " + std::to_string(id));
        }
        for (const std::string& name : point.links) {
            const WaypointData* other = Find(name);
            if (!other) {
                Log::Error(called + " has no neighbor " + name);
                continue;
            }
            point.neighbors.push_back(other);
            // The way back is entered here, so content names a link at one of its two ends only.
            // The index is needed because Find gives a const pointer.
            points[size_t(other - points.data())].neighbors.push_back(&point);
        }
    }
}

// Nothing is queued: storeRef is called exactly once, before this returns. With one stop A between
// S and E, the legs are S to A and A to E.
void ScriptableWaypointPathFinder::InsertInQueue(const PathFindingTask& task) {
    Initialize();
    std::vector<Vector3> stops = task.transitionalPositions;
    stops.push_back(task.endPosition);
    WayPath path;
    Vector3 from = task.startPosition;
    for (const Vector3 to : stops) {
        const FoundPath leg = aStar.FindPath(*this, std::exchange(from, to), to);
        // One leg without a path spoils the whole: the legs found so far are dropped, and the
        // caller gets that leg's none or empty path.
        if (!leg || leg->empty()) return task.storeRef(leg);
        // Counts as 1 when the leg begins where the last one ended, which skips the doubled point:
        // legs of 4 and 3 points then make 6.
        const bool sharesJoint = !path.empty() && path.back().position == leg->front().position;
        path.insert(path.end(), leg->begin() + sharesJoint, leg->end());
    }
    task.storeRef(std::move(path));
}

const WaypointData* ScriptableWaypointPathFinder::Find(std::string_view name) const {
    const auto found = std::ranges::find(points, name, &WaypointData::nodeName);
    // Points may be nameless, so an empty name would otherwise match the first of them.
    return name.empty() || found == points.end() ? nullptr : &*found;
}

std::optional<Vector3> ScriptableWaypointPathFinder::GetNamedPoint(std::string_view name) const {
    const WaypointData* point = Find(name);
    return point ? std::optional(point->position) : std::nullopt;
}

const WaypointData* ScriptableWaypointPathFinder::GetById(int id) const {
    const auto found = std::ranges::find(points, id, &WaypointData::ID);
    return found == points.end() ? nullptr : &*found;
}

// Needs joined points, as it walks their neighbors.
Vector3 ScriptableWaypointPathFinder::NearestPlace(Vector3 position, float reach) const {
    Vector3 nearest = position;
    float least = std::numeric_limits<float>::max();
    for (const WaypointData& from : points)
        for (const WaypointData* to : from.neighbors) {
            if (from.locked || to->locked) continue;
            // The nearest part of the way is sought in XY only, while the distance compared below
            // includes Z.
            const float part = engine::NearestPart(from.position.XY(), to->position.XY(), position.XY());
            const Vector3 place = engine::Lerp(from.position, to->position, part);
            if (const float distance = (position - place).Length(); distance < least) {
                nearest = place;
                least = distance;
            }
        }
    // Too far off, the position is pulled towards the way until it is `reach` from it: at distance
    // 8 with reach 2, the result lies a quarter of the way back from the nearest place. With no
    // open way, nearest is still the position itself, which comes back unchanged.
    return least > reach ? engine::Lerp(nearest, position, reach / least) : position;
}

void ScriptableWaypointPathFinder::Fill(WaypointPathfinder& waypointPathfinder) {
    waypointPathfinder.InitializeWaypoints();
    searchMethod = waypointPathfinder.GetSearchMethod();
    // Otherwise the next Initialize would return at once and leave the new points unjoined.
    isInitialized = false;
    points.clear();
    for (const Ref<WaypointNode>& node : waypointPathfinder.Map()) {
        WaypointData& point = points.emplace_back();
        point.nodeName = node->nodeName;
        point.ID = node->GetID();
        point.position = node->Position();
        point.groupId = node->GetGroupId();
        point.wpType = node->GetWaypointType();
        if (const auto locker = node->Get<WaypointQuestLocker>()) point.questLockerId = locker->questId;
        // Directions stay as the scene has them, since neighbors_id, unlike links, adds no way
        // back.
        for (const Ref<WaypointNode>& neighbor : node->neighbors)
            if (neighbor) point.neighbors_id.push_back(neighbor->GetID());
    }
}

void ScriptableWaypointPathFinder::UpdateLockers() {
    for (WaypointData& point : points) point.UpdateLock();
}

// ---- All zones

void ScriptableWaypointSystem::Describe(ClassInfo<ScriptableWaypointSystem>& c) {
    c.Base<Asset>();
    FIELDS(c, maps);
}

void ScriptableWaypointSystem::Initialize() {
    for (ScriptableWaypointPathFinder& map : maps) map.Initialize();
}

void ScriptableWaypointSystem::UpdateLockers() {
    for (ScriptableWaypointPathFinder& map : maps) map.UpdateLockers();
}

const IWaypointNode* ScriptableWaypointSystem::GetPointById(std::string_view pointId) const {
    // The order of the maps decides when two zones use the same name.
    for (const ScriptableWaypointPathFinder& map : maps)
        if (const WaypointData* point = map.Find(pointId)) return point;
    return nullptr;
}

ScriptableWaypointPathFinder* ScriptableWaypointSystem::ZonePathfinder(WaypointsZone zone) {
    const auto found = std::ranges::find(maps, zone, &ScriptableWaypointPathFinder::zone);
    return found == maps.end() ? nullptr : &*found;
}

void ScriptableWaypointSystem::FindPath(WaypointsZone zone, const PathFindingTask& task) {
    ScriptableWaypointPathFinder* map = ZonePathfinder(zone);
    if (map)
        map->InsertInQueue(task);
    else
        task.storeRef({});
}

std::optional<Vector3> ScriptableWaypointSystem::GetNamedPoint(WaypointsZone zone, std::string_view name) const {
    const auto map = std::ranges::find(maps, zone, &ScriptableWaypointPathFinder::zone);
    return map == maps.end() ? std::nullopt : map->GetNamedPoint(name);
}
