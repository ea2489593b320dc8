#pragma once
#include "economy/claims/claim.h"

class TournamentPart;

// The prize for the player's place in a tournament that is over. The server gives each away once.
class TournamentPrize : public Claim {
public:
    static void Describe(ClassInfo<TournamentPrize>& c) {
        c.Base<Claim>();
        FIELDS(c, leaderboardKey);
    }
    // None if it has been paid.
    static Shared<Claim> Open(const TournamentPart& part);
    void Ask(Action<Answer> answer) override;
    void Pay() override;
    std::string leaderboardKey;
};
