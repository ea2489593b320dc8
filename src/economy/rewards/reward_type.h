#pragma once
#include "economy/booster_type.h"
#include "prelude.h"

namespace engine {
class Sprite;
}

// Everything that the player can be given. Servers know the numbers; some of the names are keys of the save.
enum class RewardType : int {
    Coins = 0,
    BoosterRadar,
    BoosterFlashlight,
    BoosterClock,
    BoosterMagnet,
    LivesRefill,
    OneLiveRefill,
    RandomCoins,
    Keys = 14,
    Frendies,
    TournamentPoints,
    UnlimEnergy,
    Dress,
    Animal,
    PetSkin,
    BuildingProgress,
    BuildingCustomization,
    ShopItem,
    FortuneWheel,
    EnergyDrink_1,
    EnergyDrink_2,
    EnergyDrink_3,
    Energy,
    EnergyPink,
    UnlimEnergyPink,
    DynamicCoinReward,
    BarsOfEnergy,
    RoyalRushCrown,
    Star,
    BoosterStamp,
    BoosterMaxCombo,
    PinkEnergyDrink_1,
    PinkEnergyDrink_2,
    PinkEnergyDrink_3,
    EnergyLimit,
    DiceTickets,
    DiceAlpacasTicket,
    DiceAlpacaToy,
    VorudUruzadeDice = 45,
    VorudUruzadeFirefly,
    RewardedVideo = 50,
};
void Describe(EnumNames<RewardType>& names);
std::vector<RewardType> AllRewardTypes();
std::string ToString(RewardType type);
std::optional<RewardType> ParseRewardType(std::string_view name); // in any case

// None, or nothing, where there is no such thing.
BoosterType BoosterOf(RewardType type);
std::optional<RewardType> RewardTypeOf(BoosterType type);

// ---- How the player sees it. Endless energy is counted in seconds here.
// Of 96 units, or of 256 for the middle of a window. More coins make a larger heap.
Ref<engine::Sprite> RewardPicture(RewardType type, int amount = 1, bool big = false);
std::string RewardName(RewardType type);
// The number in this format, "30 min" of endless energy, nothing of what there is only one.
std::string RewardAmountText(RewardType type, int amount, std::string_view format = "{0}");
