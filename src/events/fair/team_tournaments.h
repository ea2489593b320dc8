#pragma once
#include "events/fair/tournament_event_item.h"

class TournamentRewardPart;
namespace engine {
class RectTransform;
}
namespace Teams {
class TeamsController;
}

// A tournament of teams. Besides his team's points each player has his own, and only by those one sees what the server
// lacks: the others go on playing.
class TeamTournamentPart : public TournamentPart {
public:
    int InitializeByData(const M3TournamentDTO& data, M3TournamentStatus status) override;
    void AddMine(int points);
    int MyScores() const;
    void SetMyScores(int value);
    int PositionMyByRank() const { return positionMyByRank; } // among his team's members
    int ScoresForHOTooltip() const override { return MyScores(); }
    void GetLeaderBoard(Action<Leaderboard> callback, TeamLeaderboardTypes table) override;
    void GetLeaderBoardByKey(Action<Leaderboard> callback, TeamLeaderboardTypes table) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
    // A table that came without places is ordered by points.
    static void Rank(M3TournamentLeaderboard& leaderboard);

protected:
    virtual void OnGetMyTeamLeaderBoard(const Shared<std::vector<M3TournamentLeaderboard>>& all,
                                        const Action<Leaderboard>& callback);

private:
    int positionMyByRank = 0;
};

class TeamStarsTournamentPart : public TeamTournamentPart {
public:
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
};

// What a team fills together.
class TeamChestTournamentPart : public TeamTournamentPart {
public:
    int InitializeByData(const M3TournamentDTO& data, M3TournamentStatus status) override;
    void GetLeaderBoard(Action<Leaderboard> callback, TeamLeaderboardTypes) override {
        TeamTournamentPart::GetLeaderBoard(std::move(callback), TeamLeaderboardTypes::players);
    }
};

class TeamsTournamentEventItem : public TournamentEventItem {
public:
    static void Describe(ClassInfo<TeamsTournamentEventItem>& c);
    int usersInTeamToJoin = 2; // fewer can't collect points, unless they did before

    Ref<TeamTournamentPart> MainTeamTournamentPart() const { return MainTournamentPart().As<TeamTournamentPart>(); }
    static Teams::TeamsController& TeamsController();
    bool UserInTeam() const;
    bool HasNecessaryUsersInTeam() const;
    Event<> OnTournamentClear; // the player has left the team, and his part in it

    bool CanUploadPoints() const override { return joined || HasNecessaryUsersInTeam(); }
    bool IsForPlayer() const override { return joined || UserInTeam(); }
    void AddScoresFromHO(int scores) override;
    void AddScoresFromMeta(int scores) override;
    void SetFlyData() override;
    void ShowPopup() override; // nobody sits there alone, whatever he has joined before
    void SetDefaultRank() const override;
    void Init() override;
    void StartEvent() override;
    void UpdatedPrepared() override;
    void Keep(EventRecord& record) override;

protected:
    virtual void OnLeaveTeam();
    virtual void ClearTournaments();
    Ref<UIFlyTextElement> GetDefaultFlyTextElement() const override;

private:
    void OnJoinTeam() { UpdateTournaments(true); } // what the team has brought already
};

struct TeamChestCustomData {
    static void Describe(ClassInfo<TeamChestCustomData>& c) { FIELDS(c, maxPointsLimit); }
    int maxPointsLimit = 0;
};

class TeamChestTournamentEventItem : public TeamsTournamentEventItem {
public:
    Ref<::TeamChestTournamentPart> TeamChestTournamentPart() const { return GetPart<::TeamChestTournamentPart>(); }
    int MaxPointsLimit() const { return teamChestCustomData.maxPointsLimit; }
    bool IsRewarded() const;
    int FirstJoinedTeamId() const;
    bool IsChestAlreadyEarned = false; // by the tournament beside it
    bool CanAddTaskLogic() const;      // it isn't full yet

    void SetServerSettings(const SpecialEventDTO& dto) override;
    std::vector<Shared<EventPartHOTaskLogic>> GetAdditionalHOTaskLogics() const override;
    void UpdatedPrepared() override;
    void AddScoresFromMeta(int scores) override;
    void OnUploadScore(const List& list) override;

protected:
    void AddGlobalTaskLogics() override;
    void ProcessEnd() override;
    void ClearTournaments() override;

private:
    TeamChestCustomData teamChestCustomData;
    bool needUpdateTournaments = false;
};

// Lets another tournament show the chest, and hand it out.
class AdditionalChestTournamentEventPart : public EventPart {
public:
    static void Describe(ClassInfo<AdditionalChestTournamentEventPart>& c);
    Ref<TeamChestTournamentPart> CompositeTournamentPartTeamChest() const;

    int MaxProgress() const;
    int CurrentProgress() const;
    int CurrentProgressClamped() const { return std::min(CurrentProgress(), MaxProgress()); }
    void UpdateCurrentProgress(int leaderboardProgress) { currentProgressFromLeaderboard = leaderboardProgress; }
    bool IsMaxPointsReached() const { return MaxProgress() > 0 && CurrentProgress() >= MaxProgress(); }
    bool IsTeamChestAlreadyFinished() const;
    bool IsChestAvailableEarn() const { return IsChestAvailable(M3TournamentStatus::Active); }
    bool IsChestAvailableGet() const { return IsChestAvailable(M3TournamentStatus::End); }
    bool IsEnd() const;
    bool IsRewarded() const;
    bool CanGetReward() const; // it is full or over, and holds something of the player's; the tap asks the valley
    Event<> OnCompositeEventComplete; // the player has it

    void ChestClick(const Ref<engine::RectTransform>& buttonRect);
    void ShowInfoTooltip(const Ref<engine::RectTransform>& buttonRect);

    void StartEvent() override;
    void UpdateEvent() override;

private:
    void ForgetProgress() { currentProgressFromLeaderboard = 0; }
    Shared<TeamChestTournamentEventItem> Chest() const;
    bool IsChestAvailable(M3TournamentStatus status) const;
    void ProcessCompleteReward(const Ref<engine::RectTransform>& buttonRect);
    std::string compositeTournamentItem; // the chest's event
    int currentProgressFromLeaderboard = 0;
};
