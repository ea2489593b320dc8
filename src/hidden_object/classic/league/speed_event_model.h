#pragma once
#include "data/events/observable.h"
#include "data/time/date_time.h"

// The speed league of the older game: for a week one plays the rooms of a set against the clock. The best play of each
// room counts, and whoever stands in front of his group in the end is paid in that game's coins.
namespace SpeedEvents {

using QZ::Observable;
using QZ::ObservableCollection;

enum class LeagueTypes { FirstLeague, PremierLeague };
// How far the player was led in. At Done he takes part.
enum class SpeedEventTutorialStep { Initial, Intro, PlayLevel, Rules, ChooseName, Done };
void Describe(EnumNames<SpeedEventTutorialStep>& names);

using RoomMap = OrderedMap<int, int>; // by room: the finds of its best play
int SumOf(const RoomMap& rooms);

struct SpeedEventPlayer {
    static constexpr const char* FakeId = "-1";
    SpeedEventPlayer(std::string id, std::string name, int items, int position, bool isCurrentPlayer, bool isFake,
                     RoomMap roomProgresses, int vipTime);
    Observable<std::string> Id, Name;
    Observable<int> Items; // his score
    Observable<RoomMap> RoomProgresses;
    Observable<int> VipTime, Position;  // the first place is 1, and several may share one
    Observable<bool> IsCurrent, IsFake; // the player of this device; made up here
};
using PlayerList = std::vector<Shared<SpeedEventPlayer>>;

struct SpeedEventLeague {
    SpeedEventLeague() = default;
    SpeedEventLeague(LeagueTypes type, int groupId, PlayerList players);
    Shared<SpeedEventPlayer> CurrentPlayer() const; // or none
    Observable<LeagueTypes> Type;
    Observable<int> GroupId;
    ObservableCollection<Shared<SpeedEventPlayer>> Players;
};

struct SpeedEventReward {
    SpeedEventReward(int64_t positionId, int64_t coinsReward);
    Observable<int64_t> PositionId, Coins;
};

// Whether a finished event has paid.
struct SpeedEventEventReward {
    SpeedEventEventReward(int64_t eventId, bool isRewardDispatched);
    Observable<int64_t> EventId;
    Observable<bool> IsRewardDispatched;
};

// What the league's commands find out, and its windows show. Times are the device's own, local ones.
class SpeedEventModel : public Watched {
public:
    Observable<bool> IsEventInitialized; // the last initialisation has ended
    Observable<bool> IsEventAvailable;   // one runs, and the player may play it
    Observable<bool> IsRewardsAvailable; // a finished one waits to be collected
    Observable<int64_t> EventId;         // 0: none
    Observable<int64_t> LastTimeFoundItems;
    Observable<std::string> PlayerName;
    Observable<Shared<SpeedEventLeague>> League; // the group that was fetched last, or none
    Observable<Shared<SpeedEventPlayer>> Player; // the player in it, or none
    Observable<DateTime> EventExpirationTime, RewardCollectTime;
    ObservableCollection<SpeedEventReward> Rewards;
    ObservableCollection<SpeedEventEventReward> EventRewardsState; // the newest event last
    Observable<SpeedEventTutorialStep> Tutorial;

    // The last one that hasn't paid, or null.
    const SpeedEventEventReward* OwedReward() const;
    int64_t CoinsFor(int place) const;
};

} // namespace SpeedEvents
