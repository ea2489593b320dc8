#pragma once
#include "hidden_object/entry/ho_initialization_data.h"

// Whoever has lost a room twice in a row has a clock with him from then on, until he wins it. It costs him none.
inline bool LendsAClock(const HOInitializationData& level) {
    constexpr int Losses = 2;
    return level.takesHelpers && level.enterData->failAttempt > Losses;
}
