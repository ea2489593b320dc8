#include "events/letter_boxes/daily_bonus_controller.h"
#include "events/special_events/special_events_controller.h"
#include "events/wishes/daily_task_event_item.h"
#include "events/wishes/level_logics.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_complete_data.h"
#include "hidden_object/level_steps.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

namespace {

// A garden in which three wishes hang and a letter box waits.
struct EveryDay : Garden {
    EveryDay() : Garden(Asleep, "regular") {
        for (int i = 0; i < 300; ++i) Frame();
        Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
        Game()->DailyBonus()->SettingsData()->conditionList.clear();
        Board().conditions.clear();
        Board().parts.clear();
        Game()->SpecialEvents()->RunNow("DailyTask", 86400);
        while (Board().RuntimeActiveTasks.size() < 3) Frame();
    }
    static DailyTasks::DailyTaskEventItem& Board() {
        return *Game()->SpecialEvents()->GetSpecialItemById<DailyTasks::DailyTaskEventItem>("DailyTask");
    }
};

// The call with the first frame, and the slowest of those that follow; the first time too, in which the window is made.
void EveryDaysWindowOpens(benchmark::State& state) {
    EveryDay garden;
    double slowest = 0;
    for (auto _ : state) {
        const double ms = garden.Milliseconds([&] {
            if (state.range(0))
                EveryDay::Board().ForceShowPopup();
            else
                Windows()->GetWindow(UIConstants::DIALOG_DAILY_BONUS)->Open();
            garden.Frame();
        });
        state.SetIterationTime(ms / 1000);
        state.counters.try_emplace("first_ms", ms); // 50 for the board
        for (int i = 0; i < 120; ++i) slowest = std::max(slowest, garden.Milliseconds([&] { garden.Frame(); }));
        Windows()->AutoCloseAllWindow();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    state.counters["limit_ms"] = 16;
    state.counters["slowest_frame_ms"] = slowest;
}
BENCHMARK(EveryDaysWindowOpens)
    ->ArgName("board")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(10)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// What three wishes add to a won room.
void WishesOfAWonRoom(benchmark::State& state) {
    EveryDay garden;
    for (const RoutineHandle entering = garden.app->world.routines.Start(nullptr, LevelSteps::Enter({"ho_1_gates"}));
         entering.IsRunning();)
        garden.Frame();
    const HiddenObjectFinishData finish;
    const HiddenObjectCompleteData complete;
    for (auto _ : state)
        for (const auto& wish : EveryDay::Board().RuntimeActiveTasks)
            for (const auto& logic : wish->GetParts<DailyTasks::DailyTaskBaseHOTaskLogic>())
                logic->OnWon(Harvest(finish, complete));
    state.counters["limit_ms"] = 0.1;
}
BENCHMARK(WishesOfAWonRoom)->Unit(benchmark::kMillisecond);

} // namespace
