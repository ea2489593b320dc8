#pragma once
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"

namespace engine {
class Sprite;
}

namespace Teams {

struct TeamItem {
    int id = 0;
    int badge = 0;
    int MembersCount = 0;
};

// Knows the player's team. So far the player is in none.
class TeamsController : public engine::Asset, public IGameUnit {
public:
    void Init(const std::string& serverId) {}
    const Shared<TeamItem>& CurrentTeam() const { return currentTeam; }
    int TeamId() const { return currentTeam ? currentTeam->id : 0; }
    int MembersCount() const { return currentTeam ? currentTeam->MembersCount : 0; }
    bool IsCreator() const { return false; } // leads it
    bool IsHUDButtonAvailable() const { return false; } // whether the HUD leads to teams
    void GetTeamMembers() {}                            // reads them anew
    Ref<engine::Sprite> BadgeIcon(int badge) const { return {}; }
    Ref<engine::Sprite> BadgeBack(int badge) const { return {}; }
    Event<> OnLeaveTeam;
    int MaxTeamMembers = 25; // who share a team's prizes
    Shared<TeamItem> currentTeam;

    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}
};

} // namespace Teams
