/*
 * Runs a subscription bought in the shop as a special event, and shows it for sale. The finish
 * date has to be set before StartEvent, which reads it first and puts it back after the base class
 * has started. Keep carries both dates through the save record. The view lays out the offer first
 * and the purchased state over it, either at once for a started subscription or when the purchase
 * callback reports completion.
 */
#include "events/subscription/subscription_event.h"

#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/ui/text.h"
#include "events/special_events/event_record.h"
#include "events/subscription/subscription_event_save_item.h"
#include "shop/purchases/iap_controller.h"
#include "ui/widgets/ui_updater.h"

void SubscriptionEvent::Describe(ClassInfo<SubscriptionEvent>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, subscriptionDayLength, duratrionSubscription, ProductKey, ReferenceForTitle, ReferenceForButton);
}

// What was just bought counts, not what the save remembers of the last time.
void SubscriptionEvent::StartEvent() {
    // Read before the base class starts the event and set again afterwards, so a date given
    // through SetFinishDate survives whatever the base start does. Zero or less counts as no date,
    // and then the base class's result stands.
    const int64_t bought = EndDate();
    SpecialEventItem::StartEvent();
    SetStartDate(DateTimeUtils::GetServerTime());
    if (bought > 0) SetEndDate(bought);
}

void SubscriptionEvent::ContinueEvent() {
    // A second call changes nothing. On the first, the started flag is set before the base class
    // goes on, so its code already sees a running event.
    if (Started()) return;
    SetStarted(true);
    SpecialEventItem::ContinueEvent();
}

void SubscriptionEvent::EndEvent() {
    // The base ending runs only for a started subscription, but the end date is cleared either
    // way.
    if (Started()) SpecialEventItem::EndEvent();
    SetEndDate(0); // a subscription that another has replaced doesn't come back
}

// Whether it still runs is the shop's word at each start.
void SubscriptionEvent::Keep(EventRecord& record) {
    auto& saved = record.Universal<SubscriptionEventSaveItem>();
    // The dates are reached through getters and setters, so they pass through locals. Writing them
    // back lets a value that the record has changed reach the event.
    int64_t start = StartDate(), end = EndDate();
    record.Value(saved.startDate, start);
    record.Value(saved.finishDate, end);
    SetStartDate(start);
    SetEndDate(end);
    KeepParts(record);
}

void SubscriptionPart::Describe(ClassInfo<SubscriptionPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, idProductCurrent, idProductOld, lifeCount, percentCoins, countOfMoves);
}

void SubscriptionSettings::Describe(ClassInfo<SubscriptionSettings>& c) {
    c.Base<Node>();
    FIELDS(c, items, IsAvaliable);
}

// ---- In the shop's window

void SubscriptionViewPurchase::Describe(ClassInfo<SubscriptionViewPurchase>& c) {
    c.Base<Component>();
    FIELDS(c, availableButton, purchasedButton, productText, timeDurationText, finishDate, timer);
    METHODS(c, PurchaseButton);
}

void SubscriptionViewPurchase::InitView(const Ref<SubscriptionEvent>& item) {
    subscriptionEvent = item;
    UpdateAvaliableProduct();
    // This must come second: UpdateAvaliableProduct switches the buy button on, and
    // UpdatePurchasedView switches it off again.
    if (item->Started()) UpdatePurchasedView();
}

void SubscriptionViewPurchase::UpdateAvaliableProduct() {
    availableButton->SetActive(true);
    timeDurationText->SetText(
        Language::Get("Subscriptions.Dialog.TimeDuration." + subscriptionEvent->duratrionSubscription, "Common"));
    const auto product = IapController::HasInstance()
                             ? IapController::Instance()->GetProduct(subscriptionEvent->ProductKey)
                             : Shared<IIapProduct>();
    // With no controller or no such product, the price text stays as it was.
    if (product) productText->SetText(PriceText(*product));
}

void SubscriptionViewPurchase::UpdatePurchasedView() {
    availableButton->SetActive(false);
    purchasedButton->SetActive(true);
    timer->StartUpdater({this, &SubscriptionViewPurchase::UpdateTimerText}, 1);
    IsPurchased = true;
}

void SubscriptionViewPurchase::UpdateTimerText() {
    // Once the time is over the text stays at zero: -5 seconds left are formatted as 0.
    finishDate->SetText(DateTimeUtils::GetFormattedString(std::max(0, subscriptionEvent->GetSecondsLeft())));
}

void SubscriptionViewPurchase::PurchaseButton() {
    IapController::Instance()->BuySubscription(subscriptionEvent->ProductKey, {this, [this](TXN_RESULT result) {
                                                                                   // Any other result leaves the buttons alone, so the
                                                                                   // subscription can still be bought.
                                                                                   if (result == TXN_RESULT::Completed)
                                                                                       UpdatePurchasedView();
                                                                               }});
}
