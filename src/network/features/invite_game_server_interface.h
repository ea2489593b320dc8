#pragma once
#include "network/api/base_game_server_interface.h"

// Friends by invitation. A player sends a link that holds their id and a signature; whoever opens the game with it
// becomes their friend.

struct ConnectFriendResponse {
    struct FriendInfo {
        int id = 0;
        std::string fbid, name, aid;
        static void Describe(ClassInfo<FriendInfo>& c) { FIELDS(c, id, fbid, name, aid); }
    };
    std::vector<int> newIds; // since the player was last told of new ones
    std::vector<FriendInfo> friends;
    std::string ToString() const;
    static void Describe(ClassInfo<ConnectFriendResponse>& c) { FIELDS(c, newIds, friends); }
};

class InviteGameServerInterface : public BaseGameServerInterface {
public:
    using Answer = Action<Shared<ConnectFriendResponse>>; // none when it failed

    // With whoever sent the link that the game was opened by. False without a good one: nothing is asked.
    bool ConnectFriendByIdRequest(Answer callback);
    bool PostConnectRequest(Answer callback) { return ConnectFriendByIdRequest(std::move(callback)); }
    // With whoever sent a link that this device opened in the browser a moment ago.
    void ConnectFriendByIPRequest(Answer callback);
    void PostConnectByFacebookID(const std::vector<std::string>& facebookIds, Answer callback);

    void RequestFriendsList(Answer callback);
    // The player has been told of these.
    void PostGetFriendiesRequest(const std::vector<int>& newIds, Answer callback);
    // Ends these friendships; answers who is left.
    void PartRequest(const std::vector<int>& ids, Answer callback);
    // For testers.
    void RemoveFriendsRequest(const std::vector<std::string>& playerIdsToRemoveAllFriends);

    // Who sent this link; -1 when nobody did, or it was damaged.
    static int FriendIdFromLink(const std::string& link);
    // What a link's "s" has to be for its "f".
    static std::string SignatureOf(const std::string& friendId);
    // By which the server knows that this player gave the link away: nobody else can make it from his key.
    static std::string WordOf(const std::string& key);
};
