/*
 * Takes a purchase from the tap on a button to the granted goods. BuyProductID hands the product
 * to the payment system, which reports back through OpenClaim, OnPaid and OnPurchaseFailed. OnPaid
 * finds the claim by the payload of the sale, and Grant pays it out, saves it and then lets
 * Announce tell the offers, the windows and analytics. On the way the buyer's callback hears
 * Pending, Validated and Completed, in this order. SourceParams is shared by all these steps and
 * says where the purchase began. A payment that comes without a running session is put off until
 * OnSessionStarted.
 */
#include "shop/purchases/iap_controller.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/builders/purchases.h"
#include "analytics/product_movement.h"
#include "analytics/records/purchase_record.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/connection/connection_controller.h"
#include "data/device/app_utils.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "economy/rewards/rewards_list.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "events/special_events/special_events_controller.h"
#include "events/subscription/subscription_event.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_controllers.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/progression_offer_controller.h"
#include "shop/offers/session_offer_controller.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "shop/purchases/purchase_claim.h"
#include "shop/purchases/purchase_reward_dialogs.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

// A value added to TXN_RESULT needs its line here too, or this table has no name for it.
void Describe(EnumNames<TXN_RESULT>& names) {
    using enum TXN_RESULT;
    names.Add("NoResult", NoResult).Add("Completed", Completed).Add("Refused", Refused).Add("Canceled", Canceled);
    names.Add("Pending", Pending).Add("Error", Error).Add("Validated", Validated).Add("InternalError", InternalError);
    names.Add("ProductUnavailableToPurchase", ProductUnavailableToPurchase).Add("ProductNotExist", ProductNotExist);
    names.Add("UninitializedStore", UninitializedStore).Add("Exception", Exception);
    names.Add("OfferProductNotExist", OfferProductNotExist);
}

// The first call for a product makes an id such as "gp.<product>.<player>.<milliseconds>" and
// stores it under "txn.<product>"; later calls return the stored one. It is saved at once, so the
// same id is found again after a restart, for as long as the entry is there.
std::string IAPInternal::GetInternalId(const std::string& productKey) const {
    const std::string key = "txn." + productKey;
    std::string id = engine::Preferences::GetText(key);
    if (!id.empty()) return id;
    id = engine::Format("{0}.{1}.{2}.{3}", GetStoreId(), productKey, GameServer::Instance().GetActualId(),
                        DateTimeUtils::GetCurrentTimeInMs());
    engine::Preferences::SetText(key, id);
    engine::Preferences::Save();
    return id;
}

// ---- The store

void IapController::Init() { PaymentSystem = MakeShared<GoogleSStorePaymentSystem>(); }

// An empty Ref while there is no bundle loader, so callers have to check it.
Ref<IAPSettings> IapController::Settings() const {
    return AssetBundlesLoader::HasInstance()
               ? AssetBundlesLoader::Instance()->GetBundleAssetByName<IAPSettings>("settings", "IAPSettings")
               : Ref<IAPSettings>();
}

void IapController::OnPaymentSystemInitialized() {
    // Made before the event is raised, so listeners find it in place. Grant makes one itself if a
    // payment arrives earlier.
    rewardDialogs = MakeShared<PurchaseRewardDialogController>();
    GameServer::Instance().EnableAutoChecker(20);
    OnIapSystemInitialized.Raise();
}

// What was paid before there was a save to grant it in comes again.
void IapController::OnSessionStarted() {
    if (const auto sold = Game()->SpecialEvents()->subscriptions)
        for (const Shared<SubscriptionEvent>& event : sold->items)
            if (event->EndDate() > DateTimeUtils::GetServerTime()) event->ContinueEvent();
    // The flag is cleared before the store is asked. If OnPaid sets it again during that call, the
    // new value stays and the next session start asks once more.
    if (std::exchange(owesDelivery, false)) InitializePaymentSystem();
}

bool IapController::CanBuyNow() {
    // Starts from the message for a missing network and changes to the one for a store that isn't
    // ready only after the connection has been found. In that case the store is also asked to
    // open, so a later try can succeed.
    TypeMessage message = TypeMessage::ActionRequireNetwork;
    if (ConnectionController::HasInetConnection(false)) {
        const Ref<IapController>& store = Instance();
        if (store && store->IsInitialized()) return true;
        if (store) store->InitializePaymentSystem();
        message = TypeMessage::WaitForIAPInitialized;
    }
    Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {message});
    return false;
}

// ---- Buying

void IapController::BuyProductID(const Shared<IIapProduct>& product,
                                 Action<Shared<IIapProduct>, TXN_RESULT> itsCallback) {
    // Kept before the store is asked, so that a report made while BuyProduct is still running
    // already reaches this buyer.
    callback = std::move(itsCallback);
    PaymentSystem->BuyProduct(product);
    AnalyticsUtils::SetParamsBeforePurchase();
}

// An unknown key is answered at once with ProductNotExist. When CanBuyNow says no, the callback
// isn't called at all: the player has already been shown the reason in a window.
void IapController::BuySubscription(const std::string& productKey, Action<TXN_RESULT> itsCallback) {
    const Shared<IIapProduct> product = GetProduct(productKey);
    if (!product) return itsCallback(TXN_RESULT::ProductNotExist);
    if (CanBuyNow())
        BuyProductID(product, [itsCallback](Shared<IIapProduct>, TXN_RESULT result) { itsCallback(result); });
}

// Writes down the product and where the purchase began, so that Grant can go by the claim even
// when SourceParams has changed by then or the catalogue no longer has the product.
void IapController::OpenClaim(const IIapProduct& product) {
    const Shared<Claim> claim =
        Claims::Open(MakeShared<PurchaseClaim>(product, SourceParams.sourceId, SourceParams.promoTrigger));
    if (!GlobalStorageController::Storage().IsRefused()) return;
    // Else the next save that works would go on with a purchase of which nobody thinks any more.
    Claims::Settle(*claim, Claim::Answer::No);
    throw std::runtime_error("The save can't be written.");
}

// The payload of the sale is the id of its claim. The claim can be settled only while there is a
// save, but the buyer is told the result either way, with an empty product if the catalogue
// doesn't have it.
void IapController::OnPurchaseFailed(const StoreProduct& sold, TXN_RESULT result) {
    if (HasSave())
        if (const auto claim = Claims::Find<PurchaseClaim>(sold.payload)) Claims::Settle(*claim, Claim::Answer::No);
    OnProductStatusChanged(GetProduct(sold.id), result);
}

// ---- Granting

bool IapController::OnPaid(const StoreProduct& sold) {
    if (!HasSave() || !GameController::HasInstance() || !Game()->GameStarted()) {
        owesDelivery = true;
        return false;
    }
    // The store may report a payment again that is already in the purchase history. It is then
    // only confirmed; going on would grant it twice.
    if (Save()->IAPHistory()->KnowsTransaction(sold.transactionId)) {
        PaymentSystem->ConfirmPurchase(sold.transactionId);
        return true;
    }
    if (!sold.transactionId.empty()) OnProductStatusChanged(GetProduct(sold.id), TXN_RESULT::Pending);
    // Read before the window is closed, because the reward dialog still has to know whether the
    // player was waiting.
    const bool isWaitedFor = Windows()->IsOpened(UIConstants::DIALOG_WAIT_BACKGROUND);
    if (isWaitedFor) Windows()->GetWindow(UIConstants::DIALOG_WAIT_BACKGROUND)->Close();
    // The claim comes first because it holds what was promised when the purchase began. The
    // catalogue's product, with its contents of now, is used only when this save has no such
    // claim.
    if (const auto claim = Claims::Find<PurchaseClaim>(sold.payload)) {
        Grant(claim, &sold, isWaitedFor);
    } else if (const Shared<IIapProduct> product = GetProduct(sold.id)) {
        GrantNow(*product, &sold, isWaitedFor); // another save is played than the one that asked for it
    } else {
        // Neither a claim nor a product says what to give, so nothing is granted and nothing is
        // confirmed to the store.
        AppUtils::LogToOrbisServer("Cannot confirm purchase, because product is absent");
        return false;
    }
    return true;
}

// The claim made here is never opened, so Grant doesn't find it among the saved ones and pays it
// directly.
void IapController::GrantNow(const IIapProduct& product, const StoreProduct* sold, bool isWaitedFor) {
    Grant(MakeShared<PurchaseClaim>(product, SourceParams.sourceId, SourceParams.promoTrigger), sold, isWaitedFor);
}

// Everything that describes the player before the purchase is read first, then the claim is paid
// and saved, and only then do the dialog and Announce follow. sold is null when no store took
// part, and the transaction is then empty.
void IapController::Grant(const Shared<PurchaseClaim>& claim, const StoreProduct* sold, bool isWaitedFor) {
    Shared<IIapProduct> product = GetProduct(claim->product);
    // The catalogue may have dropped the product since the claim was opened, for example after a
    // restart. The claim itself has all that a product is made from.
    if (!product) product = MakeShared<IapProduct>(*claim);
    // Set before the claim is paid, so that the store's number goes into the same save as the
    // goods. OnPaid relies on it to recognise a repeated report.
    claim->transaction = sold ? sold->transactionId : std::string();
    // Another window may have changed SourceParams since this purchase began. Announce reads them
    // for analytics, so they are put back to what the claim says.
    SourceParams.sourceId = claim->sourceId;
    SourceParams.promoTrigger = claim->promoTrigger;
    OnProductStatusChanged(product, TXN_RESULT::Validated);

    auto record = AnalyticsUtils::Common<IAPParameters>();
    record.energy = LivesController::Instance()->GetLivesAmount<StandardLives>();
    // Has to come before the payout: with 100 coins in the purse and 500 in the pack, the balance
    // before is 100, and Announce reads the one after it separately.
    record.preBalance.FillParams(*Save()->SavesData());
    record.newDepositor = PurchaseRewardDialogController::ShouldGiveFirstPurchaseReward();
    record.coins = RewardsList(claim->contents).GetCoinsValue();
    record.unlimitedEnergyPack = AnalyticsUtils::PreEventIsUnlimitedEnergyActive;
    if (!rewardDialogs) rewardDialogs = MakeShared<PurchaseRewardDialogController>();
    // Handed over from before the payout, since the dialog opens when this purchase already
    // counts.
    rewardDialogs->shouldGiveFirstPurchaseReward = record.newDepositor;

    // A claim that is in the save is settled there. One from GrantNow isn't, so it is paid and
    // saved here.
    if (Claims::Find<PurchaseClaim>(claim->id)) {
        Claims::Settle(*claim, Claim::Answer::Yes);
    } else {
        {
            // The inner braces end the hold before SaveAll is called, so that the whole payout
            // goes into that save.
            const Hold together = Save()->SaveTogether();
            claim->Pay();
        }
        // The lambda shares ownership of the claim, which therefore lives until the save is done,
        // even if Grant has returned by then.
        Save()->SaveAll(true, [claim] { claim->OnSafe(); });
    }
    // Guarded, so that a dialog that fails doesn't keep Announce from running.
    engine::Guard(this, [&] { rewardDialogs->ShowRewardProcessDialog(product, claim->contents, isWaitedFor); });
    Announce(product, sold, record);
}

// It is the player's already. Whatever fails here costs nobody else anything.
void IapController::Announce(const Shared<IIapProduct>& product, const StoreProduct* sold, IAPParameters& record) {
    // Each step is guarded by itself: an exception in one offer's controller doesn't stop the next
    // controller, the windows or analytics.
    const auto step = [this](auto&& run) { engine::Guard(this, run); };
    DebugLog(product->Key() + " buy succes");
    const GameController& game = *Game();
    step([] {
        if (const auto offers = GameController::OfferManagerGetter()) offers->UpdateOfferPlacements();
    });
    // Nothing here picks the controller that sold the product. Each of them is told of every
    // purchase.
    step([&] { game.ProgressionOfferController()->OnProductPurchased(product); });
    step([&] { game.SoftBankPromoController()->OnProductPurchased(product); });
    step([&] { game.ServerOfferController()->OnProductPurchased(product); });
    step([&] { game.DiceOfferController()->OnProductPurchased(product); });
    step([&] { game.SessionOfferController()->OnProductPurchased(product); });
    step([&] { game.VorudUruzadeOfferController()->OnProductPurchased(product); });
    step([&] { game.VorudUruzadeAdditionalOfferController()->OnProductPurchased(product); });
    step([&] { game.DiceAlpacasOfferController()->OnProductPurchased(product); });
    step([&] { game.NoAdsOfferController()->OnProductPurchased(product); });
    step([&] { game.Ads()->HideAd(AdLocation::Banner); });
    step([] { Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::ProductPurchased)); });

    step([&] {
        const IAPHistory& past = *Save()->IAPHistory();
        // Read after the payout, as the counterpart of preBalance from Grant. coinsBalance below
        // is taken from preBalance and so is the amount before the purchase.
        record.postBalance.FillParams(*Save()->SavesData());
        record.usdPrice = product->PriceUsd();
        record.sourceParams = SourceParams;
        record.previousLocation = SourceParams.sourceId;
        record.promoTrigger = SourceParams.promoTrigger;
        record.keysBalance = AnalyticsUtils::KeysBalance();
        record.starsBalance = AnalyticsUtils::StarsBalance();
        record.coinsBalance = record.preBalance.GetCoins();
        record.sequenceNumber = past.GetTotalDepositsCount();
        AnalyticsUtils::SetTournamentFlags(record);
        record.maxPayment = AnalyticsUtils::MaxPaymentBeforePurchase();
        record.iapProduct = product.get();
        // Only a sale whose store id contains "specialoffer" carries the segment and the pack. A
        // grant without a store has no sale to look at and leaves them out.
        if (sold && sold->storeSpecificId.find("specialoffer") != std::string::npos) {
            record.segmentId = AnalyticsUtils::SegmentId;
            record.packId = AnalyticsUtils::PackId;
        }
        // Cleared whether they were used or not, so that the next purchase doesn't report this
        // one's segment and pack.
        AnalyticsUtils::SegmentId = AnalyticsUtils::PackId = 0;
        if (!ResourceManager::GetGeneralSettings()->QACheatMode)
            AnalyticsController::Call<IPurchaseAnalyticsHandler>([&](auto& outlet) { outlet.Purchase(sold, record); });
    });
    step([&] {
        const auto settings = ResourceManager::GetAnalyticsSettings();
        // Ends up null both when there are no settings and when their object is of another kind,
        // so the one check below covers both.
        const auto movements =
            settings ? dynamic_cast<IProductMovementAnalytics*>(settings->ProductMovementAnalytics.get()) : nullptr;
        if (!movements) return;
        const ProductMovementSource why{ProductAction::Transaction, product->HistoryKey(), SourceParams.sourceId};
        const Shared<::RewardsList> given = product->GetRewardsList();
        for (const Shared<BaseReward>& reward : given->Rewards)
            movements->TrackProductMovement(reward->GetAnalyticsName(), reward->GetAmount(), 0, why);
    });
    // Completed comes after the steps above, so the buyer's callback and the listeners of
    // OnProductPurchase run when the offers have already been told.
    OnProductStatusChanged(product, TXN_RESULT::Completed);
    OnProductPurchase.Raise(product);
}

void IapController::ShowThankForPurchaseWindow() {
    if (Windows()->IsOpened(UIConstants::DIALOG_BANK)) Windows()->GetWindow(UIConstants::DIALOG_BANK)->Close();
    const Ref<BaseDialog> thanks = Windows()->GetWindow(UIConstants::DIALOG_THANKS_FOR_PURCHASE);
    thanks->OpenInQueue();
    InvokeHelper::Invoke({thanks.Get(),
                          [thanks] {
                              // The player may have closed the window before the delay is over.
                              if (thanks->IsOpened()) thanks->Close();
                          }},
                         15);
}
