#pragma once
#include "persistence/bundles/references/asset_kinds.h"
#include "story/conditions/condition_node.h"
#include "tutorial/fue_id.h"

struct FueSettingData {
    static void Describe(ClassInfo<FueSettingData>& c) { FIELDS(c, id, fuePrefab); }
    FUEId id = FUEId::NONE;
    AssetBundleScenelet fuePrefab;
};

// Which layout each id shows.
class FueSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<FueSettings>& c);
    FueSettingData* GetFueSettingData(FUEId id); // or null
    std::vector<FueSettingData> fueSettingData;
};

// A tutorial that no feature asks for: it comes once, when its time has come and the player is at its place.
struct SchedulableFueSc {
    static void Describe(ClassInfo<SchedulableFueSc>& c);
    bool ShouldScheduleFUE() const;
    bool ShouldShowFUE() const;

    FUEId id = FUEId::NONE;
    std::string name;       // without an id: its layout, and what the save knows it by
    std::string window;     // that is on top; empty: the garden
    std::string shows;      // "Window/part" that has to be there, if any
    bool isSmall = false;   // it waits for a day without any other lesson
    bool isOfEvent = false; // it is about a running event into which nobody has looked yet
    bool useQueue = false;
    std::vector<std::string> known; // "Window/part": whoever has seen one of them needs not be told
    std::vector<Ref<ConditionNode>> scheduleConditions, loadConditions;
};

// Of those that are due together, the first one comes.
class SchedulableFueSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SchedulableFueSettings>& c);
    std::vector<SchedulableFueSc> fues;
};

// It is the first day, and the keys suffice for a quest; or they don't.
struct FirstDayKeysConditionNode : ConditionNode {
    static void Describe(ClassInfo<FirstDayKeysConditionNode>& c);
    bool Answer() override;
    bool suffice = true;
};
