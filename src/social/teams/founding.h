#pragma once
#include "economy/claims/claim.h"
#include "social/teams/team_records.h"

namespace Teams {

// A team that the player founds. Its price goes in the save that hears of the server's yes, whenever the game ends.
class TeamFounding : public Claim {
public:
    static void Describe(ClassInfo<TeamFounding>& c) {
        c.Base<Claim>();
        FIELDS(c, team, price);
    }
    void Ask(Action<Answer> answer) override;
    void Pay() override;
    void OnSafe() override;

    Network::CreateTeamData team;
    int price = 0;
};

} // namespace Teams
