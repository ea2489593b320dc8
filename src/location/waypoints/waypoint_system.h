#pragma once
#include "engine/assets/asset.h"
#include "location/waypoints/a_star.h"

class WaypointPathfinder;

// A point of the ways, as content has it.
struct WaypointData : IWaypointNode {
    static void Describe(ClassInfo<WaypointData>& c);

    std::string nodeName; // may be empty
    int ID = 0;
    Vector3 position;
    std::vector<std::string> links; // names of points; each way is told once and may be walked both ways
    std::vector<int> neighbors_id;  // places of points in the list, to which a way leads in this direction only
    std::string groupId;
    WaypointType wpType = WaypointType::Default;
    std::string questLockerId; // once this quest is complete, the point is locked

    Vector3 Position() const override { return position; }
    WaypointType GetWaypointType() const override { return wpType; }
    bool IsLocked() const override { return locked; }
    const std::string& GetGroupId() const override { return groupId; }
    int GetID() const override { return ID; }
    int GetNeighborsCount() const override { return int(neighbors.size()); }
    const IWaypointNode* GetNeighbor(int index) const override { return neighbors[size_t(index)]; }
    void UpdateLock() override;

private:
    friend class ScriptableWaypointPathFinder;
    std::vector<const WaypointData*> neighbors;
    bool locked = false;
};

// The ways of one zone, or just a collection of named points. It answers before the question returns.
class ScriptableWaypointPathFinder : public IWaypointPathfinder {
public:
    static void Describe(ClassInfo<ScriptableWaypointPathFinder>& c);

    WaypointsZone zone = WaypointsZone::Quests;
    WaypointMethod searchMethod = WaypointMethod::ClosestWaypoint;
    std::vector<WaypointData> points;

    // Joins the points, once. A name that stands twice, or a way that leads nowhere, is an error line.
    void Initialize() override;
    void InsertInQueue(const PathFindingTask& task);
    const WaypointData* Find(std::string_view name) const;
    std::optional<Vector3> GetNamedPoint(std::string_view name) const;
    const WaypointData* GetById(int id) const;
    // The place nearest to `position` that lies at most `reach` beside an open way.
    Vector3 NearestPlace(Vector3 position, float reach) const;
    // Takes the points of a graph that was laid out in a scene.
    void Fill(WaypointPathfinder& waypointPathfinder);

    void UpdateLockers() override;
    WaypointMethod GetSearchMethod() const override { return searchMethod; }
    int NodeCount() const override { return int(points.size()); }
    const IWaypointNode* GetByIndex(int id) const override {
        return size_t(id) < points.size() ? &points[size_t(id)] : nullptr;
    }

private:
    AStar aStar;
    bool isInitialized = false;
};

// All ways of one location, as an asset.
class ScriptableWaypointSystem : public engine::Asset, public IWaypointSystem {
public:
    static void Describe(ClassInfo<ScriptableWaypointSystem>& c);

    void Initialize() override;
    const IWaypointNode* GetPointById(std::string_view pointId) const override;
    void UpdateLockers() override;
    void FindPath(WaypointsZone zone, const PathFindingTask& task) override;
    std::optional<Vector3> GetNamedPoint(WaypointsZone zone, std::string_view positionName) const override;
    ScriptableWaypointPathFinder* ZonePathfinder(WaypointsZone zone); // null when the zone has no ways

    std::vector<ScriptableWaypointPathFinder> maps;
};
