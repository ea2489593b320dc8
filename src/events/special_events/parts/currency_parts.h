#pragma once
#include "economy/currency/currency_types.h"
#include "events/special_events/special_event_item.h"

// The event has this currency for its own; with its end it goes.
class CurrencyPart : public EventPart {
public:
    static void Describe(ClassInfo<CurrencyPart>& c);
    CrossCurrency currencyType = CrossCurrency::Unknown;
    void EndEvent() override;
};

// Whether the player has got some of it yet, once a run.
class FueCurrencyPart : public EventPart {
public:
    static void Describe(ClassInfo<FueCurrencyPart>& c);
    void CompleteFue() { isCompleted = true; }
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;

private:
    int saveKey = 0; // its own bit of PartsFlags
    bool isCompleted = false;
};
