#pragma once
#include "persistence/saved_list.h"

namespace FortuneWheel {
enum class WheelType : int { Free = 0, Paid = 1, NotAwailable = 2 };
}

struct FortuneWheelData {
    int64_t lastCompletedTime = -1;             // of the last free spin
    bool fortuneWheelWasPaid = false;           // a bought spin waits
    bool fortuneWheelPaidSpinAvailable = false; // the wait for the free spin is over
    SavedMap<std::string, int> spinsById = MakeShared<OrderedMap<std::string, int>>(); // number of the next spin

    void SetFortuneWheelPaidSpinAvailable(bool available) { fortuneWheelPaidSpinAvailable = available; }
    void SetFortuneWheelWasPaid(bool paid) { fortuneWheelWasPaid = paid; }
    void SetLastSpinedTime(int64_t time) { lastCompletedTime = time; }
    void SetSpinNumber(const std::string& id, int spin);
    int GetSpinByType(const std::string& id); // 1 for a wheel that is new

    bool FreeSpinEnabled() const;
    int GetEndTime() const; // seconds until the next free spin; negative when it is due
    int64_t GetNextTimeSpin() const;
    FortuneWheel::WheelType GetWheelType() const;

    static void Describe(ClassInfo<FortuneWheelData>& c) {
        c.Field("lastCompletedTime", &FortuneWheelData::lastCompletedTime).Key("lastCompletedTime");
        c.Field("fortuneWheelWasPaid", &FortuneWheelData::fortuneWheelWasPaid).Key("fortuneWheelWasPaid");
        c.Field("fortuneWheelPaidSpinAvailable", &FortuneWheelData::fortuneWheelPaidSpinAvailable)
            .Key("fortuneWheelPaidSpinAvailable");
        c.Field("spinsById", &FortuneWheelData::spinsById).Key("spinsById");
    }
};
