/*
 * Holds the graphs people walk on and answers questions about paths and named points.
 * PathfinderManager keeps one graph for each zone, and SceneletWaypointSystem passes requests on
 * to it and copes with its absence. A graph queues its path requests and answers them by callback
 * in OnFrame. InitializeWaypoints has to fill `map` before that, or neither names nor paths are
 * found.
 */
#include "location/waypoints/scene_waypoints.h"

#include "core/game_constants.h"
#include "core/settings/resource_manager.h"
#include "engine/scene/layout.h"
#include "location/story_state.h"

void WaypointQuestLocker::Describe(ClassInfo<WaypointQuestLocker>& c) {
    c.Base<Component>();
    FIELDS(c, questId);
}

bool WaypointQuestLocker::Locks() const { return StoryState::IsQuestCompleted(questId); }

void WaypointSearchGroup::Describe(ClassInfo<WaypointSearchGroup>& c) {
    c.Base<Component>();
    FIELDS(c, id);
}

void WaypointNode::Describe(ClassInfo<WaypointNode>& c) {
    c.Base<Component>();
    FIELDS(c, nodeName, ID, wpType, neighbors);
}

// One locker that locks is enough, and a node without lockers is open. The result is kept, so a
// quest completed later has no effect until this runs again.
void WaypointNode::UpdateLock() {
    locked = std::ranges::any_of(Object().GetAll<WaypointLocker>(), [](const auto& locker) { return locker->Locks(); });
}

// ---- One graph

void WaypointPathfinder::Describe(ClassInfo<WaypointPathfinder>& c) {
    c.Base<Component>();
    FIELDS(c, searchMethod, blockOverrideId);
}

void WaypointPathfinder::InitializeWaypoints() {
    map = Object().GetAllInChildren<WaypointNode>(true);
    for (int id = 0; id < NodeCount(); ++id) {
        WaypointNode& node = *map[size_t(id)];
        if (blockOverrideId && node.ID != id)
            Log::Error(node.LogName() + " has the id " + std::to_string(node.ID) + " at place " + std::to_string(id));
        // The id must equal the place in `map`, because AStar uses it as an index into its tables.
        node.ID = id;
        // Copied once; moving the object later doesn't change `place`.
        node.place = node.Object().Position();
        if (const auto group = node.GetInParents<WaypointSearchGroup>()) node.groupId = group->id;
        // `map` is already full here, so Find returns the first bearer of the name. Any later one
        // gets the warning and can't be found by name.
        if (!node.nodeName.empty() && Find(node.nodeName) != &node)
            Log::Warning("WaypointNode with name \"" + node.nodeName + "\" already exists.");
    }
}

const WaypointNode* WaypointPathfinder::Find(std::string_view name) const {
    // Unnamed nodes must not match an empty name, or a blank request would yield whichever of them
    // comes first.
    for (const Ref<WaypointNode>& node : map)
        if (node && !name.empty() && node->nodeName == name) return node.Get();
    return nullptr;
}

void WaypointPathfinder::UpdateLockers() {
    for (const Ref<WaypointNode>& node : map)
        if (node) node->UpdateLock();
}

// Only warns and changes nothing. A node without neighbours may be entered from others, but no
// path leads on from it.
void WaypointPathfinder::CheckGraph() const {
    for (const Ref<WaypointNode>& node : map) {
        if (node->neighbors.empty()) Log::Warning(std::to_string(node->ID) + " wp.neighbors.Count = 0");
        for (const Ref<WaypointNode>& neighbor : node->neighbors)
            if (!neighbor) Log::Warning(std::to_string(node->ID));
    }
}

void WaypointPathfinder::InsertInQueue(Vector3 startPos, Vector3 endPos, Action<FoundPath> callback) {
    queue.push_back({startPos, endPos, std::move(callback)});
}

void WaypointPathfinder::OnFrame() {
    // Searches may use about as much real time as the last frame took, some 16 ms at 60 frames a
    // second. The clock is read after each search, so a waiting request is answered even if it
    // alone takes longer.
    const double end = Clock::RealNow() + Clock::UnscaledDelta();
    // What the answers ask in their turn waits for the next frame.
    for (size_t waiting = queue.size(); waiting > 0; --waiting) {
        // Taken out of the queue before the callback runs, since that may call InsertInQueue on
        // this same graph.
        const QueuePath next = std::move(queue.front());
        queue.pop_front();
        next.storeRef(aStar.FindPath(*this, next.startPos, next.endPos));
        if (Clock::RealNow() >= end) break;
    }
}

// ---- All graphs

void PathfinderManager::Describe(ClassInfo<PathfinderManager>& c) {
    c.Base<Component>();
    FIELDS(c, waypointPathfinders);
}

void PathfinderManager::Init() {
    for (const Ref<WaypointPathfinder>& graph : waypointPathfinders) graph->Object().SetActive(true);
}

Ref<WaypointPathfinder> PathfinderManager::ZonePathfinder(WaypointsZone zone) const {
    // The zone's number is the place in the list, so the order of waypointPathfinders matters. A
    // zone beyond its end has no graph.
    return size_t(zone) < waypointPathfinders.size() ? waypointPathfinders[size_t(zone)] : nullptr;
}

void PathfinderManager::UpdateLockers() {
    for (const Ref<WaypointPathfinder>& graph : waypointPathfinders) graph->UpdateLockers();
}

static Ref<WaypointPathfinder> SceneGraphOf(WaypointsZone zone) {
    return PathfinderManager::HasInstance() ? PathfinderManager::Instance()->ZonePathfinder(zone) : nullptr;
}

void SceneletWaypointSystem::Initialize() {
    // With a manager already there its points stay, and no second set is made.
    if (PathfinderManager::Instance()) return;
    if (const auto points = ResourceManager::GetNavigationPoints()) points->Make();
}

const IWaypointNode* SceneletWaypointSystem::GetPointById(std::string_view pointId) const {
    if (!PathfinderManager::HasInstance()) return nullptr;
    // If several graphs have a point of this name, the first in the list wins; GetNamedPoint keeps
    // to one zone instead.
    for (const Ref<WaypointPathfinder>& graph : PathfinderManager::Instance()->waypointPathfinders)
        if (const WaypointNode* node = graph->Find(pointId)) return node;
    return nullptr;
}

void SceneletWaypointSystem::OnLevelChanged(const std::string& levelName) {
    const bool isGarden = levelName == GameConstants::GARDEN_SCENE;
    // On for the garden, off for the match scene. Any other level leaves the graphs as they were.
    if (PathfinderManager::HasInstance() && (isGarden || levelName == "Match3Scene"))
        PathfinderManager::Instance()->Object().SetActive(isGarden);
}

void SceneletWaypointSystem::UpdateLockers() {
    if (PathfinderManager::HasInstance()) PathfinderManager::Instance()->UpdateLockers();
}

void SceneletWaypointSystem::FindPath(WaypointsZone zone, const PathFindingTask& task) {
    const Ref<WaypointPathfinder> graph = SceneGraphOf(zone);
    if (graph)
        graph->InsertInQueue(task.startPosition, task.endPosition, task.storeRef);
    else
        task.storeRef({});
}

// Empty if there is no manager, no graph for the zone or no such name. A locked node is still
// found, as locks count only in the path search.
std::optional<Vector3> SceneletWaypointSystem::GetNamedPoint(WaypointsZone zone, std::string_view positionName) const {
    const Ref<WaypointPathfinder> graph = SceneGraphOf(zone);
    const WaypointNode* node = graph ? graph->Find(positionName) : nullptr;
    return node ? std::optional(node->Position()) : std::nullopt;
}
