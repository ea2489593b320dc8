/*
 * Keeps what is known of each reward type in one table and answers from it: names, the matching
 * booster, pictures and the texts for the player. Lookups by type go through RowOf, so an unknown
 * number behaves as coins in all of them. Lookups by name or by booster search the table
 * themselves and return nothing when they fail. The names are also parts of picture names and
 * language keys, so renaming a row reaches beyond this table.
 */
#include "economy/rewards/reward_type.h"

#include "data/language/language.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/sprite.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"

namespace {

// Chooses the text in RewardAmountText: a formatted number, a duration, or nothing at all.
enum class Counted { Number, Time, Single };

// Its picture has its name, or its booster's.
struct RewardTypeRow {
    RewardType type;
    std::string_view name;
    Counted counted;
    // Rows that leave this out have no booster, which RewardTypeOf must allow for.
    BoosterType booster = BoosterType::None;
};

// Coins must stay first, as RowOf falls back to the first row. A type without a row would get the
// name, picture and amount text of coins, and would be absent from AllRewardTypes and from
// parsing.
constexpr RewardTypeRow rewardTypes[] = {
    {RewardType::Coins, "Coins", Counted::Number},
    {RewardType::BoosterRadar, "BoosterRadar", Counted::Number, BoosterType::Radar},
    {RewardType::BoosterFlashlight, "BoosterFlashlight", Counted::Number, BoosterType::FlashLight},
    {RewardType::BoosterClock, "BoosterClock", Counted::Number, BoosterType::Clock},
    {RewardType::BoosterMagnet, "BoosterMagnet", Counted::Number, BoosterType::Magnet},
    {RewardType::LivesRefill, "LivesRefill", Counted::Single},
    {RewardType::OneLiveRefill, "OneLiveRefill", Counted::Single},
    {RewardType::RandomCoins, "RandomCoins", Counted::Single},
    {RewardType::Keys, "Keys", Counted::Number},
    {RewardType::Frendies, "Frendies", Counted::Number},
    {RewardType::TournamentPoints, "TournamentPoints", Counted::Number},
    {RewardType::UnlimEnergy, "UnlimEnergy", Counted::Time},
    {RewardType::Dress, "Dress", Counted::Single},
    {RewardType::Animal, "Animal", Counted::Single},
    {RewardType::PetSkin, "PetSkin", Counted::Single},
    {RewardType::BuildingProgress, "BuildingProgress", Counted::Single},
    {RewardType::BuildingCustomization, "BuildingCustomization", Counted::Single},
    {RewardType::ShopItem, "ShopItem", Counted::Single},
    {RewardType::FortuneWheel, "FortuneWheel", Counted::Single},
    {RewardType::EnergyDrink_1, "EnergyDrink_1", Counted::Number},
    {RewardType::EnergyDrink_2, "EnergyDrink_2", Counted::Number},
    {RewardType::EnergyDrink_3, "EnergyDrink_3", Counted::Number},
    {RewardType::Energy, "Energy", Counted::Number},
    {RewardType::EnergyPink, "EnergyPink", Counted::Number},
    {RewardType::UnlimEnergyPink, "UnlimEnergyPink", Counted::Time},
    {RewardType::DynamicCoinReward, "DynamicCoinReward", Counted::Number},
    {RewardType::BarsOfEnergy, "BarsOfEnergy", Counted::Number},
    {RewardType::RoyalRushCrown, "RoyalRushCrown", Counted::Number},
    {RewardType::Star, "Star", Counted::Number},
    {RewardType::BoosterStamp, "BoosterStamp", Counted::Number, BoosterType::Stamp},
    {RewardType::BoosterMaxCombo, "BoosterMaxCombo", Counted::Number, BoosterType::MaxCombo},
    {RewardType::PinkEnergyDrink_1, "PinkEnergyDrink_1", Counted::Number},
    {RewardType::PinkEnergyDrink_2, "PinkEnergyDrink_2", Counted::Number},
    {RewardType::PinkEnergyDrink_3, "PinkEnergyDrink_3", Counted::Number},
    {RewardType::EnergyLimit, "EnergyLimit", Counted::Number},
    {RewardType::DiceTickets, "DiceTickets", Counted::Number},
    {RewardType::DiceAlpacasTicket, "DiceAlpacasTicket", Counted::Number},
    {RewardType::DiceAlpacaToy, "DiceAlpacaToy", Counted::Single},
    {RewardType::VorudUruzadeDice, "VorudUruzadeDice", Counted::Single},
    {RewardType::VorudUruzadeFirefly, "VorudUruzadeFirefly", Counted::Number},
    {RewardType::RewardedVideo, "RewardedVideo", Counted::Single},
};

// A number that is no type counts as coins, as it does when it is granted.
const RewardTypeRow& RowOf(RewardType type) {
    // Searches by value rather than by index, since the numbers of the enum have gaps: RandomCoins
    // is 7 and Keys is 14.
    const auto found = std::ranges::find(rewardTypes, type, &RewardTypeRow::type);
    return found == std::end(rewardTypes) ? rewardTypes[0] : *found;
}

std::string CoinHeap(int coins) {
    constexpr int heapsFrom[] = {40, 150, 501, 1500, 5000};
    // The heap's number is one more than the count of limits that the amount has reached: 39 coins
    // give Coins_1, 40 give Coins_2, 500 still Coins_3, 501 Coins_4, and 5000 or more Coins_6.
    return "Coins_" + std::to_string(1 + (std::ranges::upper_bound(heapsFrom, coins) - heapsFrom));
}

std::string DurationText(int seconds) {
    // Seconds left over are dropped: 5459 gives 1 hour and 30 minutes. Anything below a minute
    // shows as 0 minutes.
    const int hours = seconds / 3600, minutes = seconds / 60 % 60;
    const auto words = [](const char* key) { return Language::Get(key, "Common"); };
    if (hours == 0) return engine::Format(words("TimerFormat.MinutesOnly"), minutes);
    // An exact hour, such as 3600, takes the text without minutes. The last value is a constant
    // zero.
    return engine::Format(words(minutes > 0 ? "TimerFormat.Hours" : "TimerFormat.HoursOnly"), hours, minutes, 0);
}

} // namespace

void Describe(EnumNames<RewardType>& names) {
    // data() ends in a zero here because each name views a whole string literal. A name cut from a
    // longer string would break this.
    for (const RewardTypeRow& row : rewardTypes) names.Add(row.name.data(), row.type);
}

std::vector<RewardType> AllRewardTypes() {
    std::vector<RewardType> all;
    for (const RewardTypeRow& row : rewardTypes) all.push_back(row.type);
    return all;
}

std::string ToString(RewardType type) { return std::string(RowOf(type).name); }

std::optional<RewardType> ParseRewardType(std::string_view name) {
    // Changes just the letters A to Z, so the result doesn't depend on the device's locale. The
    // comparison needs equal lengths too: "coins" finds Coins, "coin" finds nothing.
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    for (const RewardTypeRow& row : rewardTypes)
        if (std::ranges::equal(row.name, name, {}, lower, lower)) return row.type;
    return {};
}

BoosterType BoosterOf(RewardType type) { return RowOf(type).booster; }

std::optional<RewardType> RewardTypeOf(BoosterType type) {
    const auto found = std::ranges::find(rewardTypes, type, &RewardTypeRow::booster);
    // None has to be refused apart from the search: it is found at once, in the row of coins,
    // which has no booster.
    if (type == BoosterType::None || found == std::end(rewardTypes)) return {};
    return found->type;
}

Ref<engine::Sprite> RewardPicture(RewardType type, int amount, bool big) {
    const RewardTypeRow& row = RowOf(type);
    std::string name(row.name);
    // Asks the row's type, not the argument, so that an unknown number gets a heap of coins as
    // well, and not a picture named plainly "Coins".
    if (row.type == RewardType::Coins) name = CoinHeap(amount);
    // Boosters have their pictures under the name of the BoosterType, which may be spelled
    // otherwise: BoosterFlashlight belongs to FlashLight.
    if (row.booster != BoosterType::None) name = engine::PrintValue(engine::TypeOf<BoosterType>(), &row.booster);
    return engine::AssetStore::Get<engine::Sprite>("rewards", big ? name + "_big" : name);
}

std::string RewardName(RewardType type) { return Language::Get("Reward." + ToString(type), "Common"); }

std::string RewardAmountText(RewardType type, int amount, std::string_view format) {
    switch (RowOf(type).counted) {
    case Counted::Number:
        return engine::Format(format, engine::AmountText(amount));
    case Counted::Time:
        // The format is ignored for durations, and the amount must be in seconds.
        return DurationText(amount);
    default:
        return {};
    }
}
