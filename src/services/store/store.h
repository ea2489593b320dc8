#pragma once
#include "prelude.h"
#include "services/store/store_product.h"

enum class StoreProductType { Consumable, NonConsumable, Subscription };
void Describe(EnumNames<StoreProductType>& names);
enum class PurchaseFailureReason { Unknown, UserCancelled, PaymentDeclined, ExistingPurchasePending };

// Something that the game wants to sell.
struct StoreDefinition {
    std::string id, storeSpecificId;
    StoreProductType type = StoreProductType::Consumable;
    double price = 0; // a real store has a list of its own
};

// Whoever sells hears of these, never within a call of his own.
struct IStoreListener {
    virtual ~IStoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    // It is paid. Until it is confirmed, it comes again at each initialisation.
    virtual void ProcessPurchase(const StoreProduct& product) = 0;
    virtual void OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) = 0;
    // It is paid, and will only come some time later.
    virtual void OnPurchaseDeferred(const StoreProduct& product) = 0;
};

// The store of the player's device. This one is a rehearsal: it does all that a store does, and takes no money. Whoever
// buys pays with play money, of which a purse holds so much a month. Its books lie beside the save and aren't part of
// it, as those of a real store lie elsewhere.
//
// What the player sees of it is the game's, which sets `ask` and `show`; without them everything is bought at once.
// Nobody checks a receipt by design: whoever puts a real store behind this has to.
class RehearsalStore : public Component {
public:
    static constexpr int AMonth = 2000;             // cents, as texts say
    static constexpr const char* PlayMoney = "XTS"; // as a currency
    static const Ref<RehearsalStore>& Instance();   // made at the first use, for the whole run

    void Initialize(const std::vector<StoreDefinition>& definitions, Ref<IStoreListener> listener);
    const std::vector<StoreProduct>& Products() const { return products; }
    const StoreProduct* WithId(std::string_view id) const;
    void InitiatePurchase(const std::string& id, const std::string& payload);
    void ConfirmPendingPurchase(const std::string& transactionId);

    int MoneyLeft(); // cents

    // ---- The stage: first the question whether to take it, then what came of that. After a failure the player may
    // want to try again.
    enum class Outcome { Paid, TooDear, Failed };
    static inline std::function<void(const StoreProduct& product, Action<bool> taken)> ask;
    static inline std::function<void(Outcome outcome, Action<bool> again)> show;

    // ---- For journeys and testers: how the next purchase goes.
    static inline std::optional<Outcome> nextOutcome;
    static inline double nextDelay = 0; // seconds from the payment to its arrival

    // ---- Its books
    struct Transaction {
        static void Describe(ClassInfo<Transaction>& c) { FIELDS(c, id, product, payload, cents, month, confirmed); }
        std::string id, product, payload;
        int cents = 0, month = 0;
        bool confirmed = false;
    };
    const std::vector<Transaction>& Transactions();

private:
    struct Books {
        static void Describe(ClassInfo<Books>& c) { FIELDS(c, transactions); }
        std::vector<Transaction> transactions;
    };
    Books& Open();
    void Write();
    Routine Start();
    Routine Sell(std::string id, std::string payload);
    Outcome Pay(const StoreProduct& product, const std::string& payload);
    void Deliver(const Transaction& transaction);

    std::optional<Books> books;
    std::vector<StoreProduct> products;
    Ref<IStoreListener> listener;
    Holds selling;
};
