#pragma once
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"

class SpriteArraySO;
namespace engine {
class Sprite;
}

namespace Teams {

struct TeamItem {
    int id = 0;
    int badge = 0; // hundreds: its ground, the rest: what is on it
    int MembersCount = 0;
};

// A ground for badges.
struct BadgeSprite {
    enum class Color { blue, green, violet, red };
    enum class Figure { pentagon, circle, shield, hexagon };
    static void Describe(ClassInfo<BadgeSprite>& c);
    Ref<engine::Sprite> sprite;
    Color color{};
    Figure figure{};
};
void Describe(EnumNames<BadgeSprite::Color>& names);
void Describe(EnumNames<BadgeSprite::Figure>& names);

// Knows the player's team. So far the player is in none.
class TeamsController : public engine::Asset, public IGameUnit {
public:
    static void Describe(ClassInfo<TeamsController>& c);
    void Init(const std::string& serverId) {}
    const Shared<TeamItem>& CurrentTeam() const { return currentTeam; }
    int TeamId() const { return currentTeam ? currentTeam->id : 0; }
    int MembersCount() const { return currentTeam ? currentTeam->MembersCount : 0; }
    bool IsCreator() const { return false; } // leads it
    bool IsHUDButtonAvailable() const { return false; } // whether the HUD leads to teams
    void GetTeamMembers() {}                            // reads them anew
    Ref<engine::Sprite> BadgeIcon(int badge) const; // or none
    Ref<engine::Sprite> BadgeBack(int badge) const;
    Event<> OnLeaveTeam;
    int MaxTeamMembers = 25; // who share a team's prizes
    Shared<TeamItem> currentTeam;

    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}

private:
    std::vector<BadgeSprite> badgeBacks;
    Ref<SpriteArraySO> badgeIcons;
};

} // namespace Teams
