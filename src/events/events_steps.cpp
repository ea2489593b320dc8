#include "events/events_steps.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "events/line/line_event.h"
#include "events/special_events/special_events_controller.h"

static Shared<SpecialEventItem> EventNamed(std::string_view id) {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(id);
    if (!event) throw std::runtime_error("there is no event " + std::string(id));
    return event;
}

void AddEventsSteps() {
    constexpr int Week = 7 * 86400;
    engine::Journey::AddStep("event", [](const std::string& rest) {
        std::string_view how = rest;
        const Shared<SpecialEventItem> event = EventNamed(engine::TakeUntil(how, ' '));
        const int usual = event->IsTimedEvent() ? event->EndDate() - event->StartDate() : Week;
        Game()->SpecialEvents()->RunNow(event->id, how == "over" ? 0 : std::max(usual, 1));
    });
    const auto sunflower = [] {
        return Game()->SpecialEvents()->GetSpecialItemById<LineEventItem>(GameConstants::ID_EVENT_RADIDU_NEIGHBORS);
    };
    engine::Journey::AddNumber(
        "leaves", [=] { return sunflower() ? sunflower()->CurrentLevel : 0; },
        [=](int64_t count) { sunflower()->CurrentLevel = int(count); });
    engine::Journey::AddQuestion("event", [](const std::string& rest) {
        std::string_view how = rest;
        const Shared<SpecialEventItem> event = EventNamed(engine::TakeUntil(how, ' '));
        if (how == "over") return !event->IsAvailable();
        return event->IsAvailable() && event->Started() && (how != "known" || event->IsFueCompleted());
    });
}
