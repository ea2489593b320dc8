#pragma once
#include "core/game/game_unit.h"

// Brings the player together with the friend who invited them. So far nobody is invited.
class InviteController : public BaseGameUnit {
public:
    void RemoveAllFriendsConnections() {}
};
