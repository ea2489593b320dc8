#pragma once
#include "hidden_object/entry/bet_pair_data.h"

// Lets the player bet energy: a level then costs so many times as much and pays as many times. Which multiples are on
// offer follows from the first table that fits, counted from the last, and from how full the energy is. No screen
// offers it: a level has one price.
class BetController : public engine::Asset {
public:
    static void Describe(ClassInfo<BetController>& c);

    void Init(); // before anything else
    bool IsAvailable();
    int MultiplierValue() const { return multiplierValue; }
    void SetMultiplierValue(int value);
    int MultiplierLimit() const { return multiplierLimit; }
    bool IsSuperBet() const { return multiplierLimit > 2; }
    const std::vector<int>& Limits() const { return limits; }

    bool CanIncreaseMultiplier() const;
    void IncreaseMultiplier();
    void ResetMultiplier();
    // After the energy has changed; `preferedMultiplyLimit` may allow less, 0 doesn't.
    void UpdateBetMultiplier(int preferedMultiplyLimit);
    Event<int> OnMultiplierValueChanged;

private:
    void UpdateCurrentPairData();
    void SetMultiplyLimit();
    void ClampMultiplyLimit(int preferedValue);

    std::vector<Shared<ConditionNode>> conditions;
    bool inOn = false;
    std::vector<Ref<BetPairData>> betPairData;

    Ref<BetPairData> currentPairData;
    std::vector<int> limits{1};
    int multiplierLimit = 2, multiplierIndex = 0, multiplierValue = 1;
};
