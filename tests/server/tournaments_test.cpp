/*
 * Plays tournaments against a running valley by moving its clock: players log in, report points,
 * read lists and boards, and collect what an ended booth owes them. The fixture starts an hour
 * after the first booth opens, and a second one adds what the tests with teams need. Time stands
 * still until a test sets `now`, so sums read at one moment can be compared to the point. What the
 * game's own methods can't bring about is written to the tables through Ask, or set in the
 * options, followed by Restart before the first Player is made.
 */
#include "valley_test.h"

#include "server/fair/calendar.h"

#include <algorithm>
#include <chrono>

namespace {

// They lie 302400 seconds apart, which is three and a half days. Later weeks are reckoned from
// Begin in steps of 7 * 86400.
constexpr double Begin = 1767592800, End = 1767895200; // the first booth of 2026: Monday 6:00 to Thursday 18:00
const Json asked{{"isJoinByScore", true}};

struct FairTest : ValleyTest {
    // The seed makes villagers and boards the same in each run, so the bounds below can be narrow.
    // The valley asks for `now` through its clock, so it's early enough to set it after the base
    // has started.
    FairTest() : ValleyTest(7) { now = Begin + 3600; }

    static Json List(Player& player) { return player("tournament.list_v2", asked); }
    static Json Score(Player& player, const char* type, const Json& points) {
        return player("tournament.score_v2",
                      {{"isJoinByScore", true}, {"scores", {{{"type", type}, {"value", points}, {"goal", 0}}}}});
    }
    // An empty array stands for a tournament that has no table for this player, so callers can ask
    // for its size or search it without a check.
    static Json Board(Player& player, const char* type = "_day3") {
        const Json boards = player("tournament.lb", {{"type", type}, {"teamTableType", "general"}, {"maxCount", 0}});
        return boards.empty() ? Json::array() : boards[0]["list"];
    }
    // Ranks count from 1, which leaves 0 for somebody who isn't on the board. A bare upper bound
    // on the result therefore holds for the absent, too.
    static int PlaceOf(const Json& board, const std::string& id) {
        for (const Json& row : board)
            if (row["id"] == id) return row["rank"];
        return 0;
    }
};

} // namespace

TEST_F(FairTest, PlayersOfALeagueMeetAmongVillagersOnOneBoard) {
    Player anna(*this), ben(*this);
    // Listing alone gives her no seat: points and place are 0, and the board doesn't show her. Her
    // first points do that.
    const Json asleep = List(anna);
    ASSERT_EQ(asleep.size(), 1u);
    EXPECT_EQ(asleep[0]["type"], 3);
    EXPECT_EQ(asleep[0]["st"], 0);
    EXPECT_EQ(asleep[0]["n"], 0);
    EXPECT_EQ(PlaceOf(Board(anna), std::to_string(anna.id)), 0); // she hasn't played yet

    const Json joined = Score(anna, "_day3", 1000);
    EXPECT_EQ(joined[0]["id"], asleep[0]["id"]); // or the game would take it for another tournament
    EXPECT_EQ(joined[0]["s"], 1000);
    Score(ben, "_day3", 2000);
    // None of these three may change a total or fail the request; Score would report a refusal as
    // a failure of the test.
    Score(ben, "_day3", "100"); // isn't a number, nor is that a tournament
    Score(ben, "_team", 100);
    Score(ben, "_day3", -1);
    for (Player* player : {&anna, &ben}) {
        const Json board = Board(*player);
        // Two players and the villagers make up fifty rows, and both players must be shown the
        // same order, with only their own row marked.
        EXPECT_EQ(board.size(), 50u);
        EXPECT_EQ(PlaceOf(board, std::to_string(ben.id)), 1);
        EXPECT_EQ(PlaceOf(board, std::to_string(anna.id)), 2);
        for (const Json& row : board) EXPECT_EQ(row["mine"], row["id"] == std::to_string(player->id));
    }
}

TEST_F(FairTest, PointsThatArriveTwiceCountOnce) {
    Player anna(*this), ben(*this);
    const std::string body =
        Json{{"isJoinByScore", true}, {"scores", {{{"type", "_day3"}, {"value", 9}, {"goal", 0}}}}}.dump();
    // Goes past Player's call operator, which can't set X-Request-Id. The answer is the player's
    // total after the request, not what the request added.
    const auto send = [&](Player& player, const char* id) {
        const auto answer = player.client.Send(
            "v2/tournament.score_v2", body,
            {"Authorization: Session " + player.session, Signature(body), std::string("X-Request-Id: ") + id});
        return answer.Data()["data"][0]["s"].get<int>();
    };
    EXPECT_EQ(send(anna, "1.1"), 9);
    EXPECT_EQ(send(anna, "1.1"), 9) << "the very same request";
    EXPECT_EQ(send(anna, "1.2"), 18) << "another room with as many finds";
    EXPECT_EQ(send(anna, "1.1"), 18) << "however late it comes";
    // The same id from another player is a request of its own, so ids are told apart by player.
    EXPECT_EQ(send(ben, "1.1"), 9);
    // Two days on, the booth still runs, and the next request clears away the old ids: of 1.1, 1.2
    // and 1.3 only the last is left.
    now = now + 2 * 86400;
    send(anna, "1.3");
    EXPECT_EQ(Ask("select count(*) from heard where player = $1", {anna.id}).Int(), 1) << "nothing is kept for ever";
}

// The game has waited in vain, misses them in the list, and tells of them again. Then the first request arrives.
TEST_F(FairTest, PointsThatAGameHasGivenUpCountOnce) {
    Player anna(*this);
    // An id is a run of the game, a dot, and a number that grows with each request. The parts have
    // to be compared as numbers: as text, 1.9 would come after 1.10 and its points would count.
    const auto send = [&](const char* method, int points, const std::string& id) {
        const std::string body = Json{{"scores", {{{"type", "_day3"}, {"value", points}}}}}.dump();
        const auto answer =
            anna.client.Send(std::string("v2/tournament.") + method, body,
                             {"Authorization: Session " + anna.session, Signature(body), "X-Request-Id: " + id});
        return answer.Data()["data"][0]["s"].get<int>();
    };
    // This list shows the game a total of 0, so whatever it sent before 1.10 is settled as lost,
    // and the game will send it again.
    EXPECT_EQ(send("list_v2", 0, "1.10"), 0);
    EXPECT_EQ(send("score_v2", 8, "1.9"), 0) << "after the list, and before they are told again";
    // The same 8 points under a new number, later than the list, count this time. When 1.9 turns
    // up once more it must not make them 16.
    EXPECT_EQ(send("score_v2", 8, "1.11"), 8);
    EXPECT_EQ(send("score_v2", 8, "1.9"), 8) << "after that";
    // A late list must not move the mark back from 1.10 to 1.8, or 1.9 would pass as new.
    EXPECT_EQ(send("list_v2", 0, "1.8"), 8);
    EXPECT_EQ(send("score_v2", 8, "1.9"), 8) << "after another one that was late";
    // In run 2 the numbers start over, so 2.1 is newer than 1.11 although 1 is less than 11: 8 + 5
    // = 13.
    EXPECT_EQ(send("score_v2", 5, "2.1"), 13) << "another run of the game counts anew";
}

TEST_F(FairTest, VillagersPlayAtTheirHoursAndNeverLosePoints) {
    Player anna(*this);
    List(anna);
    std::map<std::string, int64_t> last;
    int64_t sum = 0;
    // Steps of five hours give 17 looks at the board, at night as well as by day.
    for (now = Begin; now < End; now = now + 5 * 3600) {
        int64_t all = 0;
        for (const Json& row : Board(anna)) {
            // A villager seen for the first time is compared with the 0 that the map creates for
            // him.
            EXPECT_GE(row["score"], last[row["id"]]) << row;
            last[row["id"]] = row["score"];
            all += row["score"].get<int64_t>();
        }
        // The rows alone wouldn't show a villager who vanished together with his points; the sum
        // of the board does.
        EXPECT_GE(all, sum);
        sum = all;
    }
    EXPECT_GT(sum, 500);
    now = End - 1;
    EXPECT_EQ(PlaceOf(Board(anna), "7"), 0);
    // Changes the league of the seat she already has, so the same tournament is now filled with
    // the villagers of league 2.
    Ask("update seats set league = 2 where player = $1", {anna.id});
    EXPECT_LE(PlaceOf(Board(anna), "7"), 3) << "Vesper plays to win, where the busy ones are";

    // The column holds milliseconds, so 2^45 lies more than a thousand years ahead. Reckoning the
    // villagers' points must not take longer the further off the end is; real time is measured
    // here, since the valley's own clock stands still.
    Ask("update seats set ends = $1 where player = $2", {int64_t(1) << 45, anna.id}); // one bit of a damaged disk
    const auto begun = std::chrono::steady_clock::now();
    EXPECT_EQ(Board(anna).size(), 50u);
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(5));
}

// In the lowest league whoever wins a room a day gets a prize, and with two a medal. Further up more is asked.
TEST_F(FairTest, PrizesAreWithinReach) {
    // What a calm player wins in a day. Over three and a half days of _day3 that is 8 * 3.5 = 28
    // points, and 56 for the eager one.
    const struct {
        const char* type;
        double points;
    } booths[] = {{"_day3", 8}, {"_topScore", 1400}, {"_bonusTime", 36}};
    std::vector<int> prizes, medals;
    for (int week = 0; week < 40; ++week) {
        // Each week has its own two players, so no league or uncollected prize of an earlier week
        // plays a part.
        now = Begin + week * 7 * 86400;
        Player calm(*this), eager(*this);
        const Json list = List(calm);
        if (list.empty()) continue;
        // A minute before the end the villagers have nearly all their points, so the places are
        // close to final.
        now = Begin + week * 7 * 86400 + 3.5 * 86400 - 60;
        for (const auto& booth : booths) {
            Score(calm, booth.type, int(booth.points * 3.5));
            // Which booth is open differs from week to week. Points for one that isn't leave calm
            // without a place, and it is passed over.
            if (Board(calm, booth.type).empty() || !PlaceOf(Board(calm, booth.type), std::to_string(calm.id))) continue;
            Score(eager, booth.type, int(booth.points * 2 * 3.5));
            // Read after eager has scored, so that calm's place allows for him if both sit on one
            // board.
            prizes.push_back(PlaceOf(Board(calm, booth.type), std::to_string(calm.id)));
            medals.push_back(PlaceOf(Board(eager, booth.type), std::to_string(eager.id)));
        }
    }
    ASSERT_GE(prizes.size(), 30u);
    std::sort(prizes.begin(), prizes.end());
    std::sort(medals.begin(), medals.end());
    // Sorted, the places give quartiles: of 40 weeks, entry 30 must be 20 or better, so three in
    // four bring a prize. The middle one must not be better than 4, or winning would be too easy.
    EXPECT_LE(prizes[prizes.size() * 3 / 4], 20) << Json(prizes);
    EXPECT_GE(prizes[prizes.size() / 2], 4) << Json(prizes);
    EXPECT_LE(medals[medals.size() * 3 / 4], 3) << Json(medals);
}

TEST_F(FairTest, NobodyWinsMoreThanCanBeWonNorFillsABoardWithThoseHeMadeUp) {
    options.limited = true;
    // A valley takes its options when it is made, so a change has no effect until then.
    Restart();
    Player anna(*this), ben(*this);
    // Three days make a player a known one. The made-up ones below don't get them, and so must not
    // be seated beside Anna.
    for (const Player* known : {&anna, &ben}) Ask("update players set days = 3 where id = $1", {known->id});
    const int eager = 8 * 20; // as much as anybody wins in an hour
    EXPECT_EQ(Score(anna, "_day3", eager)[0]["s"], eager);
    // Two of these together are more than 32 bits hold. The total must neither overflow nor pass
    // the limit of 8 * 700 = 5600.
    Score(ben, "_day3", 2'000'000'000);
    Score(ben, "_day3", 2'000'000'000);
    EXPECT_LT(Score(ben, "_day3", 1)[0]["s"], 8 * 700);
    // With Anna and Ben, 48 more would fill a board of fifty. Anna must still come second, right
    // behind Ben.
    for (int i = 0; i < 48; ++i) {
        Player madeUp(valley->Url(), {{"uid", ""}});
        Score(madeUp, "_day3", 5000);
    }
    EXPECT_EQ(PlaceOf(Board(anna), std::to_string(anna.id)), 2);

    // Whom a known player calls his friend sits with him from the first day on.
    Player carl(*this);
    // Has to be there before Carl's first points, since those give him his seat. He isn't a known
    // player, so it's this row that brings him to Anna's board.
    Ask("insert into friends (player, friend, seen) values ($1, $2, 1)", {carl.id, anna.id});
    Score(carl, "_day3", 9);
    EXPECT_GT(PlaceOf(Board(anna), std::to_string(carl.id)), 0);
}

// Known ones can be made up, too, by whoever has three days.
TEST_F(FairTest, ABoardIsNoOnesHouse) {
    options.limited = true;
    Restart();
    std::vector<std::unique_ptr<Player>> madeUp;
    for (int i = 0; i < 40; ++i) madeUp.push_back(std::make_unique<Player>(*this));
    Player anna(*this);
    // Without a condition it makes Anna and all forty others known, so that being known can't be
    // what keeps them apart.
    Ask("update players set days = 3");
    for (const auto& player : madeUp) Score(*player, "_day3", 5000);
    const std::string body = R"({"isJoinByScore":true,"scores":[{"type":"_day3","value":9,"goal":0}]})";
    // Sent by hand for the sake of the last header: Anna comes from another address than the
    // forty, who share one.
    anna.client.Send("v2/tournament.score_v2", body,
                     {Signature(body), "Authorization: Session " + anna.session, "X-Forwarded-For: 10.0.0.7"});
    // Eleven are Anna and ten of the forty: no more than ten from one address get onto her board.
    EXPECT_EQ(Ask("select count(*) from seats where board = (select board from seats where player = $1 and tournament "
                  "like 'finders%') and "
                  "tournament like 'finders%'",
                  {anna.id})
                  .Int(),
              11);
}

TEST_F(FairTest, AnEndedTournamentIsCollectedOnceAndMovesItsPlayers) {
    Player first(*this), last(*this), idle(*this);
    // So many points make first sure of the top place, one point leaves last at the bottom, and
    // idle, who only looks, gets no seat.
    Score(first, "_day3", 100'000);
    Score(last, "_day3", 1);
    List(idle);
    const std::string id = List(first)[0]["id"];
    EXPECT_EQ(first.Refusal("tournament.finish", {{"id", id}}), 1); // it still runs

    // A minute after the end points still count, ten minutes after it they don't: 100'000 + 5 =
    // 100'005.
    now = End + 60;
    Score(first, "_day3", 5); // in a room that was begun in time
    now = End + 600;
    Score(first, "_day3", 5); // too late
    const Json ended = List(first);
    ASSERT_EQ(ended.size(), 1u);
    // 0 means it runs, 1 that it has ended and waits to be collected, and 2 that it has been. `nl`
    // is the league the player goes to next.
    EXPECT_EQ(ended[0]["st"], 1);
    EXPECT_EQ(ended[0]["n"], 1);
    EXPECT_EQ(ended[0]["s"], 100'005);
    EXPECT_EQ(ended[0]["nl"], 1);
    EXPECT_TRUE(List(idle).empty());
    const Json board = first("tournament.lb-by-key", {{"key", ended[0]["k"]}, {"maxCount", 0}});
    EXPECT_EQ(board["list"][0]["mine"], true);
    EXPECT_EQ(Player(*this).Refusal("tournament.lb-by-key", {{"key", ended[0]["k"]}}), 1); // he wasn't there

    EXPECT_EQ(first("tournament.finish", {{"id", id}})["st"], 2);
    // 102 tells the game that the prize has been given already, while 1 is a plain refusal, as for
    // a booth that still runs.
    EXPECT_EQ(first.Refusal("tournament.finish", {{"id", id}}), 102);
    EXPECT_TRUE(List(first).empty());

    // The league changes with the next booth: first is in league 1 now, while last has stayed in
    // league 0.
    now = End + 86400; // the next booth
    EXPECT_EQ(List(first)[0]["l"], 1);
    const Json both = List(last); // hers still waits, after what runs
    ASSERT_EQ(both.size(), 2u);
    EXPECT_EQ(both[0]["l"], 0);
    EXPECT_EQ(both[1]["id"], id);
    EXPECT_NE(List(first)[0]["id"], both[0]["id"]); // another league
}

TEST_F(FairTest, TenOfABoardRiseALeagueAndTenGoDown) {
    Player anna(*this);
    Score(anna, "_day3", 1);
    // Forty-nine others and Anna fill the board, so no villager can shift a place. They copy her
    // seat, with 10, 20 and so on up to 490 points.
    for (int other = 1; other < 50; ++other) {
        Ask("insert into players (id, account, name, face, day, found, language, seen) "
            "values ($1, 0, '', 0, 1, 0, 'EN', 0)",
            {other});
        Ask("insert into seats (player, tournament, board, league, starts, ends, points, taken) "
            "select $1, tournament, board, league, starts, ends, $2, 0 from seats where player = $3",
            {other, 10 * other, anna.id});
    }
    // From league 2 there is room both to rise and to go down.
    Ask("update seats set league = 2 where player = $1", {anna.id});
    now = End + 600;
    for (const auto& [place, league] : {std::pair(10, 3), {11, 2}, {40, 2}, {41, 1}}) {
        // The 5 puts her between two others and rules out a tie. For place 10 she gets 405 points,
        // and the nine with 410 to 490 are ahead of her; for place 41 she gets 95, with forty
        // ahead.
        Ask("update seats set points = $2 where player = $1", {anna.id, 10 * (50 - place) + 5});
        EXPECT_EQ(List(anna)[0]["nl"], league) << "from place " << place;
    }
}

TEST_F(FairTest, TestersOpenABooth) {
    // Runs belong to the class and not to one valley, so they outlast this test unless they are
    // taken back, as the zeros at its end do.
    server::Valley::AddRun("TournamentEventTopScore", int64_t(Begin), int64_t(Begin) + 7200, 5000);
    Player anna(*this);
    Score(anna, "_topScore", 10);
    EXPECT_EQ(Board(anna, "_topScore").size(), 50u);
    // The same number, 5000, changes the run that is there instead of adding another. It ended a
    // second ago, so Anna's seat in it waits to be collected, listed after the week's own booth.
    server::Valley::AddRun("TournamentEventTopScore", int64_t(Begin), int64_t(now) - 1, 5000);
    const Json list = List(anna);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[1]["type"], 10);
    EXPECT_EQ(list[1]["st"], 1);
    server::Valley::AddRun("TournamentEventTopScore", 0, 0, 0);
}

TEST_F(FairTest, AnOlderProcessEndsNoNewerBooth) {
    options.shared = true;
    Restart();
    server::Valley::AddRun("TournamentEventTopScore", int64_t(Begin), int64_t(Begin) + 7200, 5000);
    Player anna(*this);
    Score(anna, "_topScore", 10);
    server::Valley::AddRun("TournamentEventTopScore", 0, 0, 0); // as the other process sees it
    List(anna);
    // The seat keeps the end it was given, in milliseconds, though the valley that lists it no
    // longer knows of the run.
    EXPECT_EQ(Ask("select ends from seats where tournament = 'marks-5000'").Int(), (int64_t(Begin) + 7200) * 1000);
}

// ---- Teams

namespace {

// Two weeks after the first booth, on a Monday at 6:00 again.
constexpr double Picnic = Begin + 14 * 86400; // the week with the hamper

struct TeamFairTest : FairTest {
    // Null if the player has no tournament of this type, which the tests compare with Json().
    static Json Of(const Json& list, int type) {
        for (const Json& one : list)
            if (one["type"] == type) return one;
        return {};
    }
    // Hands out the whole table, not just its rows as Board does, because the hamper's target
    // stands beside them.
    static Json Table(Player& player, const char* type, const char* whose) {
        const Json tables = player("tournament.lb", {{"type", type}, {"teamTableType", whose}, {"maxCount", 0}});
        return tables.empty() ? Json() : tables[0];
    }
    static Json Join(Player& player, int team) { return player("team.join", {{"teamId", team}}); }
};

} // namespace

TEST_F(TeamFairTest, ATeamsPointsNeverFallWhoeverLeavesIt) {
    Player anna(*this), ben(*this), alone(*this);
    EXPECT_EQ(Of(List(alone), 7), Json()) << "who is in no team has no place at its table";
    Join(anna, 1);
    Join(ben, 1);
    // The villagers in the team have points of their own, so only the difference can be foretold:
    // 500 + 70 = 570.
    const int before = Of(List(anna), 7)["s"];
    Score(anna, "_team", 500);
    Score(ben, "_team", 70);
    const Json mine = Of(List(anna), 7);
    EXPECT_EQ(mine["s"], before + 570);
    EXPECT_EQ(mine["su"], 500);
    EXPECT_GT(mine["n"], 0);

    const Json teams = Table(anna, "_team", "general")["list"], members = Table(anna, "_team", "players")["list"];
    EXPECT_EQ(teams.size(), 40u);
    // `n` counts from 1 and the rows from 0, so row n - 1 has to be their own team.
    EXPECT_EQ(teams[mine["n"].get<size_t>() - 1]["id"], "1");
    EXPECT_EQ(teams[mine["n"].get<size_t>() - 1]["mine"], true);
    EXPECT_EQ(PlaceOf(members, std::to_string(anna.id)), 1);
    EXPECT_GT(PlaceOf(members, std::to_string(ben.id)), 0);

    const Json atFirst = Of(List(ben), 7);
    ben("team.exit", Json::object());
    EXPECT_EQ(Of(List(ben), 7), Json());
    // In the new team he starts from 0, and under another id. His old team keeps the 70 points he
    // won for it.
    Join(ben, 2);
    EXPECT_EQ(Of(List(ben), 7)["su"], 0) << "he left his points behind";
    EXPECT_NE(Of(List(ben), 7)["id"], atFirst["id"]) << "his game would bring them along";
    EXPECT_EQ(Of(List(anna), 7)["s"], before + 570);

    // Not even the last one's, if he leaves before he has been given his prize.
    alone("team.create", {{"name", "Night Owls"}, {"d", ""}, {"aid", 1}, {"tt", 0}, {"ml", 0}});
    Score(alone, "_team", 5000);
    // By now the next week has begun. The team is empty once he leaves, yet his first place must
    // still wait for him.
    now = Begin + 7 * 86400;
    alone("team.exit", Json::object());
    EXPECT_EQ(Of(List(alone), 7)["n"], 1);
}

// However often he tells of them, and in however many teams.
TEST_F(TeamFairTest, NobodyBringsATeamMoreThanCanBeWon) {
    options.limited = true;
    Restart();
    Player anna(*this), ben(*this);
    Join(anna, 1);
    Join(ben, 2);
    const auto of = [&](Player& player) { return Of(List(player), 7)["s"].get<int>(); };
    const int first = of(anna), second = of(ben);
    Json scores = Json::array();
    // A hundred times a million in one request: what counts is the sum of them, so splitting
    // points up gains nothing.
    for (int i = 0; i < 100; ++i) scores.push_back({{"type", "_team"}, {"value", 1'000'000}, {"goal", 0}});
    anna("tournament.score_v2", {{"scores", scores}});
    const int most = of(anna) - first;
    // Bounded from below, too, so that the limit doesn't cut off honest players.
    EXPECT_GT(most, 8 * 500);
    EXPECT_LT(most, 8 * 600);
    // Anna has used up what she may bring, and changing teams must not give it to her anew: Ben's
    // team stays at exactly what it had.
    for (const int team : {2, 1, 2}) {
        anna("team.exit", Json::object());
        Join(anna, team);
        Score(anna, "_team", 1'000'000);
    }
    EXPECT_EQ(of(ben), second);
    // A hundred scores in a request were accepted above; with one more the whole request is
    // refused.
    scores.push_back(scores[0]);
    EXPECT_EQ(anna.Refusal("tournament.score_v2", {{"scores", scores}}), 1);
}

TEST_F(TeamFairTest, AFullHamperIsOpenedOnceByWhoeverHelpedToFillIt) {
    now = Picnic + 60;
    Player anna(*this), ben(*this), carl(*this);
    for (Player* player : {&anna, &ben, &carl}) Join(*player, 1);
    Score(anna, "_teamChest", 3);
    List(ben);
    Json hamper = Of(List(anna), 13);
    EXPECT_EQ(hamper["st"], 0);
    EXPECT_EQ(anna.Refusal("tournament.finish", {{"id", hamper["id"]}}), 1);
    // The target is asked for and not written down here. Three things are in already, so bringing
    // that many more is sure to fill the hamper.
    const int target = Table(anna, "_teamChest", "players")["pointTarget"];
    EXPECT_GT(target, 0);
    Score(anna, "_teamChest", target);
    hamper = Of(List(anna), 13);
    EXPECT_EQ(hamper["st"], 1);
    EXPECT_EQ(anna("tournament.finish", {{"id", hamper["id"]}})["st"], 2);
    EXPECT_EQ(anna.Refusal("tournament.finish", {{"id", hamper["id"]}}), 102);
    hamper = Of(List(ben), 13);
    EXPECT_EQ(hamper["st"], 0) << "he has brought nothing";
    EXPECT_EQ(ben.Refusal("tournament.finish", {{"id", hamper["id"]}}), 1);
    Score(ben, "_teamChest", 1);
    EXPECT_EQ(Of(List(ben), 13)["st"], 1) << "there is room for one more thing";
    Score(carl, "_teamChest", 1);
    // Ben leaves after he has earned his share, so the loop below collects once from outside the
    // team and once from within.
    Join(ben, 2);
    for (Player* player : {&ben, &carl}) { // who has won it takes it along, and leaves the others theirs
        hamper = Of(List(*player), 13);
        EXPECT_EQ(hamper["st"], 1);
        EXPECT_EQ((*player)("tournament.finish", {{"id", hamper["id"]}})["st"], 2);
        EXPECT_EQ(player->Refusal("tournament.finish", {{"id", hamper["id"]}}), 102);
    }
}

// With a player who wins three rooms a day most teams fill it, and none before the third day.
TEST_F(TeamFairTest, AHamperFillsInTheCourseOfTheWeek) {
    int full = 0;
    for (int team = 1; team <= 40; ++team) {
        Player player(*this);
        Join(player, team);
        // Such a team hasn't taken him in yet, so he could bring it nothing. It counts as not
        // full.
        if (player("team.my", Json::object()).is_null()) continue; // asked first
        now = Picnic + 2 * 86400;
        // Two things by the third day and five more near the end of the week; the rest has to come
        // from the villagers.
        Score(player, "_teamChest", 2);
        EXPECT_EQ(Of(List(player), 13)["st"], 0) << team;
        now = Picnic + 6.4 * 86400;
        Score(player, "_teamChest", 5);
        full += Of(List(player), 13)["st"] == 1;
        // Back to the start of the week, so that the next player joins his team before its hamper
        // has begun to fill.
        now = Picnic;
    }
    // Of forty teams at least half must fill it, but no more than 31, so that it isn't a matter of
    // course.
    EXPECT_GE(full, 20);
    EXPECT_LE(full, 31);
}
