#pragma once
#include "economy/rewards/rewards_list.h"
#include "engine/assets/asset.h"
#include "events/fair/m3_tournament_dto.h"

namespace engine {
class Sprite;
}

// The older way to tell a tournament and its prizes: a list of rewards for each range of places.
struct M3TournamentReward {
    static void Describe(ClassInfo<M3TournamentReward>& c) {
        FIELDS(c, minPosition, maxPosition, iconName, rewards, consolationAward);
    }
    Ref<engine::Sprite> GetIcon() const;
    int minPosition = 0, maxPosition = 0;
    std::string iconName; // in the bundle "commonresources"
    std::vector<RewardData> rewards;
    bool consolationAward = false;
};

class M3TournamentsRewards : public engine::Asset {
public:
    static void Describe(ClassInfo<M3TournamentsRewards>& c) {
        c.Base<Asset>();
        FIELDS(c, rewards);
    }
    std::vector<M3TournamentReward> rewards;
};

class M3Tournament {
public:
    M3Tournament(M3TournamentType type, std::string assetId) : Type(type), assetId(std::move(assetId)) {}
    bool UpdateState(const M3TournamentDTO& data);          // whether anything is new
    const M3TournamentReward* GetM3Reward(int place) const; // null: none
    const M3TournamentReward* GetM3Reward() const { return GetM3Reward(Position); }

    const M3TournamentType Type;
    std::string Id, assetId; // of its M3TournamentsRewards in "settings"; else "Default" and the type's name
    int Score = 0, EndTournamentTime = 0, Position = 0;
    M3TournamentStatus Status = M3TournamentStatus::Active;
    bool IsExpired = false;

private:
    void SetRewards();
    Ref<M3TournamentsRewards> rewards;
};
