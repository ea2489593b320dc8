/*
 * Sends, edits, deletes and fetches notes through the server, and raises an event when one of
 * these succeeds, so that listeners needn't ask. A fetch replaces all of chatMessages and keeps
 * lastChatMessageTime, which the check for news sends back. A request for energy is a note too,
 * with JSON as its text: whoever helps adds his id to that text, has the note edited and gets his
 * reward from his own save.
 */
#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "engine/formats/records.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "social/teams/teams_controller.h"

// The team's board: notes that people write, and those by which the games tell each other who comes, goes and needs
// energy.
namespace Teams {

using namespace Network;

// After a refusal neither the event nor whenSent comes, so put into whenSent only what depends on
// the note being there.
void TeamsController::SendChatMessage(const std::string& subject, const std::string& text, int teamId, Action<> whenSent) {
    server->TeamSendMessage({subject, text, teamId}, [self = Ref<TeamsController>(this), whenSent](const auto& reply) {
        if (!reply.IsOk()) return;
        self->OnSendChatMessage.Raise(true);
        whenSent();
    });
}

// A note about somebody of the team; of whoever isn't in it yet, only he himself tells.
void TeamsController::TellOf(const char* subject, const std::string& userId, int teamId, Action<> whenSent) {
    // The member list is the best source. Failing that, the player himself gives just his name,
    // and for anybody else the record stays empty; the note is sent in each case.
    ChatUserData about;
    const TeamMemberItem* member = currentTeam ? currentTeam->FindMember(std::atoi(userId.c_str())) : nullptr;
    if (member)
        about = {member->name, member->fb, member->rating};
    else if (userId == serverId)
        about.n = Game()->GetUserInput("name");
    SendChatMessage(subject, engine::ToJson(about), teamId, std::move(whenSent));
}

// Listeners get the edited note once the server has agreed; chatMessages itself isn't touched
// here.
void TeamsController::EditChatMessage(const ChatMessageItem& item, const std::string& messageType) {
    server->TeamEditMessage({item.id, item.text, messageType}, [self = Ref<TeamsController>(this), item](const auto& reply) {
        if (reply.IsOk()) self->OnEditChatMessage.Raise(item);
    });
}

void TeamsController::DeleteChatMessage(int messageId) {
    server->TeamDeleteMessage(messageId, [self = Ref<TeamsController>(this), messageId](const auto& reply) {
        if (reply.IsOk()) self->OnDeleteChatMessage.Raise(messageId);
    });
}

void TeamsController::CheckForNewMessages() {
    if (!currentTeam || !GameServer::Instance().ReachableAndOnline()) return;
    server->CheckChatNewMessages(TeamId(), lastChatMessageTime, {this, [this](const Shared<bool>& hasNews) {
                                                                     // Null raises nothing, unlike false, which tells
                                                                     // listeners that there is no news.
                                                                     if (hasNews) OnCheckNewChatMessages.Raise(*hasNews);
                                                                 }});
}

void TeamsController::GetChatMessages() {
    server->GetChatMessages([self = Ref<TeamsController>(this)](const GameServerResponse<ChatMessagesResponse>& reply) {
        if (const auto& data = reply.responseData.data; reply.IsOk() && data) {
            // Asked before the list is cleared. A first fetch brings old comings and goings, and
            // those shouldn't cause the members to be fetched again.
            const bool wasEmpty = self->chatMessages.empty();
            bool hasMoved = false;
            self->chatMessages.clear();
            for (const ChatMessageResponseData& one : data->messages) {
                self->chatMessages.push_back({one.messageId, one.userID, one.messageSubject, one.messageBody, one.messageTime});
                hasMoved |= one.messageSubject == ChatMessageTypes::JOINED_GROUP_TYPE ||
                            one.messageSubject == ChatMessageTypes::LEFT_GROUP_TYPE;
                // The wait between requests counts from the server's time of the player's own
                // note; AskForLives doesn't set it itself.
                if (one.messageSubject == ChatMessageTypes::REQUEST_LIVES_TYPE && std::to_string(one.userID) == self->serverId)
                    Saved().livesRequestTime = one.messageTime;
            }
            // Oldest first; notes of the same millisecond stay in the order of the answer.
            std::ranges::stable_sort(self->chatMessages, {}, &ChatMessageItem::time);
            self->lastChatMessageTime = data->lastMessageTime;
            if (!wasEmpty && hasMoved) self->GetTeamMembers();
            self->OnChatMessagesReady.Raise(self->chatMessages);
        } else if (reply.responseData.code == TeamsGameServerConstants::ERROR_USER_NOT_FOUND) {
            self->AskMyTeam({});
        }
    });
}

// ---- Energy

int TeamsController::TimeToRequestLives() const {
    // Seconds left to wait. With a cooldown of 3600, a request 600 s ago gives 3000 and one 4000 s
    // ago gives -400. The 64-bit factor keeps the product from overflowing an int. Division cuts
    // towards zero, so up to 999 ms past the end still gives 0, and AskForLives waits for a value
    // below that.
    return int((Saved().livesRequestTime + requestLivesCooldown * int64_t(1000) - DateTimeUtils::GetCurrentTimeInMs()) / 1000);
}

static DTOEnergy EnergyRecord(const TeamsController& teams) {
    auto record = AnalyticsUtils::Common<DTOEnergy>();
    record.teamId = teams.TeamId(), record.members = teams.MembersCount();
    return record;
}

void TeamsController::AskForLives() {
    const TeamMemberItem* me = currentTeam ? currentTeam->FindMember(std::atoi(serverId.c_str())) : nullptr;
    // The request carries the player's name from the member list, so he has to be found there
    // first.
    if (!me || TimeToRequestLives() >= 0) return;
    SendChatMessage(ChatMessageTypes::REQUEST_LIVES_TYPE, engine::ToJson(ChatRequestLivesData{me->name, me->fb, 0, {}}));
    AnalyticsController::Call(&ITeamAnalyticsHandler::EnergyAsk, EnergyRecord(*this));
}

bool TeamsController::CanHelp(const ChatMessageItem& request) const {
    ChatRequestLivesData data;
    // Nobody helps himself. The text is parsed before the last two checks, since they read what it
    // holds.
    return std::to_string(request.userId) != serverId && engine::FromJson(request.text, data) && data.CanHelp(serverId) &&
           !data.IsRequestFilled(teamHelpsToGetLives);
}

// Remembered in the save that pays, so that a lost answer or a killed game doesn't pay again.
void TeamsController::HelpWithLives(ChatMessageItem request) {
    // The note knows the helpers the server has heard of; the save also knows a help whose edit
    // hasn't come back yet.
    if (!CanHelp(request) || Saved().HasHelped(request.id)) return;
    ChatRequestLivesData data;
    engine::FromJson(request.text, data);
    data.Help(serverId);
    request.text = engine::ToJson(data);
    // By now the text names the player and counts one more, so 2 helpers have become 3. The reward
    // below doesn't wait for the answer.
    EditChatMessage(request, "giftHelp");
    const Hold together = Save()->SaveTogether();
    Saved().AddHelped(request.id);
    if (helpLivesReward) helpLivesReward->UseWithApplayOnUI();
    Save()->SaveAll(false);
    AnalyticsController::Call(&ITeamAnalyticsHandler::EnergySend, EnergyRecord(*this));
}

} // namespace Teams
