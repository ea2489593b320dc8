/*
 * Sells for play money and keeps every purchase in a JSON file in the data folder until it is
 * settled. InitiatePurchase starts the routine Sell, which puts the question to the player, has
 * Pay enter a transaction in the books and hands it to the listener through Deliver. The listener
 * answers with ConfirmPendingPurchase; what it hasn't confirmed is delivered again after the next
 * Initialize. The books are read at the first use, so code that touches `books` directly must have
 * gone through Open before.
 */
#include "services/store/store.h"

#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "engine/scene/world.h"

#include <ctime>

void Describe(EnumNames<StoreProductType>& names) {
    using T = StoreProductType;
    names.Add("Consumable", T::Consumable).Add("NonConsumable", T::NonConsumable).Add("Subscription", T::Subscription);
}

static std::string StoreFile() { return engine::Files::DataFolder() + "/store.json"; }

// Counted from the year 0, by the player's own calendar: on its 1st the purse is full again.
static int MonthNow() {
    // `tm_year` counts from 1900 and `tm_mon` from 0, so March 2025 gives 2025 * 12 + 2 = 24302.
    // December and the January after it are one apart, which lets months be compared and
    // subtracted as plain numbers.
    const auto now = std::time_t(Clock::CalendarNow());
    std::tm today{};
    localtime_r(&now, &today);
    return (today.tm_year + 1900) * 12 + today.tm_mon;
}

const Ref<RehearsalStore>& RehearsalStore::Instance() {
    static Ref<RehearsalStore> instance;
    if (!instance) {
        const Ref<SceneObject> object = SceneObject::Create("Store");
        object->KeepAcrossScenes();
        instance = object->Add<RehearsalStore>();
    }
    return instance;
}

// ---- Its books

RehearsalStore::Books& RehearsalStore::Open() {
    if (books) return *books;
    // Empty books are there before the file is read, so a missing file simply means no purchases,
    // and it isn't looked for again.
    books.emplace();
    const std::optional<std::string> file = engine::Files::Read(StoreFile());
    if (!file) return *books;
    try {
        engine::FromJson(*file, *books);
    } catch (const engine::FormatError& error) {
        Log::Warning("The store's books can't be read: " + std::string(error.what()));
        engine::Files::SetAside(StoreFile());
        // Reading may have filled in a part before it threw, so the books start again from
        // nothing.
        books.emplace();
    }
    return *books;
}

void RehearsalStore::Write() { engine::Files::Write(StoreFile(), engine::ToJson(*books)); }

const std::vector<RehearsalStore::Transaction>& RehearsalStore::Transactions() { return Open().transactions; }

int RehearsalStore::MoneyLeft() {
    // Unconfirmed purchases count as well, since they are paid. Two of 499 and 999 cents in this
    // month leave 2000 - 1498 = 502.
    int left = AMonth;
    for (const Transaction& each : Open().transactions)
        if (each.month == MonthNow()) left -= each.cents;
    return std::max(left, 0);
}

// ---- Opening

const StoreProduct* RehearsalStore::WithId(std::string_view id) const {
    // The pointer leads into `products` and is void after the next Initialize. Whoever waits in
    // between needs a copy, as Sell makes one.
    const auto found = std::ranges::find(products, id, &StoreProduct::id);
    return found == products.end() ? nullptr : &*found;
}

void RehearsalStore::Initialize(const std::vector<StoreDefinition>& definitions, Ref<IStoreListener> itsListener) {
    listener = std::move(itsListener);
    products.clear();
    for (const StoreDefinition& each : definitions)
        products.push_back({each.id, each.storeSpecificId, each.price, PlayMoney, "", "", "", each.price > 0});
    StartRoutine(Start());
}

Routine RehearsalStore::Start() {
    // Waiting a frame keeps the promise that the listener hears nothing within the call of
    // Initialize.
    co_await NextFrame();
    if (!listener) co_return;
    listener->OnInitialized();
    // This goes over a copy, because the listener may confirm at once, and ConfirmPendingPurchase
    // erases from the vector itself.
    for (const Transaction& each : std::vector(Open().transactions))
        if (!each.confirmed) Deliver(each);
}

// One that isn't sold any more is delivered all the same.
void RehearsalStore::Deliver(const Transaction& transaction) {
    const StoreProduct* known = WithId(transaction.product);
    StoreProduct product = known ? *known : StoreProduct{transaction.product, transaction.product};
    product.transactionId = transaction.id;
    product.receipt = StoreReceipt::Write(transaction.id);
    product.payload = transaction.payload;
    engine::Guard(this, [&] { listener->ProcessPurchase(product); });
}

void RehearsalStore::ConfirmPendingPurchase(const std::string& transactionId) {
    std::vector<Transaction>& all = Open().transactions;
    const auto found = std::ranges::find(all, transactionId, &Transaction::id);
    // An unknown id, or one confirmed before, changes nothing and writes no file.
    if (found == all.end() || found->confirmed) return;
    // In month 24302 the confirmed ones from before month 24290 are dropped. Unconfirmed ones
    // stay, however old they are.
    found->confirmed = true;
    // What was settled in earlier years is no news to anybody.
    std::erase_if(all, [](const Transaction& each) { return each.confirmed && each.month < MonthNow() - 12; });
    Write();
}

// ---- Selling

void RehearsalStore::InitiatePurchase(const std::string& id, const std::string& payload) {
    StartRoutine(Sell(id, payload));
}

Routine RehearsalStore::Sell(std::string id, std::string payload) {
    constexpr double Thinks = 0.9; // seconds
    co_await NextFrame();
    StoreProduct product = WithId(id) ? *WithId(id) : StoreProduct{id};
    product.payload = payload;
    const auto fail = [this, &product](PurchaseFailureReason why) {
        if (listener) listener->OnPurchaseFailed(product, why);
    };
    // One purchase at a time: a second one fails here and leaves the first alone.
    if (selling.Any()) {
        fail(PurchaseFailureReason::ExistingPurchasePending);
        co_return;
    }
    Hold busy = selling.Take();

    // An answer may come after the stage has gone, so it isn't written into this routine.
    const auto answer = std::make_shared<std::optional<bool>>();
    const Action<bool> take([answer](bool yes) { *answer = yes; });
    const auto wasAnswered = [&answer] { return answer->has_value(); };
    if (ask) {
        ask(product, take);
        co_await Until(wasAnswered);
        if (!**answer) {
            busy.Release();
            fail(PurchaseFailureReason::UserCancelled);
            co_return;
        }
    }
    // Both settings hold for one purchase and are reset as they are read. That happens after the
    // question, so a cancelled purchase leaves them for the next.
    const double delay = std::exchange(nextDelay, 0);
    Outcome outcome = std::exchange(nextOutcome, {}).value_or(Outcome::Paid);
    // A second round comes only after Failed and a yes from the player; it then tries to pay in
    // earnest, which can still end as TooDear. Without `show` there is one round.
    for (bool again = true; again;) {
        if (ask) co_await UnscaledSeconds(Thinks);
        if (outcome == Outcome::Paid) outcome = Pay(product, payload);
        again = false;
        if (!show) break;
        // The yes to the first question is still in there, and the wait below would end at once.
        answer->reset();
        show(outcome, take);
        co_await Until(wasAnswered);
        again = **answer && outcome == Outcome::Failed;
        if (again) outcome = Outcome::Paid;
    }
    // The store is free again before the delay, so a purchase that arrives late doesn't block the
    // next one.
    busy.Release();
    if (outcome == Outcome::TooDear) fail(PurchaseFailureReason::PaymentDeclined);
    if (outcome == Outcome::Failed) fail(PurchaseFailureReason::Unknown);
    if (outcome != Outcome::Paid) co_return;
    if (delay > 0) {
        if (listener) listener->OnPurchaseDeferred(product);
        co_await UnscaledSeconds(delay);
    }
    // The search runs from the back, so of several purchases with the same payload the latest is
    // found. An Initialize during the delay may have delivered it already; if it was confirmed
    // then, it isn't delivered twice.
    const std::vector<Transaction>& all = Transactions();
    const auto paid = std::ranges::find(all.rbegin(), all.rend(), payload, &Transaction::payload);
    if (paid != all.rend() && !paid->confirmed && listener) Deliver(Transaction(*paid));
}

RehearsalStore::Outcome RehearsalStore::Pay(const StoreProduct& product, const std::string& payload) {
    // Rounded, not cut: 4.35 * 100 lies just below 435 as a double, and a cast alone would make
    // 434 of it.
    const int cents = int(std::lround(product.localizedPrice * 100));
    if (cents > MoneyLeft()) return Outcome::TooDear;
    const std::string id =
        "RP." + std::to_string(int64_t(Clock::CalendarNow())) + "-" + std::to_string(Open().transactions.size() + 1);
    books->transactions.push_back({id, product.id, payload, cents, MonthNow()});
    // Written before anybody hears of it, so a game that ends before the delivery finds the
    // purchase at the next start.
    Write();
    return Outcome::Paid;
}
