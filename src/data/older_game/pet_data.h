#pragma once
#include "data/older_game/local_data.h"

// What the second camera's pet remembers. Times are Unix seconds.
class ARTamagotchiData {
public:
    static void Describe(ClassInfo<ARTamagotchiData>& c);
    ARTamagotchiData(); // both times are now

    int64_t LastFeedTimeStamp;
    int FeedHappinessPercent = 0;
    int64_t LastPlayTimeStamp;
    int PlayHappinessPercent = 0;
    bool IsFirstSession = true;
    bool FirstFeedSended = false, FirstPlaySended = false, FirstVisitSended = false; // told to the makers
};

class ARTamagotchiDataModel : public AbstarctDataModel {
public:
    const ARTamagotchiData& Data() const { return data; }
    void UpdateData(const ARTamagotchiData& value);
    void Reset() { UpdateData({}); }

private:
    static constexpr const char* FileName = "Data.ARTamagotchiData";
    bool Write() override { return SaveRecord(FileName, data); }
    ARTamagotchiData data = LoadData<ARTamagotchiData>(FileName);
};
