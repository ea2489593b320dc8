#include "data/time/date_time_utils.h"
#include "events/boards/board_events.h"
#include "events/pond/dice_dialog.h"
#include "events/roofs/roofs_dialog.h"
#include "network/server/server_records.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

namespace {

constexpr const char* Boards[] = {"TournamentEventDice", "TournamentEventDiceAlpacas", "VorudUruzadeEvent"};

// A garden in which a board's event runs.
struct BoardGarden : Garden {
    explicit BoardGarden(const char* id) : Garden(Asleep, "settled") {
        for (int i = 0; i < 300; ++i) Frame();
        Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
        event = Game()->SpecialEvents()->GetSpecialItemById(id);
        const int64_t now = DateTimeUtils::GetServerTime();
        SpecialEventDTO run;
        run.id = id;
        run.start = now * 1000;
        run.end = (now + 864000) * 1000;
        run.order = 1;
        run.customData =
            R"({"startPointsCount": 6, "pointsLimitToRoll": 3, "currencyDatas": [{"rewardType": "Coins", "cost": 30}]})";
        event->SetServerSettings(run);
        event->StartEvent();
    }
    Ref<BoardEventPart> Part() const { return event->GetPart<BoardEventPart>(); }
    Ref<BoardEventDialog> Open() {
        const auto board = Windows()->GetWindow<BoardEventDialog>(event->popupName);
        board->Open({}, {Ref<SpecialEventItem>(event)});
        return board;
    }
    Shared<SpecialEventItem> event;
};

// From the tap to its first frame, and the slowest frame that follows; also the first time, in which it is made. What
// its pictures take, and what of them stays when it has closed.
void BoardOpens(benchmark::State& state) {
    BoardGarden garden(Boards[state.range(0)]);
    double slowest = 0, pictures = 0;
    const double before = double(Surface::UsedBytes());
    for (auto _ : state) {
        const double ms = garden.Milliseconds([&] {
            garden.Open();
            garden.Frame();
        });
        state.SetIterationTime(ms / 1000);
        state.counters.try_emplace("first_ms", ms);
        for (int i = 0; i < 120; ++i) slowest = std::max(slowest, garden.Milliseconds([&] { garden.Frame(); }));
        Painter::Picture();
        pictures = std::max(pictures, double(Surface::UsedBytes()) - before);
        Windows()->AutoCloseAllWindow();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    Painter::Picture(); // the driver lets go of what was given back only when it draws
    state.counters["pictures_mb"] = pictures / (1 << 20); // at most 15
    state.counters["pictures_left_mb"] = (double(Surface::UsedBytes()) - before) / (1 << 20);
    state.counters["limit_ms"] = 100;
    state.counters["slowest_frame_ms"] = slowest; // 16
}
BENCHMARK(BoardOpens)
    ->ArgName("board")
    ->DenseRange(0, 2)
    ->Iterations(8)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// What a frame costs while somebody walks beyond one in which nobody does.
void BoardWalk(benchmark::State& state) {
    BoardGarden garden(Boards[state.range(0)]);
    const auto board = garden.Open();
    for (int i = 0; i < 120; ++i) garden.Frame();
    double still = 0;
    constexpr int Frames = 90;
    for (int i = 0; i < Frames; ++i) still += garden.Milliseconds([&] { garden.Frame(); });
    for (auto _ : state) {
        garden.Part()->CheatRoll(7);
        for (int i = 0; i < 30; ++i) garden.Frame(); // the dice
        double walking = 0;
        for (int i = 0; i < Frames; ++i) walking += garden.Milliseconds([&] { garden.Frame(); });
        state.SetIterationTime(std::max(walking - still, 0.) / Frames / 1000);
        while (board->IsWalking()) garden.Frame();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    Painter::onlyForPictures = false;
    garden.Frame();
    state.counters["draw_calls"] = Painter::Figures().drawCalls; // 25
    state.counters["limit_ms"] = 0.5;
}
BENCHMARK(BoardWalk)->ArgName("board")->DenseRange(0, 2)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

// A throw with all that it brings, and its save.
void BoardThrow(benchmark::State& state) {
    BoardGarden garden(Boards[0]);
    const auto race = garden.event.As<TournamentEventItemDice>();
    for (auto _ : state) {
        race->Roll();
        state.PauseTiming();
        garden.Frame();
        state.ResumeTiming();
    }
    state.counters["limit_ms"] = 3;
}
BENCHMARK(BoardThrow)->Iterations(200)->Unit(benchmark::kMillisecond);

} // namespace
