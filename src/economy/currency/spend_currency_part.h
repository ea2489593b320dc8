#pragma once
#include "events/board/currency_logic.h"
#include "events/special_events/special_event_item.h"

// The ways in which an event lets the player pay: its tickets, a currency, a film.
class SpendCurrencyPart : public EventPart {
public:
    const Shared<ISpendCurrencyPresenter>& SpendCurrencyPresenter() {
        if (!spendCurrencyPresenter) spendCurrencyPresenter = MakeShared<::SpendCurrencyPresenter>(currencyLogics);
        return spendCurrencyPresenter;
    }
    AdLocation GetRewardVideoLocation() const {
        for (const Ref<ICurrencyLogic>& logic : currencyLogics)
            if (const auto video = logic.As<RewardedVideoCurrency>()) return video->location;
        return AdLocation::None;
    }

    std::vector<Ref<ICurrencyLogic>> currencyLogics;

private:
    Shared<ISpendCurrencyPresenter> spendCurrencyPresenter;
};
