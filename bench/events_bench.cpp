/*
 * Measures what special events cost: in a quiet frame, in the HUD, at the start, on a return to
 * the garden, when their windows open and when a room is won. One group of benchmarks uses
 * CelebratingGarden, which adds made-up events to the shared settings, saves a list of the running
 * ones and loads the garden anew; these benchmarks first ask Celebrates whether the icons are
 * there. The others take a veteran's garden and start real events with RunNow. Game seconds come
 * from Clock, real milliseconds from Garden::Milliseconds, and Painter::onlyForPictures is a
 * global switch that has to be put back.
 */
#include "data/time/date_time_utils.h"
#include "engine/draw/renderer.h"
#include "engine/formats/json.h"
#include "events/cache/cached_events.h"
#include "events/clinic/item_shop_event.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_event_settings.h"
#include "events/special_events/special_events_controller.h"
#include "events/sunflower/line_event.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

namespace {

// Knows as many events as the valley's calendar has, of which six run.
struct CelebratingGarden : Garden {
    static constexpr int Known = 19, Running = 6;
    CelebratingGarden() : Garden(Asleep) {
        const auto settings = AssetBundlesLoader::Instance()->GetBundleAssetByName<SpecialEventSettings>(
            "settings", "SpecialEventSettings");
        // Server time is in seconds and the records want milliseconds. A running event began a
        // minute ago and ends in 864000 seconds, ten days, so none runs out during a benchmark.
        const int64_t now = DateTimeUtils::GetServerTime();
        std::vector<SpecialEventDTO> list;
        for (int i = 0; i < Known; ++i) {
            const std::string id = "Fair" + std::to_string(i);
            Shared<SpecialEventItem> event;
            FromJson(R"({"class": "LineEventItem", "id": ")" + id + R"(", "parts": [
                {"class": "IconPart", "anchor": "Right", "notification": "events/parts/icon", "availableHUDIds": ["GameUI"]},
                {"class": "LineEventHOTaskLogic", "prior": 60}, {"class": "LineEventEndCutscenePart"}],
                "reward": [{"level": 3, "products": ["20 Coins"]}, {"level": 9, "products": ["30 Coins"]}]})",
                     event, RecordStyle::Content);
            // Fair0 to Fair5 get a run; Fair6 to Fair18 are only known to the settings.
            if (i < Running) list.push_back({.id = id, .start = (now - 60) * 1000, .end = (now + 864000) * 1000});
            settings->items.push_back(kept.emplace_back(event));
        }
        // The list is saved before the reload, because the game is reset on the way and should
        // find the six runs when it sets itself up again.
        CachedEvents().Save(list);
        ComeBack([] { Game()->Reset(); });
        for (int i = 0; i < 600; ++i) Frame();
    }
    // The settings belong to the asset bundle and outlive this garden. Without this the next
    // CelebratingGarden would add its nineteen events to those left here, under the same ids.
    ~CelebratingGarden() {
        const auto settings = AssetBundlesLoader::Instance()->GetBundleAssetByName<SpecialEventSettings>(
            "settings", "SpecialEventSettings");
        std::erase_if(settings->items, [](const auto& event) { return event->id.starts_with("Fair"); });
    }
    // Loads the garden anew, until it is seen.
    void ComeBack(Action<> before = {}) {
        SceneLoader::Instance()->LoadGardenScene({}, std::move(before),
                                                 [] { SceneLoader::Instance()->HideLoadingScreen(); });
        const Ref<BaseDialog> dark = Windows()->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN);
        // Both conditions are needed: the scene can be loaded while the dark window is still
        // fading. A load that never ends throws after some two thousand frames instead of hanging
        // the run.
        for (int frame = 0; SceneLoader::Instance()->IsSceneLoading() || dark->State() != DialogState::Closed;
             ++frame) {
            if (frame > 2000) throw std::runtime_error("the garden didn't load anew");
            Frame();
        }
    }
    static Ref<UISpecialEventIcon> Icon(int i) {
        return Windows()->HUDManager->GetSpecialEventIcon("Fair" + std::to_string(i));
    }
    // Callers stop when this is false: a garden without its icons would give times that look good
    // and mean nothing.
    bool Celebrates(benchmark::State& state) const {
        for (int i = 0; i < Running; ++i)
            if (!Icon(i) || !Icon(i)->Object().IsActive()) state.SkipWithError("an icon is missing");
        return !state.error_occurred();
    }
    // A second owner beside the settings, so the events still exist while the destructor takes
    // them out of there.
    std::vector<Shared<SpecialEventItem>> kept;
};

// What events add to a return to the garden: each is told, and the HUD looks at them.
void EventsReturn(benchmark::State& state) {
    CelebratingGarden garden;
    if (!garden.Celebrates(state)) return;
    const size_t before = Allocations();
    for (auto _ : state) Game()->SpecialEvents()->Start();
    Report(state, 2, Allocations() - before);
}
BENCHMARK(EventsReturn)->Iterations(200)->Unit(benchmark::kMillisecond);

// Only the HUD's own pass over its icons is timed; no frame runs in the loop.
void EventsHudRefresh(benchmark::State& state) {
    CelebratingGarden garden;
    if (!garden.Celebrates(state)) return;
    const size_t before = Allocations();
    for (auto _ : state) Windows()->HUDManager->UpdateIcons();
    Report(state, 0.1, Allocations() - before);
}
BENCHMARK(EventsHudRefresh)->Iterations(1000)->Unit(benchmark::kMillisecond);

// A frame in which nothing happens: all that events do in it.
void EventsFrame(benchmark::State& state) {
    CelebratingGarden garden;
    if (!garden.Celebrates(state)) return;
    // Looked up beforehand, so that finding the icons isn't part of the time. No world frame runs
    // in the loop, so the icons' clocks are called by hand.
    std::vector<Ref<UIUpdater>> clocks;
    for (int i = 0; i < CelebratingGarden::Running; ++i) clocks.push_back(garden.Icon(i)->Get<UIUpdater>());
    const size_t before = Allocations();
    for (auto _ : state) {
        Game()->SpecialEvents()->Update();
        for (const Ref<UIUpdater>& clock : clocks) clock->OnFrame();
    }
    Report(state, 0.01, Allocations() - before);
}
BENCHMARK(EventsFrame)->Iterations(1000)->Unit(benchmark::kMillisecond);

// The garden as full as it gets: in bloom, with six events' icons and eight people.
void GardenCelebrates(benchmark::State& state) {
    CelebratingGarden garden;
    garden.Bloom();
    if (garden.Celebrates(state)) garden.Measure(state, [](int) {});
}
BENCHMARK(GardenCelebrates)->Iterations(600)->Unit(benchmark::kMillisecond);

// The player comes back to the garden: how long after it is seen the icons stand there, and the slowest frame of the
// two seconds that follow.
void EventsIconsComeBack(benchmark::State& state) {
    CelebratingGarden garden;
    if (!garden.Celebrates(state)) return;
    Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
    double latest = 0, slowest = 0;
    for (auto _ : state) {
        garden.ComeBack();
        const double seen = Clock::Now();
        // Two seconds of the game, however long the frames really take. An icon still hidden 0.25
        // s after the garden was seen sets latest to 0.25.
        while (Clock::Now() < seen + 2) {
            for (int i = 0; i < CelebratingGarden::Running; ++i)
                if (!garden.Icon(i)->Object().IsActive()) latest = Clock::Now() - seen;
            slowest = std::max(slowest, Garden::Milliseconds([&] { garden.Frame(); }));
        }
    }
    // The switch is static and would stay on for the benchmarks that follow.
    Painter::onlyForPictures = false;
    state.counters["limit_ms"] = 16;
    state.counters["slowest_frame_ms"] = slowest;
    state.counters["icons_after_s"] = latest; // 0.3
}
BENCHMARK(EventsIconsComeBack)->Iterations(5)->Unit(benchmark::kMillisecond);

// The call with the first frame, and the slowest of those that follow; the first time too, in which the window is made.
void AnOutingOpens(benchmark::State& state) {
    Garden garden(Garden::Asleep, "veteran");
    for (int i = 0; i < 300; ++i) garden.Frame();
    Painter::onlyForPictures = true;
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(state.range(0) ? "RevuzuZavidaviv" : "ToyShop");
    // Emptied before RunNow, so that no condition holds the event back whatever the saved player
    // has reached. It then runs for 86400 seconds, a day.
    event->conditions.clear();
    Game()->SpecialEvents()->RunNow(event->id, 86400);
    for (int i = 0; i < 60; ++i) garden.Frame();
    // Whatever opened by itself during those frames is closed, so the first round starts from a
    // garden without windows.
    Windows()->AutoCloseAllWindow();
    double slowest = 0;
    for (auto _ : state) {
        const double ms = Garden::Milliseconds([&] {
            Windows()->GetWindow(event->popupName)->Open({}, {Ref<SpecialEventItem>(event)});
            garden.Frame();
        });
        state.SetIterationTime(ms / 1000);
        // try_emplace keeps the value of the first round; later rounds leave it alone.
        state.counters.try_emplace("first_ms", ms); // 100
        for (int i = 0; i < 120; ++i) slowest = std::max(slowest, Garden::Milliseconds([&] { garden.Frame(); }));
        Windows()->AutoCloseAllWindow();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    Painter::onlyForPictures = false;
    state.counters["limit_ms"] = 16;
    state.counters["slowest_frame_ms"] = slowest;
}
BENCHMARK(AnOutingOpens)
    ->ArgName("flower")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(10)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// What the open scene shows, on the card.
double MegabytesShown() {
    // Many sprites share a page, so each page is counted once, by its address.
    std::set<const Surface*> pages;
    double bytes = 0;
    for (const Ref<SpriteRenderer>& picture : World::Get().FindAll<SpriteRenderer>()) {
        const Surface* page = picture->Sprite() ? picture->Sprite()->Art().page.get() : nullptr;
        // Each level halves both sides: a page of 2048 by 2048 at level 1 counts as 1024 * 1024 *
        // 16 / 3 bytes, about 5.3 MB. The cast comes first, so the product is a double and can't
        // overflow an int.
        if (page && !page->IsMissing() && pages.insert(page).second)
            bytes += double(page->Width() >> page->Level()) * (page->Height() >> page->Level()) * 16 / 3;
    }
    return bytes / (1 << 20);
}

// To Pim's valley and back, ten times: until one sees it, in seconds of the game and of the main thread; how many
// pictures his valley holds, and what the trips leave in memory.
void PimsRoundTrips(benchmark::State& state) {
    Garden garden(Garden::Asleep, "veteran");
    for (int i = 0; i < 300; ++i) garden.Frame();
    Painter::onlyForPictures = true;
    const auto event = Game()->SpecialEvents()->GetSpecialItemById("BuddyEvent");
    event->conditions.clear();
    Game()->SpecialEvents()->RunNow(event->id, 86400);
    for (int i = 0; i < 60; ++i) garden.Frame();
    const auto megabytes = [] { return double(Surface::UsedBytes()) / (1 << 20); };
    double slowestThere = 0, slowestBack = 0, work = 0, pictures = 0, after = 0;
    // Goes to a scene and waits until it can be seen, keeping the longest trip in game seconds and
    // the most main-thread work. Both are read before the 120 frames that follow, so settling down
    // isn't part of the trip.
    const auto travel = [&](const char* scene, double& slowest) {
        const double began = Clock::Now(), start = FrameParts::ThreadMicroseconds();
        if (std::string(scene) == "BuddyScene")
            SceneLoader::Instance()->LoadBuddyScene();
        else
            SceneLoader::Instance()->LoadGardenScene(scene);
        const Ref<BaseDialog> dark = Windows()->GetWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN);
        // Ends as soon as the dark window is no longer open, even if it is still closing; ComeBack
        // waits until it is closed.
        for (int frame = 0; SceneLoader::Instance()->CurrentSceneName() != scene || dark->State() == DialogState::Open;
             ++frame) {
            if (frame > 2000) throw std::runtime_error(std::string("no way to ") + scene);
            garden.Frame();
        }
        slowest = std::max(slowest, Clock::Now() - began);
        work = std::max(work, (FrameParts::ThreadMicroseconds() - start) / 1e6);
        for (int i = 0; i < 120; ++i) {
            Painter::onlyForPictures = i < 90; // what isn't drawn any more gives its memory back
            garden.Frame();
        }
        Painter::onlyForPictures = true;
    };
    double before = 0;
    for (auto _ : state) {
        travel("BuddyScene", slowestThere);
        // Taken while the valley is still the open scene; after the way back its sprites would be
        // gone.
        pictures = std::max(pictures, MegabytesShown());
        travel("GardenScene", slowestBack);
        (before == 0 ? before : after) = megabytes();
    }
    Painter::onlyForPictures = false;
    state.counters["there_s"] = slowestThere;          // 1
    state.counters["back_s"] = slowestBack;            // 1
    state.counters["main_thread_s"] = work;            // the longer of both
    state.counters["pictures_mb"] = pictures;          // 40
    state.counters["left_behind_mb"] = after - before; // 0
}
BENCHMARK(PimsRoundTrips)->Iterations(10)->Unit(benchmark::kMillisecond);

// What they add to a won room.
void OutingsCountARoom(benchmark::State& state) {
    Garden garden(Garden::Asleep, "veteran");
    for (int i = 0; i < 60; ++i) garden.Frame();
    for (const char* id : {"ToyShop", "RevuzuZavidaviv"}) {
        // Both events have to run at once, so both lose their conditions and get six days, 518400
        // seconds.
        Game()->SpecialEvents()->GetSpecialItemById(id)->conditions.clear();
        Game()->SpecialEvents()->RunNow(id, 6 * 86400);
    }
    for (int i = 0; i < 60; ++i) garden.Frame();
    // The lookups and casts are done once, outside the loop, which leaves only the counting itself
    // in the time.
    const auto clinic = Game()->SpecialEvents()->GetSpecialItemById("ToyShop").As<ItemShop::ItemShopEventItem>();
    const auto flower = Game()->SpecialEvents()->GetSpecialItemById("RevuzuZavidaviv").As<LineEventItem>();
    const size_t before = Allocations();
    for (auto _ : state) {
        clinic->UpdateCurrentItemData();
        clinic->CountWin();
        flower->IncreaseProgress();
    }
    Report(state, 0.1, Allocations() - before);
}
BENCHMARK(OutingsCountARoom)->Iterations(17)->Unit(benchmark::kMillisecond);

// What they add to the start: the session's copies, their records and the last list.
void EventsStart(benchmark::State& state) {
    CelebratingGarden garden;
    if (!garden.Celebrates(state)) return;
    for (auto _ : state) {
        // A controller of its own for each round, beside the game's. Building it, telling it that
        // progress is loaded and destroying it are all timed.
        SpecialEventsController events;
        events.OnGameEvent(GameEventArgs(GameEventType::ProgressLoaded));
    }
    state.counters["limit_ms"] = 20;
}
BENCHMARK(EventsStart)->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
