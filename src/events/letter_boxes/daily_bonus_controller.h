#pragma once
#include "core/game/game_unit.h"
#include "core/startup/schedule.h"
#include "economy/products/product.h"
#include "story/conditions/condition_node.h"

// What lies behind one door. Where that is a look for the garden, it is the last door of its week.
struct DailyReward {
    static void Describe(ClassInfo<DailyReward>& c) { FIELDS(c, rewards); }
    std::vector<Products::Product> rewards;
};

class DailyBonusData : public engine::Asset {
public:
    static void Describe(ClassInfo<DailyBonusData>& c) {
        c.Base<Asset>();
        FIELDS(c, forceSetOff, rewardsBigPoolRange, rewardsPoolRange, maxDayCount, firstScene, rewards, conditionList);
    }
    bool forceSetOff = false;
    int rewardsBigPoolRange = 28; // doors on the bar
    int rewardsPoolRange = 7;     // doors of a week, which are seen together
    int maxDayCount = 28;
    std::string firstScene; // plays before the first door
    std::vector<DailyReward> rewards;
    std::vector<Shared<ConditionNode>> conditionList;
};

// The letter boxes on the porch: one door a date, in their order, however many dates the player stayed away. After the
// last one they stay shut. A door that was opened is saved together with what lay behind it.
class DailyBonusController : public BaseGameUnit, public ISchedule {
public:
    DailyBonusController() { Schedule(); }

    // ---- The doors, counted from 1
    int CurrentDay() const; // the one to open today, or that was opened
    int LastRewardDay() const;
    int64_t LastUpdateDate() const;    // the date on which that was, in Unix seconds; 0 before the first
    bool IsAvailable() const;          // and not all of them are open
    bool IsDoorWaiting() const;        // not at Pim's: some hold a look for the garden
    int CurrentPoolStartIndex() const; // how many doors come before this week's
    int CurrentPoolSize() const;
    // What was given there, or would be now: coins come in place of what the player has plenty of.
    std::vector<Products::Product> Behind(int day) const;
    std::vector<Products::Product> GetRewardList() const { return Behind(CurrentDay()); }
    bool IsCurrentAdvancedReward() const; // something that is shown in the garden
    void ReceiveReward();                 // once a date
    Ref<DailyBonusData> SettingsData() const;

    // ---- The invitation, at each return to the garden
    void Refresh() { Schedule(); }
    std::string_view Id() const override { return "DailyBonusController"; }
    bool IsReady() const override { return true; }
    void Schedule() override;
    void Start() override;
    void Open() const;

    void ForceSetCurrentDay(int day) const; // for testers: this one is the next, even today

private:
    int GetDaysFromLastUpdate() const;
};
