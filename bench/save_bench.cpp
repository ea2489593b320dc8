#include "../tests/persistence/late_player.h"

#include "../tests/persistence/save_settings.h"
#include "bench/figure.h"
#include "persistence/local_storage.h"

namespace {

std::string Folder() { return std::filesystem::current_path() / "save_bench"; }

// Of the main thread; until the file is safe from a power cut.
void SaveWrittenToDisk(benchmark::State& state) {
    SaveSettings settings(Folder());
    const Shared<SavesData> save = LatePlayer();
    LocalStorage storage;
    const size_t before = Allocations();
    for (auto _ : state) storage.SaveUserProgress(save);
    Report(state, 10, Allocations() - before);
    state.counters["bytes"] = double(std::filesystem::file_size(settings.folder + "/datamp.json"));
}
BENCHMARK(SaveWrittenToDisk)->Unit(benchmark::kMillisecond);

void SaveReadFromDisk(benchmark::State& state) {
    SaveSettings settings(Folder());
    LocalStorage().SaveUserProgress(LatePlayer());
    const size_t before = Allocations();
    for (auto _ : state) benchmark::DoNotOptimize(LocalStorage().GetLocalSaves());
    Report(state, 15, Allocations() - before);
}
BENCHMARK(SaveReadFromDisk)->Unit(benchmark::kMillisecond);

} // namespace
