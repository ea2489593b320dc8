/*
 * Ties a currency to the life of an event. When the event ends the currency is switched off, and a
 * second part watches game events until the player first holds some of it.
 */
#include "events/special_events/parts/currency_parts.h"

#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "events/special_events/event_record.h"
#include "ui/windows/ui_main_controller.h"

void CurrencyPart::Describe(ClassInfo<CurrencyPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, currencyType);
}

void CurrencyPart::EndEvent() {
    // Switched off before the windows are notified, so that what they look up already shows it
    // inactive.
    Game()->CurrencyGetter()->SetActiveCurrency(currencyType, false);
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::Currency));
}

void FueCurrencyPart::Describe(ClassInfo<FueCurrencyPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, saveKey);
}

void FueCurrencyPart::OnGameEvent(const GameEventArgs&) {
    // Once completed, the balance is no longer looked at, so spending back down to 0 doesn't undo
    // it.
    const Ref<CurrencyPart> currency = isCompleted ? nullptr : EventItem->GetPart<CurrencyPart>();
    if (!currency) return;
    ICrossCurrencyManager& currencies = *Game()->CurrencyGetter();
    isCompleted = currencies.IsAvaliable(currency->currencyType) && currencies.GetCurrency(currency->currencyType) > 0;
}

void FueCurrencyPart::Keep(EventRecord& record) { record.Flag(saveKey, isCompleted); }
