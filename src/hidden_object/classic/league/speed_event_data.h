#pragma once
#include "data/older_game/local_data.h"
#include "engine/assets/asset.h"

namespace SpeedEvents {

// The rooms of one event, each once.
struct RoomPack {
    static void Describe(ClassInfo<RoomPack>& c) { FIELDS(c, RoomIds); }
    std::vector<int> RoomIds;
};
// Those of one stretch of the story, played in rotation.
struct LeaguePack {
    static void Describe(ClassInfo<LeaguePack>& c) { FIELDS(c, RoomPacks); }
    std::vector<RoomPack> RoomPacks;
};

class SpeedEventData : public engine::Asset {
public:
    static void Describe(ClassInfo<SpeedEventData>& c);
    struct Reward {
        static void Describe(ClassInfo<Reward>& c) { FIELDS(c, PositionId, CoinsReward); }
        int PositionId = 0, CoinsReward = 0;
    };
    std::vector<Reward> Rewards;
    int MaxRewardedPosition = 0, PlayersInLeagueGroup = 0;
    int RewardOverdueTime = 0;              // seconds after a reward for which its event still counts
    int RequiredDay = 0, RequiredQuest = 0; // of the story: they open the league
    std::vector<LeaguePack> LeaguePacks;    // three of them
};

class SpeedEventLeaguePacksSO : public engine::Asset {
public:
    static void Describe(ClassInfo<SpeedEventLeaguePacksSO>& c);
    const std::vector<LeaguePack>& GetLeaguePacks() const { return _leaguePacks; }

private:
    std::vector<LeaguePack> _leaguePacks;
};

} // namespace SpeedEvents

namespace QZ::QZEvent {

// How the league was first meant, with an energy of its own: the records of data that came from elsewhere.
struct SpeedEventValues {
    static void Describe(ClassInfo<SpeedEventValues>& c);
    int defaultPinkEnergy = 0, maximumPinkEnergyCount = 0, hoLevelTime = 0, hoLevelPinkEnergyCost = 0, RequiredDay = 0;
    std::vector<SpeedEvents::LeaguePack> _leaguePacks;
};
class SpeedEventConfigurationSO : public engine::Asset {
public:
    static void Describe(ClassInfo<SpeedEventConfigurationSO>& c);
    const SpeedEventValues& GetConfig() const { return config; }
    SpeedEventValues config;
};
struct SpeedEventProgress {
    static void Describe(ClassInfo<SpeedEventProgress>& c) {
        FIELDS(c, endDate, isFinished, isStarted, isRewardClaimed, progress, leagueId, groupId);
    }
    int endDate = 0;
    bool isFinished = false, isStarted = false, isRewardClaimed = false;
    OrderedMap<int, int> progress;
    int leagueId = 0, groupId = 0;
};

} // namespace QZ::QZEvent

// Neither has a file.
class SpeedEventDataModel : public AbstarctDataModel {
    bool Write() override { return true; }
    QZ::QZEvent::SpeedEventProgress _progress;
};
class SpeedEventConfigurationDataModel : public AbstarctDataModel {
    bool Write() override { return true; }
    Ref<QZ::QZEvent::SpeedEventConfigurationSO> _data;
};
