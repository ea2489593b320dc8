/*
 * Times what an account costs the player: the delay it adds to the start, the wait for its first
 * card and the longest stall when cards change. The start is played with and without a server to
 * ask, and the difference is reported. The card benchmarks build a PostOffice, which puts a
 * HomeValley into a Garden, logs in and steps frames until the SDK is initialized; after a tap
 * they step frames until Open finds the window they wait for.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/ui/control.h"
#include "engine/web/web.h"
#include "network/home_valley.h"
#include "network/server/game_server.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/account/login_windows.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"

#include "bench/garden.h"

using namespace QuillonSDK;

namespace {

double MillisecondsOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// How much longer the start takes than in a game that asks nobody: with the valley in the game 20 ms at most, and 50
// when nobody listens at the server's address.
void StartWithAccount(benchmark::State& state) {
    const bool hasValley = state.range(0);
    // The garden is taken down inside the timed call too. Both starts carry that cost, so it falls
    // out of the difference.
    const auto start = [](const char* address) {
        return MillisecondsOf([&] {
            GeneralSettings::givenServer = address;
            Garden garden(Garden::AsItWasLeft);
            CoreSDK::Forget();
        });
    };
    { const Garden garden(Garden::Asleep); } // the player has been there
    std::vector<double> more;
    for (auto _ : state) {
        Web::SetReachable(false);
        const double alone = start("");
        Web::SetReachable({});
        double asking = 0;
        if (hasValley) {
            // Lives until the block ends, after the timed start, so its closing isn't counted.
            std::optional<HomeValley> valley;
            asking = MillisecondsOf([&] { valley.emplace(Files::DataFolder()); }) + start(GeneralSettings::givenServer.c_str());
        } else {
            asking = start("http://127.0.0.1:1/");
        }
        // The list keeps negative differences, the reported time doesn't: 48 ms against 50 gives
        // -2 here and 0 there. Of five sorted values the median is the one at 5 / 2 = 2, the
        // third.
        more.push_back(asking - alone);
        state.SetIterationTime(std::max(0.0, asking - alone) / 1000);
    }
    std::ranges::sort(more);
    state.counters["median_ms"] = more[more.size() / 2];
    Report(state, hasValley ? 20 : 50, 0);
}
BENCHMARK(StartWithAccount)->ArgName("valley")->Arg(1)->Arg(0)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// The account's windows over the garden, with the valley in the game.
struct PostOffice : Garden {
    PostOffice() : Garden(Asleep) {
        // Comes before the login, which needs a server to answer it.
        valley.emplace(Files::DataFolder());
        Game()->ScheduleController(); // it goes on
        GameServer::Instance().TryLogin({});
        Until([] { return CoreSDK::IsInitialized(); }, [] { BackofficeInitializer().Init({}); });
    }
    // Real milliseconds, frames one after the other.
    double Until(const std::function<bool()>& done, const std::function<void()>& begin) {
        // The condition is asked before each frame, so one that holds right after begin() costs no
        // frame at all.
        return MillisecondsOf([&] {
            begin();
            while (!done()) Frame();
        });
    }
    // Null as long as the overlay is hidden, has no canvas, lacks such a window or the window
    // isn't open; callers poll it between frames.
    template <class T> static Ref<T> Open() {
        const auto& overlay = QuillonId::Service()->Overlay();
        const Ref<CanvasWindow> canvas = overlay->IsShown() ? overlay->CurrentOverlay->Canvas() : nullptr;
        const Ref<T> window = canvas ? canvas->GetInChildren<T>() : nullptr;
        return window && window->IsOpen() ? window : nullptr;
    }
    static void Tap(const Component& window, const char* button) {
        window.Object().FindBelow(button)->Get<Button>()->Click();
    }
    std::optional<HomeValley> valley;
};

// From the tap to the first card: 0.3 s. Pictures and layouts are read for the first time.
void FirstAccountCard(benchmark::State& state) {
    for (auto _ : state) {
        PostOffice office;
        const double ms = office.Until([] { return bool(PostOffice::Open<EmailOrFacebookWindow>()); },
                                       [] { QuillonIdOverlayManager::ShowOverlay({}); });
        state.SetIterationTime(ms / 1000);
        QuillonId::Close();
        CoreSDK::Forget();
    }
    Report(state, 300, 0);
}
BENCHMARK(FirstAccountCard)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// What a change of cards costs the main thread besides the usual frames: 5 ms.
void NextAccountCard(benchmark::State& state) {
    PostOffice office;
    office.Until([] { return bool(PostOffice::Open<EmailOrFacebookWindow>()); },
                 [] { QuillonIdOverlayManager::ShowOverlay({}); });
    bool isFirst = true;
    for (auto _ : state) {
        const auto connect = PostOffice::Open<EmailOrFacebookWindow>();
        // The longest single stall counts, not the sum: a tap of 2 ms followed by frames of 3 and
        // 4 ms gives 4.
        double ms = MillisecondsOf([&] { PostOffice::Tap(*connect, "connectViaEmailButton"); });
        while (!PostOffice::Open<LoginWithEmailWindow>()) ms = std::max(ms, MillisecondsOf([&] { office.Frame(); }));
        if (std::exchange(isFirst, false)) state.counters["first_ms"] = ms;
        state.SetIterationTime(ms / 1000);
        for (int i = 0; i < 60; ++i) office.Frame();
        PostOffice::Tap(*QuillonId::Service()->Overlay()->CurrentOverlay->Canvas(), "backButton");
        // The next round uses the first card without a check, so it has to be open again by then.
        for (int i = 0; i < 60; ++i) office.Frame();
    }
    QuillonId::Close();
    Report(state, 5, 0);
}
BENCHMARK(NextAccountCard)->UseManualTime()->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
