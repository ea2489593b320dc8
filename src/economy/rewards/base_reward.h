#pragma once
#include "core/chance/weighted_collection.h"
#include "economy/rewards/reward_source_type.h"
#include "economy/rewards/reward_type.h"

namespace engine {
class XmlElement;
}
class BaseReward;

// How one reward is granted.
struct RecieveRewardData {
    RewardSourceType type = RewardSourceType::Default;
    bool ignoreSave = false, dontRefreshUI = false;
    std::string sourceTypeId;
};

// A reward as settings write it.
struct RewardData {
    static void Describe(ClassInfo<RewardData>& c) { FIELDS(c, type, amount, itemId); }
    RewardType type = RewardType::Coins;
    int amount = 0;
    std::string itemId; // of a shop item, or the key under which the coins of a piggy bank are saved
};

// The same as servers send it.
struct RewardDataOldFormat {
    static constexpr int LargestAmount = 1'000'000;
    static void Describe(ClassInfo<RewardDataOldFormat>& c) { FIELDS(c, id, amount, itemId); }
    RewardData ToNewFormat() const { return {id, std::clamp(amount, 0, LargestAmount), itemId}; }
    RewardType id = RewardType::Coins;
    int amount = 0;
    std::string itemId;
};

// One of the prizes of a daily challenge.
struct ChallengeRewardData : IWeightObject {
    static void Describe(ClassInfo<ChallengeRewardData>& c) {
        FIELDS(c, type, amount, itemId, iconName, chanceToWin, questToPlay, reqName, additionalName);
    }
    float Weight() const override { return float(chanceToWin); }
    Shared<BaseReward> GetRequirement() const;

    RewardType type = RewardType::Coins;
    int amount = 0, chanceToWin = 0;
    std::string itemId, iconName, questToPlay;
    std::string reqName, additionalName; // the animal, building or dress that it is about
};

// A reward that is made from data, as offers, pushes and events send it; it knows how to grant itself and what it is
// called. Rewards that the game's own settings list are products instead (economy/products). The kinds: reward_kinds.h.
class BaseReward {
public:
    virtual ~BaseReward() = default;
    // A type that has no kind becomes coins.
    static Shared<BaseReward> CreateRewardByType(RewardType rewardType, int amount, const std::string& objName = {},
                                                 const std::string& additionalField = {});
    static Shared<BaseReward> CreateRewardByRewardData(const RewardData& rd);

    int GetAmount() const { return amount; }
    RewardType GetRewardType() const { return rewardType; }

    virtual void ReceiveReward(const RecieveRewardData& recieveData) {}
    virtual void DoPostAction() {} // when the window that showed it closes
    virtual void ApplyOnUI() {}    // when it lands on the HUD
    virtual int GetCoinsValue() const { return 0; }
    virtual int GetReceivedCoinsValue() const { return 0; }
    virtual bool IsReceivableFromRoulette() const { return true; }
    virtual bool ReadAdditionalParamsFromXml(const engine::XmlElement& element) { return true; }

    // ---- For views
    std::string GetUIPrefabName() const; // throws for kinds that have no view
    virtual std::string GetUIPrefabNameSpecialOffers() const { return GetUIPrefabName(); }
    virtual std::string GetUIText() const { return amount > 1 ? std::to_string(amount) : std::string(); }
    virtual std::string GetUITextForFriendInvitation() const { return GetUIText(); }
    // For RewardPicture and RewardAmountText.
    virtual RewardType ShownType() const { return rewardType; }
    virtual int ShownAmount() const { return amount; }

    const std::string& GetAnalyticsName() const { return analyticsName; }
    virtual std::string GetFullAnalyticsName() const; // "coins_500"

protected:
    static constexpr std::nullopt_t NoView = std::nullopt;
    BaseReward(int amount, RewardType type, std::optional<std::string> viewName, std::string analyticsName)
        : amount(amount), rewardType(type), viewName(std::move(viewName)), analyticsName(std::move(analyticsName)) {}

    int amount;

private:
    RewardType rewardType;
    std::optional<std::string> viewName;
    std::string analyticsName;
};
