#pragma once
#include "events/boards/throws/currency_logic.h"
#include "events/special_events/special_event_item.h"

// The ways in which an event lets the player pay: its tickets, a currency, a card. Which of them count, and their
// prices, comes with the list of events.
class SpendCurrencyPart : public EventPart {
public:
    static void Describe(ClassInfo<SpendCurrencyPart>& c) {
        c.Base<EventPart>();
        FIELDS(c, currencyLogics);
    }
    const Shared<Currency::ISpendCurrencyPresenter>& SpendCurrencyPresenter() const { return spendCurrencyPresenter; }
    AdLocation GetRewardVideoLocation() const {
        for (const Shared<Currency::ICurrencyLogic>& logic : currencyLogics)
            if (const auto card = logic.As<Currency::RewardedVideoCurrency>()) return card->adLocation;
        return AdLocation::None;
    }
    void OnInit() override {
        for (const Shared<Currency::ICurrencyLogic>& logic : currencyLogics) logic->Init(EventItem);
        if (!spendCurrencyPresenter)
            spendCurrencyPresenter = MakeShared<Currency::SpendCurrencyPresenter>(currencyLogics);
    }

    std::vector<Shared<Currency::ICurrencyLogic>> currencyLogics;

private:
    Shared<Currency::ISpendCurrencyPresenter> spendCurrencyPresenter;
};
