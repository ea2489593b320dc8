#include "data/time/date_time_utils.h"
#include "engine/formats/json.h"
#include "events/cache/cached_events.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_event_settings.h"
#include "events/special_events/special_events_controller.h"
#include "ui/hud/hud_manager.h"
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
            if (i < Running) list.push_back({.id = id, .start = (now - 60) * 1000, .end = (now + 864000) * 1000});
            settings->items.push_back(kept.emplace_back(event));
        }
        CachedEvents().Save(list);
        Game()->Reset();
        for (int i = 0; i < 600; ++i) Frame();
    }
    ~CelebratingGarden() {
        const auto settings = AssetBundlesLoader::Instance()->GetBundleAssetByName<SpecialEventSettings>(
            "settings", "SpecialEventSettings");
        std::erase_if(settings->items, [](const auto& event) { return event->id.starts_with("Fair"); });
    }
    static Ref<UISpecialEventIcon> Icon(int i) {
        return Windows()->HUDManager->GetSpecialEventIcon("Fair" + std::to_string(i));
    }
    bool Celebrates(benchmark::State& state) const {
        for (int i = 0; i < Running; ++i)
            if (!Icon(i) || !Icon(i)->Object().IsActive()) state.SkipWithError("an icon is missing");
        return !state.error_occurred();
    }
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

// What they add to the start: the session's copies, their records and the last list.
void EventsStart(benchmark::State& state) {
    CelebratingGarden garden;
    if (!garden.Celebrates(state)) return;
    for (auto _ : state) {
        SpecialEventsController events;
        events.OnGameEvent(GameEventArgs(GameEventType::ProgressLoaded));
    }
    state.counters["limit_ms"] = 20;
}
BENCHMARK(EventsStart)->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
