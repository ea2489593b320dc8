#pragma once
#include "hidden_object/entry/i_ho_save_data.h"

class ProgressData;

// Levels played for coins, once every key of the hidden-object levels is earned. They are counted apart.
class CoinModeData final : public HOSaveFields {
public:
    bool isActive = false;
    // Of the main game, at the last reset.
    int totalEarnedKeysCount = 0, globalAttempt = 0;
    bool reseted = false; // since coin mode last became available

    // True once for each time that coin mode becomes available.
    bool NeedReset() { return !std::exchange(reseted, true); }
    // Starts anew beside the progress; what was counted for a scene stays.
    void Reset(const ProgressData& progress);

    static void Describe(ClassInfo<CoinModeData>& c) {
        c.Field("IsActive", &CoinModeData::isActive).Key("ia");
        c.Field("Attempt", &CoinModeData::attempt).Key("att");
        c.Field("Streak", &CoinModeData::streak).Key("s").ByItself();
        c.Field("TrueStreak", &CoinModeData::trueStreak).Key("ts").ByItself();
        c.Field("HOEnterData", &CoinModeData::hoEnterData).Key("hoed");
        c.Field("LastPlayedHO", &CoinModeData::lastPlayedHO).Key("lpho").ByItself();
        c.Field("LastPlayedHOModes", &CoinModeData::lastPlayedHOModes).Key("lpmho").ByItself();
        c.Field("HOSelectorSaveData", &CoinModeData::hoSelectorSaveData).Key("hossd").ByItself();
        c.Field("TotalEarnedKeysCount", &CoinModeData::totalEarnedKeysCount).Key("tekc").ByItself();
        c.Field("GlobalAttempt", &CoinModeData::globalAttempt).Key("gatt").ByItself();
        c.Field("Reseted", &CoinModeData::reseted).Key("r").ByItself(); // also while the Crown runs
    }
};
