#pragma once
#include "core/game/game_unit.h"

// Asks now and then how the player liked a level. So far it never does.
class UserFeedbackController : public BaseGameUnit {
public:
    bool TryDisplayLevelFeedbackWindow() { return false; }
};
