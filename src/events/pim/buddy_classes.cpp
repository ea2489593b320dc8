/*
 * Registers the buddy event's classes by name, along with the journey steps and the cheat that
 * drive the event without playing a room. AddBuddyClasses is the way in and calls AddBuddySteps
 * last. The lambdas look the event up when they run, so registering needs no event yet, but
 * running them does.
 */
#include "events/pim/buddy_classes.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "events/pim/buddy_event_dialogs.h"
#include "events/pim/buddy_event_hud.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

static Shared<BuddyEventItem> PimsEvent() {
    return Game()->SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
}

static void AddBuddySteps() {
    using engine::Journey;
    Journey::AddStep("pim", [](const std::string& how) {
        BuddyEventItem& event = *PimsEvent();
        // Only the exact word "won" wins; any other word counts as a loss.
        if (how == "won")
            event.SucsessGameComplete();
        else
            event.FailedGameComplete();
        // The result comes first and the change of scene second, in the order of a real return
        // from a room.
        event.ActiveSceneChanged(std::string(GameConstants::HO_SCENE), std::string(GameConstants::BUDDY_SCENE));
    });
    // Asks for the exact streak: with 3 wins, "3" holds and "2" doesn't. Text that doesn't begin
    // with a number makes std::stoi throw.
    Journey::AddQuestion("pim", [](const std::string& wins) { return PimsEvent()->StreakValue == std::stoi(wins); });
    // Reads and sets the saved count itself, without going through a purchase or a refill.
    Journey::AddNumber(
        "pink", [] { return Save()->Progress()->pinkLivesSaveData->count; },
        [](int64_t count) { Save()->Progress()->pinkLivesSaveData->count = int(count); });
    // The window gets the event as a reference to its base type, so the conversion is written out
    // here.
    Asleep::Add("The buddy event's plain start",
                [] { Windows()->GetWindow("BuddyEventStartDialog")->Open({}, {Ref<SpecialEventItem>(PimsEvent())}); });
}

void AddBuddyClasses() {
    Classes::Add<BuddyEventAnalyticsPart>("BuddyEventAnalyticsPart");
    Classes::Add<BuddyEventEndLevelDialog>("BuddyEventEndLevelDialog");
    Classes::Add<BuddyEventHUD>("BuddyEventHUD");
    Classes::Add<BuddyEventItem>("BuddyEventItem");
    Classes::Add<BuddyEventRewardDialog>("BuddyEventRewardDialog");
    Classes::Add<BuddyEventStartDialog>("BuddyEventStartDialog");
    Classes::Add<BuddyStreakBar>("BuddyStreakBar");
    Classes::Add<EndDialogBuddyEvent>("EndDialogBuddyEvent");
    Classes::Add<EnterDialogBuddyEvent>("EnterDialogBuddyEvent");
    Classes::Add<HOExitDialogBuddyEvent>("HOExitDialogBuddyEvent");
    Classes::Add<InfoEventDialogBuddyEvent>("InfoEventDialogBuddyEvent");
    Classes::Add<OutOfTimeDialogBuddyEvent>("OutOfTimeDialogBuddyEvent");
    Classes::Add<StartEventDialogBuddyEvent>("StartEventDialogBuddyEvent");
    AddBuddySteps();
}
