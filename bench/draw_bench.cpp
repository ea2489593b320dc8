/*
 * Measures the game thread's cost of a frame drawn offscreen at 1280 by 720, once with everything
 * moving and once standing still. Picture owns the screen, a world with a camera, the sprites and
 * 200 texts; MoveAll changes the content and Show advances the clock, runs the world and presents
 * whatever was drawn.
 */
#include "engine/base/clock.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/fonts/text_layout.h"
#include "engine/scene/world.h"

#include "bench/figure.h"
#include "bench/many_sprites.h"

using namespace engine;

namespace {

// A busy picture: many sprites and 200 texts.
struct Picture {
    World world;
    std::unique_ptr<ManySprites> sprites;
    std::vector<TextLayout> texts{200};
    std::vector<std::unique_ptr<DrawItem>> textItems;
    std::vector<std::string> numbers;
    TextStyle style;
    int frame = 0;

    Picture() {
        Screen::Open(Screen::Kind::Offscreen, 1280, 720);
        Clock::SetByHand(1 / 60.0);
        DrawEachFrame(world);
        SceneObject::Create("camera")->Add<Camera>();
        sprites = std::make_unique<ManySprites>();
        for (int i = 0; i < 100; i++) numbers.push_back(std::to_string(1000 + i));
        style.size = 16;
        style.outline = 0.08f;
        for (int i = 0; i < 200; i++) {
            textItems.push_back(std::make_unique<DrawItem>());
            textItems.back()->SetLayers(DrawItem::OverlayLayer);
            Write(i, "You found 1 250 coins");
        }
        MoveAll();
        world.Frame();
    }
    ~Picture() {
        // Members would go only after this body, when the screen is already closed, so what was
        // drawn on it is let go first.
        textItems.clear();
        sprites.reset();
        Screen::Close();
    }
    void Write(int i, std::string_view text) {
        // Ten columns and twenty rows: text 37 stands at x = 7 * 120 = 840, y = 3 * 34 = 102. It
        // is drawn again only if Set answers true.
        const Rect area{float(i % 10) * 120, float(i / 10) * 34, 120, 20};
        if (texts[size_t(i)].Set(text, style, area)) texts[size_t(i)].Draw(*textItems[size_t(i)], Matrix{});
    }
    void MoveAll() {
        frame++;
        sprites->Move(frame);
        // One text in each row changes, 20 of 200. In frame 95 the text of row 10 takes number 105
        // % 100 = 5, "1005"; the next frame gives it "1006".
        for (int i = 0; i < 20; i++) Write(i * 10, numbers[size_t(frame + i) % 100]);
    }
    void Show() {
        Clock::NextFrame();
        world.Frame();
        if (HasDrawn()) Screen::Present();
    }
};

// The CPU column is the game's own thread; the picture itself is made by others. Must stay below 1.5 ms.
void DrawBusyFrame(benchmark::State& state) {
    Picture picture;
    // Ten frames go by uncounted, so that first-time work and its allocations stay out of the
    // figures.
    for (int i = 0; i < 10; i++) {
        picture.MoveAll();
        picture.Show();
    }
    DrawFigures sum;
    const size_t before = Allocations();
    for (auto _ : state) {
        picture.MoveAll();
        picture.Show();
        const DrawFigures& f = Painter::Figures();
        sum.arrange += f.arrange;
        sum.write += f.write;
        sum.upload += f.upload;
        sum.submit += f.submit;
    }
    Report(state, 1.5, Allocations() - before);
    // The parts in microseconds; without a card, upload and submit are mostly waiting for the driver to draw.
    const auto average = [&](double ms) { return benchmark::Counter(ms * 1000, benchmark::Counter::kAvgIterations); };
    state.counters["draw_calls"] = Painter::Figures().drawCalls;
    state.counters["arrange_us"] = average(sum.arrange);
    state.counters["write_us"] = average(sum.write);
    state.counters["upload_us"] = average(sum.upload);
    state.counters["submit_us"] = average(sum.submit);
}
BENCHMARK(DrawBusyFrame)->Unit(benchmark::kMillisecond);

// The same standing still: below 0.2 ms, without an allocation.
void DrawStillFrame(benchmark::State& state) {
    Picture picture;
    picture.Show();
    const size_t before = Allocations();
    for (auto _ : state) picture.Show();
    Report(state, 0.2, Allocations() - before);
}
BENCHMARK(DrawStillFrame)->Unit(benchmark::kMillisecond);

} // namespace
