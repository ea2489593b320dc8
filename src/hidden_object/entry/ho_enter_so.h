#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

class ConditionNode;
namespace engine {
class Sprite;
}

// One room to search, as settings describe it.
class HOEnterSO : public engine::Asset {
public:
    static void Describe(ClassInfo<HOEnterSO>& c);

    std::string Name() const; // of the asset, as analytics know the room
    std::string Title() const;
    Ref<engine::Sprite> Picture() const; // a small one; none until its content is there
    // Where its marker stands in the location.
    Vector3 GetPosition() const;
    // Whether it is open: without conditions, or when one of them holds.
    bool GetCondition() const;

    int id = 0; // the room's key everywhere
    std::string levelName;
    int sceneId = 0, roomId = 0;
    std::string assetBundleName;
    std::string waypointName, characterWaypointName;
    std::vector<Ref<ConditionNode>> conditions;
};

// All rooms, and the places of the location that belong to them.
class HOEnterContainerSO : public engine::Asset {
public:
    static void Describe(ClassInfo<HOEnterContainerSO>& c);
    Ref<HOEnterSO> GetEnterSO(int id) const; // none when there is no such room
    Vector3 GetPoint(const std::string& waypointName) const;

    std::vector<Ref<HOEnterSO>> enters;
    OrderedMap<std::string, Vector3> waypoints;
};
