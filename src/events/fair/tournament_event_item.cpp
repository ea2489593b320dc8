/*
 * Keeps a tournament's points, its standing with the server and its windows in step. Points are
 * first added to the main TournamentPart; what the server doesn't know yet is handed to
 * TournamentPointsController, and the answer to that marks the player as joined. Prepare holds the
 * event back until the server's list or a time limit comes, CompletePrepare puts the matching
 * entry aside, and UpdatedPrepared applies it, in that order. Later refreshes go through
 * UpdateTournaments and OnGotTournaments. The joined flag decides which window opens and whether
 * the icon outlasts the event's time; ProcessEnd clears it.
 */
#include "events/fair/tournament_event_item.h"

#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/timing/invoke_helper.h"
#include "economy/windows/fly_object_dialog.h"
#include "events/fair/booth_invitation.h"
#include "events/fair/tournament_event_save_item.h"
#include "events/fair/tournament_reward_event.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/game_server.h"
#include "network/valleys.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/progress_flags.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void TournamentEventItem::Describe(ClassInfo<TournamentEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, notJoinedPopupName, infoPopupName, lockFlyPointsToButton);
}

TournamentPointsController& TournamentEventItem::TournamentPointsController() {
    // One controller serves the tournament events, so its OnGotTournaments event is shared: an
    // item has to pick its own entry out of the list it gets.
    return *Game()->SpecialEvents()->TournamentPoints;
}

Ref<TournamentPart> TournamentEventItem::GetTournamentPartByType(M3TournamentType type) const {
    return GetPart<TournamentPart>([type](const TournamentPart& part) { return part.type == type; });
}

// ---- Points

void TournamentEventItem::AddScoresFromHO(int scores) {
    // The points go into the total at once and also wait here until SetFlyData shows them. With
    // 100 points, 20 more make Scores 120 and leave 20 to fly.
    totalScoresInHOScene += scores;
    if (const auto part = MainTournamentPart()) part->Scores += scores;
}

void TournamentEventItem::AddScoresFromMeta(int scores) {
    // Nothing is put aside here, so SetFlyData won't show these points; a caller that wants them
    // to fly uses SetFlyDataMainScene.
    if (const auto part = MainTournamentPart()) part->Scores += scores;
}

void TournamentEventItem::OnUploadScore(const List& list) {
    // Say the entry put aside has 100 points and the part 130: applied after the upload, it would
    // make InitializeByData report the same 30 as unsent. A list without an entry of this kind
    // empties the cache, a null list leaves it as it is.
    if (cashedTournament && list) cashedTournament = Own(list); // the former news would tell of these points again
    joined = true;
    Save()->Progress()->AddFUEFlags(FUEFlags::TournamentLevelCompleted);
}

void TournamentEventItem::SetFlyData() {
    // While flying is locked the waiting points are kept, not cleared.
    if (totalScoresInHOScene < 1 || lockFlyPointsToButton) return;
    const int points = std::exchange(totalScoresInHOScene, 0);
    // Scores already holds the new points: 120 with 20 fresh ones gives 100 as the earlier value.
    // The exchange above keeps the same points from flying twice.
    Fly(points, Scores() - points, true);
}

void TournamentEventItem::SetFlyDataMainScene(int pointsCount) {
    // These points come with 0 as the earlier value, and totalScoresInHOScene is left alone, since
    // they were never added to it.
    if (pointsCount >= 1 && !lockFlyPointsToButton) Fly(pointsCount, 0, false);
}

void TournamentEventItem::Fly(int points, int before, bool fromLevel) const {
    FlyEffectTournamentData data;
    // The data takes a non-const reference, while Fly itself changes nothing in the event; hence
    // the cast.
    data.tournamentEventItem = Ref(const_cast<TournamentEventItem*>(this));
    data.pointsInHO = points;
    data.prevPoints = before;
    data.isShowingFlyItem = fromLevel;
    data.flyAnimType = fromLevel ? FlyingElementAnimType::tPointsAdded : FlyingElementAnimType::DailyTaskPointsAdded;
    data.flyTextVectorSide = data.flyMoveTextVectorSide = BesideIcon;
    data.flyTextMould = GetDefaultFlyTextElement();
    Windows()
        ->GetWindow<FlyObjectDialog>(UIConstants::DIALOG_FLY_OBJECT)
        ->RewardOperation<TournamentAddPointsProcess>()
        ->Add(data);
}

Ref<UIFlyTextElement> TournamentEventItem::GetDefaultFlyTextElement() const {
    // Virtual, so that a derived event can bring its own text element while Fly stays as it is.
    return Windows()->GetWindow<FlyObjectDialog>(UIConstants::DIALOG_FLY_OBJECT)->GetDefaultFlyTextElement();
}

// ---- The server's news

Shared<M3TournamentDTO> TournamentEventItem::Own(const List& list) const {
    // Null comes back without a main part, a list or an entry of the part's kind. The first match
    // is copied, so keeping it in cashedTournament doesn't keep the whole list alive.
    if (const auto part = MainTournamentPart(); part && list)
        for (const M3TournamentDTO& one : *list)
            if (one.m3TourType == part->type) return MakeShared<M3TournamentDTO>(one);
    return {};
}

void TournamentEventItem::UpdateTournaments(bool force) {
    if (!IsAvailable()) return;
    // Listening starts before asking, so that an answer given within the call itself isn't missed.
    TournamentPointsController().OnGotTournaments.Add(this, &TournamentEventItem::OnGotTournaments);
    TournamentPointsController().UpdateTournaments(force);
}

void TournamentEventItem::OnGotTournaments(List list) {
    // One answer is enough: lists that others ask for later pass this handler by until
    // UpdateTournaments adds it again.
    TournamentPointsController().OnGotTournaments.Remove(this, &TournamentEventItem::OnGotTournaments);
    const Shared<M3TournamentDTO> own = Own(list);
    if (!own) return;
    // With true, points the server lacks are uploaded at once; UpdatedPrepared passes false and
    // leaves them with AddPoints.
    UpdateTournamentByData(*own, true);
    OnUpdateEvent.Raise();
}

// There must be a main part, as it isn't checked here. Both callers make sure of that by taking
// the data from Own, which gives nothing without one.
void TournamentEventItem::UpdateTournamentByData(const M3TournamentDTO& data, bool forceUpload) {
    cashedTournament = nullptr; // these news are newer
    const auto part = MainTournamentPart();
    // With 100 points here and 80 on the server, 20 are unsent and go to AddPoints. If the server
    // has as many or more, the result is 0 and nothing is sent.
    const int unsyncScores = part->InitializeByData(data, data.status);
    // A list that is behind may not show points already sent; adding the difference again could
    // count them twice.
    if (unsyncScores <= 0 || TournamentGameServer::Instance().IsListBehind()) return;
    TournamentPointsController().AddPoints({NameOf(part->type), unsyncScores},
                                           {this, [this](List list) { OnUploadScore(list); }});
    if (forceUpload) TournamentPointsController().UploadPoints();
}

void TournamentEventItem::UpdateTournamentLeaderboard() {
    if (const auto part = MainTournamentPart()) part->UpdateLeaderboard({});
}

// ---- Its life

void TournamentEventItem::Prepare() {
    // An event that isn't available has nothing to wait for and stays ready.
    IsReady = true;
    if (!IsAvailable()) return;
    // Others go on playing while one looks at the garden.
    if (Valleys::IsShared() && !std::exchange(asksAgain, true))
        InvokeHelper::Invoke({this,
                              [this] {
                                  // The exchange above sets up this repeating call once per item,
                                  // even if Prepare runs again. Availability is checked anew each
                                  // time, within UpdateTournaments.
                                  UpdateTournaments(false);
                                  // The icon over the garden shows the player's place, too.
                                  if (joined) UpdateTournamentLeaderboard();
                              }},
                             60, true);
    // Has to come before any news are applied: Take may replace Scores, from which the earlier
    // value is worked out.
    SetFlyData();
    // From here on either CompletePrepare or PrepareWaitFinish makes the event ready. Without the
    // time limit a silent server would hold it up.
    IsReady = false;
    prepareWaitFinishInvokeId =
        InvokeHelper::Invoke({this, &TournamentEventItem::PrepareWaitFinish}, WAIT_FOR_READY_TIME_LIMIT);
    TournamentPointsController().OnGotTournaments.Add(this, &TournamentEventItem::CompletePrepare);
}

void TournamentEventItem::CompletePrepare(List list) {
    TournamentPointsController().OnGotTournaments.Remove(this, &TournamentEventItem::CompletePrepare);
    // Put aside rather than applied, as UpdatedPrepared does that. Without an entry of this kind
    // it becomes null, and UpdatedPrepared then updates nothing.
    cashedTournament = Own(list);
    if (joined) UpdateTournamentLeaderboard();
    IsReady = true;
}

void TournamentEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    if (!IsAvailable()) return;
    // Taken out as it is used, so that the same news aren't applied again at the next visit.
    if (const auto data = std::exchange(cashedTournament, nullptr)) {
        UpdateTournamentByData(*data, false);
        OnUpdateEvent.Raise();
    }
    // A timer still running would set IsReady again after the next line has cleared it.
    InvokeHelper::RemoveInvoke(prepareWaitFinishInvokeId);
    IsReady = false;
    AddGlobalTaskLogics();
    // After the first level that counts, and then only when it is asked for.
    const bool fromLevel = SceneLoader::Instance()->LastSceneName() == GameConstants::HO_SCENE;
    // Three things must come together: the table is still unseen in this run, an upload has been
    // answered, and the player has just come from the HO scene. The key contains id, so that
    // events with different ids ask separately.
    if (!IsStartFlowCompleted() && joined && fromLevel)
        Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::Slate, id + ".slate",
                                                              {this, &TournamentEventItem::TryShowPopup});
}

void TournamentEventItem::StartEvent() {
    SpecialEventItem::StartEvent();
    // Both calls write to the save: the new run begins with its table unseen and with the starting
    // ranks.
    ResetStartFlow();
    SetDefaultRank();
}

void TournamentEventItem::EndEvent() {
    SpecialEventItem::EndEvent();
    ProcessEnd();
}

void TournamentEventItem::ResetEvent() {
    SpecialEventItem::ResetEvent();
    ProcessEnd();
}

void TournamentEventItem::ProcessEnd() {
    // EndEvent and ResetEvent both come through here. Points still waiting are dropped, or they
    // would fly in the next run, and without joined the next run can invite the player again.
    joined = false;
    totalScoresInHOScene = 0;
    RemoveGlobalTaskLogics();
}

void TournamentEventItem::AddGlobalTaskLogics() {
    EventManager::AddHandlers(GetParts<TournamentGlobalTaskLogicBase>());
}
void TournamentEventItem::RemoveGlobalTaskLogics() {
    // The parts are looked up anew, so a logic taken off the event after AddGlobalTaskLogics would
    // not be found here and would stay registered.
    EventManager::RemoveHandlers(GetParts<TournamentGlobalTaskLogicBase>());
}

void TournamentEventItem::Keep(EventRecord& record) {
    SpecialEventItem::Keep(record);
    // Value works in both directions on an int, so the flag takes a detour. Writing stores 1 or 0
    // and leaves joined as it was; after reading, 1 alone means joined.
    int isJoined = joined;
    record.Value(record.Universal<TournamentEventSaveItem>().joined, isJoined);
    joined = isJoined == 1;
}

// ---- Its windows

bool TournamentEventItem::CanShowPopup() const { return GameServer::Instance().ReachableAndOnline(); }

void TournamentEventItem::TryShowPopup() {
    if (!CanShowPopup()) return;
    ShowPopup();
    // The window opens with what is known now; fresh standings follow through OnGotTournaments.
    UpdateTournaments(false);
}

// Only who asks is told why nothing comes.
void TournamentEventItem::ShowNoConnection() {
    const Ref<BaseDialog> message = Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION);
    message->Open({}, {TypeMessage::ActionRequireNetwork});
    message->OnDialogCompletelyClose.Add([] { GameServer::Instance().TryCheckServer(true); });
}

void TournamentEventItem::ShowPopup() {
    // Where no invitation window is named, a player who hasn't joined gets the table instead. With
    // neither name set nothing opens.
    if (!joined && !notJoinedPopupName.empty())
        ShowNotJoinedPopupInQueue();
    else if (!popupName.empty())
        ShowLeaderboardPopup();
}

void TournamentEventItem::ShowLeaderboardPopup() {
    Windows()->GetWindow(popupName)->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

// Whoever closes it without a word hasn't joined.
void TournamentEventItem::ShowNotJoinedPopupInQueue() {
    const PopupCallback closed(this, [this](PopupCallbackParameters) {
        // Looked up at closing, not at opening, so that an answer given in the meantime isn't
        // overwritten with Declined.
        if (BoothInvitation::To(*this) == BoothInvitation::Answer::None)
            BoothInvitation::Say(*this, BoothInvitation::Answer::Declined);
    });
    Windows()->GetWindow(notJoinedPopupName)->OpenInQueue(closed, {Ref<SpecialEventItem>(this), {}, false});
}

// Opens at once instead of queueing and, unlike the queued way, records no Declined when it
// closes.
void TournamentEventItem::ShowNotJoinedPopup(Action<> onCompletelyClose, bool openedFromDialogIcon) {
    const Ref<BaseDialog> window = Windows()->GetWindow(notJoinedPopupName);
    window->Open({}, {Ref<SpecialEventItem>(this), {}, false, openedFromDialogIcon});
    if (onCompletelyClose) window->OnDialogCompletelyClose.Add(std::move(onCompletelyClose));
}

void TournamentEventItem::ShowInfoPopup() {
    if (!infoPopupName.empty()) Windows()->GetWindow(infoPopupName)->Open({}, {Ref<SpecialEventItem>(this)});
}

void TournamentEventItem::ShowInfoPopupInQueue() {
    if (!infoPopupName.empty()) Windows()->GetWindow(infoPopupName)->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

// The second case keeps the icon for those who joined, so that a tap can still lead to
// ProcessEventEndDirectly. It ends when ProcessEnd clears joined.
bool TournamentEventItem::IsIconVisible() const { return IsAvailable() || (Started() && joined && IsEventEndByTime()); }

void TournamentEventItem::OnIconClick() {
    if (!CanShowPopup()) return ShowNoConnection();
    // Whoever taps the icon wants to know where he stands.
    if (joined) BoothInvitation::Say(*this, BoothInvitation::Answer::Joins);
    if (IsEventEnd())
        ProcessEventEndDirectly();
    else
        TryShowPopup();
}

void TournamentEventItem::ProcessEventEndDirectly() {
    const auto rewards = Game()->SpecialEvents()->GetSpecialItemById<TournamentRewardEventItem>(
        GameConstants::ID_EVENT_TOURNAMENT_REWARD);
    if (rewards)
        rewards->ProcessRewardrDirectly(MainTournamentPart()->type, [id = id] {
            // The event ends from within this callback, so if there is no reward item it isn't
            // ended here. The id is captured as a copy, which leaves the callback independent of
            // this item.
            Game()->SpecialEvents()->EndEventDirectly(id, false);
            Windows()->HUDManager->UpdateIcons();
        });
}

// ---- Its table has been seen

bool* TournamentEventItem::FirstStartFlag() const {
    // The result points straight into the save, so writing through it changes saved data.
    TournamentBlock& block = *Save()->SavesData()->tb;
    const auto part = MainTournamentPart();
    using enum M3TournamentType;
    // Without a part Day stands in; it has no case of its own and so leads to null, like the kinds
    // that keep no flag.
    switch (part ? part->type : Day) {
    case _day3:
        return &block.isFirstStartTopFinder;
    case _team:
        return &block.isFirstStartTeam;
    case _royal:
        return &block.isFirstStartRR;
    case _bonusTime:
        return &block.isFirstStartBonusTime;
    case _topScore:
        return &block.isFirstStartTopScore;
    case _topPorter:
        return &block.isFirstStartTopPorter;
    case _teamStars:
        return &block.isFirstStartTeamStarsChest;
    default:
        return nullptr;
    }
}

// True in the save means still to be seen, so the value is turned round. A kind without a flag
// counts as completed, which keeps UpdatedPrepared from asking for its window.
bool TournamentEventItem::IsStartFlowCompleted() const { return !FirstStartFlag() || !*FirstStartFlag(); }
void TournamentEventItem::CompleteStartFlow() {
    if (bool* flag = FirstStartFlag()) *flag = false;
}
void TournamentEventItem::ResetStartFlow() {
    if (bool* flag = FirstStartFlag()) *flag = true;
}
bool TournamentEventItem::IsFirstStart() const {
    // One flag serves all tournaments. OnUploadScore sets it, and unlike the start flow it isn't
    // brought back by a new run.
    return !(Save()->Progress()->fue & FUEFlags::TournamentLevelCompleted);
}

void TournamentEventItem::SetDefaultRank() const {
    TournamentBlock& block = *Save()->SavesData()->tb;
    // These three are set whatever kind is starting; the royal rank changes only if this item has
    // a _royal part.
    block.topScoreRank = block.topFinderRank = block.topPorterRank = 50;
    if (GetTournamentPartByType(M3TournamentType::_royal)) block.royalRushRank = 50;
}

void RoyalRushTournamentEventItem::ProcessLeaveSessionFromHO() {
    // Both counters are references into the save part and go to 0 together. Without that part
    // nothing happens.
    if (const auto save = GetPart<HOEventSavePart>()) save->Streak() = save->TrueStreak() = 0;
}

// ---- Analytics

void TournamentAnalyticsPart::StartEvent() {
    const Ref<TournamentEventItem> event = EventItem.As<TournamentEventItem>();
    // Nothing is reported if the part sits on another sort of event, or if there is no
    // TournamentPart to give the type.
    if (!event || !event->MainTournamentPart()) return;
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::EventAvailable,
                              AnalyticsUtils::GetEventAvailableData(event->Order(), event->MainTournamentPart()->type));
}

void TournamentAnalyticsPart::TrackEnd(M3TournamentType type, int order, const std::vector<Products::Product>& prize) {
    if (prize.empty()) return;
    DTOReward record = AnalyticsUtils::GetDTOReward(prize);
    using enum M3TournamentType;
    const std::pair<M3TournamentType, const char*> sources[] = {{_day3, "TopScore"},
                                                                {_team, "TopTeam"},
                                                                {_royal, "RoyalRush"},
                                                                {_bonusTime, "BonusTime"},
                                                                {_topScore, "TopStarScore"},
                                                                {_topPorter, "TopKeyKeeper"},
                                                                {_teamStars, "TeamStars"},
                                                                {_teamChest, "TeamStarsChest"},
                                                                {_dice, "DiceEventFinished"},
                                                                {_diceChristmas, "DiceEventFinished"},
                                                                {_diceAlpacas, "AlpacaEventFinished"}};
    // A kind without a row keeps the source that GetDTOReward gave. _dice and _diceChristmas share
    // one name, so the source doesn't tell them apart.
    for (const auto& [kind, source] : sources)
        if (kind == type) record.source = source;
    record.HOName = "none";
    record.pcEventId = order;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::RewardCollect, record);
}
