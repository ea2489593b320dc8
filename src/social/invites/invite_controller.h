#pragma once
#include "core/game/game_unit.h"
#include "economy/claims/claim.h"
#include "network/features/invite_game_server_interface.h"

class FBFriend;

// The hearts that new friends bring, one each. The server notes whom the player has greeted, so they come once.
class FriendsHearts : public Claim {
public:
    static void Describe(ClassInfo<FriendsHearts>& c);
    void Ask(Action<Answer> answer) override;
    std::vector<int> friends; // who bring them
};

// Brings the player together with who invited him, and with his friends from the social network.
class InviteController : public BaseGameUnit {
public:
    void OnGameEvent(const GameEventArgs& args) override;

    // ---- Friends
    using Consumer = Action<bool, Shared<ConnectFriendResponse>>;
    void TryConnectFriend(); // with who sent the link that opened the game
    // Makes friends of all whom one knows from the social network, and tells who there is. Only the last one who asked
    // hears it, once.
    void ConnectFriends(Consumer callback);
    void ConnectFBFriends(const Shared<ConnectFriendResponse>& reply, Action<> done);
    void Part(int friendId, Action<> done); // calls back when the friendship has ended
    void TryGetFriendies(const std::vector<int>& newIds);
    using FriendsById = OrderedMap<std::string, Shared<FBFriend>>;
    FriendsById GetFacebookFriendsById() const;
    std::string GetFriendName(const ConnectFriendResponse::FriendInfo& info, bool& isFBFriend,
                              const FriendsById* known = nullptr) const;
    void RemoveAllFriendsConnections(); // for testers

    // ---- The player's link
    std::string GetInviteReference() const;
    void CopyInviteReferenceToClipboard() const;
    void OnCopyLinkButtonClicked() const { CopyInviteReferenceToClipboard(); }
    void ShareLink() const;
    static std::string Md5Sum(std::string_view text);

private:
    void DisplayFriendsAndUpdateFriendies();
    void Tell(bool success, const Shared<ConnectFriendResponse>& reply);
    Consumer friendConnected;
    bool hasTried = false; // since the progress was loaded
};
