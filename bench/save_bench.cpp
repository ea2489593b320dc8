/*
 * Times how a late player's progress is written and read through LocalStorage. Each benchmark
 * first makes a SaveFolder, which points the asset store and the data folder to their places and
 * clears up when it ends. Writing is timed once without and once with Flush, which separates the
 * caller's share from that of the disk.
 */
#include "support/late_player.h"

#include "bench/figure.h"
#include "engine/assets/asset_store.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "game_classes.h"
#include "persistence/local_storage.h"

#include <filesystem>

namespace {

// The game's settings, and a folder on this disk.
struct SaveFolder {
    SaveFolder() {
        AddGameClasses();
        engine::AssetStore::SetFolders({SOURCE_DIR "/content"});
        engine::Files::SetDataFolder(folder);
        // Has to follow SetDataFolder, so that the preferences are taken with the new folder in
        // place.
        engine::Preferences::Reload();
    }
    ~SaveFolder() {
        engine::AssetStore::Clear();
        std::filesystem::remove_all(folder);
    }
    // Although it is declared last, it is set before the body of the constructor uses it.
    const std::string folder = std::filesystem::current_path() / "save_bench";
};

// What the main thread does, and what the disk takes beside it.
void WriteLateSave(benchmark::State& state) {
    SaveFolder game;
    const Shared<SavesData> save = LatePlayer();
    // Declared after the folder and therefore destroyed before it, so the storage is gone when the
    // folder is removed.
    LocalStorage storage;
    // Counted from here, so that building the player is left out.
    const size_t before = Allocations();
    for (auto _ : state) storage.SaveUserProgress(save);
    Report(state, 10, Allocations() - before);
    state.counters["bytes"] = double(std::filesystem::file_size(game.folder + "/datamp.json"));
}
BENCHMARK(WriteLateSave)->Unit(benchmark::kMillisecond);

void WriteLateSaveAndWaitForTheDisk(benchmark::State& state) {
    SaveFolder game;
    const Shared<SavesData> save = LatePlayer();
    LocalStorage storage;
    for (auto _ : state) {
        storage.SaveUserProgress(save);
        storage.Flush();
    }
}
BENCHMARK(WriteLateSaveAndWaitForTheDisk)->Unit(benchmark::kMillisecond);

void ReadLateSave(benchmark::State& state) {
    SaveFolder game;
    LocalStorage().SaveUserProgress(LatePlayer());
    const size_t before = Allocations();
    for (auto _ : state) {
        // A new storage in each pass, so nothing that an earlier object held can answer for it.
        Shared<SavesData> save = LocalStorage().GetLocalSaves();
        benchmark::DoNotOptimize(save);
    }
    Report(state, 15, Allocations() - before);
}
BENCHMARK(ReadLateSave)->Unit(benchmark::kMillisecond);

} // namespace
