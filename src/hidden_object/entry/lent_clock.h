#pragma once
#include "hidden_object/entry/ho_initialization_data.h"

// Whoever has lost a room twice in a row has a clock with him from then on, until he wins it. It costs him none.
inline bool LendsAClock(const HOInitializationData& level) {
    const int losses = level.enterData->failAttempt - 1; // the first attempt has none
    return level.takesHelpers && losses >= 2;
}
