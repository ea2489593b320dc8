/*
 * Fills the templates for what hangs on the team's wall: written texts, comings and goings,
 * refusals, and requests to join. A template is first asked through IsShown whether the player
 * gets to see a note; an item made from it then receives the note as its Origin and fills its
 * texts and picture in OnOriginSet. Items can be given another note later, so whatever answers
 * late works on a copied note or compares ids first. Deleting, hiding and answering go through the
 * team controller.
 */
#include "social/teams/wall/notes.h"

#include "analytics/analytics_controller.h"
#include "data/language/language.h"
#include "data/time/date_helper.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "sdk/overlays/support/text_manager.h"
#include "social/friends/player_picture.h"
#include "social/settings/service_dialogs.h"
#include "social/teams/teams_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

using engine::AsTyped;

// ---- What all have in common

void UIChatMessageItem::Describe(ClassInfo<UIChatMessageItem>& c) {
    c.Base<Component>();
    FIELDS(c, removeState, creatorOnly);
    METHODS(c, OnClickMessage, OnClickRemoveMessage);
}

// The note's time is in milliseconds, the conversion wants seconds; the result is in the player's
// local time.
std::string UIChatMessageItem::TimeOf(const ChatMessageItem& message) {
    const DateTime time = DateTimeUtils::UnixTimeToLocalDateTime(message.time / 1000);
    return DateHelper::ToDayAndMonth(time) + " " + DateHelper::ToClock(time);
}

// Runs on the template, which holds no note of its own: rely on the message passed in and the
// template's settings, not on Origin(). The overrides below call this first and add their own
// conditions.
bool UIChatMessageItem::IsShown(const ChatMessageItem& message) const {
    return !TheTeams().IsHidden(message.id) && (!creatorOnly || TheTeams().IsCreator());
}

void UIChatMessageItem::OnOriginSet() {
    // The exchange stores the new id and returns the former one. Setting note 7 again leaves an
    // opened remove state alone, while going from 7 to 9 closes it.
    if (std::exchange(shownId, Origin().id) != Origin().id) ShowRemoveState(false);
}

void UIChatMessageItem::ShowRemoveState(bool isShown) const {
    if (removeState) removeState->SetActive(isShown);
}

void UIChatMessageItem::OnClickMessage() {
    // Read before the wall hears of the tap, because its handler may change this state. The old
    // value then decides, so a second tap on the same note closes it.
    const bool wasShown = removeState && removeState->IsActiveSelf();
    if (const Ref<IParentHandle> wall = GetInParents<IParentHandle>()) wall->OnChildClick();
    ShowRemoveState(!wasShown);
}

void UIChatMessageItem::OnClickRemoveMessage() { TheTeams().DeleteChatMessage(Origin().id); }

// ---- What somebody wrote

void UIChatTextMessageItem::Describe(ClassInfo<UIChatTextMessageItem>& c) {
    c.Base<UIChatMessageItem>();
    FIELDS(c, playerNameText, timeText, messageText, avatarIcon, self);
}

// Null without a team or when the writer isn't a member. The pointer leads to the member entry of
// the current team, so use it at once and don't keep it.
static const TeamMemberItem* SenderOf(const TeamsController& teams, const ChatMessageItem& message) {
    return teams.CurrentTeam() ? teams.CurrentTeam()->FindMember(message.userId) : nullptr;
}

// Name and picture come from the member list, not from the note, so a text whose writer has left
// isn't shown.
bool UIChatTextMessageItem::IsShown(const ChatMessageItem& message) const {
    return UIChatMessageItem::IsShown(message) && SenderOf(TheTeams(), message);
}

void UIChatTextMessageItem::OnOriginSet() {
    UIChatMessageItem::OnOriginSet();
    const TeamMemberItem* sender = SenderOf(TheTeams(), Origin());
    if (!sender) return;
    // The player's own notes carry a pronoun instead of the name; if the language has none, the
    // name is used after all.
    const std::string pronoun = self ? Language::Get("PlayerNamePronoun", "Common") : "";
    playerNameText->SetText(pronoun.empty() ? AsTyped(sender->name) : pronoun);
    messageText->Get<QuillonSDK::TextManager>()->SetText(TheTeams().Emoji(), AsTyped(Origin().text));
    timeText->SetText(TimeOf(Origin()));
    if (avatarIcon)
        PlayerPicture::Show(avatarIcon, sender->aid, sender->fb,
                            [this, id = Origin().id] { return Origin().id == id; });
}

void UIChatTextMessageItem::OnClickRemoveMessage() {
    // The message is copied, so the answer concerns the note that was asked about, even if the
    // item has been given another meanwhile.
    Windows()
        ->GetWindow<ServiceDialog>("ServiceDialog")
        ->OpenServiceDialog(
            [self = Ref(this), message = Origin()](const PopupCallbackParameters& result) {
                // Here self is the captured reference to the item and hides the flag of the same
                // name; it is checked because the item may be gone when the answer comes.
                if (self && result.CallbackType == PopupCallbackType::Accepted) self->RemoveMessageCallBack(message);
            },
            TeamText("Teams.Message.Remove.Body"), Language::Get("Common.Yes", "Predefined"),
            TeamText("Teams.AskJoinTeamDeny"),
            TeamText(self ? "Teams.Message.Remove.Own" : "Teams.Message.Remove.Others"));
}

// One's own goes for everybody, others' only for oneself.
void UIChatTextMessageItem::RemoveMessageCallBack(const ChatMessageItem& message) const {
    // Decided by the writer's id, not by the template's self flag.
    if (!TheTeams().IsMe(message.userId)) return TheTeams().HideChatMessage(message.id);
    TheTeams().DeleteChatMessage(message.id, [] { Hint("Teams.NoInternet"); });
}

// ---- Who came and went

void UIChatJsonTextMessageItem::Describe(ClassInfo<UIChatJsonTextMessageItem>& c) {
    c.Base<UIChatMessageItem>();
    FIELDS(c, playerNameText, messageText, timeText, LanguageKeyTemplatePlayerName);
}

// Reads the note on trial: one whose data can't be read gets no place on the wall.
bool UIChatJsonTextMessageItem::IsShown(const ChatMessageItem& message) const {
    ChatUserData about;
    return UIChatMessageItem::IsShown(message) && ReadNote(message, about);
}

void UIChatJsonTextMessageItem::OnOriginSet() {
    UIChatMessageItem::OnOriginSet();
    ChatUserData about;
    if (!ReadNote(Origin(), about)) return;
    const std::string name = AsTyped(about.n), &key = LanguageKeyTemplatePlayerName;
    // The key comes from the template, so one class serves several events with differently worded
    // texts.
    messageText->SetText(key.empty() ? name : engine::Format(TeamText(key), name));
    if (playerNameText) playerNameText->SetText(name);
    if (timeText) timeText->SetText(TimeOf(Origin()));
}

void UIChatJoinRejectMessageItem::Describe(ClassInfo<UIChatJoinRejectMessageItem>& c) {
    c.Base<UIChatMessageItem>();
    FIELDS(c, messageText, timeText, LanguageKeyTemplatePlayerName);
}

// Takes nothing from the note but its time, so it also suits a note sent with an empty text, as
// OnDenyButtonClick does.
void UIChatJoinRejectMessageItem::OnOriginSet() {
    UIChatMessageItem::OnOriginSet();
    messageText->SetText(TeamText(LanguageKeyTemplatePlayerName));
    if (timeText) timeText->SetText(TimeOf(Origin()));
}

// ---- Who would like to come in

void UIChatJoinRequestItem::Describe(ClassInfo<UIChatJoinRequestItem>& c) {
    c.Base<UIChatMessageItem>();
    FIELDS(c, userNameText, messageText, avatarIcon, wantsJoinTextKey);
    METHODS(c, OnJoinButtonClick, OnDenyButtonClick);
}

// Asks for the creator whatever the template's creatorOnly says, since the answer is the creator's
// to give.
bool UIChatJoinRequestItem::IsShown(const ChatMessageItem& message) const {
    ChatUserData about;
    return UIChatMessageItem::IsShown(message) && TheTeams().IsCreator() && ReadNote(message, about);
}

void UIChatJoinRequestItem::UpdateMessage() {
    ChatUserData about;
    if (!ReadNote(Origin(), about)) return;
    const std::string name = AsTyped(about.n);
    userNameText->SetText(name);
    messageText->SetText(engine::Format(TeamText(wantsJoinTextKey), name));
    // The picture's data comes with the note, as somebody who is still asking can't be looked up
    // among the members.
    PlayerPicture::Show(avatarIcon, about.aid, about.fb, [this, id = Origin().id] { return Origin().id == id; });
}

void UIChatJoinRequestItem::OnJoinButtonClick() {
    TeamsController& teams = TheTeams();
    if (teams.TeamsUIService.IsStopped()) return;
    // Checked before anything is sent: with a maximum of 30, a team of 30 gets the explanation,
    // and the request stays open for later.
    if (teams.MembersCount() >= teams.MaxTeamMembers) {
        const std::string title = engine::Format(TeamText("Teams.MaxMembers"), teams.MaxTeamMembers);
        return Windows()
            ->GetWindow<ServiceDialog>("ServiceDialog")
            ->OpenServiceDialog({}, title, Language::Get("LostConnectionPopup.OK", "Common"), "",
                                TeamText("Teams.MaxMembersText"));
    }
    Answer(true, {});
    Report(JOIN_ACCEPTED);
}

void UIChatJoinRequestItem::OnDenyButtonClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    // The refusal is posted on the wall once the answer has been heard, so a failed one leaves no
    // note behind.
    Answer(false, [] { TheTeams().SendChatMessage(ChatMessageTypes::JOINED_REJECT_TYPE, ""); });
    Report(JOIN_DENIED);
}

// Hides the request at once so that it can't be answered twice, then sends the answer. On success
// whenHeard runs; on failure the request comes back.
void UIChatJoinRequestItem::Answer(bool isYes, Action<> whenHeard) {
    const ChatMessageItem request = Origin();
    Object().SetActive(false);
    TheTeams().AddTeamMember(request.id, std::to_string(request.userId), isYes,
                             {this, [this, id = request.id, whenHeard](bool isHeard) {
                                  if (isHeard) return whenHeard();
                                  // By now the item may hold another note, whose visibility is not
                                  // this answer's business.
                                  if (Origin().id == id) Object().SetActive(true); // he may try again
                              }});
}

// Called right after the answer is sent, without waiting for its outcome. Without a team there is
// no rating to report.
void UIChatJoinRequestItem::Report(int acception) const {
    if (!TheTeams().CurrentTeam()) return;
    auto record = AnalyticsUtils::Common<DTOJoinTeam>();
    record.acception = acception;
    record.teamId = TheTeams().TeamId();
    record.members = TheTeams().MembersCount();
    record.teamItems = TheTeams().CurrentTeam()->rating;
    AnalyticsController::Call(&ITeamAnalyticsHandler::PrivateJoin, record);
}

} // namespace Teams
