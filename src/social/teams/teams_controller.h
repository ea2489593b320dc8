#pragma once
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"

namespace Teams {

struct TeamItem {
    int id = 0;
    int badge = 0;
};

// Knows the player's team. So far the player is in none.
class TeamsController : public engine::Asset, public IGameUnit {
public:
    void Init(const std::string& serverId) {}
    const Shared<TeamItem>& CurrentTeam() const { return currentTeam; }
    bool IsHUDButtonAvailable() const { return false; } // whether the HUD leads to teams
    Shared<TeamItem> currentTeam;

    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}
};

} // namespace Teams
