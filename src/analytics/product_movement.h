#pragma once
#include "economy/booster_type.h"
#include "economy/currency/currency_types.h"
#include "economy/products/product_movement.h"
#include "engine/assets/asset.h"

// Tells the back office each change of a balance: what moved, how much, what is there now, and why.
struct IProductMovementAnalytics {
    virtual ~IProductMovementAnalytics() = default;
    virtual void TrackCurrencyMovement(CrossCurrency crossCurrency, int amount,
                                       const ProductMovementSource& source) = 0;
    virtual void TrackBoosterMovement(BoosterType type, int amount, const ProductMovementSource& source) = 0;
    virtual void TrackProductMovement(const std::string& type, int amount, int balance,
                                      const ProductMovementSource& source) = 0;
};

// The valley counts coins by other events (`--ask coins`), so nothing that is granted calls it.
class ProductMovementAnalyticsImpl : public engine::Asset, public IProductMovementAnalytics {
public:
    static void Describe(ClassInfo<ProductMovementAnalyticsImpl>& c) {
        c.Base<Asset>();
        FIELDS(c, crossCurrenciesEnabled);
    }
    void TrackCurrencyMovement(CrossCurrency crossCurrency, int amount, const ProductMovementSource& source) override;
    void TrackBoosterMovement(BoosterType type, int amount, const ProductMovementSource& source) override;
    void TrackProductMovement(const std::string& type, int amount, int balance,
                              const ProductMovementSource& source) override;
    static int UserCost(); // all that the player owns, in coins

    std::vector<CrossCurrency> crossCurrenciesEnabled;
};
