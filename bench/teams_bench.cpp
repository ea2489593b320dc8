/*
 * Measures the team windows in the game and the team requests on the server. The first half starts
 * from BeforeTheBoard, a garden with a team of 25 put in by hand, and opens the notice board or
 * fills one of its lists. AList is the common course for three lists; each passes it a function
 * that fills the list and gives back the scroll around it. The second half needs no garden: a
 * Caller logs in, joins a team and sends signed requests to a valley, which runs in this process
 * or in one of its own.
 */
#include "bench/garden.h"
#include "network/server/game_server.h"
#include "server/client.h"
#include "server/valley.h"
#include "social/friends/player_tabs.h"
#include "social/teams/lists/team_lists.h"
#include "social/teams/team_button.h"
#include "social/teams/teams_controller.h"
#include "social/teams/wall/chat_tab.h"
#include "ui/windows/ui_main_controller.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/resource.h>

namespace {

using namespace Teams;

// Somebody in a full team, before its notice board.
struct BeforeTheBoard : Garden {
    BeforeTheBoard() : Garden(InBloom, "named", true) {
        // Frames alone would pass too quickly for a connection, so each try also sleeps for a
        // millisecond. After 5000 tries the wait ends in any case.
        for (int i = 0; i < 5000 && !GameServer::Instance().ReachableAndOnline(); ++i) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        for (int i = 0; i < 300; ++i) Frame(); // it hears that he has none
        // team and currentTeam are the same object, so what is filled in below is seen by the
        // controller too. It is set after the frames above, so that the news of having no team
        // does not arrive on top of it.
        const auto team = TheTeams().currentTeam = MakeShared<MyTeamItem>();
        team->id = 7;
        team->name = "Kettlefolk";
        team->badge = 103;
        team->MembersCount = 25;
        for (int i = 1; i <= 25; ++i)
            team->memberItems.push_back({.id = i, .aid = 1 + i % 14, .name = "Member " + std::to_string(i)});
        // Raised only when the members are complete, since the listeners are told now.
        TheTeams().OnMyTeamReady.Raise(team);
        for (int i = 0; i < 60; ++i) Frame();
    }
    double FrameTime() {
        return Milliseconds([this] { Frame(); });
    }
    // How long the longest of the next frames takes.
    double Longest(
        int frames, const std::function<void(int)>& before = [](int) {}) {
        double longest = 0;
        for (int i = 0; i < frames; ++i) {
            // Runs outside the measured time; only the frame after it counts.
            before(i);
            longest = std::max(longest, FrameTime());
        }
        return longest;
    }
    Ref<BaseDialog> Board() const { return Windows()->GetWindow("TeamTabDialog"); }
};

// From the tap until the board stands in the picture, the first time since the start; and the longest frame after that.
void TheNoticeBoardOpens(benchmark::State& state) {
    BeforeTheBoard garden;
    for (auto _ : state) {
        const double ms = Garden::Milliseconds([&] {
            garden.Board()->Open();
            garden.Frame();
        });
        state.SetIterationTime(ms / 1000);
        // Kept apart from the time of the opening, which holds just the call and its first frame.
        state.counters["later_ms"] = garden.Longest(60);
    }
    Report(state, 16, 0);
}
BENCHMARK(TheNoticeBoardOpens)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// The same when the team has to be asked for first, at 60 frames a second.
void TheTeamIsAskedForFirst(benchmark::State& state) {
    BeforeTheBoard garden;
    // The next due time is reckoned from the last one and not from now: after a frame of 25 ms the
    // following wait is about 8 ms shorter, so the rate of 60 a second is kept on average.
    auto frame = [&, next = std::chrono::steady_clock::now()]() mutable {
        garden.Frame();
        std::this_thread::sleep_until(next += std::chrono::microseconds(16'667));
    };
    TheTeams().currentTeam = nullptr;
    // The team put in by hand is known only to the game. Joining team 1 gives the server one to
    // answer with.
    TheTeams().JoinTeam(1);
    for (int i = 0; i < 60; ++i) frame();
    for (auto _ : state) {
        garden.Board()->Close();
        for (int i = 0; i < 60; ++i) frame();
        // The click follows with no frame in between, so the button has to deal with a question
        // that has only just been asked.
        TheTeams().CheckForMyTeam();
        const double start = Clock::Now();
        TeamButtonReaction reaction;
        reaction.OnButtonClick();
        bool hasWaited = false;
        // Gives up after 600 frames, which is about ten seconds at this pace.
        for (int i = 0; i < 600 && !garden.Board()->IsOpened(); ++i) {
            frame();
            // Looked at in every frame and remembered, because the waiting window may be gone
            // again by the time the board is open.
            hasWaited |= Windows()->IsOpened("WaitForConnectionDialog");
        }
        state.SetIterationTime(Clock::Now() - start);
        state.counters["waiting_window"] = hasWaited;
    }
    Report(state, 300, 0);
}
BENCHMARK(TheTeamIsAskedForFirst)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// The longest frame while a list appears; what scrolling adds to one; and whether standing still asks for memory.
template <class Fill> void AList(benchmark::State& state, int page, const Fill& fill) {
    BeforeTheBoard garden;
    // What the garden alone asks for in 300 frames, before the board is open. It is reported
    // beside the count with the list, as the garden goes on behind it.
    size_t before = Allocations();
    for (int i = 0; i < 300; ++i) garden.Frame();
    const size_t without = Allocations() - before;
    // Has to happen before Open, so that the board opens as it does for somebody without a team.
    if (page == 0) TheTeams().currentTeam = nullptr;
    garden.Board()->Open();
    if (page == 2) garden.Board()->template GetInChildren<UIMainTopTab>(true)->OpenTab();
    // Lets the opening finish, so that only the filling is measured below.
    garden.Longest(60);
    for (auto _ : state) {
        Ref<ScrollRect> scroll;
        const double filling = Garden::Milliseconds([&] { scroll = fill(garden.Board()); });
        // The filling and the longest of the ten frames after it are added: 4 ms and 9 ms give 13
        // ms, whether or not they would fall into one frame.
        state.SetIterationTime((filling + garden.Longest(10)) / 1000);
        double still = 0, scrolling = 0;
        size_t asked = 0;
        for (int i = 0; i < 300; ++i) {
            // Read just around the frame, so that the loop's own work is not counted.
            before = Allocations();
            still += garden.FrameTime();
            asked += Allocations() - before;
        }
        for (int i = 0; i < 300; ++i) {
            scroll->SetVerticalPosition(1 - float(i) / 300);
            // Moving the scroll is not timed itself, only the frame that has to show it.
            scrolling += garden.FrameTime();
        }
        // With 2280 ms at rest and 2400 ms while scrolling, a frame costs 0.4 ms more.
        state.counters["scrolling_ms"] = (scrolling - still) / 300; // at most 0.5
        state.counters["still_allocations"] = double(asked) / 300;
        state.counters["those_of_the_garden"] = double(without) / 300;
    }
    Report(state, 16, 0);
}

// Builds 500 teams that differ in name, badge and rating. Team 30, for example, gets badge 14 *
// 100 + 6 = 1406 and rating 29910.
std::vector<TeamItem> ManyTeams() {
    std::vector<TeamItem> teams(500);
    int id = 0;
    for (TeamItem& team : teams) {
        team.id = ++id;
        team.name = "Team " + std::to_string(id);
        team.badge = id % 16 * 100 + id % 24;
        team.rating = id * 997;
    }
    return teams;
}

void AHundredNotes(benchmark::State& state) {
    AList(state, 1, [](const Ref<BaseDialog>& board) {
        std::vector<ChatMessageItem> notes;
        // The second value runs from 1 to 25, like the ids of the members in BeforeTheBoard. The
        // texts have 10 to 199 letters before their end, so the notes differ in length: note 6 has
        // 10 + 222 % 190 = 42. The times lie a minute apart, in milliseconds.
        for (int i = 1; i <= 100; ++i)
            notes.push_back({i, 1 + i % 25, "message", std::string(size_t(10 + i * 37 % 190), 'n') + " end",
                             1'750'000'000'000 + i * 60'000});
        const Ref<UIChatMessages> list = board->template GetInChildren<UIChatMessages>(true);
        list->ShowThoseForMe(std::move(notes));
        // Looked for upwards from the list, so it is the scroll in which this very list lies.
        return list->template GetInParents<ScrollRect>();
    });
}
BENCHMARK(AHundredNotes)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void FiveHundredTeams(benchmark::State& state) {
    AList(state, 0, [](const Ref<BaseDialog>& board) {
        const Ref<TeamList> list = board->template GetInChildren<TeamList>();
        list->Show(ManyTeams());
        return list->template GetInParents<ScrollRect>();
    });
}
BENCHMARK(FiveHundredTeams)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void FiveHundredPlayers(benchmark::State& state) {
    AList(state, 2, [](const Ref<BaseDialog>& board) {
        // The tab is opened before its list is looked for and filled.
        board->template GetInChildren<UIMainTopTab>(true)->template GetInChildren<ToggleTabGroup>(true)->OpenTab(1);
        std::vector<Network::TopPlayerData> players(500);
        int id = 0;
        for (Network::TopPlayerData& player : players) {
            player.id = ++id;
            player.name = "Player " + std::to_string(id);
            player.aid = 1 + id % 14;
            // Falls from 9998 to 9499, so the players come already in order of rating.
            player.rating = 9999 - id;
        }
        const Ref<UITopPlayers> list = board->template GetInChildren<UITopPlayers>();
        list->Show(std::move(players));
        return list->template GetInParents<ScrollRect>();
    });
}
BENCHMARK(FiveHundredPlayers)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// ---- The valley's side

// Somebody in a team.
struct Caller {
    // The login goes out while the session is still empty; its answer supplies the one that
    // joining and the later calls send along.
    Caller(const std::string& url, const std::string& key, int team) : client(url, key) {
        const Json login{{"uid", ""}, {"platform", "android"}, {"quillon", "ORBIS_EDITOR"}, {"build_version", 1}};
        session = (*this)("link.login_v2", login).value("session", "");
        (*this)("team.join", {{"teamId", team}});
    }
    Json operator()(const std::string& method, const Json& asked) {
        // Turned into text once, because the signature has to fit exactly the bytes that are sent.
        const std::string body = asked.dump();
        const Json reply =
            client.Send("v2/" + method, body, {"Authorization: Session " + session, Signature(body, client.key)})
                .Data();
        // The type is checked first, as value() throws on anything but an object. A refused call
        // gives an empty object, from which callers read their defaults.
        isAnswered = reply.is_object() && reply.value("status", "") == "ok";
        return isAnswered ? reply.value("data", Json()) : Json::object();
    }
    void ReadNotes() {
        // Asks from time 0 and remembers the newest time the server names, from which later
        // questions go on. Without an answer it stays 0.
        since = (*this)("team.chat.messages", {{"lastMessageTime", 0}}).value("lastMessageTime", int64_t(0));
    }
    Client client;
    std::string session;
    int64_t since = 0;
    bool isAnswered = false;
};

// What the villagers of a team have written and done while nobody looked.
void AMonthAway(benchmark::State& state) {
    // mkdtemp writes the real name over the X's, so this must be an array that can be changed;
    // afterwards it holds the path to remove.
    char folder[] = "/tmp/valley_XXXXXX";
    double now = 1'750'000'000;
    {
        // The clock refers to now, which is declared outside and so outlives the valley. The block
        // ends the valley before its folder is removed.
        server::Valley valley(
            {.data = mkdtemp(folder), .requestKey = "key", .seed = 1, .clock = [&now] { return now; }});
        for (auto _ : state) {
            state.PauseTiming();
            // Moves the valley's clock on by 30 days, or 2,592,000 seconds, so every pass has a
            // new month to make up for.
            now += 30 * 86400;
            Caller player(valley.Url(), "key", 1);
            state.ResumeTiming();
            // Only this request is timed; the login and the joining happen while the timer is
            // paused.
            player.ReadNotes();
            if (!player.since) state.SkipWithError("no notes");
        }
    }
    std::filesystem::remove_all(folder);
    Report(state, 20, 0);
}
BENCHMARK(AMonthAway)->Iterations(20)->Unit(benchmark::kMillisecond);

// Each of a thousand players asks every 15 seconds whether there is a new note. The time is that of a server's core in
// each second.
void AThousandWhoWait(benchmark::State& state) {
    constexpr int players = 100, rounds = 100;
    // The server's program is expected in the same folder as this benchmark.
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::ifstream settings(SOURCE_DIR "/content/builtin/CipherSettings.json");
    const std::string key = Json::parse(settings)["requestKey"];
    const auto spent = [] {
        rusage used{};
        // Counts only children that have ended and been waited for, so a valley that still runs
        // adds nothing yet.
        getrusage(RUSAGE_CHILDREN, &used);
        return double(used.ru_utime.tv_sec + used.ru_stime.tv_sec) +
               double(used.ru_utime.tv_usec + used.ru_stime.tv_usec) / 1e6;
    };
    // Goes through the whole life of a valley: start, logins, first reading, count rounds of
    // questions, and end. With 0 rounds it gives the cost of everything but the questions.
    const auto run = [&](int count) {
        char folder[] = "/tmp/valley_XXXXXX";
        const double before = spent();
        ValleyProcess valley((program / "valley").c_str(), mkdtemp(folder));
        std::vector<std::unique_ptr<Caller>> callers;
        for (int i = 0; i < players; ++i) {
            callers.push_back(std::make_unique<Caller>(valley.url, key, 1 + i % 4));
            callers.back()->ReadNotes();
        }
        for (int i = 0; i < count; ++i)
            for (const auto& caller : callers) {
                (*caller)("team.chat.have-a-new-message", {{"lastMessageTime", caller->since}});
                if (!caller->isAnswered) state.SkipWithError("no answer");
            }
        // The process must have ended before spent() is read again, or its time would be missing.
        valley.End(SIGTERM);
        std::filesystem::remove_all(folder);
        return spent() - before;
    };
    // The difference leaves the 10,000 questions alone. If it is 1.5 s, one costs 0.15 ms; a
    // thousand players every 15 seconds ask about 67 times a second, which makes 10 ms of each
    // second.
    for (auto _ : state) state.SetIterationTime((run(rounds) - run(0)) / (players * rounds) * 1000 / 15);
    Report(state, 100, 0);
}
BENCHMARK(AThousandWhoWait)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
