/*
 * Carries purchases between the IapController and the store that takes the money. With a mobile
 * store BuyProduct only checks the product and opens a claim; the claim calls StartPurchase, and
 * the store answers through ProcessPurchase, OnPurchaseFailed or OnPurchaseDeferred, until
 * ConfirmPurchase closes the matter. InitializePaymentSystem has to come first, because it sets
 * the controller that the callbacks use without a check. The mock skips the store and grants at
 * once, while the social network's system grants from the callback of its payment window.
 */
#include "shop/purchases/payment_systems.h"

#include "core/logs/debug_log.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/format.h"
#include "network/server/game_server.h"
#include "shop/purchases/iap_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

// The player sees that something is under way, and can touch nothing meanwhile.
static void ShowWaiting(bool shown) {
    if (!Windows()) return;
    // Closing asks first whether the window is open, so a failure that comes without a BuyProduct
    // before it can pass false without harm.
    if (shown)
        Windows()->GetWindow(UIConstants::DIALOG_WAIT_BACKGROUND)->Open();
    else if (Windows()->IsOpened(UIConstants::DIALOG_WAIT_BACKGROUND))
        Windows()->GetWindow(UIConstants::DIALOG_WAIT_BACKGROUND)->Close();
}

// ---- A mobile store

Shared<IIapProduct> MobileStorePaymentSystem::CreateProductByData(const IIapProductData& data) {
    return MakeShared<IAPMobileProduct>(data);
}

void MobileStorePaymentSystem::InitializePaymentSystem(IapController& itsController) {
    controller = &itsController;
    std::vector<StoreDefinition> definitions;
    // Products of another kind fail the cast and are left out of what the store learns about.
    for (const Shared<IIapProduct>& each : controller->ProductsStorage.GetProducts())
        if (const auto product = each.As<IAPMobileProduct>())
            definitions.push_back({product->Key(), product->MobileKey, product->ProductType, product->PriceUsd()});
    RehearsalStore::Instance()->Initialize(definitions, this);
}

void MobileStorePaymentSystem::OnInitialized() {
    DebugLog("OnInitialized: PASS");
    // From here on IsInitialized is true, and for each mobile system in the process, since this
    // pointer is static while the controller belongs to one object.
    storeController = RehearsalStore::Instance();
    for (const StoreProduct& sold : storeController->Products()) {
        DebugLog("Item: p.availableToPurchase = " + std::string(sold.availableToPurchase ? "True" : "False") +
                 " | p.definition.id = " + sold.id);
        // What can't be bought keeps the MobileProductData that it had before.
        if (!sold.availableToPurchase) continue;
        if (const auto product = controller->ProductsStorage.GetItemByProductKey(sold.id).As<IAPMobileProduct>())
            product->MobileProductData = sold;
    }
    // Comes after the loop, so that the controller finds the store's data in the products already.
    controller->OnPaymentSystemInitialized();
}

// Leaves storeController alone: if it was never set, BuyProduct goes on answering
// UninitializedStore.
void MobileStorePaymentSystem::OnInitializeFailed(const std::string& reason) {
    Log::Info("OnInitializeFailed InitializationFailureReason:" + reason);
}

void MobileStorePaymentSystem::RestorePurchases() {
    Log::Info(IsInitialized() ? "RestorePurchases FAIL. Not supported on this platform. Current = Android"
                              : "RestorePurchases FAIL. Not initialized.");
}

void MobileStorePaymentSystem::BuyProduct(const Shared<IIapProduct>& product) {
    const auto tell = [&](TXN_RESULT result, const std::string& line) {
        Log::Info(line);
        controller->OnProductStatusChanged(product, result);
    };
    if (!IsInitialized()) return tell(TXN_RESULT::UninitializedStore, "BuyProductID FAIL. Not initialized.");
    try {
        const StoreProduct* sold = storeController->WithId(product->Key());
        // A key that the store doesn't know and a product that it knows but won't sell give
        // different results, so the two checks stay apart.
        if (!sold) return controller->OnProductStatusChanged(product, TXN_RESULT::ProductNotExist);
        if (!sold->availableToPurchase)
            return tell(
                TXN_RESULT::ProductUnavailableToPurchase,
                "BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
        ShowWaiting(true);
        Log::Info(engine::Format("Purchasing product asychronously: '{0}'", sold->id));
        // No money is asked for in this method itself. The claim does that from its Ask, which
        // comes back to StartPurchase with the claim's id.
        controller->OpenClaim(*product);
    } catch (const std::exception& e) {
        // The waiting window may be up already when something throws, and without this the player
        // would stay locked behind it.
        ShowWaiting(false);
        tell(TXN_RESULT::Exception, std::string("BuyProductID: FAIL. Exception during purchase. ") + e.what());
    }
}

void MobileStorePaymentSystem::StartPurchase(const std::string& productKey, const std::string& claimId) {
    RehearsalStore::Instance()->InitiatePurchase(productKey, claimId);
}

void MobileStorePaymentSystem::ProcessPurchase(const StoreProduct& sold) {
    DebugLog("ProcessPurchase " + sold.id);
    // One payment can be told of several times before it is confirmed. The receipt tells payments
    // apart, so a repeat ends here and isn't granted twice.
    if (std::ranges::count(receipts, sold.receipt)) return; // granted in this run already
    if (!controller->OnPaid(sold)) return; // the store tells of the payment again, once there is a save to grant it in
    // Noted only after OnPaid has accepted it. Noted earlier, a refused payment would be dropped
    // as a repeat when the store tells of it again.
    receipts.push_back(sold.receipt);
}

void MobileStorePaymentSystem::ConfirmPurchase(const std::string& transactionId) {
    DebugLog("ConfirmPurchase " + transactionId);
    RehearsalStore::Instance()->ConfirmPendingPurchase(transactionId);
}

// Asks the store's transactions and not the receipts, so a purchase counts until it is confirmed,
// even if this run has granted it.
bool MobileStorePaymentSystem::IsOnItsWay(const std::string& productKey) const {
    return std::ranges::any_of(RehearsalStore::Instance()->Transactions(),
                               [&](const auto& each) { return each.product == productKey && !each.confirmed; });
}

void MobileStorePaymentSystem::OnPurchaseFailed(const StoreProduct& sold, PurchaseFailureReason reason) {
    // Indexed by the number of the reason, so the names must keep the order of
    // PurchaseFailureReason, and a new reason needs a name here too.
    static constexpr const char* names[] = {"Unknown", "UserCancelled", "PaymentDeclined", "ExistingPurchasePending"};
    ShowWaiting(false);
    Log::Info(engine::Format("OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}", sold.storeSpecificId,
                             names[int(reason)]));
    // Only the player's own "no" is told apart; a declined payment, a pending one and an unknown
    // reason all become Error.
    controller->OnPurchaseFailed(sold, reason == PurchaseFailureReason::UserCancelled ? TXN_RESULT::Canceled
                                                                                      : TXN_RESULT::Error);
}

// The player goes on with the game meanwhile.
void MobileStorePaymentSystem::OnPurchaseDeferred(const StoreProduct& sold) {
    // The controller hears nothing here, neither success nor failure; the waiting window just
    // gives way to a message.
    DebugLog("OnPurchaseDeferred " + sold.id);
    ShowWaiting(false);
    Windows()->GetWindow("SuccessDialog")->Open({}, {TypeMessage::PurchaseIsComing});
}

// Opens no claim and asks no store. It also works before InitializePaymentSystem, when the
// controller is still empty and the shared instance stands in.
void MockPaymentSystem::BuyProduct(const Shared<IIapProduct>& product) {
    if (controller)
        controller->GrantNow(*product, nullptr);
    else
        IapController::Instance()->GrantNow(*product, nullptr);
}

// ---- The social network

std::string FBPaymentSystem::Address() { return ResourceManager::GetGeneralSettings()->GetBaseURL(); }

// There is no store to wait for, so the controller is told within this very call. The pointer is
// set before that, because IsInitialized goes by it.
void FBPaymentSystem::InitializePaymentSystem(IapController& itsController) {
    controller = &itsController;
    controller->OnPaymentSystemInitialized();
}

Shared<IIapProduct> FBPaymentSystem::CreateProductByData(const IIapProductData& data) {
    return MakeShared<FBProduct>(data);
}

void FBPaymentSystem::BuyProduct(const Shared<IIapProduct>& product) {
    const auto sold = product.As<FBProduct>();
    // A product of another kind and a page without the payment function end in the same way.
    if (!sold || !CanvasPayments::pay) return controller->OnProductStatusChanged(product, TXN_RESULT::ProductNotExist);
    // The product is named by the address of its page: an FBKey of "gems" becomes Address() +
    // "fb/gems.html". The lambda holds the product until the answer comes.
    CanvasPayments::pay(Address() + "fb/" + sold->FBKey + ".html", "purchaseitem", 1,
                        {this, [this, product](const CanvasPayments::Result& result) { OnPaid(product, result); }});
}

void FBPaymentSystem::OnPaid(const Shared<IIapProduct>& product, const CanvasPayments::Result& result) {
    // Asks for checks with delays of 1, 1.5, 2, 2.5, 3, 3.5, 4 and 5; the 9, which would be 4.5,
    // is left out. It comes before the result is looked at, so it happens after an error or a
    // cancel too.
    for (int halves = 2; halves <= 10; ++halves)
        if (halves != 9) GameServer::Instance().DelayedCheck(float(halves) / 2);
    if (!result.error.empty()) return controller->OnProductStatusChanged(product, TXN_RESULT::Error);
    if (result.cancelled) return controller->OnProductStatusChanged(product, TXN_RESULT::Canceled);
    if (result.paymentId.empty()) return;
    controller->OnProductStatusChanged(product, TXN_RESULT::Pending);
    // AddPayment refuses an id that it knows, so a result that arrives twice for one payment
    // grants the product once.
    if (AddPayment(result.paymentId)) controller->GrantNow(*product, nullptr);
}

bool FBPaymentSystem::AddPayment(const std::string& id) {
    if (payments.contains(id)) return false;
    payments[id] = {id, FBPaymentStatus::ConsumedOnClient};
    return true;
}

std::string FBPaymentSystem::GetProductIdFromUrl(std::string url) const {
    // Undoes the address that BuyProduct builds: Address() + "fb/gems.html" loses ".html", then
    // "fb/", then the address, and "gems" is left. A part that isn't found is passed over.
    for (const std::string& part : {std::string(".html"), std::string("fb/"), Address()})
        if (const size_t at = url.find(part); !part.empty() && at != url.npos) url.erase(at, part.size());
    return url;
}
