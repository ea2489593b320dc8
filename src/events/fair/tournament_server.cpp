/*
 * Turns questions about tournaments into requests to the game server, trims what comes back and
 * keeps it for the next caller. The interface methods only send; TournamentGameServer decides
 * whether a request is needed, and lists and tables pass through Check before they are stored.
 * Callers for the list gather in `waiting` and are served together, while `changes` exposes an
 * answer that an upload or a finish has overtaken. A new list marks the tables of its kinds as out
 * of date, which ties the table cache to the list.
 */
#include "events/fair/tournament_server.h"

#include "data/time/date_time_utils.h"
#include "engine/text/unicode.h"
#include "network/server/game_server.h"

using ConstantsNetwork::GET_TOURNAMENT_LEADEARBOARD_BY_KEY;

// NameOf reads these strings, and they go out in score uploads and table requests. An enumerator
// can be renamed freely, its string can't without changing what the server is sent. A kind that is
// missing here gets an empty name.
void Describe(EnumNames<M3TournamentType>& names) {
    using enum M3TournamentType;
    names.Add("Day", Day).Add("Week", Week).Add("Month", Month).Add("_day3", _day3).Add("_day3a", _day3a);
    names.Add("_day3b", _day3b).Add("_day3c", _day3c).Add("_team", _team).Add("_royal", _royal);
    names.Add("_bonusTime", _bonusTime).Add("_topScore", _topScore).Add("_topPorter", _topPorter);
    names.Add("_teamStars", _teamStars).Add("_teamChest", _teamChest).Add("_dice", _dice);
    names.Add("_diceChristmas", _diceChristmas).Add("_diceAlpacas", _diceAlpacas);
}

std::string NameOf(M3TournamentType type) {
    const std::string* name = engine::TypeOf<M3TournamentType>().names().NameOf(int64_t(type));
    return name ? *name : std::string();
}

static std::string NameOf(TeamLeaderboardTypes table) {
    // Indexed by the enum's value, so the order has to follow that of the enumerators; at() throws
    // for anything from 3 on.
    return std::array{"general", "players", "friends"}.at(size_t(table));
}

// ---- The methods

void M3TournamentsGameServerInterface::GetTournamentsListV2(Answer<std::vector<M3TournamentDTO>> callback) {
    // The callback then runs before this method returns, so a caller must have its own state in
    // order before it asks.
    if (!IsSessionAuthorized()) return callback({});
    Ask(ConstantsNetwork::GET_TOURNAMENT_LIST_V2, M3TournamentListV2RD(), std::move(callback));
}

void M3TournamentsGameServerInterface::AddScoreData(const TournamentMultiScoreRD& data,
                                                    Answer<std::vector<M3TournamentDTO>> callback) {
    if (!IsSessionAuthorized()) return callback({});
    Ask(ConstantsNetwork::POST_TOURNAMENT_SCORE_V2, data, std::move(callback));
}

void M3TournamentsGameServerInterface::GetLeaderboardsData(const M3TournamentLeaderboardRD& data,
                                                           Answer<std::vector<M3TournamentLeaderboard>> callback) {
    if (!IsSessionAuthorized()) return callback({});
    Ask(ConstantsNetwork::GET_TOURNAMENT_LEADEARBOARD, data, std::move(callback));
}

void M3TournamentsGameServerInterface::GetLeaderboardData(const M3TournamentLeaderboardByKeyRD& data,
                                                          Answer<M3TournamentLeaderboard> callback) {
    if (!IsSessionAuthorized()) return callback({});
    Ask(GET_TOURNAMENT_LEADEARBOARD_BY_KEY, data, std::move(callback));
}

void M3TournamentsGameServerInterface::GetLeaderboardData(const M3TournamentLeaderboardByKeyAndTypeRD& data,
                                                          Answer<M3TournamentLeaderboard> callback) {
    if (!IsSessionAuthorized()) return callback({});
    Ask(GET_TOURNAMENT_LEADEARBOARD_BY_KEY, data, std::move(callback));
}

// Goes to Ask without looking for a session first, as Finish does too.
void M3TournamentsGameServerInterface::GetTournamentSettings(Answer<std::vector<M3SettingsTournamentData>> callback) {
    Ask(ConstantsNetwork::GET_TOURNAMENT_SETTINGS, std::move(callback));
}

void M3TournamentsGameServerInterface::Finish(const M3TournamentFinishRD& data,
                                              GameServerDataCallback<M3TournamentDTO> callback) {
    Ask(ConstantsNetwork::FINISH_TOURNAMENT, data, std::move(callback));
}

// ---- What comes from outside

namespace {

// The limit stays about 147 million below the largest 32-bit int, so that modest sums with a
// clamped value don't overflow.
constexpr int MostPoints = 2'000'000'000, HighestLeague = 5;
constexpr size_t LongestName = 24;

// One line without markup, and without characters that hide or turn others.
std::string AsName(std::string_view text) {
    std::string name;
    // Only characters that are kept count towards the 24, and they are counted as characters, not
    // as bytes. "<b>Bo</b>" becomes "bBo/b": the brackets go, what stood between them stays.
    for (size_t letters = 0; !text.empty() && letters < LongestName;) {
        const char32_t c = engine::TakeCharacter(text);
        // Zero-width characters and direction marks, line separators with the embeddings and
        // overrides of direction, and the invisible format characters. One of them could turn the
        // text that is drawn after the name.
        const bool turns = (c >= 0x200b && c <= 0x200f) || (c >= 0x2028 && c <= 0x202e) || (c >= 0x2060 && c <= 0x206f);
        if (c < 0x20 || (c >= 0x7f && c < 0xa0) || turns || c == 0xfeff || c == 0xfffd || c == '<' || c == '>')
            continue;
        engine::AppendUtf8(name, c);
        ++letters;
    }
    return name;
}

// Changes the record in place, so that everyone who shares the list sees the limited values. A
// league of 9 becomes 5, a score of -3 becomes 0.
void Check(M3TournamentDTO& tournament) {
    for (int* count : {&tournament.position, &tournament.score, &tournament.individualScore, &tournament.order})
        *count = std::clamp(*count, 0, MostPoints);
    for (int* league : {&tournament.league, &tournament.nowLeague}) *league = std::clamp(*league, 0, HighestLeague);
}

void Check(M3TournamentLeaderboard& leaderboard) {
    leaderboard.pointTarget = std::clamp(leaderboard.pointTarget, 0, MostPoints);
    for (M3TournamentLeaderboardDTO& row : leaderboard.list) {
        row.rank = std::clamp(row.rank, 0, MostPoints);
        row.score = std::clamp(row.score, 0, MostPoints);
        row.name = AsName(row.name);
        // The test for ASCII comes first because isalnum depends on the locale above 127, and the
        // parameter is unsigned because a negative value isn't allowed there. One wrong character
        // empties the whole field.
        if (!std::ranges::all_of(row.fb, [](unsigned char c) { return c < 128 && std::isalnum(c); }))
            row.fb.clear(); // it becomes part of an address
    }
}

} // namespace

// ---- What is known

namespace Tournaments::Network {

TournamentGameServer& TournamentGameServer::Instance() { return *GameServer::Instance().TournamentServer; }

// A list asked for at 100 is still good at 130 and old just after. SetDirtyTournaments puts the
// time at minus infinity, which makes the difference infinite and so beats every cooldown.
bool TournamentGameServer::IsDirtyTournaments() const {
    // One that has ended since then has a result.
    const auto hasEnded = [now = DateTimeUtils::GetServerTime()](const M3TournamentDTO& one) {
        return one.status == M3TournamentStatus::Active && one.endTime <= now;
    };
    return Clock::RealNow() - m_LastUpdateTime > UPDATE_COOLDOWN ||
           (m_Tournaments && std::ranges::any_of(*m_Tournaments, hasEnded));
}

// The callback is queued before anything else, since the answer may come within the call. If a
// first list is still under way, neither branch is taken and the callback simply waits for it.
void TournamentGameServer::UpdateTournaments(Action<List> callback, bool force) {
    waiting.push_back(std::move(callback));
    if (force || IsDirtyTournaments()) {
        // Set when asking, not when answered, so that callers in the meantime don't send the same
        // request again.
        m_LastUpdateTime = Clock::RealNow();
        // `before` is the count at the time of asking. If it has moved when the answer comes, this
        // list may lack points or show a prize as untaken, and it is dropped; those who wait get
        // the known list or the one the upload brings.
        TournamentAPI->GetTournamentsListV2({this, [this, before = changes](List list) {
                                                 if (before == changes) return OnList(list);
                                                 // An upload that is under way brings newer ones.
                                                 if (!isUploading) Serve();
                                             }});
    } else if (m_Tournaments) {
        Serve();
    }
}

void TournamentGameServer::OnList(const List& list) {
    if (list) {
        for (M3TournamentDTO& tournament : *list) {
            Check(tournament);
            // Points may have moved with the new list, so GetLeaderBoards must ask again for this
            // kind even if its table is younger than the cooldown.
            m_NeedUpdateLeaderboards[tournament.m3TourType] = true;
        }
        m_Tournaments = list;
        isBehind = false;
    } else {
        // The old list is kept and served, or none if there never was one, but the next caller
        // asks again. `isBehind` stays as it was, since no list has confirmed the points.
        SetDirtyTournaments();
        GameServer::Instance().TryCheckServer(true);
    }
    Serve();
}

void TournamentGameServer::Serve() {
    // The queue is emptied before the first call, so a callback that asks for the list again joins
    // a new queue instead of altering the one being walked through.
    for (const Action<List>& callback : std::exchange(waiting, {}))
        engine::Guard(this, [&] { callback(m_Tournaments); });
}

void TournamentGameServer::AddTournamentScore(const std::vector<M3Score>& scores, Action<List> callback) {
    // Counted here and once more on the answer: the first discards lists asked for before the
    // upload, the second those asked for while it was under way.
    ++changes;
    isUploading = isBehind = true;
    TournamentAPI->AddScoreData({scores}, {this, [this, callback](List list) {
                                               ++changes;
                                               isUploading = false;
                                               OnList(list);
                                               callback(list);
                                           }});
    // The upload's answer is a list itself, so the cooldown starts here and unforced callers don't
    // ask for another beside it.
    m_LastUpdateTime = Clock::RealNow();
}

void TournamentGameServer::FinishTournament(const std::string& id, GameServerDataCallback<M3TournamentDTO> callback) {
    const GameServerDataCallback<M3TournamentDTO> answer(
        this, [this, callback](const GameServerResponse<M3TournamentDTO>& reply) {
            ++changes;
            // Without data the finish has failed and no status changes. The tables and the list
            // are still given up below, since the server may have acted all the same.
            if (const Shared<M3TournamentDTO>& finished = reply.responseData.data) {
                if (m_Tournaments)
                    for (M3TournamentDTO& tournament : *m_Tournaments)
                        if (tournament.m3TourId == finished->m3TourId) tournament.status = M3TournamentStatus::Taken;
                m_NeedUpdateLeaderboards[finished->m3TourType] = true;
            }
            finishedLeaderboards.clear();
            SetDirtyTournaments();
            callback(reply);
        });
    TournamentAPI->Finish({id}, answer);
}

// ---- Tables

TournamentGameServer::CashedLeaderboardData* TournamentGameServer::Cashed(TeamLeaderboardTypes table,
                                                                          M3TournamentType type) {
    for (CashedLeaderboardData& data : cashedLeaderboards)
        if (data.leaderboardType == table && data.tournamentType == type) return &data;
    return nullptr;
}

// Replaces the whole record, which also clears its needUpdateLeaderboards and starts its 30
// seconds anew.
void TournamentGameServer::UpdateCashedLeadeboards(TeamLeaderboardTypes table, M3TournamentType type,
                                                   Leaderboards leaderboards) {
    CashedLeaderboardData* known = Cashed(table, type);
    if (!known) known = &cashedLeaderboards.emplace_back();
    *known = {table, type, std::move(leaderboards), Clock::RealNow()};
}

void TournamentGameServer::GetLeaderBoards(Action<Leaderboards> callback, M3TournamentType type,
                                           TeamLeaderboardTypes table, int fixedSize) {
    bool& isNew = m_NeedUpdateLeaderboards[type];
    // There is one mark for each kind but several tables, and the first answer clears the mark.
    // Passing it on to the tables of players and teams first keeps the second one from being taken
    // for fresh. The teams' table of _teamChest is left out and goes by its age.
    if (isNew && IsTeamTournament(type)) {
        if (auto* players = Cashed(TeamLeaderboardTypes::players, type)) players->needUpdateLeaderboards = true;
        auto* teams = Cashed(TeamLeaderboardTypes::general, type);
        if (teams && type != M3TournamentType::_teamChest) teams->needUpdateLeaderboards = true;
    }
    const CashedLeaderboardData* known = Cashed(table, type);
    if (known && !known->needUpdateLeaderboards && !isNew && Clock::RealNow() - known->askedAt <= UPDATE_COOLDOWN)
        return callback(known->leaderboards);
    const M3TournamentLeaderboardRD request{true, true, ::NameOf(type), ::NameOf(table), fixedSize};
    TournamentAPI->GetLeaderboardsData(request, {this, [this, callback, type, table](Leaderboards found) {
                                                     // Nothing is stored and no mark is cleared, so the
                                                     // next call asks again.
                                                     if (!found) return callback(found);
                                                     for (M3TournamentLeaderboard& leaderboard : *found) {
                                                         Check(leaderboard);
                                                         m_NeedUpdateLeaderboards[leaderboard.type] = false;
                                                         // Stable, so that rows with equal scores stay in the
                                                         // order the server gave them.
                                                         std::ranges::stable_sort(leaderboard.list, std::greater(),
                                                                                  &M3TournamentLeaderboardDTO::score);
                                                     }
                                                     UpdateCashedLeadeboards(table, type, found);
                                                     callback(found);
                                                 }});
}

// Tables of finished tournaments have no age: they stay until FinishTournament clears them. Key
// and table together identify one, and the type of `request` picks the overload that asks for it.
void TournamentGameServer::AskByKey(KeyLeaderboardData asked, Action<Shared<M3TournamentLeaderboard>> callback,
                                    const auto& request) {
    for (const KeyLeaderboardData& known : finishedLeaderboards)
        if (known.key == asked.key && known.leaderboardType == asked.leaderboardType)
            return callback(known.leaderboard);
    TournamentAPI->GetLeaderboardData(
        request, {this, [this, callback, asked](Shared<M3TournamentLeaderboard> found) {
                      // Only a table that was found is remembered; after a failure the same key is
                      // asked for again.
                      if (found) {
                          Check(*found);
                          finishedLeaderboards.push_back({asked.key, asked.leaderboardType, found});
                      }
                      callback(found);
                  }});
}

void TournamentGameServer::GetLeaderBoard(const std::string& key, int fixedSize,
                                          Action<Shared<M3TournamentLeaderboard>> callback) {
    AskByKey({key, TeamLeaderboardTypes::general, {}}, std::move(callback),
             M3TournamentLeaderboardByKeyRD{key, fixedSize});
}

void TournamentGameServer::GetTeamFinishLeaderBoardByKey(const std::string& key, const std::string& teamId,
                                                         TeamLeaderboardTypes table,
                                                         Action<Shared<M3TournamentLeaderboard>> callback) {
    AskByKey({key, table, {}}, std::move(callback),
             M3TournamentLeaderboardByKeyAndTypeRD{key, ::NameOf(table), teamId});
}

} // namespace Tournaments::Network
