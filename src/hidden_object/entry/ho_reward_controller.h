#pragma once
#include "economy/products/nested_packs.h"

class Condition;
namespace engine {
class Layout;
}

// What the chests of the win streak hold: a pack for each step, from level 0 on. Of the tables that apply, the one of
// the highest priority counts.
class HORewardBaseData : public engine::Asset {
public:
    static void Describe(ClassInfo<HORewardBaseData>& c);
    virtual bool IsAvailable() const { return true; }
    int priority = 0;
    Ref<Products::NestedProductsPackWithLevel> streakRewards;
    std::vector<Ref<Products::ProductsPack>> surprises; // now and then one of these lies on top
};

// Once the keys in hand pay for all quests.
class HORewardCoinModeData : public HORewardBaseData {
public:
    bool IsAvailable() const override;
};

class HORewardSpecialEventData : public HORewardBaseData {
public:
    static void Describe(ClassInfo<HORewardSpecialEventData>& c);
    bool IsAvailable() const override;
    std::string eventId;
};

class HORewardDataList : public engine::Asset {
public:
    static void Describe(ClassInfo<HORewardDataList>& c);
    std::vector<Ref<HORewardBaseData>> hoRewardData;
};

// The chests of the win streak: what each looks like and what it holds. Past the last step the last one repeats.
class HORewardController : public engine::Asset {
public:
    struct RewardChestObjectData {
        static void Describe(ClassInfo<RewardChestObjectData>& c);
        int chestIndex = 0;
        Ref<engine::Layout> chest;
    };
    static void Describe(ClassInfo<HORewardController>& c);

    // From when on wins are counted and chests are paid.
    static Ref<Condition> StreakCondition();
    static bool IsStreakOpen();

    // ---- What they hold; none while no table applies
    Ref<Products::ProductsPack> GetReward(int rewardIndex);
    std::vector<Ref<Products::ProductsPackWithLevel>> GetAllAvailableRewards();
    std::vector<Products::Product> Contents(int rewardIndex); // to this player
    // That of the running level, fixed when it starts. It may hold more than was promised.
    void PrepareCashedRewardByStreak();
    const std::vector<Products::Product>& CurrentReward() const { return currentReward; }

    // ---- What they look like
    Ref<engine::Layout> GetChestObject(int chestIndex) const;
    int ClampChestIndex(int index) const { return std::max(0, std::min(index, ChestCount() - 1)); }
    int ChestCount() const { return int(rewardChestViewItems.size()); }
    bool CanIncreaseChest(int index) const { return FindChest(index); } // there is one of that step
    void UpdateChestIndex(int index) { ChestIndex = ClampChestIndex(index); }
    int ChestIndex = 0; // that the entry window showed last

    std::vector<RewardChestObjectData> rewardChestViewItems;
    Ref<engine::Layout> upgradeChestEffect;
    Ref<HORewardDataList> rewardData; // the player's variant, found at the first use

private:
    const RewardChestObjectData* FindChest(int index) const;
    Ref<HORewardBaseData> CurrentTable();
    std::vector<Products::Product> currentReward;
};

namespace HO::Rewards {

// Lists of rewards by an id, made of the sources of one container. No level asks for them.
class CompleteRewardConfiguration : public engine::Asset {
public:
    struct CompleteRewardItem {
        static void Describe(ClassInfo<CompleteRewardItem>& c) { FIELDS(c, rewardType, boosterType, amount); }
        RewardType rewardType = RewardType::Coins;
        BoosterType boosterType = BoosterType::None;
        int amount = 0;
    };
    struct CompleteRewardInfo {
        static void Describe(ClassInfo<CompleteRewardInfo>& c) { FIELDS(c, id, rewards); }
        int id = 0;
        std::vector<CompleteRewardItem> rewards;
    };
    static void Describe(ClassInfo<CompleteRewardConfiguration>& c);
    std::vector<Products::Product> GetReward(int id) const;

    std::vector<CompleteRewardInfo> rewards;
    Ref<Products::SourceContainer> sourceContainer;
};

} // namespace HO::Rewards
