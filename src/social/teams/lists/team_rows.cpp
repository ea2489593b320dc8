/*
 * Draws the rows for teams, members, ranked players and join requests, and answers taps on them. A
 * row's data is in Origin and its place in Number; OnOriginSet draws both, and the handlers act on
 * Origin through TheTeams(). A row can be given another origin while a dialog or a picture is
 * pending, so work that finishes later either holds a copy of the data or compares ids first.
 */
#include "social/teams/lists/team_rows.h"

#include "economy/flights/flight_space.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/typed.h"
#include "engine/ui/control.h"
#include "social/friends/player_picture.h"
#include "social/requests/messages_manager.h"
#include "social/settings/service_dialogs.h"
#include "social/teams/teams_controller.h"
#include "social/teams/windows/team_info_dialog.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

using engine::AsTyped;

// Sets a colour in both cases, because a row that showed the player's own entry may show another's
// next.
static void MarkOwn(const SceneObject& row, bool isOwn) {
    row.Get<engine::Image>()->SetColor(isOwn ? OwnRow : Color());
}

// ---- Teams

void UITeamItem::Describe(ClassInfo<UITeamItem>& c) {
    c.Base<Component>();
    FIELDS(c, idText, nameText, scoresText, membersText, icon, iconBack, medalView, medals, joinButton, requestButton,
           requestLockedButton, isSearchMode);
    METHODS(c, OnContentButtonClick, OnJoinButtonClick, OnRequestButtonClick, OnRequestLockedButtonClick);
}

void UITeamItem::OnStarted() {
    // New inbox data can change whether a team may still be asked, so a row with the locked button
    // chooses its buttons anew.
    if (requestLockedButton)
        TheTeams().OnGotTeamInboxData.Add(this, [this](const auto&) { SetupButtonsActiveState(); });
}

void UITeamItem::OnOriginSet() {
    nameText->SetText(AsTyped(Origin().name));
    // Layouts differ in what they contain; the texts a layout leaves out are null and skipped.
    if (idText) idText->SetText(engine::AmountText(Number));
    if (scoresText) scoresText->SetText(engine::AmountText(Origin().rating));
    TheTeams().ShowBadge(Origin().badge, iconBack, icon);
    SetMedalsView();
    SetMembersCount(Origin().MembersCount, TheTeams().MaxTeamMembers);
    MarkOwn(Object(), Origin().id == TheTeams().TeamId());
    SetCurrentPlayerSettings(Origin().id);
    // SetupButtonsActiveState uses all three buttons without checking them, hence the test for the
    // whole set.
    if (joinButton && requestButton && requestLockedButton) SetupButtonsActiveState();
}

void UITeamItem::SetMembersCount(int count, int max) {
    // A count of 12 and a limit of 30 read "12/30".
    if (membersText) membersText->SetText(engine::Format("{0}/{1}", count, max));
}

// Draws the badge of the player's own team again, this time from CurrentTeam. It has to come after
// the listed badge is shown, or that one would replace it. For other teams, or with no team, it
// does nothing.
void UITeamItem::SetCurrentPlayerSettings(int id) {
    if (const auto& own = TheTeams().CurrentTeam(); own && own->id == id)
        TheTeams().ShowBadge(own->badge, iconBack, icon);
}

void UITeamItem::SetMedalsView() const {
    // Number counts from 1 and medals from 0. With three medals, place 3 shows medals[2] and place
    // 4 shows its number. Testing for at least 1 comes before the cast, which would turn a
    // negative number into a huge one.
    const bool hasMedal = medalView && Number >= 1 && size_t(Number) <= medals.size();
    if (medalView) medalView->Object().SetActive(hasMedal);
    if (hasMedal) medalView->SetSprite(medals[size_t(Number) - 1]);
    // In search mode the number stays hidden even where there is no medal.
    if (idText) idText->Object().SetActive(!hasMedal && !isSearchMode);
}

void UITeamItem::SetupButtonsActiveState() const {
    // At most one button shows: none for the player's own team, join for an open one, and for
    // other types either the request or its locked form, depending on canAsk.
    const bool isOwn = TheTeams().TeamId() == Origin().id, isOpen = Origin().type == TeamType::Opened;
    const bool canAsk = TheTeams().IsTeamAvailableForRequest(Origin().id);
    joinButton->SetActive(!isOwn && isOpen);
    requestButton->SetActive(!isOwn && !isOpen && canAsk);
    requestLockedButton->SetActive(!isOwn && !isOpen && !canAsk);
    requestLockedButtonReaction.ShowAnswer(*requestLockedButton, Origin());
}

void UITeamItem::OnContentButtonClick() {
    if (!isSearchMode) return TeamItemInfoDialog::Show(Origin());
    // Whoever has found a team needs no more search.
    TeamItemInfoDialog::Show(Origin(), [](const PopupCallbackParameters& result) {
        // Closing the info dialog with another result leaves the search open, so the player can
        // look at the next team.
        if (result.CallbackType == PopupCallbackType::Accepted)
            Windows()->GetWindow(UIConstants::DIALOG_TEAM_SEARCH)->Close();
    });
}

void UITeamItem::OnJoinButtonClick() {
    // Checked before the name dialog, so nobody is asked for a name for a join that can't proceed.
    if (!joinButtonReaction.CanProcessJoin(*joinButton, Origin())) return;
    // Both captures are copies and the row itself isn't captured, so the join still concerns the
    // tapped team if the row has changed by then.
    UserInputDialog::WithName([team = Origin(), join = joinButtonReaction] { join.JoinButtonClick(team); });
}

void UITeamItem::OnRequestButtonClick() {
    // The request can change what IsTeamAvailableForRequest says, so the callback chooses the
    // buttons again.
    if (requestButtonReaction.CanProcessJoin(*requestButton, Origin()))
        requestButtonReaction.RequestButtonClick(Origin(), {this, [this] { SetupButtonsActiveState(); }});
}

void UITeamItem::OnRequestLockedButtonClick() {
    requestLockedButtonReaction.RequestLockedButtonClick(*requestLockedButton, Origin());
}

// ---- Members

void UITeamMemberItem::Describe(ClassInfo<UITeamMemberItem>& c) {
    c.Base<Component>();
    FIELDS(c, numberText, memberNameText, dayText, teamHelpsText, avatarIcon, leaderIcon, deleteStateBottom,
           deleteButtonTemplate, teamHelpsBlock, back, mineItemColor, defaultItemColor);
    METHODS(c, OnContentButtonClick);
}

bool UITeamMemberItem::IsMineItem() const { return TheTeams().IsMe(Origin().id); }
// Member rows may belong to a team that isn't the player's; without a team of his own this is
// false.
bool UITeamMemberItem::IsInMyTeam() const {
    return TheTeams().CurrentTeam() && TheTeams().CurrentTeam()->FindMember(Origin().id);
}

void UITeamMemberItem::OnOriginSet() {
    numberText->SetText(engine::AmountText(Number));
    memberNameText->SetText(AsTyped(Origin().name));
    dayText->SetText(std::to_string(Origin().day));
    teamHelpsText->SetText(std::to_string(Origin().teamHelps));
    // The status is text, and "1" marks the leader.
    leaderIcon->Object().SetActive(Origin().teamStatus == "1");
    if (teamHelpsBlock) teamHelpsBlock->SetActive(IsInMyTeam());
    back->SetColor(IsMineItem() ? mineItemColor : defaultItemColor);
    // Rows beyond MostPictures pass an empty fb, keeping the number of such pictures bounded. The
    // last argument tells whether the row still shows the same player, so a late picture needn't
    // land on someone else's row.
    PlayerPicture::Show(avatarIcon, Origin().aid, Number <= MostPictures ? Origin().fb : "",
                        [this, id = Origin().id] { return Origin().id == id; });
}

// A button in a bubble at that place; it goes with a tap.
static void OfferAt(const Ref<engine::RectTransform>& place,
                    const std::vector<std::pair<Ref<SceneObject>, Action<>>>& buttons) {
    const Ref<ButtonTooltipDialog> bubble = Windows()->GetWindow<ButtonTooltipDialog>("ButtonTooltipDialog");
    for (const auto& [mould, onClick] : buttons) {
        const Ref<SceneObject> button = Clone(*mould, &bubble->SpawnRoot()->Object());
        // The mould may be inactive in its layout, and a copy would be too.
        button->SetActive(true);
        button->Get<engine::Button>()->onClick.Add([bubble, onClick] {
            // The bubble goes first, so that it is out of the way of a dialog that onClick opens.
            bubble->Close();
            onClick();
        });
    }
    bubble->Open({}, {place});
}

void UITeamMemberItem::OnContentButtonClick() {
    // Just the leader gets the offer, for members of his own team and not for himself; other taps
    // do nothing.
    if (!IsMineItem() && TheTeams().IsCreator() && IsInMyTeam())
        OfferAt(deleteStateBottom, {{deleteButtonTemplate, {this, &UITeamMemberItem::OnDeleteButonClick}}});
}

void UITeamMemberItem::OnDeleteButonClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    const std::string title = engine::Format(TeamText("Teams.AskKickMember"), AsTyped(Origin().name));
    Windows()
        ->GetWindow<ServiceDialog>("ServiceDialog")
        ->OpenServiceDialog(
            [member = Origin()](const PopupCallbackParameters& result) {
                if (result.CallbackType == PopupCallbackType::Accepted) TheTeams().KickTeamMember(member);
            },
            title, TeamText("Teams.AskKickMemberAccept"), TeamText("Teams.AskKickMemberDeny"),
            TeamText("Teams.AskKickMemberText"));
}

// ---- Rankings of players

void UITeamTopPlayerItem::Describe(ClassInfo<UITeamTopPlayerItem>& c) {
    c.Base<Component>();
    FIELDS(c, numberText, nameText, dayText, teamNameText, ratingText, avatarIcon, medalIcon, medals, canBeInvited,
           viewTeamButtonPlacement, viewTeamButtonTemplate, inviteTeamButtonTemplate);
    METHODS(c, OnContentButtonClick);
}

void UITeamTopPlayerItem::OnOriginSet() {
    const Network::TopPlayerData& player = Origin();
    numberText->SetText(engine::AmountText(Number));
    nameText->SetText(AsTyped(player.name));
    dayText->SetText(std::to_string(player.day));
    teamNameText->SetText(AsTyped(player.tn));
    teamNameText->Object().SetActive(!player.tn.empty());
    ratingText->SetText(engine::AmountText(player.rating));
    // Past the last medal an empty sprite is passed. The next two lines read the sprite back from
    // medalIcon, so the row shows either a medal or a number, not both.
    SetupMedalView(Number >= 1 && size_t(Number) <= medals.size() ? medals[size_t(Number) - 1] : Ref<engine::Sprite>());
    medalIcon->Object().SetActive(bool(medalIcon->GetSprite()));
    numberText->Object().SetActive(!medalIcon->GetSprite());
    MarkOwn(Object(), TheTeams().IsMe(player.id));
    PlayerPicture::Show(avatarIcon, player.aid, player.fbid, [this, id = player.id] { return Origin().id == id; });
}

// Only its leader invites. Villagers don't change their teams.
bool UITeamTopPlayerItem::IsWantedInMyTeam() const {
    constexpr int FirstPlayer = 1000; // whose id is lower lives in the village
    const auto& team = TheTeams().CurrentTeam();
    // The team is tested first, as its id is read further on. An id of 999 is turned down and 1000
    // may pass; players already in this team, and the player himself, are left out.
    return team && TheTeams().IsCreator() && Origin().id >= FirstPlayer && Origin().tid != team->id &&
           !TheTeams().IsMe(Origin().id);
}

void UITeamTopPlayerItem::OnContentButtonClick() {
    // A player in another team can get both buttons, viewing first; one without a team has nothing
    // to view. With no buttons no bubble opens.
    std::vector<std::pair<Ref<SceneObject>, Action<>>> buttons;
    if (!Origin().tn.empty())
        buttons.push_back({viewTeamButtonTemplate, {this, &UITeamTopPlayerItem::OnViewTeamButtonClick}});
    if (canBeInvited && IsWantedInMyTeam())
        buttons.push_back({inviteTeamButtonTemplate, {this, &UITeamTopPlayerItem::OnInviteTeamButtonClick}});
    if (!buttons.empty()) OfferAt(viewTeamButtonPlacement, buttons);
}

void UITeamTopPlayerItem::OnViewTeamButtonClick() {
    // The row knows just the team's id and name, while the dialog needs a whole TeamItem, so that
    // is fetched first.
    TheTeams().FindTeamById(Origin().tid, [](const TeamItem& team) { TeamItemInfoDialog::Show(team); });
}

// He hears of it at Finch's counter.
void UITeamTopPlayerItem::OnInviteTeamButtonClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    const std::string who = std::to_string(Origin().id);
    // The id and the team's name are copied now, because the reply comes later, when the row or
    // the current team may be different.
    TheTeams().InviteFriend(who, [who, team = TheTeams().CurrentTeam()->name](bool isInvited) {
        if (isInvited) {
            // The letter goes out only after the invitation has succeeded; a failed one just opens
            // the other dialog.
            MessagesManager::Instance()->SendLetter({who}, "Facebook&Letter.Team", {team}, false);
            FlightSpace::Sound("letter_stamped");
        }
        Windows()->GetWindow(isInvited ? "PostOnItsWayDialog" : "PostIsLostDialog")->Open();
    });
}

// ---- Who would like to come in

void UIJoinRequestItem::Describe(ClassInfo<UIJoinRequestItem>& c) {
    c.Base<Component>();
    FIELDS(c, numberText, nameText, levelText, avatarIcon);
    METHODS(c, OnJoinButtonClick, OnDenyButtonClick);
}

// The place goes through AmountText as in the other rows, while the level is written as plain
// digits.
void UIJoinRequestItem::OnOriginSet() {
    numberText->SetText(engine::AmountText(Number));
    nameText->SetText(AsTyped(Origin().name));
    levelText->SetText(std::to_string(Origin().level));
}

} // namespace Teams
