/*
 * It keeps the scores of team tournaments, where the team's total and the player's own share are
 * counted side by side. Points from play go through AddScoresFromHO or AddScoresFromMeta into
 * AddMine. Server data comes back through InitializeByData, which puts on top whatever the server
 * hasn't counted yet. The chest event adds its own rules for when points still matter, and
 * AdditionalChestTournamentEventPart lets another tournament show that chest and ask for its
 * reward. The personal score and the chest's state live in the saved TournamentBlock, so the
 * part's fields and the save have to change together.
 */
#include "events/fair/team_tournaments.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/windows/detail_reward_dialog.h"
#include "economy/windows/fly_object_dialog.h"
#include "events/fair/tournament_reward_event.h"
#include "events/special_events/event_record.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "network/server/game_server.h"
#include "network/server/server_records.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "persistence/tournaments/tournament_block.h"
#include "social/teams/teams_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Returns a reference into the save, so writing through it changes the data that the next SaveAll
// stores.
static TournamentBlock& Remembered() { return *Save()->SavesData()->tb; }

// ---- The tournament

int TeamTournamentPart::MyScores() const { return Remembered().GetUserTeamTournamentPersonalScore(type); }
void TeamTournamentPart::SetMyScores(int value) { Remembered().SetUserTeamTournamentPersonalScore(type, value); }

// The share is held twice, in the save and in IndividualScore, and both must move by the same
// amount. The team's Scores is not touched here.
void TeamTournamentPart::AddMine(int points) {
    SetMyScores(MyScores() + points);
    IndividualScore += points;
}

int TeamTournamentPart::InitializeByData(const M3TournamentDTO& data, M3TournamentStatus status) {
    // The difference has to be measured before IndividualScore is overwritten below. With 50
    // points here and 30 from the server, missing is 20. If the server has 60, it is 0, and the
    // server's number wins. Data that isn't the player's own never gets anything added.
    const int missing = IsOwn(data) ? std::max(0, IndividualScore - data.individualScore) : 0;
    Take(data, status);
    Scores += missing;
    // The previous score stays at the server's number while the current one includes the missing
    // points. In the example above that is 30 and 50.
    PrevIndividualScore = data.individualScore;
    IndividualScore = data.individualScore + missing;
    SetMyScores(IndividualScore);
    return missing;
}

void TeamTournamentPart::GetLeaderBoard(Action<Leaderboard> callback, TeamLeaderboardTypes table) {
    // One request brings all tables. The choice between the team's members and the teams is made
    // only when the answer arrives.
    const auto received = [this, callback, table](TournamentGameServer::Leaderboards all) {
        if (table == TeamLeaderboardTypes::players)
            OnGetMyTeamLeaderBoard(all, callback);
        else
            OnGetLeaderBoard(all, callback);
    };
    TournamentGameServer::Instance().GetLeaderBoards({this, received}, type, table, 0);
}

void TeamTournamentPart::OnGetMyTeamLeaderBoard(const Shared<std::vector<M3TournamentLeaderboard>>& all,
                                                const Action<Leaderboard>& callback) {
    const Leaderboard own = Own(all);
    // Without a table of his own team the last known place stays as it was. The callback still
    // runs and gets the empty result, so callers must test it. A place of -1 means that the table
    // came but the player isn't in it.
    if (own) {
        Rank(*own);
        positionMyByRank = own->Mine() ? own->Mine()->rank : -1;
    }
    callback(own);
}

void TeamTournamentPart::Rank(M3TournamentLeaderboard& leaderboard) {
    // Only the first row is looked at: a rank above 0 there means that the whole table has its
    // places already.
    if (leaderboard.list.empty() || leaderboard.list.front().rank > 0) return;
    // The stable sort leaves equal scores in the order they came, and equals still get different
    // places. Scores 5, 9, 9 become 9, 9, 5 with ranks 1, 2, 3.
    std::ranges::stable_sort(leaderboard.list, std::greater(), &M3TournamentLeaderboardDTO::score);
    for (int rank = 0; M3TournamentLeaderboardDTO & row : leaderboard.list) row.rank = ++rank;
}

// A player without a team has no table to ask for. Nothing is sent then and the callback is not
// called, so a caller must not wait for it.
void TeamTournamentPart::GetLeaderBoardByKey(Action<Leaderboard> callback, TeamLeaderboardTypes table) {
    const auto& team = Game()->TeamsController()->CurrentTeam();
    if (team)
        TournamentGameServer::Instance().GetTeamFinishLeaderBoardByKey(
            LeaderboardKey, std::to_string(team->id), table, {this, [this, callback](Leaderboard leaderboard) {
                                                                  // This comes before the callback, which may already
                                                                  // rely on the new position.
                                                                  UpdatePositionByRank(leaderboard);
                                                                  callback(leaderboard);
                                                              }});
}

static MainScreenEffects& Flights() { return *MainScreenEffects::Instance(); }
Shared<IFlyEffectPresenter> TeamTournamentPart::GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) {
    return Flights().CollectTopFinderTournamentItems(place, from, to);
}
Shared<IFlyEffectPresenter> TeamTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Flights().CollectTopFinderTournamentItemsMainUI(place, from, to);
}
Shared<IFlyEffectPresenter> TeamStarsTournamentPart::GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) {
    return Flights().CollectTopStarsTournamentItemsMainUI(place, from, to);
}
Shared<IFlyEffectPresenter> TeamStarsTournamentPart::GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) {
    return Flights().CollectTopStarsTournamentItemsMainUI(place, from, to);
}

// The shared code may change FinishTournament while it takes the server's data. The chest puts
// back the value from before, so an update from the server leaves that flag alone.
int TeamChestTournamentPart::InitializeByData(const M3TournamentDTO& data, M3TournamentStatus status) {
    const bool wasFinished = FinishTournament;
    const int missing = TeamTournamentPart::InitializeByData(data, status);
    FinishTournament = wasFinished;
    return missing;
}

// ---- Its event

void TeamsTournamentEventItem::Describe(ClassInfo<TeamsTournamentEventItem>& c) {
    c.Base<TournamentEventItem>();
    FIELDS(c, usersInTeamToJoin);
}

Teams::TeamsController& TeamsTournamentEventItem::TeamsController() { return *Game()->TeamsController(); }
bool TeamsTournamentEventItem::UserInTeam() const { return bool(TeamsController().CurrentTeam()); }
// The limit is inclusive: with the default of 2, a team of two is enough and a single member is
// not.
bool TeamsTournamentEventItem::HasNecessaryUsersInTeam() const {
    return UserInTeam() && TeamsController().MembersCount() >= usersInTeamToJoin;
}

void TeamsTournamentEventItem::Init() {
    TournamentEventItem::Init();
    // The item may be set up before there is a game or a teams controller, and then it hears
    // nothing of team changes. Creating and joining a team share one handler, because both call
    // for the same update.
    if (GameController::HasInstance() && Game()->TeamsController()) {
        TeamsController().OnLeaveTeam.Add(this, &TeamsTournamentEventItem::OnLeaveTeam);
        for (Event<>* change : {&TeamsController().OnCreateTeam, &TeamsController().OnJoinTeam})
            change->Add(this, &TeamsTournamentEventItem::OnJoinTeam);
    }
}

void TeamsTournamentEventItem::StartEvent() {
    TournamentEventItem::StartEvent();
    // The personal score outlives the event in the save, so it has to be cleared here or the last
    // tournament's points would count in the new one.
    if (const auto part = MainTeamTournamentPart()) part->SetMyScores(0);
}

void TeamsTournamentEventItem::UpdatedPrepared() {
    TournamentEventItem::UpdatedPrepared();
    // CanUploadPoints looks at the number of members only until the player has joined, so after
    // that the list needn't be asked for here.
    if (IsAvailable() && !joined && UserInTeam()) TeamsController().GetTeamMembers();
}

void TeamsTournamentEventItem::Keep(EventRecord& record) {
    // The base goes first, so that the correction below works on what it has read. The correction
    // can only turn joined off, never on.
    TournamentEventItem::Keep(record);
    // Older games let players without a team join, whose points counted nowhere.
    if (record.Reads()) joined &= Save()->SavesData()->teamData->teamId > 0;
}

void TeamsTournamentEventItem::AddScoresFromHO(int scores) {
    TournamentEventItem::AddScoresFromHO(scores);
    if (const auto part = MainTeamTournamentPart()) part->AddMine(scores);
}
void TeamsTournamentEventItem::AddScoresFromMeta(int scores) {
    TournamentEventItem::AddScoresFromMeta(scores);
    if (const auto part = MainTeamTournamentPart()) part->AddMine(scores);
}

void TeamsTournamentEventItem::SetFlyData() {
    const auto part = MainTournamentPart();
    // Only the star tournament goes on from here; other types keep the usual flight.
    if (!part || part->type != M3TournamentType::_teamStars) return TournamentEventItem::SetFlyData();
    if (totalScoresInHOScene < 1 || lockFlyPointsToButton) return;
    // Taking the points and zeroing them in one step keeps them from flying twice. With Scores at
    // 120 and 20 points collected, the flight carries 20 and starts counting from 100. While the
    // button is locked, the return above leaves them for later.
    const int points = std::exchange(totalScoresInHOScene, 0);
    Fly(points, part->Scores - points, false);
}

Ref<UIFlyTextElement> TeamsTournamentEventItem::GetDefaultFlyTextElement() const {
    const auto part = MainTournamentPart();
    if (!part || part->type != M3TournamentType::_teamStars) return TournamentEventItem::GetDefaultFlyTextElement();
    return Windows()->GetWindow<FlyObjectDialog>(UIConstants::DIALOG_FLY_OBJECT)->GetStarsTournamentFlyTextElement();
}

void TeamsTournamentEventItem::ShowPopup() {
    if (UserInTeam())
        TournamentEventItem::ShowPopup();
    else
        ShowNotJoinedPopupInQueue();
}

void TeamsTournamentEventItem::SetDefaultRank() const {
    constexpr int LastPlayer = 9'999'999, FarTeam = 10; // from where the table will climb
    TournamentBlock& block = Remembered();
    // Only the pair of ranks that belongs to this type is written, so the ranks remembered for the
    // other one survive.
    if (GetTournamentPartByType(M3TournamentType::_teamStars)) {
        block.teamStarChestPlayerRank = LastPlayer;
        block.teamStarChestTeamRank = FarTeam;
    } else {
        block.topTeamPlayerRank = LastPlayer;
        block.topTeamTeamRank = FarTeam;
    }
}

void TeamsTournamentEventItem::OnLeaveTeam() {
    // The call is virtual, so the chest clears its own flag too. The server's tournaments are
    // marked dirty only after the local state is gone.
    ClearTournaments();
    TournamentGameServer::Instance().SetDirtyTournaments();
}

void TeamsTournamentEventItem::ClearTournaments() {
    joined = false;
    if (const auto part = MainTeamTournamentPart()) {
        part->Id.clear();
        part->SetMyScores(0);
        // IndividualScore must fall along with the saved score. Otherwise InitializeByData could
        // take the old points for ones the server lacks and add them to the next team's total.
        part->Scores = part->PrevScores = part->IndividualScore = part->PrevIndividualScore = 0;
        part->FinishTournament = false;
    }
    Save()->SaveAll(false);
    // Raised last, so listeners find the scores cleared and saved.
    OnTournamentClear.Raise();
}

// ---- The chest's event

bool TeamChestTournamentEventItem::IsRewarded() const {
    const auto chest = TeamChestTournamentPart();
    // Either sign is enough: the flag in the save or the status Taken on the part.
    return Remembered().teamStarChestTournamentBlock->rewarded || (chest && chest->Status == M3TournamentStatus::Taken);
}
int TeamChestTournamentEventItem::FirstJoinedTeamId() const {
    return Remembered().teamStarChestTournamentBlock->startTeamId;
}

void TeamChestTournamentEventItem::SetServerSettings(const SpecialEventDTO& dto) {
    TeamsTournamentEventItem::SetServerSettings(dto);
    // Emptied first, so that settings without custom data don't keep the limit of earlier ones.
    teamChestCustomData = {};
    if (!dto.customData.empty()) engine::FromJson(dto.customData, teamChestCustomData);
}

bool TeamChestTournamentEventItem::CanAddTaskLogic() const {
    const auto chest = TeamChestTournamentPart();
    // A target of 0 doesn't count as full. A full chest still takes points from a player who has
    // none in it: with 120 of 100 he may play on at 0 points of his own, but not at 5.
    return chest && !IsRewarded() && !IsChestAlreadyEarned &&
           (chest->Scores < chest->PointTarget || chest->PointTarget == 0 || chest->IndividualScore == 0);
}

std::vector<Shared<EventPartHOTaskLogic>> TeamChestTournamentEventItem::GetAdditionalHOTaskLogics() const {
    return CanAddTaskLogic() ? TeamsTournamentEventItem::GetAdditionalHOTaskLogics()
                             : std::vector<Shared<EventPartHOTaskLogic>>();
}

void TeamChestTournamentEventItem::AddGlobalTaskLogics() {
    if (CanAddTaskLogic()) TeamsTournamentEventItem::AddGlobalTaskLogics();
}

void TeamChestTournamentEventItem::UpdatedPrepared() {
    TeamsTournamentEventItem::UpdatedPrepared();
    // CanAddTaskLogic only stops new tasks from being added, so those already running have to be
    // removed here.
    if (IsRewarded()) RemoveGlobalTaskLogics();
}

void TeamChestTournamentEventItem::AddScoresFromMeta(int scores) {
    TeamsTournamentEventItem::AddScoresFromMeta(scores);
    const auto part = MainTournamentPart();
    // The flag is set afresh on each call and read in OnUploadScore. It asks for an update on the
    // first points of a player who hasn't joined, or when an active chest reaches its target, as
    // at 100 of 100.
    needUpdateTournaments =
        (!joined && scores > 0) || (part->Scores >= part->PointTarget && part->Status == M3TournamentStatus::Active);
}

void TeamChestTournamentEventItem::OnUploadScore(const List& list) {
    if (needUpdateTournaments) UpdateTournaments(false);
    TeamsTournamentEventItem::OnUploadScore(list);
    int& firstTeam = Remembered().teamStarChestTournamentBlock->startTeamId;
    // The first team is written once, and only after an upload with a list while online. Later
    // teams don't replace it until ProcessEnd sets it back to 0.
    if (firstTeam == 0 && list && GameServer::Instance().ReachableAndOnline()) firstTeam = TeamsController().TeamId();
}

void TeamChestTournamentEventItem::ProcessEnd() {
    TeamsTournamentEventItem::ProcessEnd();
    if (HasSave()) Remembered().teamStarChestTournamentBlock->startTeamId = 0;
    IsChestAlreadyEarned = false;
}

void TeamChestTournamentEventItem::ClearTournaments() {
    // The base raises OnTournamentClear before the flag below falls, so listeners still see its
    // old value.
    TeamsTournamentEventItem::ClearTournaments();
    IsChestAlreadyEarned = false;
}

// ---- The chest beside another tournament

void AdditionalChestTournamentEventPart::Describe(ClassInfo<AdditionalChestTournamentEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, compositeTournamentItem);
}

Shared<TeamChestTournamentEventItem> AdditionalChestTournamentEventPart::Chest() const {
    return Game()->SpecialEvents()->GetSpecialItemById<TeamChestTournamentEventItem>(compositeTournamentItem);
}
Ref<TeamChestTournamentPart> AdditionalChestTournamentEventPart::CompositeTournamentPartTeamChest() const {
    return Chest() ? Chest()->TeamChestTournamentPart() : nullptr;
}

int AdditionalChestTournamentEventPart::MaxProgress() const {
    const auto chest = Chest();
    // The larger number counts: a target of 100 with a limit of 150 gives 150. Without a chest it
    // is 0, which IsMaxPointsReached never takes for full.
    return chest ? std::max(chest->TeamChestTournamentPart()->PointTarget, chest->MaxPointsLimit()) : 0;
}
int AdditionalChestTournamentEventPart::CurrentProgress() const {
    const auto part = CompositeTournamentPartTeamChest();
    // The part and the table may be updated at different times, so the one further ahead is shown:
    // 60 and 80 give 80.
    return std::max(part ? part->Scores : 0, currentProgressFromLeaderboard);
}

bool AdditionalChestTournamentEventPart::IsTeamChestAlreadyFinished() const {
    // This asks the tournament that hosts the chest, not the chest's own part.
    const auto host = EventItem.As<TournamentEventItem>();
    return host && host->MainTournamentPart()->FinishTournament;
}
bool AdditionalChestTournamentEventPart::IsChestAvailable(M3TournamentStatus status) const {
    const auto chest = Chest();
    return chest && chest->IsAvailable() && !chest->IsChestAlreadyEarned &&
           chest->TeamChestTournamentPart()->Status == status;
}
bool AdditionalChestTournamentEventPart::IsEnd() const {
    const auto part = CompositeTournamentPartTeamChest();
    return part && part->Status == M3TournamentStatus::End;
}
bool AdditionalChestTournamentEventPart::CanGetReward() const {
    const auto part = CompositeTournamentPartTeamChest();
    // A chest whose time is over needs no points of the player's own. One that is merely full
    // does.
    return !IsRewarded() && (IsEnd() || (IsMaxPointsReached() && part && part->IndividualScore > 0));
}
bool AdditionalChestTournamentEventPart::IsRewarded() const {
    return Chest() ? Chest()->IsRewarded() : Remembered().teamStarChestTournamentBlock->rewarded;
}

// The chest's whole saved block goes back to its defaults, the rewarded flag and the first team
// included.
void AdditionalChestTournamentEventPart::StartEvent() {
    *Remembered().teamStarChestTournamentBlock = {};
    ForgetProgress();
    Save()->SaveAll(false);
}

void AdditionalChestTournamentEventPart::UpdateEvent() {
    const auto chest = Chest();
    if (!chest) return;
    // Once the host is finished, this flag makes CanAddTaskLogic refuse further tasks for the
    // chest.
    chest->IsChestAlreadyEarned = IsTeamChestAlreadyFinished();
    // The progress belongs to the team that was left.
    chest->OnTournamentClear.Add(this, &AdditionalChestTournamentEventPart::ForgetProgress);
}

void AdditionalChestTournamentEventPart::ChestClick(const Ref<engine::RectTransform>& buttonRect) {
    if (CanGetReward() && GameServer::IsInternetReachable())
        ProcessCompleteReward(buttonRect);
    else
        ShowInfoTooltip(buttonRect);
}

void AdditionalChestTournamentEventPart::ShowInfoTooltip(const Ref<engine::RectTransform>& buttonRect) {
    const auto part = CompositeTournamentPartTeamChest();
    if (IsRewarded() || !part || part->Prizes().empty()) return;
    Windows()->GetWindow("DetailRewardDialog")->Open({}, {part->Prizes(), buttonRect});
}

void AdditionalChestTournamentEventPart::ProcessCompleteReward(const Ref<engine::RectTransform>& buttonRect) {
    const auto rewards = Game()->SpecialEvents()->GetSpecialItemById<TournamentRewardEventItem>(
        GameConstants::ID_EVENT_TOURNAMENT_REWARD);
    // The reward is found by the host tournament's id, not the chest's. If no part depends on it,
    // the tap ends without a window.
    const Ref<TournamentRewardPartDependent> mould =
        rewards ? rewards->GetPart<TournamentRewardPartDependent>([this](const TournamentRewardPartDependent& part) {
            return part.dependentTournamentId == EventItem->id;
        })
                : nullptr;
    if (!mould) return;
    // Subscribed before the request below, so that a chest handed out at once is noticed too.
    rewards->OnChestTaken.Add(this, [this] { OnCompositeEventComplete.Raise(); });
    // The valley may lack a thing that is still on its way.
    rewards->ProcessRewardrDirectly(mould->dependentTournamentType,
                                    {this, [this, rewards, buttonRect, chest = mould->type] {
                                         // If the chest isn't the next reward after processing,
                                         // the player sees what it holds instead of nothing.
                                         if (!rewards->IsNext(chest)) ShowInfoTooltip(buttonRect);
                                     }});
}
