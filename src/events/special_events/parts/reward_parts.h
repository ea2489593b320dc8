#pragma once
#include "economy/products/nested_packs.h"
#include "economy/rewards/reward_packs.h"
#include "economy/rewards/rewards_list.h"
#include "events/special_events/special_event_item.h"

// What an event gives: parts that grant, and tables that windows read.

// One row of such a table.
struct RewardEventData : Watched {
    static void Describe(ClassInfo<RewardEventData>& c);
    virtual Ref<Products::ProductsPack> Pack() const { return pack; }
    const Ref<engine::Sprite>& RewardIcon() const { return rewardIconSprite ? rewardIconSprite : rewardIcon; }

    int level = 0; // or place, from which on it is paid
    Shared<Products::ProductsPack> pack;
    Ref<engine::Sprite> rewardIcon, rewardIconSprite;
    bool Received = false;
};

// One that depends on the player's league.
struct RewardNestedEventData : RewardEventData {
    static void Describe(ClassInfo<RewardNestedEventData>& c);
    Ref<Products::ProductsPack> Pack() const override;                      // an error: ask by league
    Ref<Products::ProductsPackWithLevel> GetPackByLeague(int league) const; // or none
    Shared<Products::NestedProductsPackWithLevel> nestedPack;
};

// What the player gets step by step.
class RewardPart : public EventPart {
public:
    static void Describe(ClassInfo<RewardPart>& c);
    std::vector<Shared<RewardEventData>> rewards; // the last row is the end
    int lastLevelGift = 0;                        // up to which it has paid

    int GetLastEventLevel() const { return rewards.empty() ? 0 : rewards.back()->level; }
    bool IsUsedUp() const { return lastLevelGift >= GetLastEventLevel(); }
    void ApplyReward(int index);
    bool OwesUpTo(int level) const;
    std::vector<Products::Product> PayUpTo(int level); // what it hasn't paid yet
    void Keep(EventRecord& record) override;
    std::string GetUIText() const; // the name of its event
};

// Prizes that are drawn when a window shows them, and granted when it says so.
class RewardEventPart : public EventPart {
public:
    static void Describe(ClassInfo<RewardEventPart>& c);
    virtual Shared<RewardsList> GetRewardsList(); // the same until they are taken
    virtual Shared<RewardsList> TakeReward();
    bool IsRewardWaiting() const { return bool(rewardList); }
    void RefreshReward() { rewardList = nullptr; }
    template <class T> Ref<T> GetPack() const {
        for (const Shared<BaseRewardPack>& pack : packs)
            if (const Shared<T> one = pack.As<T>()) return one;
        return {};
    }

private:
    std::vector<Shared<BaseRewardPack>> packs;
    std::string sourceId; // under which analytics hears of it
    Shared<RewardsList> rewardList;
};
