/*
 * Measures the frame of an engine without the game, once with everything moving and once with
 * nothing. BusyGame builds the scene and owns its world; Measure runs warm-up frames, clears the
 * figures and then times frames, calling the given change before each. The changes go through
 * Busy, while Frame advances the clock, runs the world and shows the picture if one was drawn.
 * Time, allocations and the share of each phase are reported per frame.
 */
#include "engine/animation/animation.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/ui/interface.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"

#include "bench/figure.h"
#include "bench/many_sprites.h"

using namespace engine;

namespace {

// A game in full swing: many sprites, 300 of them on tweens and the rest moved by hand, 200 texts of which 20 change,
// and a list of 50 rows that scrolls.
struct BusyGame {
    World world;
    std::unique_ptr<ManySprites> sprites;
    std::vector<Ref<Text>> texts;
    std::vector<std::string> numbers;
    Ref<ScrollRect> list;
    int frame = 0;
    std::unique_ptr<FrameParts> parts;

    BusyGame() {
        AddInterfaceClasses();
        Screen::Open(Screen::Kind::Offscreen, 1280, 720);
        Clock::SetByHand(1 / 60.0);
        Input::Start(world);
        Pointers::Start(world);
        StartAnimation(world);
        StartInterface(world);
        DrawEachFrame(world);
        // Made after the systems have joined the world, so that its marks come behind their work
        // in each phase. Made earlier, it would book their time on the next phase.
        parts = std::make_unique<FrameParts>(world);
        SceneObject::Create("camera")->Add<Camera>();
        sprites = std::make_unique<ManySprites>();
        for (size_t i = 0; i < 300; ++i) Tween::MoveLocal(sprites->objects[i], {5, 3}, 2).Loops(-1, Loop::BackAndForth);
        std::string xml = R"(<layout><Canvas name="canvas"><ScrollRect name="list" anchor="left" size="300,600">
            <ColumnLayout name="rows" anchor="top" wide="0" fitsContent="true" spacing="6">)";
        for (int i = 0; i < 50; ++i) xml += R"(<Image size="290,60"><Text text="A row of the list"/></Image>)";
        xml += "</ColumnLayout></ScrollRect>";
        // Eight columns and 25 rows: number 13 is in column 5 and row 1, at 295,-294.
        for (int i = 0; i < 200; ++i)
            xml += "<Text name=\"score\" text=\"You found 1 250\" size=\"110,20\" at=\"" +
                   std::to_string(i % 8 * 115 - 280) + "," + std::to_string(i / 8 * 26 - 320) + "\"/>";
        const Ref<SceneObject> canvas = BringIn(ReadLayout(xml + "</Canvas></layout>", "busy"));
        list = canvas->GetInChildren<ScrollRect>();
        // The rows of the list have texts too, but without this name. That leaves the 200 that
        // Busy picks from.
        for (const Ref<Text>& text : canvas->GetAllInChildren<Text>())
            if (text->Object().Name() == "score") texts.push_back(text);
        // Written out beforehand, so that making the strings doesn't count among the allocations
        // of a frame.
        for (int i = 0; i < 100; ++i) numbers.push_back(std::to_string(1000 + i));
    }
    ~BusyGame() {
        // Tweens and clock are shared by the whole process and outlive this object. The tweens go
        // while the sprites they move still exist, since members are destroyed after this body.
        Tween::Clear();
        Clock::Reset();
    }

    void Busy() {
        ++frame;
        sprites->Move(frame, 300);
        // Every tenth text changes, from 0 to 190. In frame 99 the second of them gets index 100 %
        // 100 = 0, which is "1000" again.
        for (size_t i = 0; i < 20; ++i) texts[i * 10]->SetText(numbers[(size_t(frame) + i) % 100]);
        // Stays between 0.1 and 0.9, so the list never comes to either end.
        list->SetVerticalPosition(0.5f + 0.4f * std::sin(float(frame) * 0.05f));
    }
    void Frame() {
        Clock::NextFrame();
        parts->Begin();
        world.Frame();
        if (HasDrawn()) Screen::Present();
        parts->End();
    }
    template <class F> void Measure(benchmark::State& state, double limit, F&& before) {
        for (int i = 0; i < 60; ++i) {
            before();
            Frame();
        }
        parts->Clear();
        const size_t allocations = Allocations();
        for (auto _ : state) {
            // Counts in the benchmark's time and allocations but not in the parts, because Frame
            // sets their first mark later.
            before();
            Frame();
        }
        Report(state, limit, Allocations() - allocations);
        state.counters["draw_calls"] = Painter::Figures().drawCalls;
        Report(state, *parts);
    }
};

// From input to the last draw call: the CPU column must stay below 1.5 ms, in fewer than 30 draw calls.
void BusyGameFrame(benchmark::State& state) {
    BusyGame game;
    game.Measure(state, 1.5, [&] { game.Busy(); });
}
BENCHMARK(BusyGameFrame)->Unit(benchmark::kMillisecond);

// The same standing still.
void StillGameFrame(benchmark::State& state) {
    BusyGame game;
    // The tweens begin in the constructor, so they must be cleared before the warm-up. With an
    // empty change nothing is then moved from here.
    Tween::Clear();
    game.Measure(state, 0.2, [] {});
}
BENCHMARK(StillGameFrame)->Unit(benchmark::kMillisecond);

} // namespace
