#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "network/features/invite_game_server_interface.h"
#include "ui/lists/long_list.h"

class FBFriend;

// A friend whom one may send something, or ask.
struct Friend {
    Shared<FBFriend> FriendInfo;                   // on the social network, or none
    ConnectFriendResponse::FriendInfo FriendInfo2; // in the game
    std::string DisplayName;
    bool IsFBFriend = false;
    bool Active = true; // ticked
};

class UIFriend : public UIObject<Shared<Friend>> {
public:
    static void Describe(ClassInfo<UIFriend>& c);
    void OnButtonClick();
    void Check(bool on);

private:
    void OnOriginSet() override;
    Ref<engine::Image> avatar;
    Ref<engine::Text> friendName;
    Ref<SceneObject> facebookFrame, normalFrame, checkMark;
};
class UIFriendsContainer : public LongList<UIFriend, Shared<Friend>> {
public:
    static void Describe(ClassInfo<UIFriendsContainer>& c) { c.Base<LongList<UIFriend, Shared<Friend>>>(); }
    void UpdateContainer(const std::vector<ConnectFriendResponse::FriendInfo>& friends);
    void ClearAllItems() { Show({}); }
};

// A friend in the list of those who have come. One without a name is a seat that is still free.
struct Neighbor {
    std::string NeighborName, FbId, AvatarId;
    int Id = 0;
    bool isFBfriend = false, isNew = false, isFree = false;
    float animationDelay = 0; // seconds from the window's opening until his heart shows
};

class UINeighbor : public UIObject<Shared<Neighbor>> {
public:
    static void Describe(ClassInfo<UINeighbor>& c);
    void OnButtonClick(); // he may help out
    void Invite();
    void OnPartClick(); // asks whether they shall part
    void PlayHeartAnimation();

private:
    void OnOriginSet() override;
    void SetFrame(bool social);
    Ref<engine::Image> avatar;
    Ref<engine::Text> neighborName;
    Ref<SceneObject> facebookFrame, normalFrame, newMark, heart, partButton;
};
class UINeighborsContainer : public LongList<UINeighbor, Shared<Neighbor>> {
public:
    static void Describe(ClassInfo<UINeighborsContainer>& c);
    void UpdateContainer(std::vector<Shared<Neighbor>> list) { Show(std::move(list)); }
    void ClearAllItems() { Show({}); }

protected:
    const Ref<UINeighbor>& TemplateFor(const Shared<Neighbor>& one) const override {
        return one->isFree ? inviteTemplate : elementTemplate;
    }

private:
    Ref<UINeighbor> inviteTemplate;
};
