#pragma once
#include "core/game/game_unit.h"

// The badges of the HUD for what the player hasn't looked at yet. So far there are none.
class UINotificationsController : public BaseGameUnit {
public:
    void Init() {}
};
