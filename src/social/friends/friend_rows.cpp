/*
 * Binds friends and neighbours to the rows of two lists. UIFriendsContainer turns the server's
 * answer into Friend objects whose tick is changed by a click, while UINeighborsContainer shows
 * the Neighbor objects it is given, with a template of its own for a free seat. The rows keep no
 * state besides their origin, so ticks and pending heart animations live in those objects.
 * Anything that comes later, such as a picture or a delayed heart, first checks that the row still
 * has the same origin.
 */
#include "social/friends/friend_rows.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "social/friends/friends_platform.h"
#include "social/friends/player_picture.h"
#include "social/invites/invitation_dialog.h"
#include "social/invites/invite_controller.h"
#include "social/settings/service_dialogs.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- To pick from

void UIFriend::Describe(ClassInfo<UIFriend>& c) {
    c.Base<Component>();
    FIELDS(c, avatar, friendName, facebookFrame, normalFrame, checkMark);
    METHODS(c, OnButtonClick);
}

void UIFriend::OnOriginSet() {
    const Friend& one = *Origin();
    friendName->SetText(engine::AsTyped(one.DisplayName));
    if (facebookFrame) facebookFrame->SetActive(one.IsFBFriend);
    if (normalFrame) normalFrame->SetActive(!one.IsFBFriend);
    // An id that isn't a number, or is empty, counts as 0 here.
    PlayerPicture::Show(avatar, std::atoi(one.FriendInfo2.aid.c_str()), one.FriendInfo2.fbid,
                        [this, mine = Origin()] { return Origin() == mine; });
    checkMark->SetActive(one.Active);
}

void UIFriend::Check(bool on) {
    // The tick is kept in the origin, from which OnOriginSet restores the mark when the row is
    // bound again.
    Origin()->Active = on;
    checkMark->SetActive(on);
}

void UIFriend::OnButtonClick() {
    Check(!Origin()->Active);
    // Told after the change, so that whoever counts the ticked friends finds the new state.
    Windows()->NotifySelectFriend();
}

void UIFriendsContainer::UpdateContainer(const std::vector<ConnectFriendResponse::FriendInfo>& friends) {
    const auto& invites = Game()->Invite();
    // Fetched once for the whole list and lent to each GetFriendName call.
    const auto known = invites->GetFacebookFriendsById();
    std::vector<Shared<Friend>> list;
    for (const auto& info : friends) {
        // New objects each time, and Active starts as true: after an update everybody is ticked
        // again.
        const auto one = MakeShared<Friend>();
        one->FriendInfo2 = info;
        one->DisplayName = invites->GetFriendName(info, one->IsFBFriend, &known);
        // Relies on IsFBFriend being true only for an fbid that is in known.
        if (one->IsFBFriend) one->FriendInfo = known.at(info.fbid);
        list.push_back(one);
    }
    Show(std::move(list));
}

// ---- Who has come

void UINeighbor::Describe(ClassInfo<UINeighbor>& c) {
    c.Base<Component>();
    FIELDS(c, avatar, neighborName, facebookFrame, normalFrame, newMark, heart, partButton);
    METHODS(c, OnButtonClick, Invite, OnPartClick, PlayHeartAnimation);
}

void UINeighbor::SetFrame(bool social) {
    if (facebookFrame) facebookFrame->SetActive(social);
    if (normalFrame) normalFrame->SetActive(!social);
}

void UINeighbor::OnOriginSet() {
    const Neighbor& one = *Origin();
    // A free seat uses the invite template and has no name, picture or heart to fill in.
    if (one.isFree) return;
    neighborName->SetText(engine::AsTyped(one.NeighborName));
    SetFrame(one.isFBfriend);
    if (newMark) newMark->SetActive(one.isNew);
    constexpr int FirstPlayer = 1000; // whose id is lower lives in the village, and stays a neighbour
    // Id 1000 gets the button, 999 doesn't, and neither does anybody who is still marked as new.
    if (partButton) partButton->SetActive(one.Id >= FirstPlayer && !one.isNew);
    PlayerPicture::Show(avatar, std::atoi(one.AvatarId.c_str()), one.FbId,
                        [this, mine = Origin()] { return Origin() == mine; });
    // Hidden while a delay is pending. This must come before the exchange below, which sets the
    // same field to 0 through the origin.
    if (heart) heart->SetActive(one.animationDelay == 0);
    // The delay is used up at the first binding. With 2 seconds the heart stays hidden and then
    // pops up; if the row is bound again, it is shown at once.
    if (const float delay = std::exchange(Origin()->animationDelay, 0.f); delay > 0 && heart)
        CallLater(delay, [this, mine = Origin()] {
            // Within the delay the row may have been given to another neighbour, whose heart must
            // not be touched.
            if (Origin() == mine) PlayHeartAnimation();
        });
}

void UINeighbor::PlayHeartAnimation() {
    heart->SetActive(true);
    engine::Tween::Scale(heart.Get(), 1, 0.35f).From(Vector3(0.2f, 0.2f, 1)).Ease(engine::Ease::OutBack);
}

void UINeighbor::OnButtonClick() { Windows()->GetWindow(UIConstants::DIALOG_LIVES)->Open(); }

void UINeighbor::OnPartClick() {
    const auto word = [](const char* key) { return Language::Get(key, "Facebook"); };
    Windows()
        ->GetWindow<ServiceDialog>("ServiceDialog")
        ->OpenServiceDialog(
            [id = Origin()->Id](const PopupCallbackParameters& result) {
                // The id was copied when the window opened, so the answer concerns that neighbour
                // even if the row has changed since. The list is loaded again only if its window
                // is still open.
                if (result.CallbackType != PopupCallbackType::Accepted) return;
                Game()->Invite()->Part(id, [] {
                    if (const auto list = Windows()->GetWindow<InvitationDialog>(UIConstants::DIALOG_INVITATION_DIALOG);
                        list->IsOpened())
                        list->ConnectFriends();
                });
            },
            engine::Format(word("Friends.Part"), engine::AsTyped(Origin()->NeighborName)), word("Friends.PartYes"),
            word("Friends.PartNo"), word("Friends.PartText"));
}

void UINeighbor::Invite() { Game()->Invite()->ShareLink(); }

void UINeighborsContainer::Describe(ClassInfo<UINeighborsContainer>& c) {
    c.Base<LongList<UINeighbor, Shared<Neighbor>>>();
    FIELDS(c, inviteTemplate);
}
