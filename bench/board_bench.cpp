#include "devtools/match3/bare_board.h"
#include "devtools/match3/board_text.h"
#include "engine/app/app.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "game_classes.h"
#include "match3/board/field_assistant.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/session_assistant.h"

#include "bench/figure.h"

#include <ctime>

using namespace Match3Engine;

namespace {

// Nine by nine, with two rainbows side by side in its middle or without.
Shared<FieldData> FullBoard(bool rainbows) {
    std::string text;
    for (int y = 0; y < 9; ++y, text += '/')
        for (int x = 0; x < 9; ++x)
            text += y == 0 ? "?+birth " : rainbows && y == 4 && (x == 4 || x == 5) ? "* " : "? ";
    return BoardText::Level(text, "<Goal1 fruit='0' sum='999'/>");
}

double BoardThreadMs() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) * 1e3 + double(t.tv_nsec) * 1e-6;
}

// A board and nothing else, drawn without a window or not at all.
struct BoardAlone {
    explicit BoardAlone(bool drawn) {
        engine::AddEngineClasses();
        AddGameClasses();
        engine::AppOptions options;
        options.data = engine::Files::DataFolder();
        options.journey = SOURCE_DIR "/tests/journeys/smoke.journey"; // set clocks; nobody plays it
        if (drawn) options.pictures = options.data;
        app = std::make_unique<engine::App>(options);
        if (drawn) parts = std::make_unique<FrameParts>(app->world);
        Match3Engine::PoolManager::unseen = !drawn;
    }
    ~BoardAlone() {
        Match3Engine::PoolManager::unseen = false;
        app->world.Quit();
        engine::Input::Reset();
        Clock::Reset();
    }
    void Deal(bool rainbows) {
        engine::Painter::onlyForPictures = true;
        BareBoard::Deal(FullBoard(rainbows), 25);
        BareBoard::Settle();
        engine::Painter::onlyForPictures = Match3Engine::PoolManager::unseen;
    }
    // Answers what this thread spent on it; the picture is shown afterwards.
    double Frame() {
        Clock::NextFrame();
        const double start = BoardThreadMs();
        parts->Begin();
        app->world.Frame();
        parts->End();
        const double spent = BoardThreadMs() - start;
        if (engine::HasDrawn()) engine::Screen::Present();
        return spent;
    }
    std::unique_ptr<engine::App> app;
    std::unique_ptr<FrameParts> parts;
};

// Before any hint, and with the two rainbows swaying.
void BoardAtRest(benchmark::State& state) {
    BoardAlone board(true);
    board.Deal(true);
    for (int i = 0; i < 330; ++i) board.Frame();
    board.parts->Clear();
    const size_t allocations = Allocations();
    for (auto _ : state) state.SetIterationTime(board.Frame() / 1000);
    const size_t made = Allocations() - allocations;
    Report(state, 0.1, made);
    Report(state, *board.parts);
    state.counters["draw_calls"] = engine::Painter::Figures().drawCalls; // up to 15
}
BENCHMARK(BoardAtRest)->Iterations(300)->UseManualTime()->Unit(benchmark::kMillisecond);

// The time is that of the slowest frame, from the swap until the board is full and still again.
void BoardTwoRainbows(benchmark::State& state) {
    BoardAlone board(true);
    int drawCalls = 0, frames = 0;
    double all = 0;
    const auto play = [&] {
        board.Deal(true);
        board.Frame();
        BareBoard::Swap(BareBoard::SlotAt("e5"), Side::Right);
        double worst = 0;
        do {
            const double spent = board.Frame();
            worst = std::max(worst, spent);
            all += spent;
            ++frames;
            drawCalls = std::max(drawCalls, int(engine::Painter::Figures().drawCalls));
        } while (!Session()->CanIFinish());
        return worst;
    };
    play(); // pictures are read and shaders made
    all = frames = 0;
    for (auto _ : state) state.SetIterationTime(play() / 1000);
    state.counters["limit_ms"] = 2;
    state.counters["mean_ms"] = all / frames;
    state.counters["draw_calls"] = drawCalls; // up to 15
}
BENCHMARK(BoardTwoRainbows)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

// From dealing to the last of 25 moves, at sixty frames for a second of the game.
void BoardWholeGame(benchmark::State& state) {
    BoardAlone board(false);
    board.Deal(false);
    for (auto _ : state) {
        board.Deal(false);
        while (Session()->MovesCount() > 0) {
            const std::vector<Move> moves = FindMoves();
            if (moves.empty()) {
                Session()->Act([] { return true; });
                continue;
            }
            const Move& move = moves[size_t(Random::Range(0, int(moves.size())))];
            BareBoard::Swap(*Board()->GetSlot(move.fromX, move.fromY), move.toX > move.fromX ? Side::Right : Side::Top);
            BareBoard::Settle(0);
        }
    }
    state.counters["limit_ms"] = 50;
}
BENCHMARK(BoardWholeGame)->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
