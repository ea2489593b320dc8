#pragma once
#include "core/chance/weighted_collection.h"
#include "engine/assets/asset.h"
#include "location/min_max_value.h"
#include "location/waypoints/waypoint_system.h"

// Who passes by in a location, when, and from where.
namespace Passers {

struct IdleActionData : IWeightObject {
    static void Describe(ClassInfo<IdleActionData>& c);
    float Weight() const override { return weight; }
    std::string name;
    float weight = 1;
};

struct SpawnData : IWeightObject {
    static void Describe(ClassInfo<SpawnData>& c);
    float Weight() const override { return weight; }
    std::string name; // of a point of the ways
    float weight = 1;
};

// One passer.
class PassersData : public engine::Asset, public IWeightObject {
public:
    static void Describe(ClassInfo<PassersData>& c);
    float Weight() const override { return weight; }

    // Nobody qualifies before there is a story.
    bool CheckQuestCompleteCondition() const;
    bool CanGetRandomAction() { return CheckQuestCompleteCondition() && !logicCollection.Collection().empty(); }
    const IdleActionData* GetRandomAction() { return logicCollection.GetRandomWeightedItem(); }
    const SpawnData* GetRandomSpawnPosition(int* index = nullptr) {
        return spawnCollection.GetRandomWeightedItem(index);
    }

    std::string characterName; // also that of its template
    float weight = 1;
    WeightedCollection<IdleActionData> logicCollection;
    WeightedCollection<SpawnData> spawnCollection;
    WaypointsZone zoneOfPoints = WaypointsZone::Passerby1;
    int spamPointIndex = 0;          // of the point where it last came from
    std::vector<MinMaxValue> delays; // seconds until it comes back
    std::string completedQuestId;    // empty: it comes from the start
};

// All passers of a location.
class PassersDataBase : public engine::Asset {
public:
    struct Entry : IWeightObject {
        static void Describe(ClassInfo<Entry>& c);
        float Weight() const override { return passer ? passer->weight : 0; }
        Ref<PassersData> passer;
    };
    static void Describe(ClassInfo<PassersDataBase>& c);
    Ref<PassersData> GetRandomPasserData(int& randIndex);

    WeightedCollection<Entry> data;
    MinMaxValue delay; // seconds before the first ones come
};

} // namespace Passers
