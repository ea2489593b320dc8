/*
 * Lets journeys steer the rehearsal store and look at what came of it. A step sets the outcome or
 * the delay of a purchase beforehand; afterwards the questions and numbers compare the store's
 * books with the saved history, or read the money and the savings.
 */
#include "core/game/game_controller.h"
#include "engine/app/journey.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "events/savings/piggy_bank_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "services/store/store.h"
#include "shop/offers/progression_offer_controller.h"
#include "shop/purchases/store_sheet.h"
#include "shop/shop_classes.h"

// How the next purchase goes: "paid", "declined", "failed", "late 20".
static void PutStore(const std::string& text) {
    std::string_view how = text;
    // For "late 20" this takes "late" and leaves "20" in how, which then goes into nextDelay. Only
    // the delay changes there; the outcome set before stays.
    const std::string what(engine::TakeUntil(how, ' '));
    using Outcome = RehearsalStore::Outcome;
    if (what == "late")
        engine::ParseNumber(how, RehearsalStore::nextDelay);
    else if (what == "paid" || what == "declined" || what == "failed")
        RehearsalStore::nextOutcome = what == "paid"       ? Outcome::Paid
                                      : what == "declined" ? Outcome::TooDear
                                                           : Outcome::Failed;
    else
        throw std::runtime_error("store paid, declined, failed or late SECONDS, not '" + text + "'");
}

// Each payment in the store's books has been granted exactly once, and the store knows.
static bool AreBooksRight() {
    int paid = 0;
    for (const RehearsalStore::Transaction& each : RehearsalStore::Instance()->Transactions()) {
        // One payment that is unconfirmed or missing from the saved history is enough for a no.
        if (!each.confirmed || !Save()->IAPHistory()->KnowsTransaction(each.id)) return false;
        ++paid;
    }
    // Finds double grants, which the loop can't see: with two payments of which one was granted
    // twice, each id is known, but 2 is compared with 3.
    return paid == Save()->IAPHistory()->GetTotalDepositsCount();
}

void AddShopSteps() {
    using engine::Journey;
    Journey::AddStep("store", PutStore);
    Journey::AddQuestion("store", [](const std::string& how) {
        // Words other than "settled" and "asks" hold while no sheet is there.
        return how == "settled" ? AreBooksRight() : bool(StoreSheet::Current()) == (how == "asks");
    });
    Journey::AddStep("offer", [](const std::string& whose) {
        // "ysolde" becomes "parcel_ysolde".
        Game()->ProgressionOfferController()->SetActiveOffer("parcel_" + whose);
    });
    Journey::AddNumber("money", [] { return int64_t(RehearsalStore::Instance()->MoneyLeft()); });
    // Looked up anew at each use, since the event may come and go; without it the savings read as
    // 0.
    const auto cat = [] { return Game()->SpecialEvents()->GetSpecialItemById<PiggyBankCoreEventItem>("PiggyBankCat"); };
    Journey::AddNumber(
        "savings", [=] { return cat() ? cat()->Balance() : 0; }, [=](int64_t coins) { cat()->SetBalance(int(coins)); });
}
