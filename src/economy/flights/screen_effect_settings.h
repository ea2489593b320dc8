#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// How one kind of thing flies. Times are seconds.
struct BaseFlySettings {
    static void Describe(ClassInfo<BaseFlySettings>& c) {
        FIELDS(c, iconMould, iconAcnchorName, flyingTime, destroyDelay, counterTime, spawnDelay, overridedItemsCount);
    }
    std::string iconMould;       // a layout with a FlyEffectView
    std::string iconAcnchorName; // where it is counted, or where it comes from
    float flyingTime = 0.65f, destroyDelay = 1.5f, counterTime = 0.65f;
    // Of several in a row: the time between two, and how many instead of one for each.
    float spawnDelay = 0.2f;
    int overridedItemsCount = 0;
};

// All of them, for MainScreenEffects.
class ScreenEffectSO : public engine::Asset {
public:
    static void Describe(ClassInfo<ScreenEffectSO>& c) {
        c.Base<Asset>();
        FIELDS(c, coin, coinSpent, key, keySpent, star, starSpent);
        FIELDS(c, energy, energySpent, energyPink, energyLimit, unlimEnergy, unlimEnergyPink);
        FIELDS(c, crown, toyShop, fireflyAnimated, diceAnimated, diceAlpacaAnimated);
        FIELDS(c, topFinderSetting, topScoreSetting, topPorterSetting, topStarsSetting, bonusTimeSetting);
    }
    BaseFlySettings coin, coinSpent, key, keySpent, star, starSpent;
    BaseFlySettings energy, energySpent, energyPink, energyLimit, unlimEnergy, unlimEnergyPink;
    BaseFlySettings crown, toyShop, fireflyAnimated, diceAnimated, diceAlpacaAnimated;
    BaseFlySettings topFinderSetting, topScoreSetting, topPorterSetting, topStarsSetting, bonusTimeSetting;
};
