#pragma once
#include "engine/assets/asset.h"
#include "events/fair/tournament_type.h"
#include "events/special_events/parts/reward_parts.h"

// How a league looks, and what it is called.
struct LeagueViewData {
    static void Describe(ClassInfo<LeagueViewData>& c) {
        FIELDS(c, leagueSprite, leagueMiniSprite, localizationSheet, localizationKey);
    }
    std::string Name() const;
    Ref<engine::Sprite> leagueSprite, leagueMiniSprite;
    std::string localizationSheet, localizationKey; // no sheet: "Common"
};

// All leagues, the lowest first.
class LeagueViewDataObject : public engine::Asset {
public:
    static void Describe(ClassInfo<LeagueViewDataObject>& c) {
        c.Base<Asset>();
        FIELDS(c, leagueViewData);
    }
    std::vector<LeagueViewData> leagueViewData;
};

// What only the first place of such a tournament brings, to each member of a team whole.
struct Keepsake {
    static void Describe(ClassInfo<Keepsake>& c) { FIELDS(c, type, products); }
    M3TournamentType type = M3TournamentType::Day;
    std::vector<Products::Product> products;
};

// The prizes of a tournament: each row down to its place. Those that depend on the league go first.
class TournamentRewardSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<TournamentRewardSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, rewardsNoLeague, rewardsWithLeague, keepsakes);
    }
    const std::vector<Shared<RewardEventData>>& RewardsNoLeague() const { return rewardsNoLeague; }
    const std::vector<Shared<RewardNestedEventData>>& RewardsWithLeague() const { return rewardsWithLeague; }
    const std::vector<Keepsake>& Keepsakes() const { return keepsakes; }

private:
    std::vector<Shared<RewardEventData>> rewardsNoLeague;
    std::vector<Shared<RewardNestedEventData>> rewardsWithLeague;
    std::vector<Keepsake> keepsakes;
};
