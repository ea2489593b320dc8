#pragma once
#include "prelude.h"

namespace Teams {

struct TeamItem {
    int id = 0;
    int badge = 0;
};

// Knows the player's team. So far the player is in none.
class TeamsController : public Watched {
public:
    const Shared<TeamItem>& CurrentTeam() const { return currentTeam; }
    bool IsHUDButtonAvailable() const { return false; } // whether the HUD leads to teams
    Shared<TeamItem> currentTeam;
};

} // namespace Teams
