/*
 * Measures the finders' booth from three sides: its window in a running game, the start of the
 * game with and without it, and the server's answers. The window benchmarks share Fair, which
 * brings a garden to the point where the player has joined with some points; MakeTable then lays
 * down a ladder and an older rank before the window opens. The times are set by hand: wall-clock
 * time where waiting counts, the thread's own working time where only the frame does. FairServer
 * runs no game and asks a Valley through a Client.
 */
#include "data/time/date_time_utils.h"
#include "events/fair/tournament_event_item.h"
#include "events/fair/tournament_server.h"
#include "events/fair/windows/leaderboard_ladder.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "server/client.h"
#include "server/valley.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

#include <algorithm>
#include <chrono>
#include <filesystem>

namespace {

// Wall-clock milliseconds from a clock that never runs backwards. Time spent waiting for an answer
// counts here, whereas Garden::Milliseconds leaves it out.
double Now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Somebody who has joined the finders' booth, in the village's own valley.
struct Fair : Garden {
    Fair() : Garden(Asleep, "regular", true) {
        server::Valley::KeepOnlyOwnRuns();
        for (int i = 0; i < 300; ++i) Frame();
        Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
        // Both changes come before RunNow. The erase takes the part at index 1, so the booth must
        // have at least two.
        Booth().conditions.clear();
        Booth().parts.erase(Booth().parts.begin() + 1); // the scene before it
        Game()->SpecialEvents()->RunNow("TournamentEvent", 3 * 86400);
        for (int i = 0; i < 300; ++i) Frame();
        Windows()->AutoCloseAllWindow();
        TournamentPointsController& points = TournamentEventItem::TournamentPointsController();
        // The same 40 points go to the booth itself and to the points controller, whose callback
        // hands the list back to the booth. The loop below ends only when the booth has joined, so
        // no benchmark starts with a player outside the ladder.
        Booth().AddScoresFromMeta(40);
        points.AddPoints({"_day3", 40}, [](TournamentEventItem::List list) { Booth().OnUploadScore(list); });
        points.UploadPoints();
        while (!Booth().IsJoined()) Frame();
        for (int i = 0; i < 120; ++i) Frame();
    }
    static TournamentEventItem& Booth() {
        return *Game()->SpecialEvents()->GetSpecialItemById<TournamentEventItem>("TournamentEvent");
    }
    static Ref<BaseDialog> Slate() { return Windows()->GetWindow("TopFinderTournamentRatingDialog"); }
    static Ref<LeaderboardLadder> Ladder() { return Slate()->GetInChildren<LeaderboardLadder>(true); }
    void CloseSlate() {
        // The frames let the closing run its course, so that it isn't measured with the next
        // opening.
        Slate()->Close();
        for (int i = 0; i < 60; ++i) Frame();
    }
    // A table of so many, in which the player has come from the end into the middle.
    static void MakeTable(int count) {
        const auto tables = MakeShared<std::vector<M3TournamentLeaderboard>>(1);
        tables->front().type = M3TournamentType::_day3;
        // Scores fall by 4 with each rank down to 0. With 50 rows the first has 196, and the
        // player's own row is at rank 25 with 100.
        for (int rank = 1; rank <= count; ++rank)
            tables->front().list.push_back({.rank = rank,
                                            .id = std::to_string(rank),
                                            .aid = rank % 24,
                                            .score = 4 * (count - rank),
                                            .name = "Villager " + std::to_string(rank),
                                            .mine = rank == count / 2});
        TournamentGameServer::Instance().UpdateCashedLeadeboards(TeamLeaderboardTypes::general, M3TournamentType::_day3,
                                                                 tables);
        // The saved rank is the last one while the table has the player halfway up: with 300 rows
        // the own row travels from 300 to 150. Both must be set before the window opens.
        Save()->SavesData()->tb->topFinderRank = count;
    }
};

// From the tap on the icon until the rows are there; the first time the window is made and the server asked.
void FairSlateOpens(benchmark::State& state) {
    Fair fair;
    for (auto _ : state) {
        const double start = Now();
        Fair::Booth().OnIconClick();
        // One frame runs before the first look at the ladder. A place of 0 means that the own row
        // isn't there yet.
        do fair.Frame();
        while (Fair::Ladder()->MyPlace() == 0);
        const double ms = Now() - start;
        state.SetIterationTime(ms / 1000);
        // Keeps the value of the first iteration, since try_emplace leaves an existing counter
        // alone. The later ones, with the window already made, show only in the mean.
        state.counters.try_emplace("first_ms", ms);
        fair.CloseSlate();
        // Without this the ladder could still tell the old place, and the next iteration would
        // stop after a single frame.
        Fair::Ladder()->Clear();
    }
    state.counters["limit_ms"] = 100;
}
BENCHMARK(FairSlateOpens)->Iterations(10)->UseManualTime()->Unit(benchmark::kMillisecond);

// The slowest frame while a table opens and the own row travels.
void FairTable(benchmark::State& state) {
    Fair fair;
    Fair::Slate(); // is made before
    for (auto _ : state) {
        Fair::MakeTable(int(state.range(0)));
        double slowest = 0;
        Fair::Slate()->Open({}, {Ref<SpecialEventItem>(&Fair::Booth())});
        // Only the worst of the 240 frames becomes the iteration's time, so one hitch isn't hidden
        // by the quiet frames around it. Making the table and the call to Open are not in it.
        for (int i = 0; i < 240; ++i) slowest = std::max(slowest, Garden::Milliseconds([&] { fair.Frame(); }));
        state.SetIterationTime(slowest / 1000);
        fair.CloseSlate();
    }
    state.counters["limit_ms"] = 16;
}
BENCHMARK(FairTable)->ArgName("rows")->Arg(50)->Arg(300)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// A frame of all that, garden included: the row travels, or a finger scrolls.
void FairFrame(benchmark::State& state) {
    Fair fair;
    Fair::MakeTable(300);
    const Ref<engine::ScrollRect> list = Fair::Slate()->GetInChildren<engine::ScrollRect>(true);
    const auto open = [&] {
        Fair::Slate()->Open({}, {Ref<SpecialEventItem>(&Fair::Booth())});
        for (int i = 0; i < 60; ++i) fair.Frame();
    };
    open();
    // When scrolling, the own row is hurried to its place first, so that its travel doesn't mix
    // with the finger's movement.
    if (state.range(0)) Fair::Ladder()->Hurry();
    int frame = 0;
    for (auto _ : state) {
        if (state.range(0)) {
            const Vector2 at = list->Content()->AnchoredPosition();
            // Swings between 1000 and 7000. The sine moves on by 0.02 a frame, so 600 frames make
            // almost two full swings.
            list->Content()->SetAnchoredPosition({at.x, 4000 + 3000 * std::sin(float(++frame) * 0.02f)});
        } else if (!Fair::Ladder()->IsTravelling()) {
            // The journey is over, so it is set up again from the last rank. This happens outside
            // Milliseconds and isn't counted.
            fair.CloseSlate();
            Fair::MakeTable(300);
            open();
        }
        state.SetIterationTime(Garden::Milliseconds([&] { fair.Frame(); }) / 1000);
    }
    // The frames above were run with onlyForPictures set by Fair. One more without it gives the
    // draw calls of the whole screen.
    Painter::onlyForPictures = false;
    fair.Frame();
    state.counters["draw_calls"] = Painter::Figures().drawCalls; // at most 25
    state.counters["limit_ms"] = 0.5;
}
BENCHMARK(FairFrame)->ArgName("scrolls")->Arg(0)->Arg(1)->Iterations(600)->UseManualTime()->Unit(
    benchmark::kMillisecond);

// From the start into the garden at 60 frames a second, without a booth and with one, which may cost 20 ms. Each run
// has a process of its own.
void FairStart(benchmark::State& state) {
    server::Valley::KeepOnlyOwnRuns();
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        Garden garden(Garden::AtItsStart, "regular", true);
        // Comes after the Garden, whose options set the clocks, and before the first frame.
        // AtItsStart returns without running any, so the run added below is there from the first
        // one.
        Clock::Reset(); // the machine's own
        const int64_t now = std::time(nullptr);
        if (state.range(0)) HomeValley::AddRun("TournamentEvent", now - 3600, now + 86400, 1);
        auto next = std::chrono::steady_clock::now();
        while (!garden.IsReady()) {
            garden.Frame();
            // The wake-up times lie on a fixed grid of 16,667 microseconds. After a frame of 20 ms
            // the next sleep is about 3.3 ms shorter, so a late frame doesn't push back all the
            // others.
            std::this_thread::sleep_until(next += std::chrono::microseconds(16'667));
        }
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}
// Only the first argument is read. The second makes five runs of each kind, ten in all, with names
// of their own.
BENCHMARK(FairStart)
    ->ArgNames({"booth", "run"})
    ->ArgsProduct({{0, 1}, {1, 2, 3, 4, 5}})
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// With 1,000 players on their boards, 99 of 100 answers of each method come within 5 ms.
void FairServer(benchmark::State& state) {
    // The benchmark's argument is an index into this list, and entries 0 and 1 also serve the
    // preparation below. An empty {} gives a null body, which is filled in for each player;
    // Json::object() is an empty body that is sent as it is.
    const std::pair<const char*, Json> methods[] = {
        {"tournament.list_v2", {{"isJoinByScore", true}}},
        {"tournament.score_v2", {{"scores", {{{"type", "_day3"}, {"value", 9}, {"goal", 0}}}}}},
        {"tournament.lb", {{"type", "_day3"}, {"teamTableType", "general"}}},
        {"tournament.lb-by-key", {}},
        {"tournament.settings", Json::object()},
        {"tournament.finish", {}}};
    // Must be a writable array, because mkdtemp puts the folder's real name into it.
    char name[] = "/tmp/valley_XXXXXX";
    const std::string folder = mkdtemp(name);
    std::atomic<double> now = 1'767'592'800 + 86400;
    server::Valley::KeepOnlyOwnRuns();
    server::Valley::AddRun("TournamentEvent", 1'767'592'800, 1'767'895'200, 1);
    {
        server::Options options{.data = folder};
        options.requestKey = "key";
        // Reads now by reference, so a later assignment moves the server's time as well. It starts
        // one day into a run of three and a half.
        options.clock = [&] { return now.load(); };
        server::Valley valley(std::move(options));
        Client client(valley.Url());
        const auto ask = [&client](const std::string& session, const char* method, const Json& body) {
            // Dumped once, so that the signature is made from exactly the bytes that are sent.
            const std::string text = body.dump();
            return client
                .Send(std::string("v2/") + method, text, {"Authorization: Session " + session, Signature(text)})
                .Data();
        };
        std::vector<std::string> sessions;
        for (int i = 0; i < 1000; ++i) {
            sessions.push_back(ask("", "link.login_v2", {{"platform", "android"}})["data"]["session"]);
            ask(sessions.back(), methods[1].first, {{"scores", {{{"type", "_day3"}, {"value", i % 90 + 1}}}}});
        }
        auto [method, body] = methods[state.range(0)];
        const bool isOver = std::string_view(method) == "tournament.finish";
        // The ids are fetched while the run is still going; only then does the clock jump to 100
        // seconds past its end for tournament.finish.
        std::vector<std::string> ids;
        for (const std::string& session : sessions)
            ids.push_back(ask(session, methods[0].first, methods[0].second)["data"][0]["id"]);
        if (isOver) now = 1'767'895'300;
        std::vector<double> waits;
        for (auto _ : state) {
            for (size_t i = 0; i < sessions.size(); ++i) {
                // Once filled in, the body has an id or a key and so is made anew for each player.
                // The other methods send everyone the same.
                if (body.is_null() || body.contains("id") || body.contains("key"))
                    body = {{isOver ? "id" : "key", ids[i]}};
                const double start = Now();
                if (ask(sessions[i], method, body).value("status", "") != "ok") state.SkipWithError("it refuses");
                waits.push_back(Now() - start);
            }
            std::sort(waits.begin(), waits.end());
            // Of 1,000 sorted waits this is index 990, so only nine come after it.
            state.SetIterationTime(waits[waits.size() * 99 / 100] / 1000);
        }
        state.counters["half_ms"] = waits[waits.size() / 2];
        state.counters["limit_ms"] = 5;
        state.SetLabel(method);
    }
    // The block above has ended, so the client and then the valley are gone before their folder
    // is.
    std::filesystem::remove_all(folder);
}
BENCHMARK(FairServer)->DenseRange(0, 5)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
