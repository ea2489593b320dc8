/*
 * Sends, edits, deletes and fetches the team's notes through the server, and works out from its
 * copy in chatMessages what is news, whether the player may ask for energy and whom he can help.
 * That list changes only when the server has answered, and events then tell the listeners. A check
 * sends lastChatMessageTime; if there is news, the whole wall is fetched and TakeMessages replaces
 * the list with it, sorted by time. Energy rewards are noted in the save by the id of their note,
 * so that a note pays once. Note times are in milliseconds, but the server's clock and the
 * cooldowns are in seconds.
 */
#include "analytics/analytics_constants.h"
#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/gifts.h"
#include "engine/formats/records.h"
#include "network/server/game_server.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "social/teams/teams_controller.h"

// The team's board: notes that people write, and those by which the games tell each other who comes, goes and needs
// energy.
namespace Teams {

using namespace Network;

static constexpr int RemovedCode =
    TeamsGameServerConstants::ERROR_USER_NOT_FOUND; // the player isn't in the team any more

static DTOEnergy EnergyRecord(const TeamsController& teams) {
    auto record = AnalyticsUtils::Common<DTOEnergy>();
    record.teamId = teams.TeamId();
    record.members = teams.MembersCount();
    return record;
}

// Neither callback is certain to run: on RemovedCode the team is asked for again, and whenNot
// follows only if currentTeam is still set then. On success the event goes first, so its listeners
// have already acted when whenSent runs.
void TeamsController::SendChatMessage(const std::string& subject, const std::string& text, int teamId,
                                      Action<> whenSent, Action<const char*> whenNot) {
    constexpr int Unfit = 1;
    server->TeamSendMessage({subject, text, teamId},
                            {this, [this, subject, whenSent, whenNot](const auto& reply) {
                                 const int code = reply.responseData.code;
                                 if (code == RemovedCode)
                                     return AskMyTeam({this, [this, whenNot](const auto&) {
                                                           // He is still a member: the request itself got lost.
                                                           if (currentTeam) whenNot("Teams.NoInternet");
                                                       }});
                                 // Unfit is a refusal of the note itself, and its subject decides
                                 // the words: a request for energy gives "Teams.Help.Reject", any
                                 // other note "Teams.Chat.BadWord". Every other failing code is
                                 // shown as a lost connection.
                                 if (!reply.IsOk())
                                     return whenNot(code != Unfit ? "Teams.NoInternet"
                                                    : subject == ChatMessageTypes::REQUEST_LIVES_TYPE
                                                        ? "Teams.Help.Reject"
                                                        : "Teams.Chat.BadWord");
                                 OnSendChatMessage.Raise(true);
                                 whenSent();
                             }});
}

// A note about somebody of the team; of whoever isn't in it yet, only he himself tells.
void TeamsController::TellOf(const char* subject, const std::string& userId, int teamId, Action<> whenSent,
                             Action<const char*> whenNot) {
    ChatUserData about;
    const TeamMemberItem* member = currentTeam ? currentTeam->FindMember(std::atoi(userId.c_str())) : nullptr;
    // A member is described from the team's list. The player who isn't in it gives just his name,
    // and about anybody else the record goes out with its fields as they were made.
    if (member)
        about = {member->name, member->fb, member->rating};
    else if (userId == ServerId())
        about.n = Game()->GetUserInput("name");
    SendChatMessage(subject, engine::ToJson(about), teamId, std::move(whenSent), std::move(whenNot));
}

void TeamsController::EditChatMessage(const ChatMessageItem& item, const std::string& messageType) {
    // The item is captured as a copy and looked up by id when the reply comes, since a fetch may
    // have replaced the whole list meanwhile. The messageType goes to the server alone; the local
    // note takes over only the text.
    server->TeamEditMessage({item.id, item.text, messageType}, {this, [this, item](const auto& reply) {
                                                                    if (!reply.IsOk()) return;
                                                                    for (ChatMessageItem& one : chatMessages)
                                                                        if (one.id == item.id) one.text = item.text;
                                                                    OnEditChatMessage.Raise(item);
                                                                }});
}

void TeamsController::DeleteChatMessage(int messageId, Action<> whenNot) {
    server->TeamDeleteMessage(messageId, {this, [this, messageId, whenNot](const auto& reply) {
                                              if (!reply.IsOk()) return whenNot();
                                              // Erased before the events, so that whoever counts
                                              // news or draws the wall on hearing them no longer
                                              // finds the note.
                                              std::erase_if(chatMessages, [messageId](const ChatMessageItem& one) {
                                                  return one.id == messageId;
                                              });
                                              OnDeleteChatMessage.Raise(messageId);
                                              OnNews.Raise();
                                          }});
}

void TeamsController::CheckForNewMessages() {
    if (!GameServer::Instance().ReachableAndOnline()) return;
    if (!currentTeam) return CheckForAnswers();
    server->CheckChatNewMessages(TeamId(), lastChatMessageTime, {this, [this](const Shared<bool>& hasNews) {
                                                                     // No answer isn't the same as no news: then nothing
                                                                     // is fetched and the listeners hear nothing.
                                                                     if (!hasNews) return;
                                                                     if (*hasNews) GetChatMessages();
                                                                     OnCheckNewChatMessages.Raise(*hasNews);
                                                                 }});
}

void TeamsController::TakeMessages(const ChatMessagesResponse& data) {
    const bool isFirst = !std::exchange(hasReadWall, true); // members came before the wall was read for the first time
    bool hasMoved = false;
    // The answer is the whole wall, so the list is built anew. A note skipped below vanishes at
    // once, even if its deletion fails; the next fetch then brings it back and the deletion is
    // tried again.
    chatMessages.clear();
    for (const ChatMessageResponseData& one : data.messages) {
        const ChatMessageItem note{one.messageId, one.userID, one.messageSubject, one.messageBody, one.messageTime};
        hasMoved |=
            note.subject == ChatMessageTypes::JOINED_GROUP_TYPE || note.subject == ChatMessageTypes::LEFT_GROUP_TYPE;
        if (note.subject == ChatMessageTypes::REQUEST_LIVES_TYPE) {
            const bool isMine = IsMe(note.userId);
            // The cooldown counts from the time the server gave the note, and it is set before the
            // note may be dropped, so a deleted request still keeps the player waiting.
            if (isMine) Saved().livesRequestTime = note.time;
            // Nobody completed it in time, or its deletion got lost. The energy of one that is full waits for its
            // owner.
            ChatRequestLivesData data;
            // With a limit of 3600 s, a note of 5,000,000 ms ends at second 8600 and is over from
            // 8601 on. One that can't be read doesn't count as filled, so it goes as well.
            const bool isOver =
                (note.time + deleteLivesRequestTime * int64_t(1000)) / 1000 < DateTimeUtils::GetServerTime() &&
                !(ReadNote(note, data) && data.IsRequestFilled(HelpsWanted()));
            if (isOver || (isMine && WasPaid(note))) {
                DeleteChatMessage(note.id);
                continue;
            }
            // The player has paid for this help, and the wall doesn't know of it yet.
            if (!isMine && WasPaid(note)) HelpWithLives(note);
        }
        chatMessages.push_back(note);
    }
    // Stable, so notes of the same time keep the server's order. SeeWall and the chat tab take the
    // last one for the latest.
    std::ranges::stable_sort(chatMessages, {}, &ChatMessageItem::time);
    // Comes from the answer and not from the list, from which the newest note may have been
    // dropped.
    lastChatMessageTime = data.lastMessageTime;
    if (!isFirst && hasMoved) GetTeamMembers();
    OnChatMessagesReady.Raise(chatMessages);
    OnNews.Raise();
    // The exchange stands first, so the flag is used up by this reading even if a request hangs
    // there or the cooldown still runs.
    if (!std::exchange(hasToldAskAvailable, true) && !OwnLivesRequest() && TimeToRequestLives() < 1)
        AnalyticsController::Call(&ITeamAnalyticsHandler::EnergyAskAvailable, EnergyRecord(*this));
}

void TeamsController::GetChatMessages() {
    server->GetChatMessages({this, [this](const GameServerResponse<ChatMessagesResponse>& reply) {
                                 // A good reply without data counts as a failure too and ends in
                                 // the last branch.
                                 if (const auto& data = reply.responseData.data; reply.IsOk() && data) {
                                     TakeMessages(*data);
                                 } else if (reply.responseData.code == RemovedCode) {
                                     AskMyTeam({});
                                 } else {
                                     lastChatMessageTime = 0; // the next look fetches it, also if nothing is new
                                 }
                             }});
}

static constexpr int LeastPlayer = 1000; // villagers and their teams have the ids below

// Counts the players and passes over the villagers: members 7, 12 and 3218 in a team with an id of
// 1000 or more give true. It doesn't check who the remaining one is.
bool TeamsController::IsLastPlayer() const {
    const auto isPlayer = [](const TeamMemberItem& one) { return one.id >= LeastPlayer; };
    return TeamId() >= LeastPlayer && std::ranges::count_if(currentTeam->memberItems, isPlayer) == 1;
}

// Villagers chat all day: of what they write, only an answer is news.
int TeamsController::News() const {
    if (!currentTeam) return 0;
    // SeeWall stores whole seconds. The int64_t makes the product 64 bits wide, as milliseconds
    // since the epoch don't fit into an int.
    const int64_t seen = Save()->SavesData()->sb->GetValueByKey(WallSeen) * int64_t(1000);
    // After the player's own text at 10:00, texts later than that and before 10:15 are answers to
    // it.
    const auto isAnswer = [&](const ChatMessageItem& note) {
        constexpr int64_t Soon = 15 * 60 * 1000;
        return note.subject == ChatMessageTypes::TEXT_MESSAGE_TYPE &&
               std::ranges::any_of(chatMessages, [&](const ChatMessageItem& own) {
                   return IsMe(own.userId) && own.subject == note.subject && note.time > own.time &&
                          note.time < own.time + Soon;
               });
    };
    const auto isNew = [&](const ChatMessageItem& note) {
        return note.time > seen && (note.userId >= LeastPlayer || isAnswer(note)) && !IsMe(note.userId) &&
               note.subject != ChatMessageTypes::JOINED_WANTS_TYPE;
    };
    // Not compared with what was seen: a wish to join counts for the creator as long as it hangs
    // there. That is why isNew leaves this subject out, or it would count twice.
    const auto isKnock = [](const ChatMessageItem& note) {
        return note.subject == ChatMessageTypes::JOINED_WANTS_TYPE;
    };
    const ChatMessageItem* own = OwnLivesRequest();
    ChatRequestLivesData energy;
    const bool isEnergyThere = own && ReadNote(*own, energy) && energy.CanGetHelp(HelpsWanted());
    // Two new notes, energy ready to collect and three wishes to join make 6 for the creator and 3
    // for anybody else.
    return int(std::ranges::count_if(chatMessages, isNew)) + isEnergyThere +
           (IsCreator() ? int(std::ranges::count_if(chatMessages, isKnock)) : 0);
}

void TeamsController::SeeWall() {
    StringsBlock& remembered = *Save()->SavesData()->sb;
    // Rounded up: a note of 5001 ms is stored as 6, which News reads as 6000, so the note is seen.
    // Rounded down to 5 it would stay news for good.
    const int last = chatMessages.empty() ? 0 : int((chatMessages.back().time + 999) / 1000);
    if (last != remembered.GetValueByKey(WallSeen)) { // it may lie in the future of a clock that was ahead
        remembered.SetKeyValuePair(WallSeen, last);
        Save()->SaveAll(false);
    }
    OnNews.Raise();
}

// ---- Energy

int TeamsController::HelpsWanted() const { return std::clamp(MembersCount() - 1, 1, teamHelpsToGetLives); }

// Seconds left, negative once the wait is over. A request at 1,000,000 ms with a cooldown of 600 s
// leaves 100 at second 1500. The division cuts towards zero, so 0 lasts until a full second has
// passed, and AskForLives still refuses at 0.
int TeamsController::TimeToRequestLives() const {
    return int((Saved().livesRequestTime + (requestLivesCooldown - DateTimeUtils::GetServerTime()) * 1000) / 1000);
}

// Points into chatMessages, so the result is good only until that list changes. A request whose
// energy was collected is passed over, though it may hang there until its deletion succeeds.
const ChatMessageItem* TeamsController::OwnLivesRequest() const {
    const auto isIt = [this](const ChatMessageItem& one) {
        return one.subject == ChatMessageTypes::REQUEST_LIVES_TYPE && IsMe(one.userId) && !WasPaid(one);
    };
    const auto found = std::ranges::find_if(chatMessages, isIt);
    return found == chatMessages.end() ? nullptr : &*found;
}

void TeamsController::AskForLives(Action<const char*> whenNot) {
    const TeamMemberItem* me = currentTeam ? currentTeam->FindMember(std::atoi(ServerId().c_str())) : nullptr;
    // Returns without a word to whenNot if the player isn't in the member list or must still wait.
    // The cooldown isn't started here either: TakeMessages does that when it finds the note on the
    // wall.
    if (!me || TimeToRequestLives() >= 0) return;
    SendChatMessage(ChatMessageTypes::REQUEST_LIVES_TYPE, engine::ToJson(ChatRequestLivesData{me->name, me->fb, 0, {}}),
                    0, {}, std::move(whenNot));
    AnalyticsController::Call(&ITeamAnalyticsHandler::EnergyAsk, EnergyRecord(*this));
}

// Help is accepted up to the full teamHelpsToGetLives, while the owner may collect at HelpsWanted,
// which is lower in a small team: with three members two helps are enough.
bool TeamsController::CanHelp(const ChatMessageItem& request) const {
    ChatRequestLivesData data;
    return !IsMe(request.userId) && ReadNote(request, data) && data.CanHelp(ServerId()) &&
           !data.IsRequestFilled(teamHelpsToGetLives);
}

// One list of ids serves both for help given and for energy collected; a note is either the
// player's own or somebody else's, so the two don't mix.
bool TeamsController::WasPaid(const ChatMessageItem& request) const { return Saved().HasHelped(request.id); }

// Remembered in the save that pays: a refused deletion, a lost answer or a killed game pays nothing again.
static bool PayOnce(TeamData& saved, int note, const Ref<Products::ProductsPack>& pack, const char* source,
                    const TeamsController& teams) {
    if (saved.HasHelped(note)) return false;
    // Noted before the gift is given, so that a save of the gift has the id in it too.
    saved.AddHelped(note);
    const auto more = [&teams](DTOReward& record) {
        record.HOName = "none";
        if (record.source == AnalyticsConstants::REWARD_COLLECT_SOURCE_TEAM_ENERGY) {
            record.members = teams.MembersCount();
            record.teamId = teams.TeamId();
        }
    };
    // Without a pack the gift is empty, but the note counts as paid and the result is true.
    Gifts::Give(pack ? pack->Products() : std::vector<Products::Product>(), {source, more});
    return true;
}

// Gets its own copy of the note, since it rewrites the text. True means that the reward was given
// just now. When TakeMessages calls it for help paid earlier, only the edit is sent again, without
// reward or analytics.
bool TeamsController::HelpWithLives(ChatMessageItem request) {
    if (!CanHelp(request)) return false;
    const bool isPaid =
        PayOnce(Saved(), request.id, helpLivesReward, AnalyticsConstants::REWARD_COLLECT_SOURCE_TEAM_HELP, *this);
    ChatRequestLivesData data;
    ReadNote(request, data);
    data.Help(ServerId());
    request.text = engine::ToJson(data);
    EditChatMessage(request, "giftHelp");
    if (isPaid) AnalyticsController::Call(&ITeamAnalyticsHandler::EnergySend, EnergyRecord(*this));
    return isPaid;
}

bool TeamsController::CollectLives(const ChatMessageItem& request) {
    ChatRequestLivesData data;
    // PayOnce must stay last, as it alone changes anything. The note is left on the wall; if it is
    // still there at the next fetch, TakeMessages asks for its deletion.
    return IsMe(request.userId) && ReadNote(request, data) && data.CanGetHelp(HelpsWanted()) &&
           PayOnce(Saved(), request.id, getLivesReward, AnalyticsConstants::REWARD_COLLECT_SOURCE_TEAM_ENERGY, *this);
}

// ---- Hidden notes

void TeamsController::HideChatMessage(int messageId) {
    // Only the player's save learns of it: the note stays in chatMessages and on the server. The
    // event for deletions is raised all the same, so that the wall is drawn again.
    Saved().AddMessageToHide(messageId);
    Save()->SaveAll(false);
    OnDeleteChatMessage.Raise(messageId);
}
bool TeamsController::IsHidden(int messageId) const { return Saved().ContainedInHideMessages(messageId); }

} // namespace Teams
