#pragma once
#include "economy/rewards/reward_type.h"
#include "engine/assets/asset.h"
#include "hidden_object/ho_mode_type.h"

// How the levels are tuned: the settings assets of the bundle "ho_configs".

// What lies about in the garbage mode.
enum class GarbageType { Butterfly, Parrot, Crabs, Web };
void Describe(EnumNames<GarbageType>& names);

namespace GameConfiguration {

struct TaskInfo {
    static void Describe(ClassInfo<TaskInfo>& c) { FIELDS(c, ModeType, Count); }
    HOModeType ModeType = HOModeType::words;
    int Count = 0; // things to find; with threeItems: rounds
};

struct ChanceInfo {
    static void Describe(ClassInfo<ChanceInfo>& c) { FIELDS(c, ModeType, Chance); }
    HOModeType ModeType = HOModeType::words;
    int Chance = 0; // percent
};

struct TimeInfo {
    static void Describe(ClassInfo<TimeInfo>& c) { FIELDS(c, ModeType, Time); }
    HOModeType ModeType = HOModeType::words;
    int Time = 0; // seconds; with threeItems: for each round
};

struct TimeBonus {
    static void Describe(ClassInfo<TimeBonus>& c) { FIELDS(c, times, pointPerEachSecond, maxTimeBonus); }
    int TimeOf(HOModeType mode) const; // 0 for a mode that isn't listed

    std::vector<TimeInfo> times;
    int pointPerEachSecond = 0, maxTimeBonus = 0;
};

// All things of a room, or only the first `value` of its list.
struct AvailableItems {
    enum class ItemsType { All, Scpecific };
    static void Describe(ClassInfo<AvailableItems>& c) { FIELDS(c, itemsType, value); }
    ItemsType itemsType = ItemsType::All;
    int value = 0;
};
void Describe(EnumNames<AvailableItems::ItemsType>& names);

struct RewardData {
    static void Describe(ClassInfo<RewardData>& c) { FIELDS(c, rewardType, amount); }
    RewardType rewardType = RewardType::Coins;
    int amount = 0;
};

struct DependentRewardData {
    static void Describe(ClassInfo<DependentRewardData>& c) { FIELDS(c, rewardType, amount, progressToUnlock); }
    RewardType rewardType = RewardType::Coins;
    int amount = 0;
    int progressToUnlock = 0; // points
};

// One step of a room's difficulty.
struct Configuration {
    static void Describe(ClassInfo<Configuration>& c);

    int progressValue = 0; // it answers for progress below this
    int energyCost = 0;
    std::vector<RewardData> independentRewards;        // for every win
    std::vector<DependentRewardData> dependentRewards; // the marks on the score bar: at least one, rising, of one kind
    int extraCoinsCoefficient = 0;                     // points for one more coin; 0: none
    int maxScore = 0;
    int starPoints = 0; // for this step's star
    int maxStarAvailableCount = 0;
    std::vector<TaskInfo> tasks;
    int sceneItems = 0; // things in the room, the wanted ones included
    AvailableItems availableItems;
    int newTaskItems = 0;                // percent of the task that wasn't in the last one
    std::vector<std::string> startItems; // the task until the room has paid a key; in lower case
    GarbageType garbageType = GarbageType::Butterfly;
    int placement = 1; // how many layouts there are
    std::vector<ChanceInfo> modeProbabilities;
    TimeBonus timeBonus;
};

// The steps of one room.
struct HOConfigurations {
    static void Describe(ClassInfo<HOConfigurations>& c) { FIELDS(c, hoId, configurations); }
    int hoId = 0;
    std::vector<Configuration> configurations;
};

// Both answer null for a room that isn't listed.
struct HOConfigurationNoTime {
    static void Describe(ClassInfo<HOConfigurationNoTime>& c) { FIELDS(c, hoConfigurations); }
    const HOConfigurations* GetHOConfigurations(int hoId) const;
    // The first step whose progressValue is above this one, else the last.
    const Configuration* GetConfiguration(int hoId, int progressValue) const;

    std::vector<HOConfigurations> hoConfigurations;
};

// "HOConfigurationNoTime", "HOConfigurationCoinModeNoTime", "HOConfigurationRoyalRushNoTime".
class HOConfigurationNoTimeScriptableObject : public engine::Asset {
public:
    static void Describe(ClassInfo<HOConfigurationNoTimeScriptableObject>& c);
    const HOConfigurationNoTime& GetConfig() const { return config; }
    HOConfigurationNoTime config;
};

// ---- When the rooms open

struct HOConditionInfo {
    static void Describe(ClassInfo<HOConditionInfo>& c) { FIELDS(c, HOId, PreviousHOId, OpenHoAfterQuestId); }
    int HOId = 0;
    int PreviousHOId = 0;       // has to be finished first; HOId itself where none has to
    int OpenHoAfterQuestId = 0; // the quest's id in the save
};

struct HOConditionData {
    static void Describe(ClassInfo<HOConditionData>& c) { FIELDS(c, hoConditions); }
    std::vector<HOConditionInfo> hoConditions;
};

// "ho_unlock". Of several conditions that fit a question, the first answers.
class HOConditionDataScriptableObject : public engine::Asset {
public:
    static void Describe(ClassInfo<HOConditionDataScriptableObject>& c);
    const HOConditionData& GetConfig() const { return config; }
    const HOConditionInfo* GetConditionInfoById(int id) const; // or null
    bool IsQuestOpenNewHo(int questId) const;                  // its room is still locked
    int GetHOidByQuest(int questId) const;                     // or 0
    std::string GetHONameByQuest(int questId) const;           // or empty

    HOConditionData config;
};

class FreeFlashlightConfiguration : public engine::Asset {
public:
    static void Describe(ClassInfo<FreeFlashlightConfiguration>& c);
    float cooldown = 0; // seconds from the find of the lit thing to the next use
};

} // namespace GameConfiguration
