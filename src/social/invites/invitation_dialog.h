#pragma once
#include "network/features/invite_game_server_interface.h"
#include "social/friends/friend_rows.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
}

// The friends who have come, a jar with the hearts that they brought, and the link that brings more.
class InvitationDialog : public BaseDialog {
public:
    static constexpr int maxNumFriendies = 50; // the jar is full
    static void Describe(ClassInfo<InvitationDialog>& c);
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void ConnectFriends(); // and shows who there is
    void CopyReference();
    void ShareLink();
    void OnInviteOrFBLogin();

    // For testers, without a server.
    void GenerateNeighbors();
    void TestNumFriendies(float full) { UpdateFrendiesCount(int(maxNumFriendies * full)); }

private:
    void OnFriendsListReceived(bool success, Shared<ConnectFriendResponse> reply);
    void ShowNeighbors(std::vector<Shared<Neighbor>> list);
    void ShowState(const Ref<SceneObject>& state); // one of the three
    void UpdateFrendiesCount(int amount);
    void FbLoginCallBack(bool success);

    Ref<UINeighborsContainer> neighborsContainer;
    Ref<SceneObject> list, loading, noInternet, neighborIcon;
    Ref<SceneObject> alone; // says why nobody can be invited into the game's own valley
    int nextTry = -1;       // while nobody answers
    Ref<engine::Text> titleText, friendsCount, friendiesCount;
    Ref<engine::Button> copyButton, shareButton;
    Ref<engine::Image> progressFill;
    float progressFillMin = 0.033f, progressFillMax = 1; // of its picture, with one heart and with all
};

// Reminds of the friends whom one might invite.
class InviteDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<InviteDialog>& c);
    void Invite();
};

// The same on the social network.
class InviteFriendsDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<InviteFriendsDialog>& c);
    void InviteFriends();
};
class UIInviteFriendsWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<UIInviteFriendsWindow>& c);
    void InviteFriendsButtonAction();
    void ButtonCloseAction() { Close(); }
};
