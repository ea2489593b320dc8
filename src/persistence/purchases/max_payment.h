#pragma once
#include "prelude.h"

// The highest price that the player has paid, in US dollars. Without purchases it sinks step by step.
class MaxPayment {
public:
    int64_t nextUpdateTime = 0; // when the next cycle begins
    int cycle = 0;              // since the last purchase or step down
    double value = -1;          // below 0 until it is known
    double beforePurchaseValue = 0;

    double AnaliticsValue() const;
    // Counts at most one cycle, however long the player was away.
    void Update();
    void OnProductPurchased(double price);

    static void Describe(ClassInfo<MaxPayment>& c) {
        c.Field("NextUpdateTime", &MaxPayment::nextUpdateTime).Key("nut");
        c.Field("Cycle", &MaxPayment::cycle).Key("c");
        c.Field("Value", &MaxPayment::value).Key("v");
    }

private:
    bool CheckNewCycle() const;
    void DownShift(double downShiftValue);
    void TrackChangeValue(double oldValue, double newValue) const;
};
