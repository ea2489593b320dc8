/*
 * Keeps what the game knows of the player's team in step with the server. Replies about his own
 * team run through OnGetMyTeam, which settles whether he is in a team, was removed, is out of
 * reach or has none, and then changes currentTeam, the save and the events that windows listen to.
 * Requests to found, join, leave or lead a team change that state only after a reply, and joining
 * or founding asks for the team again instead of guessing the outcome. Init has to run first: it
 * creates the server interface, and several methods do nothing without one. Replies come later, so
 * handlers look at currentTeam again before using it.
 */
#include "social/teams/teams_controller.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/config/small_configs.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/claims/server_answer.h"
#include "engine/ui/image.h"
#include "network/features/invite_game_server_interface.h"
#include "network/server/game_server.h"
#include "network/valleys.h"
#include "persistence/player/strings_block.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "social/friends/friends_platform.h"
#include "social/teams/founding.h"
#include "social/teams/wall/notes.h"
#include "social/teams/windows/small_team_dialogs.h"
#include "story/conditions/story_conditions.h"
#include "story/quests/quest_system.h"
#include "ui/hud/hud_manager.h"
#include "ui/popups/small_dialogs.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

using namespace Network;

// The words that stand for the colors in described data. Each of the four enumerators has its
// entry; a new one needs its own here as well.
void Describe(EnumNames<BadgeSprite::Color>& names) {
    using enum BadgeSprite::Color;
    names.Add("blue", blue).Add("green", green).Add("violet", violet).Add("red", red);
}
void Describe(EnumNames<BadgeSprite::Figure>& names) {
    using enum BadgeSprite::Figure;
    names.Add("pentagon", pentagon).Add("circle", circle).Add("shield", shield).Add("hexagon", hexagon);
}
void BadgeSprite::Describe(ClassInfo<BadgeSprite>& c) { FIELDS(c, sprite, color, figure); }

void TeamsController::Describe(ClassInfo<TeamsController>& c) {
    c.Base<Asset>();
    FIELDS(c, onlyForQA, MaxTeamMembers, minDayLimit, minDayAmongOthers, createTeamPrice, badgeBacks, badgeIcons,
           chatRefreshTime, myTeamRefreshTime, teamHelpsToGetLives, requestLivesCooldown, deleteLivesRequestTime,
           helpLivesReward, getLivesReward, conditionList, uiChatMessageContainer);
    FIELDS(c, badgeIconSelectionPopupId, badgeBackSelectionPopupId, serviceTeamPopupId, serviceTeamPopupIdAdvanced,
           teamItemInfoPopupId, teamItemEditPopupId, teamCreatePopupId);
}

// Neither pointer is checked, so this may be called only while a game with its teams asset exists.
// The caller gets a reference to the shared controller, not a copy.
TeamsController& TheTeams() { return *Game()->TeamsController(); }
std::string TeamText(std::string_view key) { return Language::Get(key, "Journal"); }
void Hint(std::string_view key) { Windows()->GetWindow<HintDialog>("HintDialog")->OpenPopup({}, TeamText(key)); }

// Made on the first call and kept, so later callers share the same service.
const Shared<QuillonSDK::EmojiService>& TeamsController::Emoji() {
    if (!emoji) emoji = MakeShared<QuillonSDK::EmojiService>();
    return emoji;
}

// A reference into the loaded save, so what callers change through it is changed in the save's own
// data. Neither pointer is checked: a save must be loaded.
TeamData& TeamsController::Saved() { return *Save()->SavesData()->teamData; }

// The word that analytics records carry. Anything other than Closed is reported as "Opened".
static const char* NameOf(TeamType type) { return type == TeamType::Closed ? "Closed" : "Opened"; }

// ---- Beginning

void TeamsController::Init() {
    // Can only lower the limit: 20 with 4 among others becomes 4, while a limit of 0 stays 0.
    if (Valleys::IsShared()) minDayLimit = std::min(minDayLimit, minDayAmongOthers);
    Windows()->HUDManager->InitTeamsButton();
    // A second Init stops here, or both timers below would run twice. Where the HUD button is
    // withheld, server stays null, and the checks for it elsewhere keep the feature quiet.
    if (server || !IsHUDButtonAvailable()) return;
    server = MakeShared<TeamsGameServerInterface>();
    InvokeHelper::Invoke({this, &TeamsController::CheckForNewMessages}, chatRefreshTime, true);
    // This timer sends no question. It only sets canRefreshTeam, and the next
    // RefreshMyTeamWithChat does the asking.
    InvokeHelper::Invoke({this, &TeamsController::CheckForMyTeam}, myTeamRefreshTime, true);
}

void TeamsController::OnGameStart() {
    if (server) AskMyTeamWithChat({});
}

const std::string& TeamsController::ServerId() const { return GameServer::Instance().GetActualId(); }

// With onlyForQA off everybody gets the button; with it on, only a game whose settings have the QA
// cheat mode.
bool TeamsController::IsHUDButtonAvailable() const {
    return !onlyForQA || ResourceManager::GetGeneralSettings()->QACheatMode;
}

// The cheapest proof comes first: a present or former team in the save admits him whatever the
// story says. In a shared valley reaching minDayAmongOthers is enough, and if that fails the
// conditions can still admit him. An empty conditionList counts as fulfilled, since all_of is true
// of nothing.
bool TeamsController::IsAvailable() {
    const auto& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    return Saved().teamId > 0 || Saved().oldTeamId > 0 ||
           (Valleys::IsShared() && quests && quests->GetCurrentDayNumber() >= minDayAmongOthers) ||
           std::ranges::all_of(conditionList, [](const Shared<ConditionNode>& one) { return one->Ask(); });
}

// Outside shared valleys it is the day of the first game-day condition in the list; further ones
// are not compared, so their order in the asset matters.
int TeamsController::FirstDay() const {
    if (Valleys::IsShared()) return minDayAmongOthers;
    for (const Shared<ConditionNode>& one : conditionList)
        if (const auto reached = one.As<ReachedGameDayConditionNode>()) return reached->day;
    return 0;
}

void TeamsController::OnGameEvent(const GameEventArgs& args) {
    // Asks only at the end of a day, and only a player without a team, so the invitation doesn't
    // cut into a day being played.
    if (args.eventType == GameEventType::DayCompleted && server && !currentTeam && IsAvailable()) InviteToTeams();
}

// Once a chapter. The first time a scene tells what a team is for.
void TeamsController::InviteToTeams() {
    static constexpr const char* Invited = "TeamsInvitation";
    StringsBlock& remembered = *Save()->SavesData()->sb;
    const auto& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    // The place of the current chapter, counted from 1: if it is the third in the list, two others
    // are passed and the result is 3. Starting at 1 keeps 0 free to mean that he was never
    // invited.
    int chapter = 1;
    for (const auto& [id, one] : quests->chapters) {
        if (id == quests->currentChapterId) break;
        ++chapter;
    }
    if (remembered.GetValueByKey(Invited) == chapter) return;
    // isFirst is worked out now, before the lambda overwrites the remembered chapter; read
    // afterwards it would be false even on the first invitation. The chapter is likewise the one
    // in which the invitation was asked for.
    const auto open = [this, chapter, isFirst = remembered.GetValueByKey(Invited) == 0] {
        // Remembered when the invitation opens, not when it is queued, so one that never gets its
        // turn isn't counted. It is written before the check for a team, so whoever has joined in
        // the meantime isn't asked again in this chapter.
        Save()->SavesData()->sb->SetKeyValuePair(Invited, chapter);
        Save()->SaveAll(false);
        if (currentTeam) return;
        if (isFirst)
            Windows()->GetWindow(UIConstants::DIALOG_CUTSCENE_DIALOG)->OpenInQueue({}, {std::string("teams_begins")});
        // Queued after the scene, so that the first time the explanation comes before the window.
        Windows()->GetWindow(UIConstants::DIALOG_TEAMS_LOCKED)->OpenInQueue();
    };
    // The queue decides when `open` runs, which may be much later; that is why `open` looks at
    // currentTeam once more.
    Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::Team, "Teams", {this, open});
}

// ---- One's own team

bool TeamsController::IsCreator() const { return currentTeam && IsMe(currentTeam->createrId); }

// The reply is taken in before `then` runs, so `then` may rely on currentTeam and the save being
// up to date. `server` isn't checked here: callers need an Init that has created it.
void TeamsController::AskMyTeam(Action<const MyTeamReply&> then) {
    server->GetMyTeam({this, [this, then](const MyTeamReply& reply) {
                           OnGetMyTeam(reply);
                           then(reply);
                       }});
}

// `then` runs after a failed reply, too; only the notes depend on success and on there being a
// team.
void TeamsController::AskMyTeamWithChat(Action<> then) {
    AskMyTeam({this, [this, then](const MyTeamReply& reply) {
                   if (reply.IsOk() && currentTeam) GetChatMessages();
                   then();
               }});
}

void TeamsController::RefreshMyTeamWithChat(Action<> callback) {
    if (canRefreshTeam && server) AskMyTeamWithChat(std::move(callback));
}

// Memory is emptied first, then the save is updated, and the event comes last: whoever hears
// OnLeaveTeam already finds TeamId() at 0 and no notes.
void TeamsController::SetNoTeam() {
    currentTeam = nullptr;
    chatMessages.clear();
    lastChatMessageTime = 0;
    hasReadWall = false;
    Save()->SavesData()->UpdateTeamData();
    OnLeaveTeam.Raise();
}

void TeamsController::OnGetMyTeam(const MyTeamReply& reply) {
    const Shared<MyTeamResponse>& data = reply.responseData.data;
    // The id -1 means a removal only if the save still remembers a team. With 12 saved, an answer
    // of -1 is a removal; with 0 saved it merely says that he has no team, and the last branch
    // below handles it. A failed reply counts as a removal only with the code for an unknown user.
    const bool isRemoved = reply.IsOk() ? data && data->teamId == TEAM_ID_KICKED_FROM && Saved().teamId > 0
                                        : reply.responseData.code == TeamsGameServerConstants::ERROR_USER_NOT_FOUND;
    if (isRemoved) {
        // Asked before SetNoTeam, because the id comes from the save that SetNoTeam updates. The
        // handler uses only the team it is given, so it may run after the player's own has been
        // cleared.
        FindTeamById(Saved().teamId, [](const TeamItem& team) {
            auto record = AnalyticsUtils::Common<DTOLeaveTeam>();
            record.type = NameOf(team.type);
            record.teamId = team.id;
            record.teamItems = team.rating;
            record.members = team.MembersCount;
            record.exclude = LEFT_TEAM_BY_KICK;
            AnalyticsController::Call(&ITeamAnalyticsHandler::LeaveTeam, record);
            TeamRemovedDialog::Tell(team);
        });
        SetNoTeam();
    } else if (!reply.IsOk()) {
        // The flag stays up after a failure, so the next refresh may ask again without waiting for
        // the timer.
        canRefreshTeam = true;
        // Out of reach, a team is what was known of it: at least its badge.
        if (Saved().teamId == 0) return;
        // A full team already held under the saved id is kept as it is. Only if there is none, or
        // another one, does a stub take its place; it has an id and a badge but no members, which
        // LeaveTeam has to allow for.
        if (TeamId() != Saved().teamId) {
            currentTeam = MakeShared<MyTeamItem>();
            currentTeam->id = Saved().teamId;
            currentTeam->badge = Saved().badge;
        }
        return OnMyTeamReady.Raise(currentTeam);
    } else if (data && data->teamId != TEAM_ID_KICKED_FROM) {
        TakeTeam(*data);
    } else {
        // He has left it, and only the answer got lost; or it is in the valley from which he has brought his garden.
        if (currentTeam || Saved().teamId > 0) SetNoTeam();
        // Without a team, invitations and rejections matter to him, so they are fetched
        // separately.
        GetInboxData();
    }
    // Runs after a removal as well, if the reply brought data. It comes after the team has been
    // settled, since TakeTeam may clear the requests against which rejections are checked.
    if (data) TakeAnswers(data->invitesFromTeams, data->rejectsFromTeams);
    // Uses up the permission to refresh: RefreshMyTeamWithChat does nothing more until
    // CheckForMyTeam sets the flag again. Failed replies have returned before this.
    canRefreshTeam = false;
}

void TeamsController::TakeTeam(const MyTeamResponse& data) {
    // Both are read before anything below touches the save; after the update the team would no
    // longer look new, and after the clearing his request would be gone.
    const bool isNew = Saved().teamId != data.teamId, hasAsked = !Saved().IsTeamAvailableForRequest(data.teamId);
    // With 7 saved and 9 in the reply, team 7 is given up first, with its event, and then 9 is
    // taken. With 0 saved there is nothing to leave.
    if (isNew && Saved().teamId > 0) SetNoTeam(); // whatever led him to another team, his points stay with the old one
    currentTeam = MakeShared<MyTeamItem>(data);
    currentTeam->memberItems = data.teamMembers;
    currentTeam->joinRequestItems = data.joinRequests;
    if (isNew && Saved().requestData) Saved().requestData->clear(); // the server has forgotten his other questions, too
    // The save says that he leads it once he has been told.
    NeedShowNewLeaderPopup = Saved().teamId == data.teamId && !Saved().isCreator && IsCreator();
    // The comparison above needs the former teamId in the save, so the update must not move ahead
    // of it.
    Save()->SavesData()->UpdateTeamData();
    // While the popup is due, the save keeps saying that he doesn't lead, so the next reply raises
    // the flag again until he has been told. Someone who leads a team new to the save gets no
    // popup, and isCreator is written at once.
    if (!NeedShowNewLeaderPopup) Saved().isCreator = IsCreator();
    // What was written before he came is no news; that somebody let him in is.
    if (isNew) Save()->SavesData()->sb->SetKeyValuePair(WallSeen, int(DateTimeUtils::GetServerTime() - 60));
    // Raised only after the save is written, so listeners find memory and save in agreement. The
    // members follow, for windows that show only the list.
    OnMyTeamReady.Raise(currentTeam);
    OnTeamMembersReady.Raise(currentTeam->id, currentTeam->memberItems);
    // Stops the one-second timer that RequestTeam started while he waited. The id goes back to 0,
    // which means that none is running, so it is removed only once.
    if (const int id = std::exchange(fastCheckMyTeamInvokeId, 0)) InvokeHelper::RemoveInvoke(id);
    // Whoever came in directly hears nothing here: RequestTeam has withdrawn his request before
    // the team is asked for.
    if (isNew && hasAsked) TellAnswer(*currentTeam, true);
}

void TeamsController::TakeAnswers(const std::vector<std::string>& invitedBy,
                                  const std::vector<std::string>& rejections) {
    // The same rejection may be in many replies. It is told only if he has a request there that
    // isn't yet marked as rejected; marking it before the lookup keeps the next reply from telling
    // it twice.
    for (const std::string& team : rejections) {
        const int id = std::atoi(team.c_str());
        if (IsTeamAvailableForRequest(id) || IsTeamRejected(id)) continue;
        Saved().MakeRequestRejected(team);
        FindTeamById(id, [](const TeamItem& found) { TellAnswer(found, false); });
    }
    // Each reply brings the whole list, so the old one is replaced. An invitation that is gone
    // from the server is gone here, too.
    invitations.clear();
    for (const std::string& team : invitedBy) {
        invitations.push_back(std::atoi(team.c_str()));
        Saved().RemoveRequest(invitations.back()); // whoever is invited needn't ask any more
    }
}

// Nobody sends him the answer: who has knocked looks as often as others look at their wall.
void TeamsController::CheckForAnswers() {
    // Costs no request unless an answer is outstanding.
    if (Saved().IsWaiting())
        AskMyTeamWithChat({this, [this] {
                               // By now the reply has been taken in, so currentTeam shows whether
                               // he has been admitted.
                               if (currentTeam) OnJoinTeam.Raise();
                           }});
}

bool TeamsController::IsTeamAvailableForRequest(int teamId) const { return Saved().IsTeamAvailableForRequest(teamId); }
bool TeamsController::IsTeamRejected(int teamId) const { return Saved().IsRejected(teamId); }

// ---- Founding and leading

static void TellWhyNot(GameServerResponseStatus status, const char* refused) {
    // GameError means that the server was reached and said no, so the given reason fits. Any other
    // status is shown as a missing connection.
    Hint(status == GameServerResponseStatus::GameError ? refused : "Teams.NoInternet");
}

// Serves founding and later changes alike; both go out as the same kind of record. Type 0 is
// reported as "Opened", any other number as "Closed".
static void ReportTeam(const std::string& name, int type, int id, int day) {
    auto record = AnalyticsUtils::Common<DTOCreateTeam>();
    record.teamName = name;
    record.type = NameOf(type == 0 ? TeamType::Opened : TeamType::Closed);
    record.teamId = id;
    record.neededGameDay = day;
    AnalyticsController::Call(&ITeamAnalyticsHandler::CreateTeam, record);
}

// The founding is handed over as a claim, with the team's name as its id and the price as set in
// the asset at this moment.
void TeamsController::CreateTeam(const CreateTeamData& team, Action<bool> callback) {
    const auto founding = MakeShared<TeamFounding>();
    founding->id = team.teamName;
    founding->team = team;
    founding->price = createTeamPrice.value;
    // The handler can be called several times: silences first, then a yes or a no. Only yes and no
    // reach the callback. isTold sits behind a shared pointer, so it outlasts each call: the first
    // silence finds false and shows the hint, the second finds true and shows nothing.
    Claims::Open(founding)->onAnswer.Add([callback, isTold = MakeShared<bool>(false)](Claim::Answer answer) {
        if (answer != Claim::Answer::Silence) return callback(answer == Claim::Answer::Yes);
        if (!std::exchange(*isTold, true)) Hint("Teams.Wait.Text"); // a claim without an answer is asked again later
    });
}

void TeamsController::OnTeamCreated() {
    AskMyTeam({this, [this](const MyTeamReply& reply) {
                   // Set after the reply has been taken in, which works out both values by itself.
                   // The founder knows that he leads the team, so no popup is to tell him.
                   Saved().isCreator = true;
                   NeedShowNewLeaderPopup = false;
                   // Raised even if the question failed, because the team has been founded by
                   // then. The report and the notes need currentTeam and come after the check.
                   OnCreateTeam.Raise();
                   if (!reply.IsOk() || !currentTeam) return;
                   const MyTeamItem& team = *currentTeam;
                   ReportTeam(team.name, int(team.type), team.id, team.minGameDay);
                   GetChatMessages();
               }});
}

// Nothing changes locally until the server agrees, so a refusal leaves the old name and badge
// standing. `data` is captured by value because the reply comes after the caller is done.
void TeamsController::UpdateTeam(const UpdateTeamData& data, Action<> whenDone) {
    server->UpdateTeam(data, {this, [this, data, whenDone](const GameServerResponse<>& reply) {
                                  if (!currentTeam) return;
                                  // A refusal gives no reason, so it is inferred: if the name was
                                  // changed, the name is blamed, otherwise the wording.
                                  if (!reply.IsOk())
                                      return TellWhyNot(reply.status, data.teamName != currentTeam->name
                                                                          ? "Teams.NameTaken"
                                                                          : "Teams.Chat.BadWord");
                                  MyTeamItem& team = *currentTeam;
                                  team.name = data.teamName;
                                  team.description = data.description;
                                  team.badge = data.avatarId;
                                  team.type = TeamType(data.teamType);
                                  team.minGameDay = data.minMatch3Level;
                                  // The save comes before the event and whenDone last, so both
                                  // find the new state.
                                  Save()->SavesData()->UpdateTeamData();
                                  OnUpdateTeam.Raise();
                                  ReportTeam(team.name, data.teamType, team.id, team.minGameDay);
                                  whenDone();
                              }});
}

// The note about it goes first, and `remove` is what happens once it has been sent. If it can't be
// sent, Hint shows why and the member stays. `member` is copied, as the list it came from may
// change in the meantime.
void TeamsController::KickTeamMember(const TeamMemberItem& member) {
    const auto remove = [this, member] {
        server->KickMember(std::to_string(member.id),
                           {this, [this, member](const auto& reply) {
                                if (!currentTeam) return;
                                if (reply.status == GameServerResponseStatus::GameError)
                                    return GetTeamMembers(); // he has left by himself
                                if (!reply.IsOk()) return Hint("Teams.NoInternet");
                                // Taken out at once, so listeners to OnKickTeamMember no longer
                                // find him; GetTeamMembers then fetches the server's list.
                                std::erase_if(currentTeam->memberItems,
                                              [&](const TeamMemberItem& one) { return one.id == member.id; });
                                // His call for energy goes with him. The loop ends right after the
                                // deletion, so it doesn't walk on through a list that may have
                                // changed.
                                for (const ChatMessageItem& note : chatMessages)
                                    if (note.subject == ChatMessageTypes::REQUEST_LIVES_TYPE &&
                                        note.userId == member.id) {
                                        DeleteChatMessage(note.id);
                                        break;
                                    }
                                OnKickTeamMember.Raise(member);
                                GetTeamMembers();
                            }});
    };
    TellOf(ChatMessageTypes::KICKED_GROUP_TYPE, std::to_string(member.id), 0, remove, Hint);
}

void TeamsController::AddTeamMember(int messageId, const std::string& userId, bool isConfirm, Action<bool> callback) {
    server->AddMember(userId, isConfirm,
                      {this, [=, this](const GameServerResponse<bool>& reply) {
                           // Whoever is elsewhere by now waits for no answer.
                           const bool isHeard = AnswerOf(reply) != Claim::Answer::Silence;
                           // A yes and a no both settle the knock, so its note goes. After silence
                           // it stays, and the answer can be given again.
                           if (isHeard)
                               DeleteChatMessage(messageId);
                           else
                               Hint("Teams.NoInternet");
                           if (reply.IsOk()) {
                               OnAddTeamMember.Raise(messageId);
                               // The fresh list decides whether to announce him. After a refusal
                               // the reply is fine as well, but he isn't among the members, so no
                               // note says that he has joined.
                               GetTeamMembers(TeamId(), {this, [this, userId](const auto& members) {
                                                             const auto isIt = [&](const TeamMemberItem& one) {
                                                                 return std::to_string(one.id) == userId;
                                                             };
                                                             if (std::ranges::any_of(members, isIt))
                                                                 TellOf(ChatMessageTypes::JOINED_GROUP_TYPE, userId);
                                                         }});
                           }
                           // Doesn't wait for the list of members; it says only whether the answer
                           // was heard, not whether he is in.
                           callback(isHeard);
                       }});
}

// The callback hears false for a refusal and for a lost connection alike.
void TeamsController::InviteFriend(const std::string& userId, Action<bool> callback) {
    server->InviteMember(userId, {this, [callback](const auto& reply) { callback(reply.IsOk()); }});
}

// ---- Coming and going

static void ReportLeaving(const MyTeamItem& team) {
    auto record = AnalyticsUtils::Common<DTOLeaveTeam>();
    record.type = NameOf(team.type);
    record.teamId = team.id;
    record.members = team.MembersCount;
    record.teamItems = team.rating;
    record.exclude = TeamsController::LEFT_TEAM_SELF;
    AnalyticsController::Call(&ITeamAnalyticsHandler::LeaveTeam, record);
}

void TeamsController::JoinTeam(int teamId) {
    // The old request is dropped so that RequestTeam can enter a fresh one.
    Saved().RemoveRequest(teamId); // he may have asked while the team was closed
    RequestTeam(teamId, [](bool isWaiting) {
        if (isWaiting) Hint("Teams.UnderConsideration"); // it has closed since he saw it
    });
}

// Whatever the status says, the team is asked for, since a join may have worked although its reply
// was lost. `before` holds on to the former team, because taking in the reply replaces
// currentTeam.
void TeamsController::OnJoined(int teamId, GameServerResponseStatus status) {
    AskMyTeam({this, [this, teamId, status, before = currentTeam](const MyTeamReply&) {
                   OnJoinTeam.Raise();
                   // Being in the wanted team is the only proof of success. Otherwise a refusal is
                   // explained by a full team, and anything else by the connection.
                   if (TeamId() != teamId) return TellWhyNot(status, "Teams.MaxMembers");
                   // Leaving the old team is reported only now that the new one is certain, from
                   // the copy kept in `before`.
                   if (before && before->id != teamId) ReportLeaving(*before);
                   TellOf(ChatMessageTypes::JOINED_GROUP_TYPE, ServerId());
                   GetChatMessages();
                   auto record = AnalyticsUtils::Common<DTOJoinTeam>();
                   record.teamId = TeamId();
                   record.members = MembersCount();
                   record.teamItems = currentTeam->rating;
                   AnalyticsController::Call(&ITeamAnalyticsHandler::JoinTeam, record);
               }});
}

void TeamsController::RequestTeam(int teamId, Action<bool> then) {
    // Entered before the server is asked and taken back if there is nothing to wait for. If he has
    // to wait, it remains, and TakeTeam later knows from it that an answer is to be told.
    Saved().AddRequest(teamId, TEAM_REQUEST_LIMIT_HOURS);
    server->JoinTeam(
        teamId, {this, [this, teamId, then](const GameServerResponse<int>& reply) {
                     // A number above 0 means waiting. 0, no data or a failed reply all lead to
                     // OnJoined, which finds out what really happened.
                     const bool isWaiting = reply.IsOk() && reply.responseData.data && *reply.responseData.data > 0;
                     if (!isWaiting) Saved().RemoveRequest(teamId); // nobody will answer it
                     then(isWaiting);
                     // The request has been removed before this, so TakeTeam doesn't announce an
                     // answer to someone who walked straight in.
                     if (!isWaiting) return OnJoined(teamId, reply.status);
                     TellOf(ChatMessageTypes::JOINED_WANTS_TYPE, ServerId(), teamId);
                     // A second request would otherwise leave the first timer running with its id
                     // lost, and nothing could stop it.
                     if (fastCheckMyTeamInvokeId) InvokeHelper::RemoveInvoke(fastCheckMyTeamInvokeId);
                     // Lifts the limit on refreshing every second instead of once per
                     // myTeamRefreshTime, so that an admission shows soon. TakeTeam ends it.
                     fastCheckMyTeamInvokeId = InvokeHelper::Invoke({this, &TeamsController::CheckForMyTeam}, 1, true);
                     OnRequestTeam.Raise(teamId);
                     // The team isn't his, so its figures have to be looked up for the report. If
                     // it isn't found, nothing is reported.
                     FindTeamById(teamId, [](const TeamItem& team) {
                         auto record = AnalyticsUtils::Common<DTOJoinTeam>();
                         record.teamId = team.id;
                         record.members = team.MembersCount;
                         record.teamItems = team.rating;
                         AnalyticsController::Call(&ITeamAnalyticsHandler::RequestJoinTeam, record);
                     });
                 }});
}

void TeamsController::LeaveTeam() {
    OnLeaveTeamStartRequest.Raise();
    // Without a team there is nothing to ask, but listeners who heard the start still hear the
    // end.
    if (!currentTeam) return OnLeaveTeam.Raise();
    // He may have left it before, and only the answer got lost.
    const auto tellIfHeStays = [this](const char* why) {
        // Taking in this reply clears the team if the server no longer has him in it, and then the
        // hint is left out. If the server can't be reached, the team stays, and he is told why.
        AskMyTeam({this, [this, why](const MyTeamReply&) {
                       if (currentTeam) Hint(why);
                   }});
    };
    const auto exit = [this, tellIfHeStays] {
        server->ExitFromTeam({this, [this, tellIfHeStays](const GameServerResponse<>& reply) {
                                  if (!reply.IsOk()) return tellIfHeStays("Teams.NoInternet");
                                  if (!currentTeam) return;
                                  // Must come before SetNoTeam, which clears the team that the
                                  // report reads.
                                  ReportLeaving(*currentTeam);
                                  SetNoTeam();
                              }});
    };
    // Of a team that is no more than its badge nothing is known to tell.
    if (currentTeam->FindMember(std::atoi(ServerId().c_str())))
        TellOf(ChatMessageTypes::LEFT_GROUP_TYPE, ServerId(), 0, exit, tellIfHeStays);
    else
        exit();
}

// ---- Others

void TeamsController::GetTeamMembers(int teamId, Action<const std::vector<TeamMemberItem>&> callback) {
    // 0 stands for no team. Letting only other ids through also makes the comparison in the reply
    // a proof that currentTeam exists.
    if (!teamId || !server) return;
    server->GetTeamMembers(teamId, {this, [this, teamId, callback](const Shared<std::vector<TeamMemberItem>>& reply) {
                                        if (!reply) return; // what was known of them still holds
                                        const std::vector<TeamMemberItem> members = *reply;
                                        // Compared when the reply arrives: if he has changed teams
                                        // meanwhile, the list goes to listeners without being put
                                        // into the wrong team.
                                        if (teamId == TeamId()) {
                                            currentTeam->memberItems = members;
                                            currentTeam->MembersCount = int(members.size());
                                        }
                                        OnTeamMembersReady.Raise(teamId, members);
                                        callback(members);
                                    }});
}

// An empty result and a failure are different things: with no match the callback gets an empty
// list, without a reply only whenNot runs.
void TeamsController::FindTeams(const std::string& name, Action<const std::vector<TeamItem>&> callback,
                                Action<> whenNot) {
    server->FindTeam(name, [callback, whenNot](const Shared<std::vector<TeamResponseData>>& reply) {
        if (!reply) return whenNot();
        std::vector<TeamItem> teams;
        for (const TeamResponseData& data : *reply) teams.emplace_back(data);
        callback(teams);
    });
}

// Searches by a special name, so 12 becomes "id:12". The callback stays silent if no team is found
// or the server gives no reply; don't hang any needed step on it.
void TeamsController::FindTeamById(int teamId, Action<const TeamItem&> callback) {
    FindTeams(GetFormattedSearchNameById(teamId), [callback](const std::vector<TeamItem>& teams) {
        if (!teams.empty()) callback(teams.front());
    });
}

void TeamsController::GetTopPlayersData(Action<> whenNot) {
    if (!server || !GameServer::Instance().ReachableAndOnline()) return;
    server->GetTopPlayersList({this, [this, whenNot](const Shared<std::vector<TopPlayerData>>& players) {
                                   // The list goes out by event to whoever listens; whenNot is
                                   // only for a request that got no list.
                                   if (players) return OnGotTopPlayers.Raise(*players);
                                   Hint("Teams.NoInternet");
                                   whenNot();
                               }});
}

void TeamsController::GetPlayersFbFriendsData() {
    if (!server || !GameServer::Instance().ReachableAndOnline()) return;
    GameServer::Instance().Invite->RequestFriendsList(
        {this, [this](Shared<ConnectFriendResponse> friends) {
             // Friends are asked for in two ways. `ids` holds those the game server knows by its
             // own ids; `neighbours` holds the platform's friends missing from that list. If the
             // server knows player 5 as A, and the platform names A and B, ids gets "5" and
             // neighbours gets B. Without a friends reply, the platform's friends all go to
             // neighbours.
             std::vector<std::string> ids, neighbours;
             if (friends)
                 for (const auto& one : friends->friends) ids.push_back(std::to_string(one.id));
             for (const Shared<FBFriend>& one : OverTheFence().GetFriends())
                 if (!friends ||
                     !std::ranges::count(friends->friends, one->FriendId, &ConnectFriendResponse::FriendInfo::fbid))
                     neighbours.push_back(one->FriendId);
             server->GetFriendsData(ids, neighbours, {this, [this](const Shared<std::vector<TopPlayerData>>& players) {
                                                          if (players) OnGotFriendsPlayers.Raise(*players);
                                                      }});
         }});
}

void TeamsController::GetInboxData() {
    if (!server || !GameServer::Instance().ReachableAndOnline()) return;
    server->GetTeamInboxData({this, [this](const Shared<TeamInboxData>& inbox) {
                                  if (!inbox) return;
                                  // Before the event, so that listeners who ask IsInvited or
                                  // IsTeamRejected get the new answer.
                                  TakeAnswers(inbox->teamsInvitedMe, inbox->teamsRejectedMe);
                                  OnGotTeamInboxData.Raise(*inbox);
                              }});
}

// ---- Badges

Ref<engine::Sprite> TeamsController::BadgeIcon(int badge) const {
    // The last two digits are the sign: 307 gives sign 7 on back 3. A negative remainder turns
    // into a huge size_t, fails the range check and yields no sprite, like a sign that is too
    // high.
    const size_t icon = size_t(badge % 100);
    return badgeIcons && icon < badgeIcons->array.size() ? badgeIcons->array[icon] : Ref<engine::Sprite>();
}

Ref<engine::Sprite> TeamsController::BadgeBack(int badge) const {
    const size_t back = size_t(badge / 100);
    // Unlike the sign, an unknown back falls back to the first one, so a badge keeps some ground
    // as long as the asset has any backs.
    return badgeBacks.empty() ? Ref<engine::Sprite>() : badgeBacks[back < badgeBacks.size() ? back : 0].sprite;
}

// Either image may be empty; a window that shows only one part passes just that.
void TeamsController::ShowBadge(int badge, const Ref<engine::Image>& back, const Ref<engine::Image>& icon) const {
    if (back) back->SetSprite(BadgeBack(badge));
    if (icon) icon->SetSprite(BadgeIcon(badge));
}

} // namespace Teams
