#pragma once
#include "hidden_object/entry/i_ho_save_data.h"

class ProgressData;

// Levels played for coins, once every key of the hidden-object levels is earned. They are counted apart.
class CoinModeData final : public IHOSaveData {
public:
    bool isActive = false;
    int attempt = 0; // finished attempts + 1
    int streak = 0, trueStreak = 0;
    SavedList<Shared<::HOEnterData>> hoEnterData;
    SavedList<int> lastPlayedHO, lastPlayedHOModes;
    Shared<HOSelectorSystem::HOSelectorSaveData> hoSelectorSaveData;
    // Of the main game, at the last reset.
    int totalEarnedKeysCount = 0, globalAttempt = 0;
    bool reseted = false; // since coin mode last became available

    // True once for each time that coin mode becomes available.
    bool NeedReset() { return !std::exchange(reseted, true); }
    // Starts anew beside the progress; what was counted for a scene stays.
    void Reset(const ProgressData& progress);

    int Attempt() const override { return attempt; }
    void SetAttempt(int value) override { attempt = value; }
    const Shared<HOSelectorSystem::HOSelectorSaveData>& HOSelectorSaveData() const override {
        return hoSelectorSaveData;
    }
    const SavedList<Shared<::HOEnterData>>& HOEnterData() const override { return hoEnterData; }
    const SavedList<int>& LastPlayedHO() const override { return lastPlayedHO; }
    const SavedList<int>& LastPlayedHOModes() const override { return lastPlayedHOModes; }
    Shared<::HOEnterData> GetHOEnterData(int id) override { return FindOrAddHOEnterData(hoEnterData, id); }

    static void Describe(ClassInfo<CoinModeData>& c) {
        c.Field("IsActive", &CoinModeData::isActive).Key("ia");
        c.Field("Attempt", &CoinModeData::attempt).Key("att");
        c.Field("Streak", &CoinModeData::streak).Key("s");
        c.Field("TrueStreak", &CoinModeData::trueStreak).Key("ts");
        c.Field("HOEnterData", &CoinModeData::hoEnterData).Key("hoed");
        c.Field("LastPlayedHO", &CoinModeData::lastPlayedHO).Key("lpho");
        c.Field("LastPlayedHOModes", &CoinModeData::lastPlayedHOModes).Key("lpmho");
        c.Field("HOSelectorSaveData", &CoinModeData::hoSelectorSaveData).Key("hossd");
        c.Field("TotalEarnedKeysCount", &CoinModeData::totalEarnedKeysCount).Key("tekc");
        c.Field("GlobalAttempt", &CoinModeData::globalAttempt).Key("gatt");
        c.Field("Reseted", &CoinModeData::reseted).Key("r");
    }
};
