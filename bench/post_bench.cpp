/*
 * Measures how smoothly two long lists open and scroll, and what a polling player costs the
 * server. PostWindowOpens builds a PostOffice, opens a window, lets its frames run, pulls its list
 * from top to bottom and closes it again, so that the next pass starts from a closed window.
 * PlayersPoll makes a valley in this process and asks it in turn for a hundred sessions. The
 * limits stand among the counters beside the measured values and stop nothing.
 */
#include "engine/ui/scroll_rect.h"
#include "server/client.h"
#include "server/valley.h"
#include "social/friends/friend_rows.h"
#include "social/requests/messages_manager.h"
#include "social/requests/requests_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

#include <chrono>
#include <filesystem>

namespace {

// A garden with a full counter, and a window of the post.
struct PostOffice : Garden {
    PostOffice() : Garden(Asleep, "regular") {
        Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
        for (int i = 0; i < 300; ++i) Frame();
        RequestsManager::RequestList letters;
        for (int i = 0; i < 100; ++i) {
            const auto letter = MakeShared<ServerLetterInfo>();
            letter->name = "Neighbour " + std::to_string(i);
            letter->aid = i % 24;
            letter->info = {.text = "#Thank you for the energy, the cat says hello.", .isLetter = true};
            letters.push_back(letter);
        }
        RequestsManager::CreateInstance(true)->AddRequests(letters);
    }
};

// The slowest frame of an opening, with 100 letters or 500 friends; and what a frame costs in which the list is pulled.
void PostWindowOpens(benchmark::State& state) {
    PostOffice garden;
    // Argument 0 measures the inbox, whose letters PostOffice has already handed over; with 1 the
    // friends are made and filled in within the timed part.
    const bool isInbox = state.range(0) == 0;
    const Ref<BaseDialog> window =
        Windows()->GetWindow(isInbox ? UIConstants::DIALOG_LIVES_INBOX : UIConstants::DIALOG_INVITATION_DIALOG);
    double pulled = 0;
    for (auto _ : state) {
        double slowest = garden.Milliseconds([&] {
            window->Open();
            if (!isInbox) {
                std::vector<Shared<Neighbor>> friends;
                for (int i = 0; i < 500; ++i) {
                    friends.push_back(MakeShared<Neighbor>());
                    friends.back()->NeighborName = "Friend " + std::to_string(i);
                    friends.back()->AvatarId = std::to_string(i % 24);
                }
                const Ref<UINeighborsContainer> list = window->GetInChildren<UINeighborsContainer>(true);
                list->Object().Parent()->Parent()->SetActive(true);
                list->UpdateContainer(std::move(friends));
            }
            garden.Frame();
        });
        // try_emplace leaves an existing entry alone, so this stays the time of the first pass.
        state.counters.try_emplace("first_ms", slowest);
        // The opening stays in the comparison: 12 ms for it and at most 9 ms for a later frame
        // give 12.
        for (int i = 0; i < 60; ++i) slowest = std::max(slowest, garden.Milliseconds([&] { garden.Frame(); }));
        state.SetIterationTime(slowest / 1000);
        const Ref<ScrollRect> scroll = window->GetInChildren<ScrollRect>(true);
        const double still = garden.Milliseconds([&] {
            for (int i = 0; i < 60; ++i) garden.Frame();
        });
        const double moving = garden.Milliseconds([&] {
            for (int i = 0; i < 60; ++i) {
                scroll->SetVerticalPosition(1 - float(i) / 60);
                garden.Frame();
            }
        });
        // If 60 frames take 300 ms at rest and 318 ms while the list moves, a pulled frame costs
        // 0.3 ms more. As the maximum starts at zero, a pass in which noise makes the difference
        // negative changes nothing.
        pulled = std::max(pulled, (moving - still) / 60);
        window->Close();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    state.counters["limit_ms"] = 16;
    state.counters["scroll_ms"] = pulled; // at most 0.5
}
BENCHMARK(PostWindowOpens)
    ->ArgName("friends")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(10)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// What the server spends on one player's look whether something has come. A thousand of them, each every 20 seconds,
// shall take a tenth of a core: 2 ms a look.
void PlayersPoll(benchmark::State& state) {
    const std::string folder = Files::DataFolder() + "/polled";
    std::filesystem::create_directories(folder);
    server::Valley valley(server::Options{.data = folder, .seed = 1});
    std::vector<std::string> sessions;
    Client client(valley.Url(), "");
    for (int i = 0; i < 100; ++i) {
        const Json login = client.Send("v2/link.login_v2", "{}").Data();
        sessions.push_back("Authorization: Session " + login["data"]["session"].get<std::string>());
        // Asked once here, so that a session's first question for gifts falls before the clock
        // starts.
        client.Send("v2/gifts_v2.all", "", {sessions.back()});
    }
    size_t next = 0;
    // std::clock counts the processor time of the whole process, over all its threads, and leaves
    // out sleeping.
    const std::clock_t start = std::clock();
    for (auto _ : state) client.Send("v2/state.check_v2", "", {sessions[next++ % sessions.size()]});
    const double ms =
        1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC / double(state.iterations()); // with the asking
    state.counters["cpu_ms"] = ms;
    // A thousand looks in 20 seconds are 50 a second, and 50 times 2 ms make 100 ms of each
    // second.
    state.counters["limit_ms"] = 2;
}
BENCHMARK(PlayersPoll)->Iterations(2000)->Unit(benchmark::kMillisecond);

} // namespace
