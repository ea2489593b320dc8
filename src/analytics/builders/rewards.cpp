/*
 * Adds up rewards by kind into one record, from a list of products or from a RewardsList, and can
 * send the product version to the handlers. Both builders pass their rewards through CountReward,
 * which finds the field for a type. Endless energy is gathered in seconds and turned into minutes
 * once, at the end.
 */
#include "analytics/builders/rewards.h"

#include "economy/products/product_sources.h"
#include "economy/rewards/reward_kinds.h"
#include "economy/rewards/rewards_list.h"

// Endless energy in seconds.
static void CountReward(DTOReward& record, RewardType type, int amount) {
    using enum RewardType;
    // Several types may share a field, so coins and dynamic coins add up, as do three kinds of
    // energy. A type that is not listed is counted nowhere.
    static constexpr std::pair<RewardType, int DTOReward::*> fields[] = {
        {Coins, &DTOReward::coins},
        {DynamicCoinReward, &DTOReward::coins},
        {Keys, &DTOReward::keys},
        {Star, &DTOReward::stars},
        {Energy, &DTOReward::energy},
        {LivesRefill, &DTOReward::energy},
        {BarsOfEnergy, &DTOReward::energy},
        {UnlimEnergy, &DTOReward::unlimitedEnergy},
        {EnergyDrink_1, &DTOReward::energy1},
        {EnergyDrink_2, &DTOReward::energy2},
        {EnergyDrink_3, &DTOReward::energy3},
        {BoosterMagnet, &DTOReward::magnet},
        {BoosterRadar, &DTOReward::radar},
        {BoosterMaxCombo, &DTOReward::maxCombo},
        {BoosterStamp, &DTOReward::stamp},
        {BoosterClock, &DTOReward::clock},
        {BoosterFlashlight, &DTOReward::flashlight},
    };
    for (const auto& [itsType, field] : fields)
        if (itsType == type) record.*field += amount;
}

// A product without a source is skipped. For a RefillEnergySource the amount is the source's
// count, for others the product's own.
DTOReward AnalyticsUtils::GetDTOReward(const std::vector<Products::Product>& products) {
    DTOReward record = GetDTOReward();
    for (const Products::Product& product : products)
        if (const Ref<Products::ProductSource>& source = product.Source())
            CountReward(record, product.Type(),
                        source.As<Products::RefillEnergySource>() ? source->GetCount() : product.Count());
    // Dividing after the sum keeps the remainders: two rewards of 90 seconds give 180 / 60 = 3
    // minutes, where dividing each one would give 2.
    record.unlimitedEnergy /= 60;
    return record;
}

// Bars of energy count by ReceivedCount, not by the shown amount. Unlike the product version, this
// one leaves out Keys and LivesRefill and sets maxPayment.
DTOReward AnalyticsUtils::GetDTOReward(const RewardsList& rewards) {
    DTOReward record = GetDTOReward();
    for (const Shared<BaseReward>& reward : rewards.Rewards)
        if (const auto bars = reward.As<BarsOfEnergyReward>())
            record.energy += bars->ReceivedCount();
        else if (reward->ShownType() != RewardType::Keys && reward->ShownType() != RewardType::LivesRefill)
            CountReward(record, reward->ShownType(), reward->ShownAmount());
    record.unlimitedEnergy /= 60;
    record.maxPayment = MaxPayment();
    return record;
}

void AnalyticsUtils::TrackRewards(const std::vector<Products::Product>& products, const RewardSource& source) {
    DTOReward record = GetDTOReward(products);
    record.source = source.name;
    // Runs after the name is set, so a note may replace that too. Calling an empty std::function
    // would throw, hence the test.
    if (source.note) source.note(record);
    AnalyticsController::Call(&IGeneralAnalyticsHandler::RewardCollect, record);
}
