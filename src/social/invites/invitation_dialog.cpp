/*
 * Shows the friends whom the server knows, and a jar that fills as hearts come in. Opening puts up
 * the loading block and asks InviteController; the answer either becomes one Neighbor for each
 * friend and then the list, or brings up the block for a lost connection and a later retry, whose
 * handle is kept in nextTry. Answers and log-ins can arrive after the window has closed, so their
 * callbacks look at IsOpened first. The small reminder dialogs further down hold no state and pass
 * the player on to the share or invite calls.
 */
#include "social/invites/invitation_dialog.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/language/localization_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/animation/tween.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "network/valleys.h"
#include "social/friends/friends_platform.h"
#include "social/invites/invite_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static constexpr float SecondsToTry = 5;

void InvitationDialog::Describe(ClassInfo<InvitationDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, neighborsContainer, list, loading, noInternet, neighborIcon, alone, titleText, friendsCount,
           friendiesCount, copyButton, shareButton, progressFill, progressFillMin, progressFillMax);
    METHODS(c, CopyReference, ShareLink, OnInviteOrFBLogin);
}

void InvitationDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    neighborsContainer->ClearAllItems();
    friendsCount->SetText("");
    titleText->SetText(Language::Get("Friends.Title", "Facebook"));
    UpdateFrendiesCount(Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Frendies));
    ConnectFriends();
}

void InvitationDialog::ConnectFriends() {
    ShowState(loading);
    Game()->Invite()->ConnectFriends({this, &InvitationDialog::OnFriendsListReceived});
}

// The blocks are compared by reference, so state has to be one of the three listed here; with
// another object all three would be hidden. The link buttons go by two separate rules: a lost
// connection only greys them, while a valley that isn't shared hides them and shows `alone`
// instead.
void InvitationDialog::ShowState(const Ref<SceneObject>& state) {
    for (const Ref<SceneObject>& each : {list, loading, noInternet}) each->SetActive(each == state);
    for (const Ref<engine::Button>& button : {copyButton, shareButton}) {
        button->SetInteractable(state != noInternet);
        button->Object().SetActive(Valleys::IsShared());
    }
    alone->SetActive(!Valleys::IsShared());
}

void InvitationDialog::OnFriendsListReceived(bool success, Shared<ConnectFriendResponse> reply) {
    if (!IsOpened()) return;
    // An answer may come from another request while a retry is still waiting, for instance after a
    // log-in. Dropping the old retry here keeps two chains of them from running side by side.
    InvokeHelper::RemoveInvoke(std::exchange(nextTry, -1));
    if (!success) {
        ShowState(noInternet);
        // The retry goes straight to the controller and not through this class's ConnectFriends,
        // which would switch back to the loading block at every attempt.
        nextTry = InvokeHelper::Invoke(
            {this,
             [this] {
                 if (IsOpened()) Game()->Invite()->ConnectFriends({this, &InvitationDialog::OnFriendsListReceived});
             }},
            SecondsToTry);
        return;
    }
    if (!reply->newIds.empty())
        titleText->SetText(
            engine::Format("{0} + {1}", Language::Get("Frendies.ItemLabel", "Facebook"), reply->newIds.size()));
    const auto& invites = Game()->Invite();
    // Fetched once and lent to GetFriendName by pointer, which would otherwise build the whole map
    // again for each friend.
    const auto known = invites->GetFacebookFriendsById();
    std::vector<Shared<Neighbor>> neighbors;
    for (const auto& info : reply->friends) {
        const auto one = MakeShared<Neighbor>();
        // Also sets isFBfriend, through the reference.
        one->NeighborName = invites->GetFriendName(info, one->isFBfriend, &known);
        one->Id = info.id;
        one->FbId = info.fbid;
        one->AvatarId = info.aid;
        one->isNew = std::ranges::count(reply->newIds, info.id) > 0;
        // The size before the push is the row's index, so the delays run 0.5, 1.5, 2.5 and so on.
        one->animationDelay = 0.5f + float(neighbors.size());
        neighbors.push_back(one);
    }
    ShowNeighbors(std::move(neighbors));
}

// After them always come three seats that are free, where somebody can come.
void InvitationDialog::ShowNeighbors(std::vector<Shared<Neighbor>> neighbors) {
    ShowState(list);
    // The icon and the count must be set before the free seats are added, or the list would never
    // be empty and three friends too many would be counted.
    if (neighborIcon) neighborIcon->SetActive(neighbors.empty());
    friendsCount->SetText(
        neighbors.empty() ? Language::Get("Friends.None", "Facebook")
                          : LocalizationUtils::GetPluralizedFormat("Friends.Count", "Facebook", int(neighbors.size())));
    for (int i = 0; i < 3 && Valleys::IsShared(); ++i) {
        neighbors.push_back(MakeShared<Neighbor>());
        neighbors.back()->isFree = true;
    }
    neighborsContainer->UpdateContainer(std::move(neighbors));
}

void InvitationDialog::UpdateFrendiesCount(int amount) {
    friendiesCount->SetText(engine::AmountText(amount));
    const float share = std::clamp(float(amount) / maxNumFriendies, 0.f, 1.f);
    // With the header's limits, 25 hearts give 0.033 + 0.967 * 0.5 = 0.5165. None gives 0 and not
    // progressFillMin, and more than 50 stay at the full mark.
    const float fill = amount ? progressFillMin + (progressFillMax - progressFillMin) * share : 0;
    // An unchanged level ends here, so the number only bounces when the jar moves; beyond 50
    // hearts the text still changes, but without the bounce.
    if (fill == progressFill->FillAmount()) return;
    progressFill->SetFillAmount(fill);
    engine::Tween::Scale(&friendiesCount->Object(), 1, 0.4f).From(Vector3(1.25f, 1.25f, 1)).Ease(engine::Ease::OutBack);
}

void InvitationDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    const auto* const change = dynamic_cast<const UIEventsValueChangedArgs*>(&args);
    if (change && change->eventType == UIEventType::FrendiesUpdated) UpdateFrendiesCount(change->NewValue);
}

void InvitationDialog::CopyReference() {
    Game()->Invite()->CopyInviteReferenceToClipboard();
    Windows()->GetWindow(UIConstants::DIALOG_INVITE_LINK_COPIED)->Open();
}

void InvitationDialog::ShareLink() { Game()->Invite()->ShareLink(); }

void InvitationDialog::OnInviteOrFBLogin() {
    if (OverTheFence().IsLoggedIn()) return ShareLink();
    OverTheFence().TryLoginToFB({this, &InvitationDialog::FbLoginCallBack});
}

void InvitationDialog::FbLoginCallBack(bool success) {
    if (!success || !IsOpened()) return;
    // Nobody waits for the name; the list is asked for again at once, now that the network's
    // friends can be matched.
    OverTheFence().GetFbName({});
    ConnectFriends();
}

void InvitationDialog::GenerateNeighbors() {
    std::vector<Shared<Neighbor>> made;
    for (int id = 0; id < 7; ++id) {
        const auto one = MakeShared<Neighbor>();
        // The alphabet has 36 signs, so the index must stay between 0 and 35.
        for (int letter = Random::Range(10, 20); letter > 0; --letter)
            one->NeighborName += "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789"[Random::Range(0, 36)];
        one->Id = id;
        one->AvatarId = std::to_string(id + 1);
        one->isFBfriend = Random::Range(0, 2) == 0;
        made.push_back(one);
    }
    ShowNeighbors(std::move(made));
}

// ---- Reminders

void InviteDialog::Describe(ClassInfo<InviteDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, Invite);
}

void InviteDialog::Invite() {
    OverTheFence().TryOpenInviteFriends(InvitationType::ReminderBetweenLevels);
    Close();
}

void InviteFriendsDialog::Describe(ClassInfo<InviteFriendsDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, InviteFriends);
}

// The network itself has no place for the link, so that it goes to the clipboard.
void InviteFriendsDialog::InviteFriends() {
    SocialController::Instance()->ShareWithLogin(SocialShareType::InviteFriends, "");
    Close();
    Game()->Invite()->ShareLink();
}

void UIInviteFriendsWindow::Describe(ClassInfo<UIInviteFriendsWindow>& c) {
    c.Base<BaseDialog>();
    METHODS(c, InviteFriendsButtonAction, ButtonCloseAction);
}

void UIInviteFriendsWindow::InviteFriendsButtonAction() {
    SocialController::TryOpenInviteFriends(InvitationType::MainScene);
    Close();
}
