/*
 * Answers questions about payments, offers and ads, mostly from the purchase and ads histories in
 * the save. The range conditions differ only in the amount they hand to
 * DepositRangeCondition::IsBetween, while the conditions on days and total spending go through
 * Compare. The two conditions on the progression offer take the offer from the save and can also
 * require that its controller has it running now. Some answers check HasSave first and are false
 * without a save; the others need one to exist before they are asked.
 */
#include "story/conditions/payment_conditions.h"

#include "analytics/ads/ads_history.h"
#include "core/game/game_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_controllers.h"

// An offer runs only when it is both out of its cooldown and within its time.
static bool IsProgressionOfferRunning() {
    const ProgressionOfferController& offers = *Game()->ProgressionOfferController();
    return !offers.IsCooldown() && offers.IsOfferActiveByTime();
}

void DepositorConditionNode::Describe(ClassInfo<DepositorConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, isDepositor);
}
bool DepositorConditionNode::Answer() { return Save()->IAPHistory()->IsDepositor() == isDepositor; }

// Serves the four range conditions, so a field added here appears in all of them.
void DepositRangeCondition::Describe(ClassInfo<DepositRangeCondition>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, min, max);
}

bool AverageDepositCondition::Answer() { return IsBetween(Save()->IAPHistory()->GetAverageDepositValue()); }

bool LastDepositCondition::Answer() { return IsBetween(Save()->IAPHistory()->lastDepositValue); }

// HasSave stands first because && then skips the history when there is no save.
bool MaxDepositCondition::Answer() { return HasSave() && IsBetween(Save()->IAPHistory()->maxDepositValue); }

// IsBetween works on float, so the stored payment is converted before the bounds are checked.
bool MaxPaymentCondition::Answer() { return HasSave() && IsBetween(float(Save()->IAPHistory()->maxPayment->value)); }

void WastedMoneyNode::Describe(ClassInfo<WastedMoneyNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, money, compareType);
}
bool WastedMoneyNode::Answer() { return Compare(Save()->IAPHistory()->GetTotalMoneySpentCeil(), compareType, money); }

void RegistrationDaysNode::Describe(ClassInfo<RegistrationDaysNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, days, compareType);
}
bool RegistrationDaysNode::Answer() {
    return Compare(Save()->IAPHistory()->GetDaysFromRegistration(), compareType, days);
}

void DaysWithoutPurchaseNode::Describe(ClassInfo<DaysWithoutPurchaseNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, days, compareType);
}
bool DaysWithoutPurchaseNode::Answer() {
    return Compare(Save()->IAPHistory()->GetDaysWithoutPurchase(), compareType, days);
}

void DaysFromIntallPurchaseConditionNode::Describe(ClassInfo<DaysFromIntallPurchaseConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, daysFromInstall, comparer);
}
bool DaysFromIntallPurchaseConditionNode::Answer() {
    const IAPHistory& history = *Save()->IAPHistory();
    // 86400 is the number of seconds in a day, and the fraction is dropped: 200000 seconds between
    // launch and purchase count as 2 days, and a purchase within the first 24 hours as 0.
    return Compare((history.FirstPurchaseUnixTime() - history.FirstLaunchUnixTime()) / 86400, comparer,
                   daysFromInstall);
}

void OfferViewedConditionNode::Describe(ClassInfo<OfferViewedConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, offerId);
}
bool OfferViewedConditionNode::Answer() { return Save()->IAPHistory()->IsOfferViewed(offerId, 0); }

void ProgressionOfferConditionNode::Describe(ClassInfo<ProgressionOfferConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, offerId, checkAvailable);
}
bool ProgressionOfferConditionNode::Answer() {
    const auto& current = Save()->IAPHistory()->activeOffer;
    // An offer without an id is no offer, so it can't match a node whose own offerId was left
    // empty.
    if (!current || current->activeOfferId.empty() || current->activeOfferId != offerId) return false;
    // Without checkAvailable the matching id is enough, even during a cooldown.
    return !checkAvailable || IsProgressionOfferRunning();
}

void ProgressionOfferPriceConditionNode::Describe(ClassInfo<ProgressionOfferPriceConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, min, max, checkAvailable);
}
bool ProgressionOfferPriceConditionNode::Answer() {
    // The offer comes from offersBlock here, whereas ProgressionOfferConditionNode reads
    // activeOffer of the purchase history.
    const auto& current = Save()->SavesData()->offersBlock->progressionOffer;
    if (!current || current->activeOfferId.empty() || (checkAvailable && !IsProgressionOfferRunning())) return false;
    const std::optional<float> price = Game()->ProgressionOfferController()->GetOfferPriceUsd(current->activeOfferId);
    // An unknown price fails. The lower bound counts and the upper doesn't: with 5 and 10, a price
    // of 5 holds and 10 fails, so neighbouring ranges never share a price.
    return price && min <= *price && *price < max;
}

void AdsAbGroupConditionNode::Describe(ClassInfo<AdsAbGroupConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, group);
}
bool AdsAbGroupConditionNode::Answer() { return Save()->AdsHistory()->group == group; }

void ValuableUserConditionNode::Describe(ClassInfo<ValuableUserConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, valuableUser);
}
bool ValuableUserConditionNode::Answer() { return Save()->AdsHistory()->isValuableUser == valuableUser; }

void HasAvailableAdsConditionNode::Describe(ClassInfo<HasAvailableAdsConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, checkAllBroadcasters, adsType);
}
bool HasAvailableAdsConditionNode::Answer() {
    const AdsController& ads = *Game()->Ads();
    // Passing nullopt drops the type from the question, so adsType matters only while
    // checkAllBroadcasters is off. Until the ads are initialized, the answer is false.
    return ads.Initialized() && ads.HasAvailableUnit(checkAllBroadcasters ? std::nullopt : std::optional(adsType));
}
