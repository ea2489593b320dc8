#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "data/privacy/privacy_policy_utils.h"
#include "economy/products/product.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/app/app.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/draw/surface.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "game_classes.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "location/waypoints/wp_controller.h"
#include "persistence/local_storage.h"
#include "persistence/storage_controller.h"
#include "support/late_player.h"

#include "bench/frame_parts.h"

#include <thread>

using namespace engine;

namespace {

AppOptions Offscreen() {
    AppOptions options;
    options.data = Files::DataFolder();
    options.journey = SOURCE_DIR "/tests/journeys/smoke.journey"; // set clocks and no window; nobody plays it
    options.pictures = options.data;
    return options;
}

// The game itself, from its start into the garden with the HUD.
struct Garden {
    explicit Garden(bool blooms = true) {
        static const bool once = [] {
            AddEngineClasses();
            AddGameClasses();
            return true;
        }();
        (void)once;
        app = std::make_unique<App>(Offscreen());
        parts = std::make_unique<FrameParts>(app->world);
        PrivacyPolicyUtils::SetPrivacyPolicyShown(true);
        app->world.LoadScene("GameStart");
        while (!SceneLoader::HasInstance() || SceneLoader::Instance()->CurrentSceneName() != "GardenScene" ||
               !Game()->GameStarted() || !Game()->Locations()->IsLocationReady()) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (blooms) Bloom();
    }
    // As at the end of the story, with all its people.
    void Bloom() {
        Game()->Locations()->CheatsProgress("music_3_thursday");
        Game()->Locations()->LoadLocation();
        for (const auto& [name, point] : {std::pair{"Maud", "stall"},
                                          {"Finch", "mailbox"},
                                          {"Teodor", "well"},
                                          {"Juniper", "fountain_right"},
                                          {"Ysolde", "bench_1"},
                                          {"Rook", "bridge"},
                                          {"Vesper", "house_right"}})
            Game()->Characters()->CreateCharacterInScene(name, Place(point), {}, true, {});
        Save()->SaveAll(false);
        for (int i = 0; i < 900; ++i) Frame(); // the loading screen goes
        Painter::onlyForPictures = false;
    }
    static Vector3 Place(const char* point) {
        return Game()->WayPoints()->WaypointSystem()->GetPointById(point)->Position();
    }
    ~Garden() {
        app->world.Quit();
        Input::Reset();
        Clock::Reset();
    }
    void Frame() {
        Clock::NextFrame();
        parts->Begin();
        app->world.Frame();
        if (HasDrawn()) Screen::Present();
        parts->End();
    }
    void Measure(benchmark::State& state, const std::function<void(int)>& before) {
        int frame = 0;
        for (int i = 0; i < 60; ++i) before(++frame), Frame();
        parts->Clear();
        size_t still = 0; // frames without any allocation; the others make shaders or bring somebody
        for (auto _ : state) {
            before(++frame);
            const size_t allocations = Allocations();
            Frame();
            still += Allocations() == allocations;
        }
        state.counters["limit_ms"] = 1;
        state.counters["without_allocations"] = benchmark::Counter(double(still), benchmark::Counter::kAvgIterations);
        parts->Report(state);
        state.counters["draw_calls"] = Painter::Figures().drawCalls; // at most 25
        state.counters["pictures_mb"] = double(Surface::UsedBytes()) / (1 << 20);
    }
    std::unique_ptr<App> app;
    std::unique_ptr<FrameParts> parts;
};

// Everybody goes about their lives.
void GardenAtRest(benchmark::State& state) {
    Garden().Measure(state, [](int) {});
}
BENCHMARK(GardenAtRest)->Iterations(600)->Unit(benchmark::kMillisecond);

// The player drags the view to and fro.
void GardenDragged(benchmark::State& state) {
    Garden garden;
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
                building->UpdateSceneletSkin(look, BuildingTransitionType::PreviewCustomization);
                while (!building->buildingView->IsReady()) garden.Frame();
                building->UpdateSceneletCurrentSkin(BuildingTransitionType::None);
            }
    state.counters["after_mb"] = megabytesAfter(45);
}
BENCHMARK(GardenLooksTried)->Iterations(1)->Unit(benchmark::kMillisecond);

// From one end to the other.
void GardenPath(benchmark::State& state) {
    Garden garden;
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
    garden.reset();
    for (auto _ : state) {
        garden.emplace(false);
        Painter::onlyForPictures = false;
        garden->Frame();
        state.PauseTiming();
        if (!Game()->Locations()->GetBuildingByName("house")->IsCustomizable())
            state.SkipWithError("it isn't in bloom");
        garden.reset();
        state.ResumeTiming();
    }
    state.counters["limit_ms"] = 1000;
}
BENCHMARK(GardenStart)->Iterations(3)->Unit(benchmark::kMillisecond)->UseRealTime();

// 200 coins in the air, slowly. What they cost is the difference to the garden at rest, taken just before.
void GardenWithIconsInFlight(benchmark::State& state) {
    Garden garden;
    const auto meanFrame = [&](int count) {
        const double start = FrameParts::ThreadMicroseconds();
        for (int i = 0; i < count; ++i) garden.Frame();
        return (FrameParts::ThreadMicroseconds() - start) / count;
    };
    meanFrame(60);
    const double atRest = meanFrame(300);
    RewardAnimSetting slow = *RewardAnimController::Instance()->GetFlyingSettingById("Coins");
    slow.maxflyCount = 200, slow.elementSpawnInterval = 0.004f, slow.animationSet.duration = 30;
    RewardAnimController::Instance()->PlayRewardAnimation(
        {.startPoint = {640, 360}, .endPoint = {100, 700}, .totalRewardCount = 200, .flyingSettings = &slow});
    garden.Measure(state, [](int) {});
    state.counters["icons_ms"] = (meanFrame(300) - atRest) / 1000;
    state.counters["icons_limit_ms"] = 0.5;
}
BENCHMARK(GardenWithIconsInFlight)->Iterations(600)->Unit(benchmark::kMillisecond);

// A chest's worth, for a player of years.
void GrantWithItsSave(benchmark::State& state) {
    Garden garden;
    const Shared<SavesData> own = Save()->SavesData();
    Save()->SetSavesData(LatePlayer());
    const std::vector<Products::Product> chest{Products::Of(RewardType::Coins, 300), Products::Of(RewardType::Keys, 2),
                                               Products::Of(RewardType::Energy, 20)};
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
