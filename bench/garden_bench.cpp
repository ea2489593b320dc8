#include "core/game/game_controller.h"
#include "core/scenes/scene_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/animation/animation.h"
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "engine/physics/physics.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/ui/interface.h"
#include "game_classes.h"
#include "location/characters/characters_controller.h"
#include "location/characters/movement_controller.h"
#include "location/waypoints/wp_controller.h"

#include "bench/figure.h"

using namespace engine;

namespace {

// The garden as the player sees it, on a screen without a window.
struct Garden {
    World world;
    Garden() {
        AddEngineClasses();
        AddGameClasses();
        Clock::SetByHand(1 / 60.0);
        Screen::Open(Screen::Kind::Offscreen, 1280, 720);
        AssetStore::SetFolders({SOURCE_DIR "/content", SOURCE_DIR "/build/release/bundles"});
        for (const char* bundle : {"builtin", "gardenscene", "settings"}) AssetStore::Open(bundle);
        Input::Start(world);
        Pointers::Start(world);
        StartPhysics(world);
        StartAnimation(world);
        StartInterface(world);
        DrawEachFrame(world);
        world.makeScene = [](const std::string& name) { return AssetStore::Get<Layout>("gardenscene", name)->Copy(); };
        world.LoadScene("GardenScene", true);
        Frame();
        Frame();
        GameController& game = *GameController::CreateInstance(false);
        game.WayPoints = MakeShared<WPController>();
        game.WayPoints()->SetWPSystem(ResourceManager::GetSceneSettings()->CurrentSceneData().waypointSystem);
        game.Characters = MakeShared<CharactersController>();
        game.Characters()->Initialize(MakeShared<CharactersBlock>());
        game.Characters()->LoadStartCharactersIdles();
    }
    ~Garden() {
        world.Quit();
        AssetStore::Clear();
        Screen::Close();
        Clock::Reset();
    }
    void Frame() {
        Clock::NextFrame();
        world.Frame();
    }
};

void Measure(benchmark::State& state, Garden& garden, const std::function<void(int)>& before) {
    int frame = 0;
    for (; frame < 600; ++frame) before(frame), garden.Frame();
    const size_t allocations = Allocations();
    for (auto _ : state) {
        before(++frame);
        garden.Frame();
    }
    Report(state, 2, Allocations() - allocations);
    state.counters["draw_calls"] = Painter::Figures().drawCalls; // below 30
}

// Everybody goes about their lives.
void GardenAtRest(benchmark::State& state) {
    Garden garden;
    Measure(state, garden, [](int) {});
}
BENCHMARK(GardenAtRest)->Unit(benchmark::kMillisecond);

// The player drags the view to and fro.
void GardenDragged(benchmark::State& state) {
    Garden garden;
    Input::FeedTouch(1, Touch::Phase::Began, {640, 360});
    Measure(state, garden, [](int frame) {
        Input::FeedTouch(1, Touch::Phase::Moved, {640 + 200 * std::sin(float(frame) / 20), 360});
    });
    Input::Reset();
}
BENCHMARK(GardenDragged)->Unit(benchmark::kMillisecond);

} // namespace
