#pragma once
#include "prelude.h"

// Leads into the hidden-object levels. So far there are none.
class HOEnterController : public Watched {
public:
    bool CoinsModeAvailable() { return false; } // whether levels are played for coins
};
