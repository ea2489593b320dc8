/*
 * Fills the league's records and answers simple questions about them. The constructors go through
 * setters because the members are observable. The look-ups search from one end to the other and
 * change nothing.
 */
#include "hidden_object/classic/league/speed_event_model.h"

#include <ranges>

namespace SpeedEvents {

void Describe(EnumNames<SpeedEventTutorialStep>& names) {
    using enum SpeedEventTutorialStep;
    // A new step needs its name here, and its position in the enum matters too, since LeagueWindow
    // compares steps by order.
    names.Add("Initial", Initial).Add("Intro", Intro).Add("PlayLevel", PlayLevel).Add("Rules", Rules);
    names.Add("ChooseName", ChooseName).Add("Done", Done);
}

// Rooms with 5 and 7 finds give 12, and an empty map gives 0.
int SumOf(const RoomMap& rooms) {
    int sum = 0;
    for (const auto& [room, items] : rooms) sum += items;
    return sum;
}

SpeedEventPlayer::SpeedEventPlayer(std::string id, std::string name, int items, int position, bool isCurrentPlayer,
                                   bool isFake, RoomMap roomProgresses, int vipTime) {
    Id.SetValue(std::move(id));
    Name.SetValue(std::move(name));
    Items.SetValue(items);
    RoomProgresses.SetValue(std::move(roomProgresses));
    VipTime.SetValue(vipTime);
    Position.SetValue(position);
    IsCurrent.SetValue(isCurrentPlayer);
    IsFake.SetValue(isFake);
}

SpeedEventLeague::SpeedEventLeague(LeagueTypes type, int groupId, PlayerList players) {
    Type.SetValue(type);
    GroupId.SetValue(groupId);
    Players.SetCollection(std::move(players));
}

Shared<SpeedEventPlayer> SpeedEventLeague::CurrentPlayer() const {
    return Players.Find([](const Shared<SpeedEventPlayer>& player) { return player->IsCurrent.Value(); });
}

SpeedEventReward::SpeedEventReward(int64_t positionId, int64_t coinsReward) {
    PositionId.SetValue(positionId);
    Coins.SetValue(coinsReward);
}

SpeedEventEventReward::SpeedEventEventReward(int64_t eventId, bool isRewardDispatched) {
    EventId.SetValue(eventId);
    IsRewardDispatched.SetValue(isRewardDispatched);
}

// Searches from the back, where the newest event is: of paid, owed, owed, paid it returns the
// third. The pointer leads into the collection, so don't keep it across a change.
const SpeedEventEventReward* SpeedEventModel::OwedReward() const {
    for (const SpeedEventEventReward& state : std::views::reverse(EventRewardsState.Collection()))
        if (!state.IsRewardDispatched.Value()) return &state;
    return nullptr;
}

// A place that isn't listed pays 0, which the window takes as no prize. If two rewards name the
// same place, the first counts.
int64_t SpeedEventModel::CoinsFor(int place) const {
    for (const SpeedEventReward& reward : Rewards.Collection())
        if (reward.PositionId.Value() == place) return reward.Coins.Value();
    return 0;
}

} // namespace SpeedEvents
