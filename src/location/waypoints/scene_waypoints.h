#pragma once
#include "core/singletons/mono_singleton.h"
#include "location/waypoints/a_star.h"

#include <deque>

// Ways that are laid out as objects of a scene instead of in an asset.

// Locks the node on its object for as long as it says so.
class WaypointLocker : public Component {
public:
    virtual bool Locks() const = 0;
};

class WaypointQuestLocker : public WaypointLocker {
public:
    static void Describe(ClassInfo<WaypointQuestLocker>& c);
    bool Locks() const override;
    std::string questId; // from its completion on
};

// All nodes below it belong to one group.
class WaypointSearchGroup : public Component {
public:
    static void Describe(ClassInfo<WaypointSearchGroup>& c);
    std::string id;
};

class WaypointNode : public Component, public IWaypointNode {
public:
    static void Describe(ClassInfo<WaypointNode>& c);

    std::string nodeName;
    std::vector<Ref<WaypointNode>> neighbors; // to which a way leads from here

    Vector3 Position() const override { return place; }
    WaypointType GetWaypointType() const override { return wpType; }
    bool IsLocked() const override { return locked; }
    const std::string& GetGroupId() const override { return groupId; }
    int GetID() const override { return ID; }
    int GetNeighborsCount() const override { return int(neighbors.size()); }
    const IWaypointNode* GetNeighbor(int index) const override { return neighbors[size_t(index)].Get(); }
    void UpdateLock() override;

private:
    friend class WaypointPathfinder;
    Vector3 place;
    int ID = 0;
    WaypointType wpType = WaypointType::Default;
    std::string groupId;
    bool locked = false;
};

// The graph of the nodes below it. Questions wait in a queue; each frame answers as many as fit into the length of a
// frame, and at least one.
class WaypointPathfinder : public Component, public IWaypointPathfinder {
public:
    static void Describe(ClassInfo<WaypointPathfinder>& c);

    void InitializeWaypoints();
    void InsertInQueue(Vector3 startPos, Vector3 endPos, Action<FoundPath> callback);
    const WaypointNode* Find(std::string_view name) const;
    const std::vector<Ref<WaypointNode>>& Map() const { return map; }
    // For whoever lays ways: tells of nodes that lead nowhere.
    void CheckGraph() const;

    void Initialize() override {}
    void UpdateLockers() override;
    WaypointMethod GetSearchMethod() const override { return searchMethod; }
    int NodeCount() const override { return int(map.size()); }
    const IWaypointNode* GetByIndex(int id) const override {
        return size_t(id) < map.size() ? map[size_t(id)].Get() : nullptr;
    }
    void OnCreated() override { InitializeWaypoints(); }
    void OnFrame() override;

private:
    struct QueuePath {
        Vector3 startPos, endPos;
        Action<FoundPath> storeRef;
    };
    WaypointMethod searchMethod = WaypointMethod::ClosestWaypoint;
    bool blockOverrideId = false; // the nodes bring their ids, which must be their places
    std::vector<Ref<WaypointNode>> map;
    std::deque<QueuePath> queue;
    AStar aStar;
};

// Holds the graphs of a scene, in the order of the zones.
class PathfinderManager : public MonoSingleton<PathfinderManager> {
public:
    static void Describe(ClassInfo<PathfinderManager>& c);
    void Init() override;
    Ref<WaypointPathfinder> ZonePathfinder(WaypointsZone zone) const;
    void UpdateLockers();

    std::vector<Ref<WaypointPathfinder>> waypointPathfinders;
};

// Asks those graphs. Its answers come in a later frame, and it passes no places on the way.
class SceneletWaypointSystem : public Watched, public IWaypointSystem {
public:
    void Initialize() override;
    const IWaypointNode* GetPointById(std::string_view pointId) const override;
    void OnLevelChanged(const std::string& levelName) override;
    void UpdateLockers() override;
    void FindPath(WaypointsZone zone, const PathFindingTask& task) override;
    std::optional<Vector3> GetNamedPoint(WaypointsZone zone, std::string_view positionName) const override;
};
