/*
 * Measures the garden in bloom: its frames at rest, under a finger and with coins in flight, and
 * single jobs such as finding a path, trying on looks, starting the game and saving a reward. Each
 * benchmark makes a Garden of its own, so no state is handed on in memory. The frame benchmarks
 * leave loop and counters to Garden::Measure; the others time their own loop and set their limits
 * themselves.
 */
#include "economy/products/product.h"
#include "economy/streams/reward_anim_controller.h"
#include "persistence/local_storage.h"
#include "support/late_player.h"

#include "bench/garden.h"

namespace {

// Everybody goes about their lives.
void GardenAtRest(benchmark::State& state) {
    Garden().Measure(state, [](int) {});
}
BENCHMARK(GardenAtRest)->Iterations(600)->Unit(benchmark::kMillisecond);

// The player drags the view to and fro.
void GardenDragged(benchmark::State& state) {
    Garden garden;
    // The finger goes down once and is never lifted, so each later move belongs to the same drag.
    // The view's finger swings between 440 and 840 in about 126 frames; Garden's destructor resets
    // the input.
    Input::FeedTouch(1, Touch::Phase::Began, {640, 360});
    garden.Measure(state, [](int frame) {
        Input::FeedTouch(1, Touch::Phase::Moved, {640 + 200 * std::sin(float(frame) / 20), 360});
    });
}
BENCHMARK(GardenDragged)->Iterations(600)->Unit(benchmark::kMillisecond);

// Each look is tried on and taken off again. Only the scaffolds (19 MB) may have stayed in memory.
void GardenLooksTried(benchmark::State& state) {
    Garden garden;
    const auto megabytesAfter = [&](int frames) {
        for (int i = 0; i < frames; ++i) garden.Frame();
        return double(Surface::UsedBytes()) / (1 << 20);
    };
    state.counters["before_mb"] = megabytesAfter(2);
    for (auto _ : state)
        for (const auto& [name, building] : Game()->Locations()->GetBuildings())
            for (const auto& [look, skin] : building->skinOptions) {
                // Frames must run until the look is there, or it would be taken off before its
                // pictures were loaded. The second call puts the current look back without a
                // transition.
                building->UpdateSceneletSkin(look, BuildingTransitionType::PreviewCustomization);
                while (!building->buildingView->IsReady()) garden.Frame();
                building->UpdateSceneletCurrentSkin(BuildingTransitionType::None);
            }
    // Read 45 frames after the last look, which leaves time for what is no longer used to go.
    state.counters["after_mb"] = megabytesAfter(45);
}
BENCHMARK(GardenLooksTried)->Iterations(1)->Unit(benchmark::kMillisecond);

// From one end to the other.
void GardenPath(benchmark::State& state) {
    Garden garden;
    // Made once outside the loop, so that only the search is timed and not the lookup of the two
    // points.
    const PathFindingTask task{Garden::Place("chapel_right"),
                               Garden::Place("greenhouse_behind"),
                               Action<FoundPath>([](FoundPath path) { benchmark::DoNotOptimize(path); }),
                               {}};
    for (auto _ : state) Game()->WayPoints()->WaypointSystem()->FindPath(WaypointsZone::Quests, task);
    state.counters["limit_us"] = 100;
}
BENCHMARK(GardenPath)->Iterations(2000)->Unit(benchmark::kMicrosecond);

// From the start of the game until the garden in bloom is drawn.
void GardenStart(benchmark::State& state) {
    std::optional<Garden> garden(std::in_place); // leaves its save
    // The first garden must be gone before the next starts, since both would use the same clock
    // and input.
    garden.reset();
    for (auto _ : state) {
        garden.emplace(Garden::AsItWasLeft);
        // Bloom does this for other gardens, but AsItWasLeft doesn't call it. Without it the frame
        // below might not draw the screen.
        Painter::onlyForPictures = false;
        garden->Frame();
        state.PauseTiming();
        // Makes sure that the save was really taken up, as a start into an untouched garden would
        // give a figure for the wrong thing. The check and the teardown are not timed.
        if (!Game()->Locations()->GetBuildingByName("house")->IsCustomizable())
            return state.SkipWithError("it isn't in bloom");
        garden.reset();
        state.ResumeTiming();
    }
    state.counters["limit_ms"] = 1000;
}
// Real time, because the start also sleeps between frames, which CPU time wouldn't show.
BENCHMARK(GardenStart)->Iterations(3)->Unit(benchmark::kMillisecond)->UseRealTime();

// 200 coins in the air, slowly. What they cost is the difference to the garden at rest, taken just before.
void GardenWithIconsInFlight(benchmark::State& state) {
    Garden garden;
    const auto meanFrame = [&](int count) {
        const double start = FrameParts::ThreadMicroseconds();
        for (int i = 0; i < count; ++i) garden.Frame();
        return (FrameParts::ThreadMicroseconds() - start) / count;
    };
    // Warms up first, so that the mean at rest isn't raised by work that is done only once.
    meanFrame(60);
    const double atRest = meanFrame(300);
    // A copy, so the game's own setting stays as it is. It has to live until the last frame below,
    // since the animation is given its address.
    RewardAnimSetting slow = *RewardAnimController::Instance()->GetFlyingSettingById("Coins");
    slow.maxflyCount = 200;
    // All 200 are out after 0.8 seconds and then fly for 30, so they are meant to be still in the
    // air for the second mean.
    slow.elementSpawnInterval = 0.004f;
    slow.animationSet.duration = 30;
    RewardAnimController::Instance()->PlayRewardAnimation(
        {.startPoint = {640, 360}, .endPoint = {100, 700}, .totalRewardCount = 200, .flyingSettings = &slow});
    garden.Measure(state, [](int) {});
    // Microseconds become milliseconds: a mean of 1,400 against 1,000 at rest gives 0.4.
    state.counters["icons_ms"] = (meanFrame(300) - atRest) / 1000;
    state.counters["icons_limit_ms"] = 0.5;
}
BENCHMARK(GardenWithIconsInFlight)->Iterations(600)->Unit(benchmark::kMillisecond);

// A chest's worth, for a player of years.
void GrantWithItsSave(benchmark::State& state) {
    Garden garden;
    // Kept to be put back at the end, so that the garden closes with its own save and not the late
    // player's.
    const Shared<SavesData> own = Save()->SavesData();
    Save()->SetSavesData(LatePlayer());
    const std::vector<Products::Product> chest{Products::Of(RewardType::Coins, 300), Products::Of(RewardType::Keys, 2),
                                               Products::Of(RewardType::Energy, 20)};
    // Read after the chest is filled, so only granting and saving count. The save isn't set back
    // between iterations, so each chest comes on top of the last.
    const size_t before = Allocations();
    for (auto _ : state) {
        Products::UseAll(chest);
        Save()->SaveAll();
    }
    Report(state, 3, Allocations() - before);
    Save()->SetSavesData(own);
}
BENCHMARK(GrantWithItsSave)->Iterations(200)->Unit(benchmark::kMillisecond);

} // namespace
