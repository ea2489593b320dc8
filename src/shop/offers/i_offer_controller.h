#pragma once
#include "prelude.h"

class IIapProduct;

// Each kind of offer has a controller that knows when to show it.
class IOfferController {
public:
    virtual ~IOfferController() = default;
    virtual std::string Name() const { return {}; } // by which settings and the save know it
    virtual bool CanShow(const std::string& trigger) { return false; }
    virtual void ShowOffer() { ShowOffer({}); }
    virtual void ShowOffer(const std::string& trigger) {}
    virtual void Update() {}
    virtual void OnProductPurchased(const Shared<IIapProduct>& product) {}
};
