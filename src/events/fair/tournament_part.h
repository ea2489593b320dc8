#pragma once
#include "economy/products/product.h"
#include "events/fair/tournament_leaderboard.h"
#include "events/special_events/special_event_item.h"

class IFlyEffectPresenter;
class LeagueViewDataObject;
class TournamentRewardSettings;
struct LeagueViewData;
struct M3SettingsTournamentData;
struct M3TournamentDTO;
struct RewardEventData;

// A player's part in a contest. The game counts his points itself; the server keeps the table, and is told of what it
// doesn't know yet.
class TournamentPart : public EventPart {
public:
    using Leaderboard = Shared<M3TournamentLeaderboard>; // or none
    static void Describe(ClassInfo<TournamentPart>& c);

    // ---- As content describes it
    M3TournamentType type = M3TournamentType::Day;
    int fixedLeaderboardSize = 0;             // rows of the table; 0: all
    Ref<LeagueViewDataObject> leagueViewData; // none: there are no leagues
    Ref<TournamentRewardSettings> rewardSetting;
    std::string finishQuestId; // the scene before its result

    // ---- As the server tells it
    std::string Id, LeaderboardKey; // empty until it has told of this run; what is won before counts, too
    M3TournamentStatus Status = M3TournamentStatus::Active;
    int64_t EndTime = 0;
    int Order = 0;
    int Position = 0;               // 0: none yet
    int Scores = 0, PrevScores = 0; // with what the server doesn't know yet, and without
    int League = 0, NewLeague = 0;
    int IndividualScore = 0, PrevIndividualScore = 0; // of a team's
    int PointTarget = 0;
    bool FinishTournament = false;
    // Takes that in. Answers how many points the server lacks; then the part stays as it is.
    virtual int InitializeByData(const M3TournamentDTO& data, M3TournamentStatus status);
    const Shared<M3SettingsTournamentData>& M3SettingsData() const {
        return _m3SettingsData;
    } // who rises and falls; or none
    virtual int ScoresForHOTooltip() const { return Scores; }
    bool IsTeamTournament() const { return ::IsTeamTournament(type); }

    // ---- Its table
    virtual void GetLeaderBoard(Action<Leaderboard> callback, TeamLeaderboardTypes table);
    void UpdateLeaderboard(Action<Leaderboard> callback) { GetLeaderBoard(callback, TeamLeaderboardTypes::general); }
    virtual void GetLeaderBoardByKey(Action<Leaderboard> callback, TeamLeaderboardTypes table); // once it is over
    int PositionByRank() const { return _positionByRank; } // in the last one that was seen; below 1: in none
    void SetPositionByRank(int place);
    Event<int> OnPositionByRankChanged;

    // ---- Its prizes. A place below 1 stands for the player's own.
    int PositionForReward() const { return _positionByRank > 0 ? _positionByRank : Position; }
    Ref<RewardEventData> GetReward(int place = 0) const; // or none
    bool HasReward() const { return bool(GetReward()); }
    std::vector<Products::Product> GetRewardProducts(int place = 0) const;
    std::vector<Products::Product> GetRewardProductListDivided(int divideValue, int place = 0) const;
    // What the player gets: of a team's prize his share, and coins for what he has plenty of.
    std::vector<Products::Product> Prizes(int place = 0) const;
    // Once, however often it is asked for: see Claims.
    virtual void CompleteTournament();

    // ---- Leagues, the lowest first
    const std::vector<LeagueViewData>& GetLeagueViewData() const; // empty without any
    bool IsNeedShowLeagueSwitch() const;

    // How its points fly, in a level and in the garden; none: not at all.
    virtual Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) { return {}; }
    virtual Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) { return {}; }

    void EndEvent() override;
    void ResetEvent() override;
    void Keep(EventRecord& record) override;

protected:
    bool IsOwn(const M3TournamentDTO& data) const; // the points here were won in that one
    void Take(const M3TournamentDTO& data, M3TournamentStatus status);
    virtual void OnGetLeaderBoard(const Shared<std::vector<M3TournamentLeaderboard>>& all,
                                  const Action<Leaderboard>& callback);
    Leaderboard Own(const Shared<std::vector<M3TournamentLeaderboard>>& all);
    void UpdatePositionByRank(const Leaderboard& leaderboard);

private:
    void AskForSettings();

    Shared<M3SettingsTournamentData> _m3SettingsData;
    int _positionByRank = 0;
};

class TopFinderTournamentPart : public TournamentPart {
public:
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
};
class TopPorterTournamentPart : public TournamentPart {
public:
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
};
class TopScoreTournamentPart : public TournamentPart {
public:
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
};
class BonusTimeTournamentPart : public TournamentPart {
public:
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
};
class RoyalRushTournamentPart : public TournamentPart {
public:
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) override;
    Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) override;
};
class DiceTournamentPart : public TournamentPart {};
