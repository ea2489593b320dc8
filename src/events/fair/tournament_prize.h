#pragma once
#include "economy/claims/claim.h"
#include "events/fair/m3_tournament_dto.h"

class TournamentPart;

// The prize for the player's place in a tournament that is over. The server gives each away once.
class TournamentPrize : public Claim {
public:
    static void Describe(ClassInfo<TournamentPrize>& c) {
        c.Base<Claim>();
        FIELDS(c, leaderboardKey, type, order);
    }
    // None if it has been paid.
    static Shared<Claim> Open(const TournamentPart& part);
    void Ask(Action<Answer> answer) override;
    void Pay() override;
    std::string leaderboardKey;
    M3TournamentType type = M3TournamentType::Day;
    int order = 0;
};

// A new league, of which he hears when he is back in the garden next: after slate and parcel it would be the third
// window.
class LeagueNews : public Claim {
public:
    static void Describe(ClassInfo<LeagueNews>& c) {
        c.Base<Claim>();
        FIELDS(c, tournament, window);
    }
    static void Open(const TournamentPart& part, const std::string& window);
    void Ask(Action<Answer>) override {} // it waits for its turn: TournamentRewardEventItem
    M3TournamentDTO tournament;
    std::string window;
};
