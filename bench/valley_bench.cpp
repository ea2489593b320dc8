/*
 * Measures how quickly the game server starts, answers and ends, alone and under many players.
 * LetThemPlay writes the tables before a server is opened on them; then threads with clients of
 * their own ask it, and the waits go to the benchmark as manual time and counters. ValleyUnderLoad
 * runs the server as a separate program, so that its processor time and memory can be told apart,
 * while the others hold it in this process. Rush carries what the last three share: filled tables,
 * one or two servers, and a clock that can be put forward. The ids and keys LetThemPlay writes are
 * the ones Game and Rush::Ask count on.
 */
#include "server/calls/calls.h"
#include "server/client.h"
#include "server/database/postgres.h"
#include "server/database/rescue.h"
#include "server/host/told.h"
#include "server/valley.h"

#include "bench/figure.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sys/resource.h>
#include <thread>

namespace {

using Time = std::chrono::steady_clock;
double Milliseconds(Time::duration time) { return std::chrono::duration<double, std::milli>(time).count(); }

struct Folder {
    // mkdtemp replaces the X's within name itself, so name has to be a writable array that is
    // filled before this body runs; its default initializer sees to that.
    Folder() { path = mkdtemp(name); }
    ~Folder() { std::filesystem::remove_all(path); }
    char name[32] = "/tmp/valley_XXXXXX";
    std::string path;
};

// What the game's main thread spends on its valley; it must answer within 50 ms, and be gone in as many.
void ValleyInTheGame(benchmark::State& state) {
    // Both keep the slowest of all iterations, not the mean, since a single slow start is what a
    // player would notice.
    double ready = 0, gone = 0;
    for (auto _ : state) {
        Folder folder;
        const auto start = Time::now();
        auto valley = std::make_unique<server::Valley>(server::Options{.data = folder.path});
        // Only the constructor counts as iteration time, in seconds as the library wants it: 12 ms
        // is given as 0.012. The first answer is counted in ready_ms instead.
        state.SetIterationTime(Milliseconds(Time::now() - start) / 1000);
        Client(valley->Url()).Send("v2/versions");
        ready = std::max(ready, Milliseconds(Time::now() - start));
        const auto end = Time::now();
        // The server is destroyed by hand so that its end can be timed, and while its folder is
        // still there.
        valley.reset();
        gone = std::max(gone, Milliseconds(Time::now() - end));
    }
    state.counters["ready_ms"] = ready;
    state.counters["gone_ms"] = gone;
    Report(state, 1, 0);
}
BENCHMARK(ValleyInTheGame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

// ---- A valley where many play

constexpr int Games = 5000, PerSecond = 2000, Seconds = 15;
// PLAYERS=1000000 fills the tables with as many: 10 GB, and two minutes.
const int Players = std::getenv("PLAYERS") ? std::atoi(std::getenv("PLAYERS")) : 100'000;

// With VALLEY_DATABASE set the folder plays no part: each call leads to the same database.
// Otherwise each folder has a file of its own.
server::Connect Tables(const std::string& folder) {
    const char* const address = std::getenv("VALLEY_DATABASE"); // pg_virtualenv -t build/release/bench ...
    return address ? server::Postgres(address) : server::Sqlite(folder + "/valley.db");
}

std::string Pack(const Json& json) {
    std::string bytes;
    Json::to_msgpack(json, bytes);
    return bytes;
}

// As they have become after some weeks: each with a save, an account, friends, a team, a seat at the fair and what he
// told.
void LetThemPlay(const std::string& folder, int64_t now = int64_t(time(nullptr)) * 1000) {
    // Everything is reckoned back from now, which Rush sets to its own clock, so that "nine days
    // ago" is true for the server that reads it.
    server::Database database(Tables(folder));
    constexpr int64_t day = 86'400'000;
    const std::string save = Pack({{"Progress", {{"rt", 500}}}, {"much", std::string(4000, 'x')}});
    const std::string told = server::Fold({{"ed", {{"s", {{"Name", "GameUI"}}}}}});
    // Rows go in by whole blocks of 10,000, so another number is rounded up: PLAYERS=25000 writes
    // 30,000 players.
    for (int from = 0; from < Players; from += 10'000)
        database.Change([&](server::Sql& sql) {
            for (int i = from; i < from + 10'000; ++i) {
                // Number 45 becomes player 100,045 with account 1,000,000,045, last seen 45 days
                // ago, in team 5,000,002. Game::LogIn and Rush::Ask add the same 100,000 to find
                // their players, so the offset must change in all places together.
                const int64_t id = 100'000 + i, account = 1'000'000'000 + i, seen = now - (i % 90) * day,
                              team = 5'000'000 + i / 20;
                const std::string name = std::to_string(i);
                sql("insert into players (id, account, name, face, day, found, language, seen, days) values ($1, $2, "
                    "$3, 1, 9, $4, 'en', $5, $6)",
                    id, account, name, i * 7 % 9973, seen, i % 9);
                // The table holds only the hash; LogIn sends the plain number as its token. The
                // account's token below goes the same way, from the text "account 45".
                sql("insert into keys (hash, player) values ($1, $2)", server::HashOf(name), id);
                sql("insert into saves (player, date, bytes) values ($1, $2, $3)", id, seen, server::Bytes{save});
                // One in three is registered and has an address: 45 gets "45@home", while 46 gets
                // an empty one.
                sql("insert into accounts (id, registered, signed_out, email, created, seen, garden) values ($1, $2, "
                    "0, $3, $4, $4, 1)",
                    account, int(i % 3 == 0), i % 3 ? "" : name + "@home", seen);
                sql("insert into tokens (hash, account) values ($1, $2)", server::HashOf("account " + name), account);
                // Fifty players share a board, and a board lies in one league: number 320 sits at
                // board 7 (320 / 50 + 1) in league 0 (6 % 6). The contest ended five days ago, and
                // nothing of it has been taken.
                sql("insert into seats (player, tournament, board, league, starts, ends, points, taken) values ($1, "
                    "'finders-1', $2, $3, $4, $5, 9, 0)",
                    id, i / 50 + 1, i / 50 % 6, now - 9 * day, now - 5 * day);
                // The first of each twenty founds the team and leads it, so the team's row is
                // there before its first member's: number 40 makes team 5,000,002 for 40 to 59.
                if (i % 20 == 0)
                    sql("insert into teams (id, name, about, badge, closed, day, language, leader, founded) values "
                        "($1, $2, '', 1, 0, 0, 'EN', $3, $4)",
                        team, "Team" + name, id, now - 9 * day);
                sql("insert into members (player, team, joined, helps) values ($1, $2, $3, 0)", id, team,
                    now - 9 * day);
                for (int k = 1; k <= 5; ++k) {
                    // Friends are 7, 14, 21, 28 and 35 places further on, and the remainder wraps
                    // them round to players who exist: with 100,000 players, number 99,999 has
                    // 100,006 as his first friend.
                    sql("insert into friends (player, friend, seen) values ($1, $2, 1)", id,
                        100'000 + (i + k * 7) % Players);
                    sql("insert into reports (account, event, time, name, system, core, data, told) values ($1, $2, "
                        "$3, 'Found', '', '', '', $4)",
                        account, std::to_string(k), seen, server::Bytes{told});
                }
            }
        });
}

// One player with a connection of his own. LogIn comes first, as it fetches the session that the
// other calls send and the date that Save needs. Nothing here is locked, so a Game belongs to a
// single thread.
struct Game {
    Game(const std::string& url, const std::string& key, int number) : client(url, key), number(number) {}

    // From a machine of its own, as the proxy tells.
    Json Ask(const char* method, const Json& body = Json::object()) {
        const std::string text = body.dump();
        // Number 4,999 comes from 10.0.19.249. Dividing by 250 keeps each part of the address
        // below 256.
        Client::Headers headers{session, "X-Forwarded-For: 10.0." + std::to_string(number / 250) + "." +
                                             std::to_string(number % 250)};
        // The signature is made over the very text that is sent, so the body must not be dumped
        // anew after this. An empty object goes unsigned.
        if (text != "{}") headers.push_back(Signature(text, client.key));
        const Json answer = client.Send(std::string("v2/") + method, text, std::move(headers)).Data();
        // Null means failure. An answer that is "ok" but brings no data becomes an empty object,
        // so callers can tell the two apart with is_null().
        return answer.is_object() && answer.value("status", "") == "ok" ? answer.value("data", Json::object()) : Json();
    }
    bool LogIn() {
        const Json data = Ask("link.login_v2", {{"token", std::to_string(number)},
                                                {"uid", 100'000 + number},
                                                {"quillon", "account " + std::to_string(number)}});
        if (!data.is_object()) return false;
        session = "Authorization: Session " + data.value("session", "");
        // The body of state.load is a packed null. The reply is read without exceptions: bytes
        // that are no MessagePack give a value that is not an object, and so a date of 0.
        std::string body;
        Json::to_msgpack(nullptr, body);
        const auto loaded = client.Send("v2/state.load", body, {session, "Content-Type: application/msgpack"});
        const Json reply = Json::from_msgpack(loaded.body, true, false);
        date = reply.is_object() ? reply["data"].value("date", int64_t()) : 0;
        // A date of 0 stands for "no save was found", which is why LetThemPlay gives each player
        // one.
        return date != 0;
    }
    bool Save(const std::string& content) {
        // The map is put together by hand: 0x82 opens one with two pairs, "previous" and "state",
        // and 0x81 opens the inner one with a single pair, "much". The content must therefore be
        // exactly one value that is already packed; this spares packing 10,000 characters for each
        // save.
        const std::string body =
            "\x82" + Pack("previous") + Pack(date) + Pack("state") + "\x81" + Pack("much") + content;
        const auto answer = client.Send("v2/state.save", body,
                                        {session, Signature(body, client.key), "Content-Type: application/msgpack"});
        const Json reply = Json::from_msgpack(answer.body, true, false);
        if (!reply.is_object() || !reply.contains("data")) return false;
        // The date from the answer is sent as "previous" with the next save, so the saves of one
        // game have to follow one another. After a failed save the old date stays.
        date = reply["data"]["date"];
        return true;
    }

    Client client;
    int number;
    std::string session;
    int64_t date = 0;
};

// 2,000 requests a second from 5,000 games, each with its connection, by this machine too. 100,000 have played here. 99
// of 100 are answered within 50 ms, and all within 100. Beside them newcomers arrive, one in ten seconds.
void ValleyUnderLoad(benchmark::State& state) {
    constexpr int threads = 50;
    // The server is looked for beside the running benchmark, whatever the working directory is.
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::ifstream settings(SOURCE_DIR "/content/builtin/CipherSettings.json");
    const std::string key = Json::parse(settings)["requestKey"];
    const std::string things =
        Pack(std::string(10'000, 'x')); // packed beforehand, as this machine has the server to run, too
    for (auto _ : state) {
        Folder folder;
        LetThemPlay(folder.path);
        ValleyProcess valley((program / "valley").c_str(), folder.path);
        std::vector<std::vector<double>> waits(threads);
        std::atomic<int> failures = 0, ready = 0;
        // The largest time point means "not yet known"; the threads and the newcomers wait until
        // it has been replaced.
        std::atomic<Time::time_point> start = Time::time_point::max();
        std::vector<std::thread> running;
        for (int t = 0; t < threads; ++t)
            running.emplace_back([&, t] {
                std::vector<std::unique_ptr<Game>> own;
                // Thread 3 takes the games 3, 53, 103 and so on, 100 for each thread. All log in
                // before the measuring begins.
                for (int i = t; i < Games; i += threads) {
                    own.push_back(std::make_unique<Game>(valley.url, key, i));
                    failures += !own.back()->LogIn();
                }
                // The last thread to be ready sets the start a second ahead. The others look every
                // 10 ms, so they have seen it well before the first request is due.
                if (++ready == threads) start = Time::now() + std::chrono::seconds(1);
                while (start.load() == Time::time_point::max())
                    std::this_thread::sleep_for(std::chrono::milliseconds(10));
                // 2,000 × 15 / 50 makes 600 requests for each thread, 30,000 in all.
                for (int i = 0; i < PerSecond * Seconds / threads; ++i) {
                    // Each has its moment, however long the one before it took.
                    const auto due =
                        start.load() + std::chrono::microseconds((int64_t(i) * threads + t) * 1'000'000 / PerSecond);
                    // Moments are 500 µs apart over all threads and 25 ms within one: for i = 1
                    // and t = 3 it is the 53rd, 26.5 ms after the start. If a thread is late, this
                    // returns at once and it catches up.
                    std::this_thread::sleep_until(due);
                    Game& game = *own[size_t(i) % own.size()];
                    // As 37 and 100 have no common divisor, 100 turns in a row give each kind
                    // once, so the bounds below are percentages. For i = 1 and t = 3 the kind is
                    // 70, a look for new messages. A thread has 100 games too, so a game asks the
                    // same thing each of its six times, and the saves come from the same 750
                    // games.
                    const int kind = (i * 37 + t * 11) % 100;
                    const char* const method = kind < 30   ? "state.check_v2"
                                               : kind < 58 ? "events.list.authorize"
                                               : kind < 78 ? "team.chat.have-a-new-message"
                                               : kind < 93 ? "state.save"
                                               : kind < 96 ? "tournament.list_v2"
                                               : kind < 98 ? "team.chat.messages"
                                               : kind < 99 ? "ifriends.list"
                                                           : "gifts_v2.all";
                    // The string_view compares the letters; two const char pointers would compare
                    // addresses.
                    const bool isFine =
                        method == std::string_view("state.save") ? game.Save(things) : !game.Ask(method).is_null();
                    failures += !isFine;
                    // Counted from the moment it was due, not from the sending, so a slow answer
                    // also burdens the requests that queue behind it. Each thread writes only to
                    // its own list, which needs no lock.
                    waits[size_t(t)].push_back(Milliseconds(Time::now() - due));
                }
            });
        std::thread newcomers([&] {
            while (start.load() == Time::time_point::max()) std::this_thread::sleep_for(std::chrono::milliseconds(10));
            // Three strangers come, five seconds apart, each over a new connection. They are
            // counted apart from the sorted waits.
            for (int i = 0; i < Seconds / 5; ++i) {
                Client stranger(valley.url, key);
                const auto begun = Time::now();
                failures += stranger.Send("account/v1/init", R"({"app":71})").status != 200;
                state.counters["newcomer_ms"] =
                    std::max<double>(state.counters["newcomer_ms"], Milliseconds(Time::now() - begun));
                std::this_thread::sleep_for(std::chrono::seconds(5));
            }
        });
        for (std::thread& thread : running) thread.join();
        // Taken before the newcomers are joined, since their last pause of five seconds would
        // otherwise lower the rate.
        const double took = Milliseconds(Time::now() - start.load()) / 1000;
        // Until this thread has ended it writes to state.counters, which has no lock; the counters
        // below must wait for it.
        newcomers.join();
        // RUSAGE_CHILDREN counts only children that have ended and been waited for, so the server
        // has to go before getrusage is asked.
        valley.End(SIGTERM);
        std::vector<double> sorted;
        for (const auto& some : waits) sorted.insert(sorted.end(), some.begin(), some.end());
        std::sort(sorted.begin(), sorted.end());
        // With 30,000 waits this is the one at index 29,700: 99 of 100 were no longer than that.
        state.SetIterationTime(sorted[sorted.size() * 99 / 100] / 1000);
        state.counters["half_ms"] = sorted[sorted.size() / 2];
        state.counters["worst_ms"] = sorted.back();
        state.counters["a_second"] = double(sorted.size()) / took;
        rusage used{}; // of the server, which has ended
        getrusage(RUSAGE_CHILDREN, &used);
        const auto microseconds = [](const timeval& time) { return double(time.tv_sec) * 1e6 + double(time.tv_usec); };
        // User and system time of the server's whole life, with its start and the logins, shared
        // out over the measured requests.
        state.counters["server_us"] =
            (microseconds(used.ru_utime) + microseconds(used.ru_stime)) / double(sorted.size());
        // Linux gives ru_maxrss in kilobytes, and for children it is that of the largest one.
        state.counters["server_mb"] = double(used.ru_maxrss) / 1024;
        state.counters["failures"] = double(failures);
    }
    Report(state, 50, 0);
}
// A single iteration, as the usage of ended children adds up over the life of this process: a
// second one would include the first server's time.
BENCHMARK(ValleyUnderLoad)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

// ---- Many at the same moment

// Valleys for games that have long logged in: one, or two that share a PostgreSQL.
struct Rush {
    // The tables are filled before a valley opens them. Two valleys run only with PostgreSQL, and
    // then both are told that they share it.
    explicit Rush(int64_t now) : now(now) {
        LetThemPlay(folder.path, now);
        const int count = std::getenv("VALLEY_DATABASE") ? 2 : 1;
        for (int i = 0; i < count; ++i)
            valleys.push_back(std::make_unique<server::Valley>(
                server::Options{.data = folder.path,
                                .database = count > 1 ? Tables(folder.path) : server::Connect(),
                                .threads = 2 * int(std::thread::hardware_concurrency()),
                                .limited = true,
                                .shared = count > 1,
                                .clock = [this, begun = Time::now()] {
                                    // Seconds since the epoch: the set time plus what has really
                                    // passed since this valley was made. As now is read at each
                                    // call, adding to it puts the clocks of all valleys forward at
                                    // once.
                                    return (double(this->now) + Milliseconds(Time::now() - begun)) / 1000;
                                }}));
        for (const auto& valley : valleys) valley->IsReady();
        // Ask makes its sessions from this secret by itself, so that thousands of logins need not
        // come first.
        Change([this](server::Sql& sql) { secret = sql("select value from settings where name = 'secret'").Text(); });
    }
    // Opens the tables anew for each call, beside the valleys' own connections, so the work goes
    // past the server's code.
    void Change(const std::function<void(server::Sql&)>& work) { server::Database(Tables(folder.path)).Change(work); }

    // Each of so many players asks this once; 200 wait at a time. Answers how many seconds the last one has waited.
    double Ask(const char* method, int players) {
        constexpr int threads = 200;
        std::vector<std::thread> running;
        const auto begun = Time::now();
        for (int t = 0; t < threads; ++t)
            running.emplace_back([&, t] {
                // Threads take the valleys by turns: with two, the even threads ask the first and
                // the odd ones the second.
                Client client(valleys[size_t(t) % valleys.size()]->Url());
                for (int i = t; i < players; i += threads) {
                    // The session bears the present value of now, so it fits the valleys' clocks
                    // after they have been put forward too.
                    const std::string session = server::ToText({100'000 + i, 0}, secret, now);
                    failures += client
                                    .Send(std::string("v2/") + method, "",
                                          {"Authorization: Session " + session,
                                           "X-Forwarded-For: 10." + std::to_string(i / 62'500) + "." +
                                               std::to_string(i / 250 % 250) + "." + std::to_string(i % 250)})
                                    .status != 200;
                }
            });
        for (std::thread& thread : running) thread.join();
        return Milliseconds(Time::now() - begun) / 1000;
    }

    // Declared first and so destroyed last: the valleys are gone before their folder is removed.
    // now also stands before them, because their clocks read it.
    Folder folder;
    std::atomic<int64_t> now;
    std::vector<std::unique_ptr<server::Valley>> valleys;
    std::string secret;
    std::atomic<int> failures = 0;
};

// 90,000 players come, each with an address of his own: the last ones are answered as quickly as the first.
void ValleyWhenAllCome(benchmark::State& state) {
    for (auto _ : state) {
        Rush rush(int64_t(time(nullptr)) * 1000);
        // A small crowd first, as a measure for the rate of the large one. These 900 come again
        // among the 90,000.
        state.counters["first_900_a_second"] = 900 / rush.Ask("state.check_v2", 900);
        // There must be at least this many players in the tables; the usual 100,000 are enough.
        const double took = rush.Ask("state.check_v2", 90'000);
        state.SetIterationTime(took);
        state.counters["a_second"] = 90'000 / took;
        state.counters["failures"] = double(rush.failures);
    }
    Report(state, 90'000, 0);
}
BENCHMARK(ValleyWhenAllCome)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

// Three contests begin, two of them for teams, and one ends: at that second 5,000 games ask how they stand.
void ValleyWhenAContestEnds(benchmark::State& state) {
    constexpr int64_t hour = 3'600'000, day = 24 * hour;
    const int64_t monday = 1'705'881'600'000; // of a third week; the calendar has four
    for (auto _ : state) {
        // Rounds the present down to whole rounds of 28 days since that Monday, then adds six
        // hours: 30 days after it gives day 28, six o'clock. Whatever the day of the run, the
        // calendar stands at the same place.
        Rush rush(monday + (int64_t(time(nullptr)) * 1000 - monday) / (28 * day) * (28 * day) + 6 * hour);
        state.counters["begins_s"] = rush.Ask("tournament.list_v2", Games);
        rush.Change([&](server::Sql& sql) {
            // Finds only seats that start at rush.now to the millisecond, so this must come before
            // now is moved. Player 100,045 gets 1 + 25 = 26 points; the old seats, begun nine days
            // earlier, keep their 9.
            sql("update seats set points = 1 + player % 60, told = 60 where starts = $1", rush.now.load());
            // The points were written past the server, so the teams' sums are made here, after the
            // update whose points they add up.
            sql("insert into team_points (tournament, team, points, time, language) select tournament, team, "
                "sum(points), max(starts), 'EN' from seats where team <> 0 group by tournament, team");
        });
        // The clocks leap 84 hours; the same 5,000 players then ask again, and this second round
        // is the time reported.
        rush.now += 3 * day + 12 * hour;
        const double took = rush.Ask("tournament.list_v2", Games);
        state.SetIterationTime(took);
        state.counters["failures"] = double(rush.failures);
    }
    Report(state, 10'000, 0);
}
BENCHMARK(ValleyWhenAContestEnds)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

// Players go on while the host copies all gardens: each save is there within 0.3 s.
void ValleyWhileItIsCopied(benchmark::State& state) {
    // Forty games save at once, each with a pause of 60 ms between its saves.
    constexpr int threads = 40;
    for (auto _ : state) {
        Rush rush(int64_t(time(nullptr)) * 1000);
        const std::string things = Pack(std::string(10'000, 'x'));
        std::atomic<int> ready = 0;
        std::atomic<bool> isCopied = false;
        std::vector<double> longest(threads);
        std::vector<std::thread> running;
        for (int t = 0; t < threads; ++t)
            running.emplace_back([&, t] {
                Game game(rush.valleys[0]->Url(), "", t);
                rush.failures += !game.LogIn();
                ++ready;
                while (!isCopied) {
                    const auto begun = Time::now();
                    rush.failures += !game.Save(things);
                    // ready reaches 40 when all have logged in, and 41 just before the copying
                    // begins. Saves that end earlier are not counted; one that was under way at
                    // that moment is.
                    if (ready > threads)
                        longest[size_t(t)] = std::max(longest[size_t(t)], Milliseconds(Time::now() - begun));
                    std::this_thread::sleep_for(std::chrono::milliseconds(60));
                }
            });
        while (ready < threads) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        ++ready;
        const auto begun = Time::now();
        // The copy is made by this thread while the others go on saving to the same file.
        server::BackUp(rush.folder.path + "/valley.db", rush.folder.path + "/copy.db");
        state.counters["copied_s"] = Milliseconds(Time::now() - begun) / 1000;
        isCopied = true;
        for (std::thread& thread : running) thread.join();
        // The single longest wait of all threads, read after they have been joined.
        state.SetIterationTime(*std::max_element(longest.begin(), longest.end()) / 1000);
        state.counters["failures"] = double(rush.failures);
    }
    Report(state, 300, 0);
}
BENCHMARK(ValleyWhileItIsCopied)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

} // namespace
