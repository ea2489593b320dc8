#include "data/older_game/data_hanler.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/older_steps.h"

#include "bench/garden.h"

namespace {

// A garden from which one goes to the older game's rooms.
struct OlderGarden : Garden {
    OlderGarden() : Garden((DataHanler::Forget(), Asleep), "settled") {
        for (int i = 0; i < 300; ++i) Frame();
        isUntouched = !DataHanler::IsOpen();
        OlderSteps::TeachEverything();
        Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
    }
    void Enter(int level) {
        HOManagerMB::Open(level, HOModeType::words);
        while (!OlderSteps::TakesTaps()) Frame();
    }
    void Leave() {
        HOManagerMB::Leave();
        while (HOManagerMB::HasInstance() || HOManagerMB::IsOnTheWay()) Frame();
    }
    bool isUntouched; // the start has read nothing of it
};

// From the panel until the room takes taps, by the clock on the wall; the first time with its bundle.
void OlderRoomOpens(benchmark::State& state) {
    OlderGarden garden;
    int level = 0;
    for (auto _ : state) {
        garden.Enter(level % 8 + 1);
        state.PauseTiming();
        ++level;
        garden.Leave();
        state.ResumeTiming();
    }
    state.counters["limit_ms"] = 300;
    state.counters["untouched_by_the_start"] = garden.isUntouched; // 1
}
BENCHMARK(OlderRoomOpens)->Iterations(16)->UseRealTime()->Unit(benchmark::kMillisecond);

void OlderRoomFrame(benchmark::State& state) {
    OlderGarden garden;
    garden.Enter(6);
    garden.Measure(state, [](int) {});
}
BENCHMARK(OlderRoomFrame)->Iterations(600)->Unit(benchmark::kMillisecond);

// All that somebody has who played every room to its end, found everything and finished each day.
void OlderSave(benchmark::State& state) {
    OlderGarden garden;
    DataHanler::Models& data = DataHanler::Data();
    for (int level = 1; level <= 8; ++level) {
        data.hidenObject.OpenRoom(1, level);
        const auto progress = data.hidenObject.GetProgress(1, level);
        progress->attempts = 200;
        for (int i = 0; i < 30; ++i) progress->lastItems.push_back("thing_number_" + std::to_string(i));
        for (int thing = 0; thing < Collection::Things; ++thing) CollectionValues::AddItem(level, thing, 12);
    }
    for (int quest = 1; quest <= 40; ++quest) data.renovation.quests.OpenQuest({30, quest});
    for (auto _ : state) {
        state.PauseTiming();
        data.common.valuesData.AddItemsFound(1);
        data.hidenObject.OpenRoom(1, 1);
        data.tutorial.data().DataChanged();
        CollectionValues::AddCharger(ChargerId::Clock, 1);
        data.renovation.quests.CompleteQuest(30, 1);
        state.ResumeTiming();
        DataHanler::InvokeSaveData();
    }
    state.counters["limit_ms"] = 5;
}
BENCHMARK(OlderSave)->Iterations(200)->Unit(benchmark::kMillisecond);

} // namespace
