#pragma once
#include "events/fair/tournament_part.h"
#include "events/fair/tournament_points.h"

class UIFlyTextElement;

// A tournament as an event: content gives it one TournamentPart, and logics that count. The player joins with the first
// points that reach the server.
class TournamentEventItem : public SpecialEventItem {
public:
    using List = ::TournamentPointsController::List;
    static void Describe(ClassInfo<TournamentEventItem>& c);
    std::string notJoinedPopupName, infoPopupName; // windows: how it invites, and what its rules are; may be empty
    bool lockFlyPointsToButton = false;            // its points fly nowhere

    Ref<TournamentPart> MainTournamentPart() const { return GetPart<TournamentPart>(); }
    Ref<TournamentPart> GetTournamentPartByType(M3TournamentType type) const;
    static ::TournamentPointsController& TournamentPointsController();
    int Scores() const { return MainTournamentPart() ? MainTournamentPart()->Scores : 0; }
    bool IsJoined() const override { return joined; }
    virtual bool CanUploadPoints() const { return true; } // whether levels count now
    virtual bool IsForPlayer() const { return true; }     // whether anything else does

    // ---- Points, which go to the server too
    virtual void AddScoresFromHO(int scores); // they fly to its icon when the player is back
    virtual void AddScoresFromMeta(int scores);
    virtual void OnUploadScore(const List& list);
    virtual void SetFlyData();
    void SetFlyDataMainScene(int pointsCount);

    // ---- The server's news
    virtual void UpdateTournaments(bool force);
    void UpdateTournamentLeaderboard();

    // ---- Its windows
    void TryShowPopup() override;
    void OnIconClick() override;
    bool IsIconVisible() const override; // also once it is over, until its end was seen
    virtual bool CanShowPopup() const;
    virtual void ShowPopup();
    virtual void ShowLeaderboardPopup();
    virtual void ShowNotJoinedPopupInQueue();
    virtual void ShowNotJoinedPopup(Action<> onCompletelyClose, bool openedFromDialogIcon);
    void ShowInfoPopup();
    void ShowInfoPopupInQueue();
    static void ShowNoConnection();

    // Whether its table has been seen in this run.
    bool IsStartFlowCompleted() const override;
    void CompleteStartFlow() override;
    void ResetStartFlow() override;
    bool IsFirstStart() const override;
    virtual void SetDefaultRank() const; // in its tables: the player will climb from the last place

    void Prepare() override;
    void UpdatedPrepared() override;
    void StartEvent() override;
    void EndEvent() override;
    void ResetEvent() override;
    void Keep(EventRecord& record) override;

protected:
    virtual void AddGlobalTaskLogics();
    void RemoveGlobalTaskLogics();
    virtual void ProcessEnd();
    virtual Ref<UIFlyTextElement> GetDefaultFlyTextElement() const;
    void Fly(int points, int before, bool fromLevel) const;

    bool joined = false;
    int totalScoresInHOScene = 0; // that haven't flown yet
    bool asksAgain = false;       // for the places, now and then

private:
    static constexpr float WAIT_FOR_READY_TIME_LIMIT = 2;
    void PrepareWaitFinish() { IsReady = true; }
    void CompletePrepare(List list);
    void OnGotTournaments(List list);
    Shared<M3TournamentDTO> Own(const List& list) const;
    void UpdateTournamentByData(const M3TournamentDTO& data, bool forceUpload);
    void ProcessEventEndDirectly();
    bool* FirstStartFlag() const; // in the save; null for a kind without one

    Shared<M3TournamentDTO> cashedTournament; // until the event is told to go on
    int prepareWaitFinishInvokeId = -1;
};

class BonusTimeTournamentEventItem : public TournamentEventItem {};

class RoyalRushTournamentEventItem : public TournamentEventItem {
public:
    void ProcessLeaveSessionFromHO(); // what was won in a row is lost
};

// What analytics hears of a tournament.
class TournamentAnalyticsPart : public EventPart {
public:
    void StartEvent() override;
    static void TrackEnd(M3TournamentType type, int order, const std::vector<Products::Product>& prize);
    void TrackShowUp(const TournamentPart& part, bool isAuto, bool isCutSceneViewed) {}
};
