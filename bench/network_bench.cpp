#include "core/game/game_controller.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "persistence/local_storage.h"
#include "support/late_player.h"

#include "bench/garden.h"

#include <ctime>

namespace {

// Of the main thread: what others do meanwhile, and waiting, cost it nothing.
double SpentBy(const std::function<void()>& work) {
    const auto now = [] {
        timespec time{};
        ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    };
    const double start = now();
    work();
    return now() - start;
}

// From the start into the garden at 60 frames a second, without a server and with the game's own: its requests follow
// one another, and may cost 80 ms. Each run has a process of its own; how many events it meets is the calendar's
// affair.
void StartIntoTheGarden(benchmark::State& state) {
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        Garden garden(Garden::AtItsStart, "settled", state.range(0) != 0);
        Clock::Reset(); // the machine's own
        auto next = std::chrono::steady_clock::now();
        while (!garden.IsReady()) {
            garden.Frame();
            std::this_thread::sleep_until(next += std::chrono::microseconds(16'667));
        }
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        state.counters["events"] = double(std::ranges::count_if(
            Game()->SpecialEvents()->events, [](const auto& event) { return event->IsAvailable(); }));
        if (GameServer::Instance().IsOnline() != (state.range(0) != 0))
            state.SkipWithError("the server isn't as it should be");
    }
}
BENCHMARK(StartIntoTheGarden)
    ->ArgNames({"server", "run"})
    ->ArgsProduct({{0, 1}, {1, 2, 3, 4, 5}})
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// What sending a late player's save costs the main thread once it is written.
void UploadLateSave(benchmark::State& state) {
    Garden garden(Garden::Asleep, "settled", true);
    GameServer& server = GameServer::Instance();
    const Shared<SavesData> save = LatePlayer();
    const size_t before = Allocations();
    for (auto _ : state) {
        GlobalStorageController::Storage().SaveUserProgress(save);
        const int64_t last = server.CurrentAccount()->SaveDate;
        double spent = SpentBy([&] { server.UploadSave(save); });
        while (server.CurrentAccount()->PendingSaveUpload) {
            Clock::NextFrame();
            spent += SpentBy([] { Web::Deliver(); });
        }
        if (server.CurrentAccount()->SaveDate <= last) state.SkipWithError("the server didn't take it");
        state.SetIterationTime(spent);
    }
    Report(state, 0.3, Allocations() - before);
}
BENCHMARK(UploadLateSave)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
