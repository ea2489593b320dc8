#pragma once
#include "events/fair/tournament_server.h"
#include "events/special_events/parts/task_logic_parts.h"

class TournamentEventItem;
class TournamentPart;

// Brings what all tournaments have counted to the server, and its list of them to the game. What gets lost on the way
// is told once more with the next list, as each tournament knows its own points.
class TournamentPointsController : public Watched {
public:
    using List = TournamentGameServer::List;
    // `callback` hears the answer's list, or none.
    void AddPoints(M3Score points, Action<List> callback);
    void UploadPoints(); // once they are safe in the save

    void UpdateTournaments(bool forceUpdate);
    Event<List> OnGotTournaments;

    void ScheduleFlyPointsPopup(); // after a level

private:
    void PointsUploaded(const List& list);
    void SaveAndSend();
    void Send();

    std::vector<M3Score> scoreData; // one of each tournament
    std::vector<Action<List>> onPointsUploaded;
    bool lockUpload = false;
};

// Counts for its tournament what happens outside of levels.
class TournamentGlobalTaskLogicBase : public EventPartTaskLogic, public IGlobalTaskLogic {
public:
    static void Describe(ClassInfo<TournamentGlobalTaskLogicBase>& c);
    bool AvailableOnHO() const override { return false; }
    void OnInit() override;
    virtual void AddScores(int scores);
    void UploadScore();

protected:
    bool Counts() const;
    Ref<TournamentEventItem> tournamentEventItem;
    Ref<TournamentPart> tournamentPart;

private:
    bool forceUploadScores = false;          // at once, else with the next level
    bool updateTournamentsAfterLoad = false; // the table is looked at right after
};

// Stars of buildings.
class TournamentGlobalTaskLogicCollectStars : public TournamentGlobalTaskLogicBase, public IGetStarHandler {
public:
    static void Describe(ClassInfo<TournamentGlobalTaskLogicCollectStars>& c);
    void GotStars(int count) override;
    void ApplyGotStars() override { UploadScore(); }

private:
    bool processUIPoints = false; // they fly to its icon
};

// What dice bring on a board.
class TournamentGlobalTaskLogicDice : public TournamentGlobalTaskLogicBase {
public:
    void ApplyScores() { UploadScore(); }
};
