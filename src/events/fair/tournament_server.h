#pragma once
#include "events/fair/m3_tournament_dto.h"
#include "events/fair/tournament_leaderboard.h"
#include "network/api/base_game_server_interface.h"

#include <cmath>
#include <map>

// ---- What the game server is asked about tournaments

struct M3Score {
    std::string type; // of the tournament, by its name
    int value = 0;    // points to add
    int goal = 0;
    static void Describe(ClassInfo<M3Score>& c) { FIELDS(c, type, value, goal); }
};
struct M3TournamentListV2RD {
    bool isJoinByScore = true;
    static void Describe(ClassInfo<M3TournamentListV2RD>& c) { FIELDS(c, isJoinByScore); }
};
struct TournamentMultiScoreRD {
    std::vector<M3Score> scores;
    bool isJoinByScore = true;
    static void Describe(ClassInfo<TournamentMultiScoreRD>& c) { FIELDS(c, scores, isJoinByScore); }
};
struct M3TournamentLeaderboardRD {
    bool isAllUsers = true, isJoinByScore = true;
    std::string type, teamTableType;
    int maxCount = 0; // 0: all
    static void Describe(ClassInfo<M3TournamentLeaderboardRD>& c) {
        FIELDS(c, isAllUsers, isJoinByScore, type, teamTableType, maxCount);
    }
};
struct M3TournamentLeaderboardByKeyRD {
    std::string key;
    int maxCount = 0;
    static void Describe(ClassInfo<M3TournamentLeaderboardByKeyRD>& c) { FIELDS(c, key, maxCount); }
};
struct M3TournamentLeaderboardByKeyAndTypeRD {
    std::string key, teamTableType, teamId;
    static void Describe(ClassInfo<M3TournamentLeaderboardByKeyAndTypeRD>& c) { FIELDS(c, key, teamTableType, teamId); }
};
struct M3TournamentFinishRD {
    std::string id;
    bool isJoinByScore = true;
    static void Describe(ClassInfo<M3TournamentFinishRD>& c) { FIELDS(c, id, isJoinByScore); }
};
// From which places on a league is left.
struct M3SettingsTournamentData {
    int conditionLevelDown = 0, conditionLevelUp = 0, maxCount = 0;
    std::string id; // occurs in the tournament's
    static void Describe(ClassInfo<M3SettingsTournamentData>& c) {
        FIELDS(c, conditionLevelDown, conditionLevelUp, maxCount, id);
    }
};

// Its methods. Without a session the first ones answer none at once.
class M3TournamentsGameServerInterface : public BaseGameServerInterface {
public:
    template <class T> using Answer = Action<Shared<T>>;
    void GetTournamentsListV2(Answer<std::vector<M3TournamentDTO>> callback);
    void AddScoreData(const TournamentMultiScoreRD& data, Answer<std::vector<M3TournamentDTO>> callback);
    void GetLeaderboardsData(const M3TournamentLeaderboardRD& data,
                             Answer<std::vector<M3TournamentLeaderboard>> callback);
    void GetLeaderboardData(const M3TournamentLeaderboardByKeyRD& data, Answer<M3TournamentLeaderboard> callback);
    void GetLeaderboardData(const M3TournamentLeaderboardByKeyAndTypeRD& data,
                            Answer<M3TournamentLeaderboard> callback);
    void GetTournamentSettings(Answer<std::vector<M3SettingsTournamentData>> callback);
    void Finish(const M3TournamentFinishRD& data, GameServerDataCallback<M3TournamentDTO> callback);
};

namespace Tournaments::Network {

// What is known of the tournaments, so that the server is asked as seldom as possible. Every callback
// comes once; at once if the answer is known.
class TournamentGameServer : public Watched {
public:
    using List = Shared<std::vector<M3TournamentDTO>>; // or none
    using Leaderboards = Shared<std::vector<M3TournamentLeaderboard>>;
    static constexpr int UPDATE_COOLDOWN = 30; // seconds for which the list is good

    explicit TournamentGameServer(Shared<M3TournamentsGameServerInterface> api) : TournamentAPI(std::move(api)) {}
    static TournamentGameServer& Instance();

    // ---- The player's tournaments
    void UpdateTournaments(Action<List> callback, bool force);
    void AddTournamentScore(const std::vector<M3Score>& scores, Action<List> callback);
    void FinishTournament(const std::string& id, GameServerDataCallback<M3TournamentDTO> callback);
    void GetTournamentSettings(Action<Shared<std::vector<M3SettingsTournamentData>>> callback) {
        TournamentAPI->GetTournamentSettings(std::move(callback));
    }
    void SetDirtyTournaments() { m_LastUpdateTime = -INFINITY; }
    bool IsDirtyTournaments() const; // the list is old, or nobody has answered
    // Points are on their way of which the list knows nothing yet.
    bool IsListBehind() const { return isBehind; }

    // ---- Tables, the highest score first
    void GetLeaderBoards(Action<Leaderboards> callback, M3TournamentType type, TeamLeaderboardTypes table,
                         int fixedSize);
    void UpdateCashedLeadeboards(TeamLeaderboardTypes table, M3TournamentType type, Leaderboards leaderboards);
    // Of tournaments that are over.
    void GetLeaderBoard(const std::string& key, int fixedSize, Action<Shared<M3TournamentLeaderboard>> callback);
    void GetTeamFinishLeaderBoardByKey(const std::string& key, const std::string& teamId, TeamLeaderboardTypes table,
                                       Action<Shared<M3TournamentLeaderboard>> callback);

    const Shared<M3TournamentsGameServerInterface> TournamentAPI;

private:
    struct CashedLeaderboardData {
        TeamLeaderboardTypes leaderboardType;
        M3TournamentType tournamentType;
        Leaderboards leaderboards;
        double askedAt = 0; // the others play on
        bool needUpdateLeaderboards = false;
    };
    struct KeyLeaderboardData {
        std::string key;
        TeamLeaderboardTypes leaderboardType;
        Shared<M3TournamentLeaderboard> leaderboard;
    };
    void OnList(const List& list);
    void Serve();
    CashedLeaderboardData* Cashed(TeamLeaderboardTypes table, M3TournamentType type);
    void AskByKey(KeyLeaderboardData known, Action<Shared<M3TournamentLeaderboard>> callback, const auto& request);

    List m_Tournaments;
    double m_LastUpdateTime = -INFINITY; // in real time, as `askedAt`: nobody sets that clock
    std::vector<Action<List>> waiting;   // for the next list
    int changes = 0;                     // that the server was told of: what was asked for before them is out of date
    bool isUploading = false, isBehind = false;
    std::map<M3TournamentType, bool> m_NeedUpdateLeaderboards;
    std::vector<CashedLeaderboardData> cashedLeaderboards;
    std::vector<KeyLeaderboardData> finishedLeaderboards;
};

} // namespace Tournaments::Network

using Tournaments::Network::TournamentGameServer;
