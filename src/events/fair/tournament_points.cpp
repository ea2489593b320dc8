/*
 * Gathers points by tournament type, saves the game, sends them to the server and passes its
 * answers on. AddPoints fills scoreData and the list of callbacks; UploadPoints takes the lock,
 * after which SaveAndSend, Send and PointsUploaded run one after the other, the last emptying both
 * lists and giving the lock back. The task logics further down feed this with points won outside
 * of levels: they book them in their event item first, then hand them to the controller.
 */
#include "events/fair/tournament_points.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/timing/invoke_helper.h"
#include "economy/windows/fly_object_dialog.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- To the server

void TournamentPointsController::AddPoints(M3Score points, Action<List> callback) {
    // Keeps the first entry of a type until an answer clears the list: with 5 points waiting,
    // another 3 of the same type are dropped along with their callback.
    if (std::ranges::count(scoreData, points.type, &M3Score::type)) return;
    scoreData.push_back(std::move(points));
    if (callback) onPointsUploaded.push_back(std::move(callback));
}

void TournamentPointsController::UploadPoints() {
    // The lock holds from here until PointsUploaded, so a call made during the save or the request
    // can't send the same entries twice.
    if (lockUpload || scoreData.empty()) return;
    lockUpload = true;
    // Who won a level hasn't yet done all that belongs into the same save.
    InvokeHelper::Invoke({this, &TournamentPointsController::SaveAndSend}, 0);
}

void TournamentPointsController::SaveAndSend() {
    const bool fromHO = SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE;
    Save()->SaveAll(fromHO, {this, &TournamentPointsController::Send});
}

void TournamentPointsController::Send() {
    TournamentGameServer::Instance().AddTournamentScore(scoreData, {this, [this](List list) { PointsUploaded(list); }});
}

void TournamentPointsController::PointsUploaded(const List& list) {
    // Both lists are emptied and the lock is released before the callbacks run, so one that adds
    // or uploads points again meets a fresh state and doesn't disturb this loop.
    const auto callbacks = std::exchange(onPointsUploaded, {});
    scoreData.clear();
    lockUpload = false;
    for (const Action<List>& callback : callbacks) engine::Guard(this, [&] { callback(list); });
}

// ---- And back

void TournamentPointsController::UpdateTournaments(bool forceUpdate) {
    TournamentGameServer::Instance().UpdateTournaments({this, [this](List list) { OnGotTournaments.Raise(list); }},
                                                       forceUpdate);
}

void TournamentPointsController::ScheduleFlyPointsPopup() {
    if (SceneLoader::Instance()->LastSceneName() == GameConstants::HO_SCENE &&
        Game()->SpecialEvents()->IsSomeoneAvialable<TournamentEventItem>())
        Windows()->GetWindow<FlyObjectDialog>(UIConstants::DIALOG_FLY_OBJECT)->OpenInQueue();
}

// ---- Outside of levels

void TournamentGlobalTaskLogicBase::Describe(ClassInfo<TournamentGlobalTaskLogicBase>& c) {
    c.Base<EventPartTaskLogic>();
    FIELDS(c, forceUploadScores, updateTournamentsAfterLoad);
}

void TournamentGlobalTaskLogicBase::OnInit() {
    // Both refs stay empty if the event item is of another kind; Counts then says no, and
    // AddScores stops before it uses them.
    tournamentEventItem = EventItem.As<TournamentEventItem>();
    if (tournamentEventItem) tournamentPart = tournamentEventItem->MainTournamentPart();
}

bool TournamentGlobalTaskLogicBase::Counts() const {
    return tournamentEventItem && tournamentEventItem->IsAvailable() && tournamentEventItem->IsForPlayer();
}

void TournamentGlobalTaskLogicBase::AddScores(int scores) {
    if (scores <= 0 || !Counts()) return;
    tournamentEventItem->AddScoresFromMeta(scores);
    tournamentEventItem->TournamentPointsController().AddPoints(
        {NameOf(tournamentPart->type), scores}, {this, [this](TournamentPointsController::List list) {
                                                     tournamentEventItem->OnUploadScore(list);
                                                     if (updateTournamentsAfterLoad)
                                                         TournamentGameServer::Instance().SetDirtyTournaments();
                                                 }});
}

void TournamentGlobalTaskLogicBase::UploadScore() {
    // Without the flag the points stay in scoreData until somebody else calls UploadPoints.
    if (forceUploadScores && tournamentEventItem) tournamentEventItem->TournamentPointsController().UploadPoints();
}

void TournamentGlobalTaskLogicCollectStars::Describe(ClassInfo<TournamentGlobalTaskLogicCollectStars>& c) {
    c.Base<TournamentGlobalTaskLogicBase>();
    FIELDS(c, processUIPoints);
}

void TournamentGlobalTaskLogicCollectStars::GotStars(int count) {
    AddScores(count);
    if (processUIPoints && Counts()) tournamentEventItem->SetFlyDataMainScene(count);
}
