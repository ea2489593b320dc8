#pragma once
#include "analytics/ads/ads_controller.h"
#include "engine/assets/asset.h"

// One way to pay for a move in an event. So far nobody pays.
struct ICurrencyLogic {
    virtual ~ICurrencyLogic() = default;
};

class RewardedVideoCurrency : public engine::Asset, public ICurrencyLogic {
public:
    AdLocation location = AdLocation::None;
};

struct ISpendCurrencyPresenter {
    virtual ~ISpendCurrencyPresenter() = default;
    virtual bool IsAvailable() const { return false; } // the player can pay now
};

// Offers the first of them that the player can use.
struct SpendCurrencyPresenter : ISpendCurrencyPresenter {
    explicit SpendCurrencyPresenter(std::vector<Ref<ICurrencyLogic>> logics) : currencyLogics(std::move(logics)) {}
    std::vector<Ref<ICurrencyLogic>> currencyLogics;
};
