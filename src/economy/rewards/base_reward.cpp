/*
 * Makes a reward object of the fitting kind from data, and gives rewards the names that views and
 * analytics ask for. Data with an item id of its own is sorted out first; the rest goes by type,
 * boosters before the switch. Both ways end in a new object, so a caller gets a reward for any
 * type.
 */
#include "economy/rewards/base_reward.h"

#include "economy/rewards/reward_kinds.h"

// NoView leaves the name unset, and asking for it then is a programming error that names the
// reward by its analytics name.
std::string BaseReward::GetUIPrefabName() const {
    if (!viewName) throw std::logic_error("GetUIPrefabName is not implemented for " + analyticsName);
    return *viewName;
}

// Amounts of 0 and below add no suffix: coins with 0 stay "coins", with 1 they become "coins_1".
std::string BaseReward::GetFullAnalyticsName() const {
    return amount < 1 ? analyticsName : analyticsName + "_" + std::to_string(amount);
}

// Made with an amount of 1, not with the amount of the prize.
Shared<BaseReward> ChallengeRewardData::GetRequirement() const {
    return BaseReward::CreateRewardByType(type, 1, reqName, additionalName);
}

Shared<BaseReward> BaseReward::CreateRewardByRewardData(const RewardData& rd) {
    // These two need the item id, which CreateRewardByType doesn't take; its switch has no case
    // for them.
    if (rd.type == RewardType::ShopItem) return MakeShared<ShopReward>(rd.itemId);
    if (rd.type == RewardType::DynamicCoinReward) return MakeShared<CoinDynamicReward>(rd.itemId);
    return CreateRewardByType(rd.type, rd.amount);
}

// Dress reads additionalField alone and Animal objName alone; pet skins and the two building kinds
// read both. These kinds ignore the amount.
Shared<BaseReward> BaseReward::CreateRewardByType(RewardType type, int amount, const std::string& objName,
                                                  const std::string& additionalField) {
    using enum RewardType;
    // One test covers every booster type. It has to come before the switch, where a booster would
    // fall through to coins.
    if (BoosterOf(type) != BoosterType::None) return MakeShared<BoosterReward>(BoosterOf(type), type, amount);
    // clang-format off
    switch (type) {
    case RandomCoins:           return MakeShared<RandomCoinsReward>(amount);
    case Keys:                  return MakeShared<KeysReward>(amount);
    case Frendies:              return MakeShared<FrendiesReward>(amount);
    case LivesRefill:           return MakeShared<LivesRefillReward>(amount);
    case OneLiveRefill:         return MakeShared<OneLiveRefillReward>(amount);
    case Energy:                return MakeShared<EnergyReward>(amount);
    case EnergyPink:            return MakeShared<EnergyPinkReward>(amount);
    case EnergyLimit:           return MakeShared<EnergyLimitReward>(amount);
    case BarsOfEnergy:          return MakeShared<BarsOfEnergyReward>(amount);
    case UnlimEnergy:           return MakeShared<UnlimEnergyReward>(amount);
    case UnlimEnergyPink:       return MakeShared<UnlimEnergyPinkReward>(amount);
    // The six drinks share a class, so the type is passed along to tell them apart.
    case EnergyDrink_1: case EnergyDrink_2: case EnergyDrink_3:
    case PinkEnergyDrink_1: case PinkEnergyDrink_2: case PinkEnergyDrink_3:
                                return MakeShared<CollectedReward>(amount, type);
    case Dress:                 return MakeShared<SimpleDressReward>(additionalField);
    case Animal:                return MakeShared<AnimalReward>(objName);
    case PetSkin:               return MakeShared<PetSkinReward>(objName, additionalField);
    case BuildingProgress:      return MakeShared<BuildingProgressReward>(objName, additionalField);
    case BuildingCustomization: return MakeShared<SimpleCustomizationReward>(objName, additionalField);
    case FortuneWheel:          return MakeShared<FortuneWheelReward>(amount);
    case DiceTickets:           return MakeShared<DiceTicketsReward>(amount);
    case DiceAlpacasTicket:     return MakeShared<DiceAlpacasTicketReward>(amount);
    case VorudUruzadeDice:      return MakeShared<VorudUruzadeDiceReward>(amount);
    case VorudUruzadeFirefly:   return MakeShared<VorudUruzadeFireflyReward>(amount);
    default:                    return MakeShared<CoinsReward>(amount);
    }
    // clang-format on
}
