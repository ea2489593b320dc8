/*
 * Gives journeys the words to start, end and question special events and to play rooms for them.
 * AddEventsSteps hands lambdas to engine::Journey: steps act, numbers pair a getter with an
 * optional setter, questions answer yes or no. The lambdas reach the live state through Game() and
 * Save() when they run, not when they are registered.
 */
#include "events/events_steps.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "events/clinic/item_shop_event.h"
#include "events/savings/piggy_bank_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "events/sunflower/line_event.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

// Throws on an unknown id, so the lambdas below use the result without a null check.
static Shared<SpecialEventItem> EventNamed(std::string_view id) {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(id);
    if (!event) throw std::runtime_error("there is no event " + std::string(id));
    return event;
}

void AddEventsSteps() {
    constexpr int Week = 7 * 86400;
    engine::Journey::AddStep("event", [](const std::string& rest) {
        std::string_view seconds = rest;
        // TakeUntil cuts a word off the front of the view: of "ToyShop ends 5" the id goes first,
        // then "ends", and "5" is left for stoi.
        const Shared<SpecialEventItem> event = EventNamed(engine::TakeUntil(seconds, ' '));
        const std::string_view how = engine::TakeUntil(seconds, ' ');
        if (how == "ends") return Game()->SpecialEvents()->EndIn(event->id, std::stoi(std::string(seconds)));
        // An event that isn't timed gets 604800 seconds. The minimum of 1 below keeps an empty or
        // negative span from turning into the 0 that means over.
        const int64_t usual = event->IsTimedEvent() ? event->EndDate() - event->StartDate() : Week;
        Game()->SpecialEvents()->RunNow(event->id, how == "over" ? 0 : std::max<int64_t>(usual, 1));
    });
    // Of the line that runs: one does at a time. Right after a start by a journey's clock it may lie in the future.
    const auto lines = [] { return Game()->SpecialEvents()->GetSpecialItems<LineEventItem>(); };
    engine::Journey::AddNumber(
        "leaves",
        [=] {
            // Stays 0 if there is no line; of several the highest level counts.
            int leaves = 0;
            for (const auto& line : lines()) leaves = std::max(leaves, line->CurrentLevel);
            return leaves;
        },
        [=](int64_t count) {
            for (const auto& line : lines())
                if (line->IsAvailable()) line->CurrentLevel = int(count);
            Save()->SaveAll(false);
        });
    // So many won rooms for the events that go along with them, and a return to the garden.
    engine::Journey::AddStep("rooms", [](const std::string& count) {
        // Started and IsAvailable are asked again before each room, so an event that ends on the
        // way gets no further wins.
        for (const auto& event : Game()->SpecialEvents()->events)
            for (int room = 0; room < std::stoi(count) && event->Started() && event->IsAvailable(); ++room) {
                if (const auto line = event.As<LineEventItem>()) line->IncreaseProgress();
                if (const auto clinic = event.As<ItemShop::ItemShopEventItem>()) {
                    clinic->UpdateCurrentItemData();
                    clinic->CountWin();
                }
                // The balance is raised once per room: "rooms 3" asks for 30 three times, as long
                // as the event runs.
                if (const auto savings = event.As<PiggyBankCoreEventItem>())
                    savings->SetBalance(savings->Balance() + 30);
            }
        Save()->SaveAll(false);
        Game()->GardenSceneGameEventsQueue()->invitations.OnLeave();
        Game()->SpecialEvents()->Start();
    });
    const auto clinic = [] {
        return Game()->SpecialEvents()->GetSpecialItemById<ItemShop::ItemShopEventItem>("ToyShop");
    };
    engine::Journey::AddNumber("toys", [=] { return clinic() ? int64_t(clinic()->ReceivedItems.size()) : 0; });
    engine::Journey::AddNumber(
        "calls", [] { return Save()->Progress()->invitationsToday; },
        [](int64_t count) { Save()->Progress()->invitationsToday = int(count); });
    engine::Journey::AddQuestion("event", [](const std::string& rest) {
        std::string_view how = rest;
        const Shared<SpecialEventItem> event = EventNamed(engine::TakeUntil(how, ' '));
        // Any word other than "over" and "known" is treated like none.
        if (how == "over") return !event->IsAvailable();
        return event->IsAvailable() && event->Started() && (how != "known" || event->IsFueCompleted());
    });
}
