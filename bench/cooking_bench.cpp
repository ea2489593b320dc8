/*
 * Times the pack tool on a copy of the rooms in a temporary folder, once from nothing and once
 * after a single drawing has changed. The tool runs through the shell, and a failed run marks the
 * benchmark as an error.
 */
#include "bench/figure.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace {

// All rooms with nothing drawn before; or the library after an edit, when the others are there.
void CookingRooms(benchmark::State& state) {
    namespace fs = std::filesystem;
    const bool edited = state.range(0);
    const fs::path build = fs::read_symlink("/proc/self/exe").parent_path(), content = fs::path(SOURCE_DIR) / "content";
    const fs::path root = fs::temp_directory_path() / ("cooking_bench_" + std::to_string(getpid()));
    fs::create_directories(root / "content");
    fs::copy(content / "localization", root / "content/localization", fs::copy_options::recursive);
    fs::create_directories(root / "content/ho_configs");
    for (const char* shared : {"ho_configs/props", "ho_configs/moves"})
        fs::copy(content / shared, root / "content" / shared);
    for (const auto& bundle : fs::directory_iterator(content))
        if (fs::exists(bundle.path() / "room"))
            fs::copy(bundle, root / "content" / bundle.path().filename(), fs::copy_options::recursive);
    // After the cd, content, out and cache are all folders of the copy, so the source tree stays
    // as it was.
    const std::string command =
        "cd '" + root.string() + "' && '" + (build / "tools/pack").string() + "' content out cache '" +
        (build / "../content/node_modules/@iconify-json/fluent-emoji/icons.json").string() + "' >/dev/null";
    const auto cook = [&] {
        if (std::system(command.c_str()) != 0) state.SkipWithError("the rooms weren't cooked");
    };
    // The first run is untimed and fills out and cache. The appended comment changes the file's
    // bytes but not its picture.
    if (edited) {
        cook();
        std::ofstream(root / "content/ho_4_library/room/room.svg", std::ios::app) << "<!-- edited -->\n";
    }
    for (auto _ : state) cook();
    state.counters["limit_ms"] = edited ? 5000 : 60000;
    fs::remove_all(root);
}
// Real time, because the work happens in a child process. A second iteration would find the first
// one's results.
BENCHMARK(CookingRooms)->ArgName("edited")->Arg(0)->Arg(1)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
