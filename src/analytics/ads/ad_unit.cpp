/*
 * Ties each AdLocation to its text name and reads what a unit's reward pack promises; a unit
 * without a pack gives 0 or empty texts.
 */
#include "analytics/ads/ad_unit.h"

#include "economy/products/products_pack.h"

void Describe(EnumNames<AdLocation>& names) {
    using L = AdLocation;
    names.Add("GameUI", L::GameUI).Add("OutOfTime", L::OutOfTime).Add("BankClosed", L::BankClosed);
    names.Add("TaskManager", L::TaskManager).Add("LobbyCoins", L::LobbyCoins).Add("BankEnergy", L::BankEnergy);
    names.Add("Flashlight", L::Flashlight).Add("Magnet", L::Magnet).Add("Clock", L::Clock);
    names.Add("BuildingTimer", L::BuildingTimer).Add("EndLevel", L::EndLevel).Add("DailyBonus", L::DailyBonus);
    names.Add("Banner", L::Banner).Add("HOInterstitial", L::HOInterstitial).Add("DiceRoll", L::DiceRoll);
    names.Add("DiceAlpacasRoll", L::DiceAlpacasRoll).Add("VorudUruzadeRoll", L::VorudUruzadeRoll).Add("None", L::None);
}

// Analytics record this text as the ad's place, so renaming an entry above changes what is
// recorded.
std::string NameOf(AdLocation location) { return engine::PrintValue(engine::TypeOf<AdLocation>(), &location); }

int IAdUnit::GetRewardAmount() const {
    // The first product alone counts: a pack with 50 of one and 3 of another gives 50. A pack
    // without products gives 0, like no pack.
    const auto reward = GetReward();
    return reward && !reward->products.empty() ? reward->products.front().Count() : 0;
}
std::string IAdUnit::GetRewardDialogId() const { return GetReward() ? GetReward()->rewardDialogId : ""; }
std::string IAdUnit::GetProductTitle() const { return GetReward() ? GetReward()->title : ""; }
std::string IAdUnit::GetProductDescription() const { return GetReward() ? GetReward()->description : ""; }
