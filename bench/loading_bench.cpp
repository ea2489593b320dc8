/*
 * Times the first frame that draws the sprites of the garden's bundle, with their pictures
 * prepared beforehand or not. Each iteration opens an offscreen screen, empties the asset store
 * and runs a small world whose frames draw and present. Only the frame after the sprites were
 * added becomes the iteration's time; the preparation goes into counters. Items, store and screen
 * are taken down at the end, so that the next iteration reads everything again.
 */
#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/base/clock.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/draw/shapes.h"
#include "engine/scene/world.h"

#include "bench/figure.h"

#include <filesystem>
#include <thread>

using namespace engine;

namespace {

double Milliseconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// The first frame that shows the whole garden, whose pictures were read before it or not; and the longest frame of the
// loading screen meanwhile.
void FirstFrameOfTheGarden(benchmark::State& state) {
    const bool prepared = state.range(0);
    // Found beside the executable, so the working directory doesn't matter.
    const auto bundles = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "bundles";
    double longest = 0, loading = 0;
    for (auto _ : state) {
        Clock::Reset();
        Screen::Open(Screen::Kind::Offscreen, 1280, 720);
        AssetStore::Clear();
        AssetStore::SetFolders({bundles});
        AssetStore::Open("gardenscene");
        // Outside the world's block: the items outlive the world and are cleared by hand, before
        // the store and the screen.
        std::vector<std::unique_ptr<DrawItem>> items;
        {
            World world;
            DrawEachFrame(world);
            const auto frame = [&] {
                return Milliseconds([&] {
                    Clock::NextFrame();
                    world.Frame();
                    Screen::Present();
                });
            };
            // An empty frame first, so that what the world and the screen do only once stays out
            // of the figures.
            frame();
            if (prepared) {
                bool ready = false;
                // The whole wait by the clock, with the 4 ms sleeps between frames; `longest`
                // takes the frames alone.
                loading += Milliseconds([&] {
                    Pictures soon;
                    soon.AddBundle("gardenscene");
                    soon.Prepare(Action<>([&] { ready = true; }));
                    // The callback writes to `ready` by reference, so this block must not be left
                    // before it has run.
                    while (!ready) {
                        longest = std::max(longest, frame());
                        std::this_thread::sleep_for(std::chrono::milliseconds(4));
                    }
                });
            }
            // The atlases are fetched here, before the timed frame; those under on_demand/ are
            // left out in both cases.
            for (const std::string& file : AssetStore::Files("gardenscene"))
                if (file.ends_with(".atlas") && !file.starts_with("on_demand/"))
                    for (const auto& sprite : AssetStore::Get<Atlas>("gardenscene", file)->Sprites()) {
                        DrawItem& item = *items.emplace_back(std::make_unique<DrawItem>());
                        item.SetLayers(DrawItem::OverlayLayer);
                        DrawSimple(item, sprite->Art(), {0, 0, 50, 50}, Matrix{}, Color());
                    }
            // The library wants seconds: a frame of 12 ms is passed as 0.012.
            state.SetIterationTime(frame() / 1000);
        }
        items.clear();
        // Read before the store is cleared, while it still holds the atlases.
        state.counters["MB"] = double(Surface::UsedBytes()) / (1 << 20);
        AssetStore::Clear();
        Screen::Close();
    }
    // `loading` is a sum over the iterations, which kAvgIterations divides by their number;
    // `longest` is the maximum over all of them.
    state.counters["loading_ms"] = benchmark::Counter(loading, benchmark::Counter::kAvgIterations);
    state.counters["longest_frame_ms"] = longest;
    if (prepared) state.counters["limit_ms"] = 16;
}
BENCHMARK(FirstFrameOfTheGarden)->ArgName("prepared")->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
