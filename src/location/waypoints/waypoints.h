#pragma once
#include "prelude.h"

#include <optional>

// Who walks where: each zone has ways of its own.
enum class WaypointsZone { Quests, Passerby1, Car, Dolphin, Pets, Pony, Perrine };
// From one teleport point to the next, nobody walks: they are there at once.
enum class WaypointType { Default, Teleport };
// Whether a path ends where it was asked to, or on the nearest point of the ways.
enum class WaypointMethod { ExactPosition, ClosestWaypoint };
void Describe(EnumNames<WaypointsZone>& names);
void Describe(EnumNames<WaypointType>& names);
void Describe(EnumNames<WaypointMethod>& names);

struct PathPoint {
    Vector3 position;
    WaypointType waypointType = WaypointType::Default;
};
using WayPath = std::vector<PathPoint>;
// None when there is no point to begin or to end at; empty when nothing leads from the one to the other.
using FoundPath = std::optional<WayPath>;

struct PathFindingTask {
    Vector3 startPosition, endPosition;
    Action<FoundPath> storeRef;                 // gets the answer
    std::vector<Vector3> transitionalPositions; // to be passed, in their order
};

class IPathPoint {
public:
    virtual ~IPathPoint() = default;
    virtual Vector3 Position() const = 0;
    virtual WaypointType GetWaypointType() const = 0;
};

// A point of the ways. A locked one is never walked to or through, and a search stays within one group.
class IWaypointNode : public IPathPoint {
public:
    virtual bool IsLocked() const = 0;
    virtual const std::string& GetGroupId() const = 0;
    virtual int GetID() const = 0; // its place among the nodes
    virtual int GetNeighborsCount() const = 0;
    virtual const IWaypointNode* GetNeighbor(int index) const = 0; // may be null
    virtual void UpdateLock() = 0;
};

// The ways of one zone.
class IWaypointPathfinder {
public:
    virtual ~IWaypointPathfinder() = default;
    virtual void Initialize() = 0;
    virtual void UpdateLockers() = 0;
    virtual WaypointMethod GetSearchMethod() const = 0;
    virtual int NodeCount() const = 0;
    virtual const IWaypointNode* GetByIndex(int id) const = 0;
};

// All ways of one location.
class IWaypointSystem {
public:
    virtual ~IWaypointSystem() = default;
    virtual void Initialize() = 0;
    // By its name, in whichever zone; null when there is none.
    virtual const IWaypointNode* GetPointById(std::string_view pointId) const = 0;
    virtual void OnLevelChanged(const std::string& levelName) {}
    virtual void UpdateLockers() = 0;
    // A zone without ways answers with no path.
    virtual void FindPath(WaypointsZone zone, const PathFindingTask& task) = 0;
    virtual std::optional<Vector3> GetNamedPoint(WaypointsZone zone, std::string_view positionName) const = 0;
};

namespace WaypointUtils {
// As far as it is for somebody who walks on the slanted ground.
float GetWaypointDistance(Vector3 a, Vector3 b);
} // namespace WaypointUtils
