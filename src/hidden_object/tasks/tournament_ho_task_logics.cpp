/*
 * Turns a won room into tournament points and works out what leaving a running one would cost.
 * OnWon takes the points that count from GetProgressPoints, hands them to AddScores and shows what
 * GetEarnedUIPoints makes of them. AddScores books them on the event item first, then passes them
 * to the points controller and raises OnNeedToFly. The bonus-time kind replaces OnWon, as its
 * points are the seconds left.
 */
#include "hidden_object/tasks/tournament_ho_task_logics.h"

#include "events/fair/booth_invitation.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/rules/score.h"
#include "hidden_object/rules/time_restriction.h"

void TournamentHOTaskLogicBase::OnInit() {
    // For an event of another type both refs stay empty, and the checks in OnWon and AddScores end
    // them early.
    tournamentEventItem = EventItem.As<TournamentEventItem>();
    if (tournamentEventItem) tournamentPart = tournamentEventItem->MainTournamentPart();
}

bool TournamentHOTaskLogicBase::ShowsPoints() const {
    return displayCollectItemsOnHO && tournamentEventItem && BoothInvitation::RoomsCount(*tournamentEventItem);
}

void TournamentHOTaskLogicBase::OnWon(const Harvest& won) {
    if (!tournamentEventItem || !BoothInvitation::RoomsCount(*tournamentEventItem)) return;
    LastEarnedScores = GetProgressPoints(won);
    AddScores(LastEarnedScores);
    ShowEarned(GetEarnedUIPoints(won, LastEarnedScores));
}

void TournamentHOTaskLogicBase::AddScores(int scores) {
    if (scores <= 0 || !tournamentEventItem || !tournamentEventItem->IsAvailable()) return;
    tournamentEventItem->AddScoresFromHO(scores);
    // The callback holds a Ref of its own, so it doesn't depend on this logic when the list
    // arrives.
    const Ref<TournamentEventItem> event = tournamentEventItem;
    TournamentEventItem::TournamentPointsController().AddPoints(
        {NameOf(TournamentType()), scores},
        {event.Get(), [event](TournamentPointsController::List list) { event->OnUploadScore(list); }});
    OnNeedToFly.Raise();
}

// ---- What is lost by leaving

int TournamentHOTaskLogicTopFinder::PointsToLose() const {
    const Shared<HiddenObjectFinishData> level = HOEnter().GetFinishData();
    // A level of 20 items at a multiplier of 2 has 40 to lose, however many were found.
    return level ? level->TotalItemsCount * level->MultiplierValue : 0;
}

int TournamentHOTaskLogicTopScore::PointsToLose() const {
    const auto level = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextScoreController>();
    if (!HOEnter().IsLevelRunning() || !level || !level->ScoreController) return 0;
    return level->ScoreController->TotalScore() * HOEnter().MultiplierValue;
}

static int WholeSecondsLeft() {
    const auto level = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>();
    // The cast drops the fraction: 42.9 seconds give 42.
    return level && level->RestrictionController ? int(level->RestrictionController->ActiveTime()) : 0;
}

int TournamentHOTaskLogicBonusTime::PointsToLose() const { return HOEnter().IsLevelRunning() ? WholeSecondsLeft() : 0; }

void TournamentHOTaskLogicBonusTime::OnWon(const Harvest& won) {
    if (!tournamentEventItem || !BoothInvitation::RoomsCount(*tournamentEventItem)) return;
    // A win without a time counts as 0, which AddScores turns away.
    const int scores = won.secondsLeft.value_or(0);
    AddScores(scores);
    ShowEarned(scores);
}
