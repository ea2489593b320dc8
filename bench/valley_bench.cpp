#include "server/client.h"
#include "server/valley.h"

#include "bench/figure.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/resource.h>
#include <thread>

namespace {

using Time = std::chrono::steady_clock;
double Milliseconds(Time::duration time) { return std::chrono::duration<double, std::milli>(time).count(); }

struct Folder {
    Folder() { path = mkdtemp(name); }
    ~Folder() { std::filesystem::remove_all(path); }
    char name[32] = "/tmp/valley_XXXXXX";
    std::string path;
};

// What the game's main thread spends on its valley; it must answer within 50 ms, and be gone in as many.
void ValleyInTheGame(benchmark::State& state) {
    double ready = 0, gone = 0;
    for (auto _ : state) {
        Folder folder;
        const auto start = Time::now();
        auto valley = std::make_unique<server::Valley>(server::Options{.data = folder.path});
        state.SetIterationTime(Milliseconds(Time::now() - start) / 1000);
        Client(valley->Url()).Send("v2/versions");
        ready = std::max(ready, Milliseconds(Time::now() - start));
        const auto end = Time::now();
        valley.reset();
        gone = std::max(gone, Milliseconds(Time::now() - end));
    }
    state.counters["ready_ms"] = ready;
    state.counters["gone_ms"] = gone;
    Report(state, 1, 0);
}
BENCHMARK(ValleyInTheGame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

// 2,000 requests a second from 400 games, by this machine too: 80 of 100 only read, 15 change little, 5 bring a late
// player's save. 99 of 100 are answered within 20 ms.
void ValleyUnderLoad(benchmark::State& state) {
    constexpr int perSecond = 2000, threads = 50, games = 8, seconds = 10;
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::ifstream settings(SOURCE_DIR "/content/builtin/CipherSettings.json");
    const std::string key = Json::parse(settings)["requestKey"];
    // Packed beforehand, as this machine has the server to run, too.
    const auto pack = [](const Json& json) {
        std::string bytes;
        Json::to_msgpack(json, bytes);
        return bytes;
    };
    Json all = Json::array();
    for (int i = 0; i < 15'000; ++i) all.push_back({{"id", i * 7}, {"n", "thing" + std::to_string(i)}});
    const std::string few = pack("few"), things = pack("things") + pack(all);

    for (auto _ : state) {
        Folder folder;
        ValleyProcess valley((program / "valley").c_str(), folder.path);
        std::vector<std::vector<double>> waits(threads);
        std::atomic<int> failures = 0;
        const auto start = Time::now() + std::chrono::seconds(6); // until all have logged in
        std::vector<std::thread> running;
        for (int t = 0; t < threads; ++t)
            running.emplace_back([&, t] {
                Client client(valley.url, key);
                struct Game {
                    std::string login, session;
                    int64_t date = 0;
                };
                std::vector<Game> own(games);
                const auto logIn = [&](Game& game) {
                    const Json data = client
                                          .Send("v2/link.login_v2", game.login,
                                                {Signature(game.login, key), "X-Forwarded-For: " + std::to_string(t)})
                                          .Data()
                                          .value("data", Json::object());
                    game.session = "Authorization: Session " + data.value("session", "");
                    game.login = Json{{"uid", data.value("id", 0)}, {"token", data.value("token", "")}}.dump();
                    return data.contains("session");
                };
                for (Game& game : own) {
                    game.login = "{}";
                    logIn(game);
                }
                const auto save = [&](Game& game, int number, const std::string& content) {
                    const std::string body = "\x82" + pack("previous") + pack(game.date) + pack("state") + "\x82" +
                                             pack("Progress") + pack({{"rt", number}}) + content;
                    const auto answer =
                        client.Send("v2/state.save", body,
                                    {game.session, Signature(body, key), "Content-Type: application/msgpack"});
                    const Json reply = Json::from_msgpack(answer.body, true, false);
                    if (!reply.is_object() || !reply.contains("data")) return false;
                    game.date = reply["data"]["date"];
                    return true;
                };
                for (int i = 0; i < perSecond * seconds / threads; ++i) {
                    // Each has its moment, however long the one before it took.
                    const auto due =
                        start + std::chrono::microseconds((int64_t(i) * threads + t) * 1'000'000 / perSecond);
                    std::this_thread::sleep_until(due);
                    Game& game = own[size_t(i % games)];
                    const int kind = (i * 37 + t * 11) % 100;
                    const auto asks = [&](const char* method) {
                        return client.Send(std::string("v2/") + method, "{}", {game.session})
                                   .Data()
                                   .value("status", "") == "ok";
                    };
                    const bool ok = kind < 60   ? asks("state.check_v2")
                                    : kind < 80 ? asks("events.list.authorize")
                                    : kind < 85 ? logIn(game)
                                                : save(game, i, kind < 95 ? few + pack(kind) : things);
                    failures += !ok;
                    waits[size_t(t)].push_back(Milliseconds(Time::now() - due));
                }
            });
        for (std::thread& thread : running) thread.join();
        const double took = Milliseconds(Time::now() - start) / 1000;
        valley.End(SIGTERM);
        std::vector<double> sorted;
        for (const auto& some : waits) sorted.insert(sorted.end(), some.begin(), some.end());
        std::sort(sorted.begin(), sorted.end());
        state.SetIterationTime(sorted[sorted.size() * 99 / 100] / 1000);
        state.counters["half_ms"] = sorted[sorted.size() / 2];
        state.counters["worst_ms"] = sorted.back();
        state.counters["a_second"] = double(sorted.size()) / took;
        rusage used{}; // of the server, which has ended
        getrusage(RUSAGE_CHILDREN, &used);
        const auto microseconds = [](const timeval& time) { return double(time.tv_sec) * 1e6 + double(time.tv_usec); };
        state.counters["server_us"] =
            (microseconds(used.ru_utime) + microseconds(used.ru_stime)) / double(sorted.size());
        state.counters["failures"] = double(failures);
    }
    Report(state, 20, 0);
}
BENCHMARK(ValleyUnderLoad)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

} // namespace
