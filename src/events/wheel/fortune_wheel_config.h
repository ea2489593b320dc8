#pragma once
#include "economy/products/products_pack.h"
#include "persistence/rewards/fortune_wheel_data.h"

class IIapProduct;

namespace FortuneWheel {

struct DayAppearenceInterval {
    static void Describe(ClassInfo<DayAppearenceInterval>& c) { FIELDS(c, minDay, maxDay); }
    int minDay = 0, maxDay = 0; // days of the story; both count
};

// How likely each sector is at one of the player's turns.
struct FortuneWheelDropConfig {
    static void Describe(ClassInfo<FortuneWheelDropConfig>& c) { FIELDS(c, spinNumber, probabilities); }
    int spinNumber = 0; // the first is 1
    std::vector<float> probabilities;
};

// A wheel as it is for some days of the story.
struct FortuneWheelCountConfig {
    static void Describe(ClassInfo<FortuneWheelCountConfig>& c) {
        FIELDS(c, id, dayIntervals, rewardsType, productsPack, dropConfigs);
    }
    // The one for that turn, or for the last turn that has one; null where there is none.
    const FortuneWheelDropConfig* GetDropConfig(int spin) const;
    Shared<IIapProduct> GetIapProduct() const; // what buys a turn; none while the store is closed

    std::string id; // its turns are counted under it, and bought as the product of that key
    DayAppearenceInterval dayIntervals;
    RewardType rewardsType = RewardType::Coins;
    Shared<Products::ProductsPackWithLocalize> productsPack; // what each sector gives
    std::vector<FortuneWheelDropConfig> dropConfigs;
};

class FortuneWheelConfigData : public engine::Asset {
public:
    static void Describe(ClassInfo<FortuneWheelConfigData>& c) {
        c.Base<Asset>();
        FIELDS(c, configs);
    }
    // The last that fits; after all of them the last one of the list. Null before them and between them.
    const FortuneWheelCountConfig* GetConfig(int day) const;
    std::vector<FortuneWheelCountConfig> configs;
};

// A wheel of today.
struct WheelData {
    FortuneWheelCountConfig config;
    std::vector<float> probabilities;
    bool CanTurn() const; // a sector for each weight, and one that can be won
};

// What a turn has won.
struct WinableSector {
    std::string id; // of the wheel's configuration
    Products::Product product;
    int sector = 0;
    WheelType type = WheelType::NotAwailable;
};

} // namespace FortuneWheel
