/*
 * Holds the messages exchanged with the league's service and the calls that send them. The three
 * queries hand their callback to Ask and get a decoded answer, while the three reports go through
 * Tell, which reduces the reply to a bool. Nothing is stored here, so the order of the calls and
 * the fate of the answers are up to the caller.
 */
#pragma once
#include "data/older_game/local_data.h"
#include "network/api/base_game_server_interface.h"

// What the league says to its service, below "spevent/". Names travel as Base64 of their UTF-8. The service knows by
// the session who asks; `Id` and `Did` only tell it.
namespace SpeedEvents {

using WireRooms = OrderedMap<int, int>;
using WireRewards = OrderedMap<int64_t, bool>; // by event: whether it has paid

// The queries for progress and rewards are this very type under other names, so a member added
// here travels with them and with each derived request once Describe names it.
struct SpeedEventRequest {
    static void Describe(ClassInfo<SpeedEventRequest>& c);
    std::string Id;
    int64_t Did = 0;
};

// ---- Who is in the player's group
struct ClientLeaguesGetRequestDTOSpeedEvent : SpeedEventRequest {
    static void Describe(ClassInfo<ClientLeaguesGetRequestDTOSpeedEvent>& c);
    int64_t EventId = 0;
};
struct ClientLeaguesGetResponseDTOSpeedEvent {
    struct LeagueDTO {
        struct PlayerDTO {
            static void Describe(ClassInfo<PlayerDTO>& c);
            std::string PlayerId, PlayerNameBase64;
            int Position = 0, ItemsCount = 0;
            WireRooms RoomProgresses;
            int VipTime = 0;
            bool IsCurrentUser = false;
        };
        static void Describe(ClassInfo<LeagueDTO>& c);
        // Starts empty, so that a type the answer left out can be told from a type 0.
        std::optional<int> LeagueTypeId;
        std::optional<int64_t> GroupId;
        std::vector<PlayerDTO> Players;
    };
    static void Describe(ClassInfo<ClientLeaguesGetResponseDTOSpeedEvent>& c);
    // Null unless the answer brought a league, so having a response doesn't yet mean having a
    // group.
    Shared<LeagueDTO> League;
};

// ---- Which event runs, and what the player found in it
using ClientProgressGetRequestDTOSpeedEvent = SpeedEventRequest;
struct ClientProgressGetResponseDTOSpeedEvents {
    struct EventData {
        static void Describe(ClassInfo<EventData>& c);
        int64_t EventId = 0, SecondsLeft = 0;
    };
    static void Describe(ClassInfo<ClientProgressGetResponseDTOSpeedEvents>& c);
    std::vector<EventData> Events;
};
struct ClientProgressInsertRequestDTOSpeedEvent : SpeedEventRequest {
    static void Describe(ClassInfo<ClientProgressInsertRequestDTOSpeedEvent>& c);
    int64_t EventId = 0;
    int ItemsCount = 0;
    WireRooms RoomProgresses;
    int VipTime = 0;
};

// ---- Which finished events have paid
using ClientRewardsGetRequestDTOSpeedEvent = SpeedEventRequest;
struct ClientRewardsGetResponseDTOSpeedEvent {
    static void Describe(ClassInfo<ClientRewardsGetResponseDTOSpeedEvent>& c);
    // Keyed by event, so an event has one state at most, and an event that is missing differs from
    // one that hasn't paid.
    WireRewards Rewards;
};
struct ClientRewardsSetRequestDTOSpeedEvent : SpeedEventRequest {
    static void Describe(ClassInfo<ClientRewardsSetRequestDTOSpeedEvent>& c);
    WireRewards Rewards;
};

// ---- The player's name
struct ClientNickNameSetRequestDTOSpeedEvent : SpeedEventRequest {
    static void Describe(ClassInfo<ClientNickNameSetRequestDTOSpeedEvent>& c);
    // SetName passes this on as it stands, so the caller has to encode the name first.
    std::string NickNameInBase64String;
};

// Without an answer the data are none, and nothing was done.
class LeagueServer : public BaseGameServerInterface {
public:
    // Here the path comes from the caller; the other calls have theirs built in.
    static void GetLeague(const std::string& path, const ClientLeaguesGetRequestDTOSpeedEvent& request,
                          Action<Shared<ClientLeaguesGetResponseDTOSpeedEvent>> callback) {
        Ask(path.c_str(), request, std::move(callback));
    }
    static void GetProgress(const ClientProgressGetRequestDTOSpeedEvent& request,
                            Action<Shared<ClientProgressGetResponseDTOSpeedEvents>> callback) {
        Ask("spevent/progress/get", request, std::move(callback));
    }
    static void GetRewards(const ClientRewardsGetRequestDTOSpeedEvent& request,
                           Action<Shared<ClientRewardsGetResponseDTOSpeedEvent>> callback) {
        Ask("spevent/rewards/get", request, std::move(callback));
    }
    static void InsertProgress(const ClientProgressInsertRequestDTOSpeedEvent& request, Action<bool> callback) {
        Tell("spevent/progress/insert", request, std::move(callback));
    }
    static void SetRewards(const ClientRewardsSetRequestDTOSpeedEvent& request, Action<bool> callback) {
        Tell("spevent/rewards/set", request, std::move(callback));
    }
    static void SetName(const ClientNickNameSetRequestDTOSpeedEvent& request, Action<bool> callback) {
        Tell("spevent/name/set", request, std::move(callback));
    }

private:
    // For requests whose answer carries nothing but success or failure. The callback learns
    // whether the service agreed, but not why it didn't.
    template <class TReq> static void Tell(const char* path, const TReq& request, Action<bool> callback) {
        // The callback is captured by value, because a reference to the parameter would dangle if
        // the reply came after Tell had returned.
        Ask(path, request,
            GameServerDataCallback<>([callback](const GameServerResponse<>& reply) { callback(reply.IsOk()); }));
    }
};

} // namespace SpeedEvents
