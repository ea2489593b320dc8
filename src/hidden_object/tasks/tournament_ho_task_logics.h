/*
 * Splits tournament scoring into a shared base and five small kinds. The base's OnWon asks
 * GetProgressPoints for what is added and GetEarnedUIPoints for what is shown, so a kind may need
 * no more than these two. PointsToLose is overridden by the kinds that can put a number on leaving
 * early.
 */
#pragma once
#include "events/fair/tournament_event_item.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

// Makes points of won rooms, for the tournament that it is a part of. The kinds say what counts.
class TournamentHOTaskLogicBase : public EventPartHOTaskLogic {
public:
    // Needs the part that OnInit finds, whereas GetScoresCount does without one and returns 0.
    M3TournamentType TournamentType() const { return tournamentPart->type; }
    int GetScoresCount() const { return tournamentPart ? tournamentPart->Scores : 0; }
    virtual void AddScores(int scores); // to the tournament, and soon to the server
    // Raised at the end of AddScores, so not for 0 points or while the tournament isn't available.
    Event<> OnNeedToFly;

    void OnInit() override;
    void OnWon(const Harvest& won) override;

protected:
    // With this 0 a kind that overrides nothing adds nothing, as AddScores returns at once.
    virtual int GetProgressPoints(const Harvest& won) const { return 0; }
    virtual int GetEarnedUIPoints(const Harvest& won, int actualPoints) const { return actualPoints; } // that are shown
    bool ShowsPoints() const override;

    Ref<TournamentEventItem> tournamentEventItem;
    Ref<TournamentPart> tournamentPart;
};

class TournamentHOTaskLogicTopFinder : public TournamentHOTaskLogicBase {
public:
    int PointsToLose() const override;

protected:
    int GetProgressPoints(const Harvest& won) const override { return won.things; }
    int GetEarnedUIPoints(const Harvest& won, int points) const override { return won.Shown(points); }
};

class TournamentHOTaskLogicTopPorter : public TournamentHOTaskLogicBase {
protected:
    int GetProgressPoints(const Harvest& won) const override { return won.keys; }
    int GetEarnedUIPoints(const Harvest& won, int points) const override { return won.Shown(points); }
};

class TournamentHOTaskLogicTopScore : public TournamentHOTaskLogicBase {
public:
    int PointsToLose() const override;

protected:
    // The time bonus counts but isn't shown: a score of 900 with 150 for time adds 1050, while
    // Shown gets 900.
    int GetProgressPoints(const Harvest& won) const override { return won.score + won.timeBonus; }
    int GetEarnedUIPoints(const Harvest& won, int) const override { return won.Shown(won.score); }
};

class TournamentHOTaskLogicCollectStars : public TournamentHOTaskLogicBase {
protected:
    int GetProgressPoints(const Harvest& won) const override { return won.stars; }
};

// Replaces OnWon as a whole, so the base's two hooks for points aren't asked here.
class TournamentHOTaskLogicBonusTime : public TournamentHOTaskLogicBase {
public:
    int PointsToLose() const override;
    void OnWon(const Harvest& won) override;
};
