#include "engine/assets/pictures.h"
#include "shop/purchases/iap_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

namespace {

// The market is open.
struct Market : Garden {
    Market() : Garden(Asleep, "regular") {
        Game()->Locations()->CheatsProgress("music_3_thursday");
        Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
        for (int i = 0; i < 300; ++i) Frame();
    }
};

// The call with the first frame, and the slowest of those that follow; the first time too, in which the window is made.
void StallOpens(benchmark::State& state) {
    Market garden;
    const double before = double(Surface::UsedBytes());
    double slowest = 0, pictures = 0;
    for (auto _ : state) {
        const double ms = garden.Milliseconds([&] {
            Windows()->GetWindow(state.range(0) ? UIConstants::DIALOG_BANK : UIConstants::DIALOG_SOFT_BANK)->Open();
            garden.Frame();
        });
        state.SetIterationTime(ms / 1000);
        state.counters.try_emplace("first_ms", ms); // at most 100
        for (int i = 0; i < 120; ++i) slowest = std::max(slowest, garden.Milliseconds([&] { garden.Frame(); }));
        pictures = std::max(pictures, double(Surface::UsedBytes()) - before);
        Windows()->AutoCloseAllWindow();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    state.counters["limit_ms"] = 16;
    state.counters["slowest_frame_ms"] = slowest;
    state.counters["pictures_mb"] = pictures / (1 << 20); // at most 15
}
BENCHMARK(StallOpens)->ArgName("bank")->Arg(0)->Arg(1)->Iterations(10)->UseManualTime()->Unit(benchmark::kMillisecond);

// The slowest frame from the payment to its last report.
void Purchase(benchmark::State& state) {
    Market garden;
    RehearsalStore::ask = nullptr;
    RehearsalStore::show = nullptr;
    IapController& store = *IapController::Instance();
    store.InitializePaymentSystem();
    while (!store.IsInitialized()) garden.Frame();
    for (auto _ : state) {
        bool done = false;
        store.BuyProductID(store.GetProduct("coins_pile"), [&done](Shared<IIapProduct>, TXN_RESULT result) {
            done = result == TXN_RESULT::Completed || TXN_RESULT_EXTENTION::IsError(result);
        });
        double slowest = 0;
        while (!done) slowest = std::max(slowest, garden.Milliseconds([&] { garden.Frame(); }));
        state.SetIterationTime(slowest / 1000);
        Windows()->AutoCloseAllWindow();
        for (int i = 0; i < 30; ++i) garden.Frame();
    }
    state.counters["limit_ms"] = 3;
}
BENCHMARK(Purchase)->Iterations(15)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
