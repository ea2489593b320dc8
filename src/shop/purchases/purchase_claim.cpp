/*
 * Takes one purchase from the question about the money to the confirmed payment. The constructor
 * copies what the grant will need out of the product, Ask passes the question to the payment
 * system, Pay hands out the contents and writes the history, and OnSafe confirms the transaction
 * to the store. Pay works from the claim's own copy and never looks the product up again.
 */
#include "shop/purchases/purchase_claim.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "events/savings/piggy_bank_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "events/subscription/subscription_event.h"
#include "persistence/analytics/tracker_data.h"
#include "persistence/player/strings_block.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/purchases/iap_controller.h"
#include "shop/purchases/purchase_reward_dialogs.h"

void PurchaseClaim::Describe(ClassInfo<PurchaseClaim>& c) {
    c.Base<Claim>();
    FIELDS(c, product, history, contents, price, version, keepsLastDeposit, sourceId, promoTrigger);
}

PurchaseClaim::PurchaseClaim(const IIapProduct& bought, const std::string& sourceId, const std::string& promoTrigger)
    : product(bought.Key()), history(bought.HistoryKey()), contents(bought.Contents()), price(bought.PriceUsd()),
      version(bought.OfferVersion()), keepsLastDeposit(bought.DontOverrideLastDepositHistory()), sourceId(sourceId),
      promoTrigger(promoTrigger) {
    static int made = 0;
    // The counter keeps two claims apart that are made for one product in the same millisecond, as
    // in "gems.5000.1" and "gems.5000.2".
    id = product + "." + std::to_string(DateTimeUtils::GetCurrentTimeInMs()) + "." + std::to_string(++made);
    // The sum of saved coins isn't fixed by the pack, so it is read from the save now and kept in
    // the claim. Pay grants this sum.
    for (RewardData& each : contents)
        if (each.type == RewardType::DynamicCoinReward)
            each.amount = Save()->SavesData()->sb->GetValueByKey(each.itemId);
}

// After a new start the store speaks first: it delivers what is paid, and of the rest nobody hears again.
void PurchaseClaim::Ask(Action<Answer> answer) {
    // Thirty days in seconds, 2592000. A claim that was asked before gets no answer until they are
    // over, so it can still be paid by a late delivery.
    constexpr int64_t LongestWait = 30 * 86400;
    if (!askedBefore)
        IapController::Instance()->PaymentSystem->StartPurchase(product, id);
    else if (DateTimeUtils::GetServerTime() > openedAt + LongestWait)
        answer(Answer::No);
}

static void BeginSubscription(const std::string& product) {
    constexpr int64_t Day = 86400;
    // Without a game, its special events or an event for this product, nothing is begun; that is
    // the normal case for a pack which is no subscription.
    const auto sold =
        GameController::HasInstance() && Game()->SpecialEvents() ? Game()->SpecialEvents()->subscriptions : nullptr;
    const auto event = sold ? sold->GetEvent([&](const auto& each) { return each.ProductKey == product; }) : nullptr;
    if (!event) return;
    if (const auto other = sold->Active(); other && other != event) other->EndEvent(); // there is one at a time
    // The days count from now: with a length of 7 the end is 604800 seconds away. An event that is
    // active already is not ended first, only given the new date.
    event->SetFinishDate(DateTimeUtils::GetServerTime() + event->subscriptionDayLength * Day);
    event->StartEvent();
    event->SaveDataAdvanced();
}

int PurchaseClaim::SavedCoins() const {
    const auto saved = std::ranges::find(contents, RewardType::DynamicCoinReward, &RewardData::type);
    return saved == contents.end() ? 0 : saved->amount;
}

void PurchaseClaim::Pay() {
    IAPHistory& past = *Save()->IAPHistory();
    // Must be read before AddNewPurchase below, or the first purchase would no longer look like
    // the first.
    const bool isFirst = !past.IsDepositor();
    for (const RewardData& each : contents) {
        engine::Guard(this, [&] {
            // Marmalade may have put aside more since.
            if (each.type == RewardType::DynamicCoinReward)
                Save()->SavesData()->sb->SetKeyValuePair(each.itemId, each.amount);
            BaseReward::CreateRewardByRewardData(each)->ReceiveReward(
                {RewardSourceType::Purchase, true, true, product});
        });
    }
    if (isFirst) engine::Guard(this, [] { PurchaseRewardDialogSettings::GrantFirstPurchaseReward(); });
    // Gets the sum kept in the claim, not the one that the save holds by now.
    engine::Guard(this, [&] { PiggyBankCoreEventItem::OnProductBought(product, SavedCoins(), openedAt); });
    engine::Guard(this, [&] { BeginSubscription(product); });
    // The claim is product data itself, so the history entry can be made even when the shop has
    // dropped the pack.
    past.AddNewPurchase(IapProduct(*this));
    past.maxPayment->OnProductPurchased(price);
    past.AddTransaction(transaction);
    Save()->SavesData()->adjustData->AddPurchase();
}

void PurchaseClaim::OnSafe() {
    // Without a transaction there is nothing to confirm. Confirming any earlier would let the
    // store forget a payment whose contents aren't saved yet.
    if (!transaction.empty()) IapController::Instance()->PaymentSystem->ConfirmPurchase(transaction);
}
