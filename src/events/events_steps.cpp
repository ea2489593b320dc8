#include "events/events_steps.h"

#include "core/game/game_controller.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "events/line/line_event.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

static Shared<SpecialEventItem> EventNamed(std::string_view id) {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(id);
    if (!event) throw std::runtime_error("there is no event " + std::string(id));
    return event;
}

static void RunForADay(const char* id) { Game()->SpecialEvents()->RunNow(id, 86400); }

void AddEventsSteps() {
    Asleep::Add("The tallest sunflower, for a day", [] { RunForADay("RevuzuZavidaviv"); });
    Asleep::Add("The lantern walk, for a day", [] { RunForADay("LanternWalk"); });
    constexpr int Week = 7 * 86400;
    engine::Journey::AddStep("event", [](const std::string& rest) {
        std::string_view how = rest;
        const Shared<SpecialEventItem> event = EventNamed(engine::TakeUntil(how, ' '));
        const int64_t usual = event->IsTimedEvent() ? event->EndDate() - event->StartDate() : Week;
        Game()->SpecialEvents()->RunNow(event->id, how == "over" ? 0 : std::max<int64_t>(usual, 1));
    });
    // Of the line that runs: one does at a time.
    const auto line = []() -> Ref<LineEventItem> {
        for (const auto& each : Game()->SpecialEvents()->GetSpecialItems<LineEventItem>())
            if (each->IsAvailable()) return each;
        return {};
    };
    engine::Journey::AddNumber(
        "leaves", [=] { return line() ? line()->CurrentLevel : 0; },
        [=](int64_t count) { line()->CurrentLevel = int(count); });
    engine::Journey::AddNumber("calls", [] { return Save()->Progress()->invitationsToday; });
    engine::Journey::AddQuestion("event", [](const std::string& rest) {
        std::string_view how = rest;
        const Shared<SpecialEventItem> event = EventNamed(engine::TakeUntil(how, ' '));
        if (how == "over") return !event->IsAvailable();
        return event->IsAvailable() && event->Started() && (how != "known" || event->IsFueCompleted());
    });
}
