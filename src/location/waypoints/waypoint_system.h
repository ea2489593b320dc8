#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// Who walks where.
enum class WaypointsZone { Quests, Passerby1, Car, Dolphin, Pets, Pony, Perrine };
void Describe(EnumNames<WaypointsZone>& names);

// A point of the ways, and the others to which a straight way leads from it.
struct WaypointData {
    static void Describe(ClassInfo<WaypointData>& c);
    std::string nodeName; // may be empty
    Vector3 position;
    std::vector<int> neighbors; // places in the list of points; each way is told once and may be walked both ways
};

// The ways of one zone.
struct WaypointMap {
    static void Describe(ClassInfo<WaypointMap>& c);
    // The shortest way along the points. It begins and ends beside them: at most `reach` away from the nearest way.
    // Empty when nothing leads there.
    std::vector<Vector3> FindPath(Vector3 start, Vector3 end) const;
    const WaypointData* Find(std::string_view name) const;

    WaypointsZone zone = WaypointsZone::Quests;
    float reach = 0;
    std::vector<WaypointData> points;

private:
    struct Place {
        int from = -1, to = -1; // the ends of its way
        Vector3 position;
        float distance = 0; // from the way to where it was asked for
    };
    Place Nearest(Vector3 position) const;
};

class IWaypointSystem {
public:
    virtual ~IWaypointSystem() = default;
    virtual std::vector<Vector3> FindPath(WaypointsZone zone, Vector3 start, Vector3 end) const = 0;
    // None (and an error line) when the zone has no such point.
    virtual std::optional<Vector3> GetNamedPoint(WaypointsZone zone, std::string_view name) const = 0;
};

// All ways of one location.
class ScriptableWaypointSystem : public engine::Asset, public IWaypointSystem {
public:
    static void Describe(ClassInfo<ScriptableWaypointSystem>& c);
    std::vector<Vector3> FindPath(WaypointsZone zone, Vector3 start, Vector3 end) const override;
    std::optional<Vector3> GetNamedPoint(WaypointsZone zone, std::string_view name) const override;

    std::vector<WaypointMap> maps;

private:
    const WaypointMap* MapOf(WaypointsZone zone) const;
};
