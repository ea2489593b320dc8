/*
 * Binds the league's messages to the short keys under which their members travel. A request takes
 * in the keys of its common base and then adds its own, while the answers have no base and carry
 * their payload under "r". A key has a meaning only within its message: "id" is the sender's in a
 * request, but the event's in an entry of the progress answer.
 */
#include "hidden_object/classic/league/league_server.h"

namespace SpeedEvents {

void SpeedEventRequest::Describe(ClassInfo<SpeedEventRequest>& c) {
    SAVED_AS(c, Id, "id");
    SAVED_AS(c, Did, "did");
}

void ClientLeaguesGetRequestDTOSpeedEvent::Describe(ClassInfo<ClientLeaguesGetRequestDTOSpeedEvent>& c) {
    // Without this the request would go out lacking "id" and "did".
    c.Base<SpeedEventRequest>();
    SAVED_AS(c, EventId, "eid");
}
void ClientLeaguesGetResponseDTOSpeedEvent::Describe(ClassInfo<ClientLeaguesGetResponseDTOSpeedEvent>& c) {
    SAVED_AS(c, League, "r");
}
void ClientLeaguesGetResponseDTOSpeedEvent::LeagueDTO::Describe(ClassInfo<LeagueDTO>& c) {
    SAVED_AS(c, LeagueTypeId, "tp");
    SAVED_AS(c, GroupId, "gid");
    SAVED_AS(c, Players, "plr");
}
void ClientLeaguesGetResponseDTOSpeedEvent::LeagueDTO::PlayerDTO::Describe(ClassInfo<PlayerDTO>& c) {
    SAVED_AS(c, PlayerId, "fid");
    SAVED_AS(c, PlayerNameBase64, "n");
    SAVED_AS(c, Position, "pos");
    SAVED_AS(c, ItemsCount, "tck");
    SAVED_AS(c, RoomProgresses, "rmp");
    SAVED_AS(c, VipTime, "pt");
    SAVED_AS(c, IsCurrentUser, "me");
}

void ClientProgressGetResponseDTOSpeedEvents::Describe(ClassInfo<ClientProgressGetResponseDTOSpeedEvents>& c) {
    SAVED_AS(c, Events, "r");
}
void ClientProgressGetResponseDTOSpeedEvents::EventData::Describe(ClassInfo<EventData>& c) {
    SAVED_AS(c, EventId, "id");
    SAVED_AS(c, SecondsLeft, "ext");
}
void ClientProgressInsertRequestDTOSpeedEvent::Describe(ClassInfo<ClientProgressInsertRequestDTOSpeedEvent>& c) {
    c.Base<SpeedEventRequest>();
    SAVED_AS(c, EventId, "eid");
    SAVED_AS(c, ItemsCount, "tck");
    // The score, the rooms and the time go out under the same keys by which PlayerDTO reads them
    // back, so both lists have to change together.
    SAVED_AS(c, RoomProgresses, "rmp");
    SAVED_AS(c, VipTime, "pt");
}

void ClientRewardsGetResponseDTOSpeedEvent::Describe(ClassInfo<ClientRewardsGetResponseDTOSpeedEvent>& c) {
    SAVED_AS(c, Rewards, "r");
}
void ClientRewardsSetRequestDTOSpeedEvent::Describe(ClassInfo<ClientRewardsSetRequestDTOSpeedEvent>& c) {
    c.Base<SpeedEventRequest>();
    // The same kind of map is read under "r" in the answer, so the two keys can't be swapped.
    SAVED_AS(c, Rewards, "sprwd");
}

void ClientNickNameSetRequestDTOSpeedEvent::Describe(ClassInfo<ClientNickNameSetRequestDTOSpeedEvent>& c) {
    c.Base<SpeedEventRequest>();
    SAVED_AS(c, NickNameInBase64String, "n");
}

} // namespace SpeedEvents
