#pragma once
#include "core/game/game_unit.h"

// A present for each day. So far there is none.
class DailyBonusController : public BaseGameUnit {
public:
    void Refresh() {}
    int CurrentDay = 0;
    int LastUpdateDate = 0; // Unix seconds; 0 before the first
    bool IsLocalSystemActivated() const { return false; }
};
