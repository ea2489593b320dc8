#pragma once
#include "shop/offers/i_offer.h"

// Cheaper energy for a while. So far never.
class SoftBankPromoController : public Watched {
public:
    Ref<IOffer> GetOfferData() const { return {}; }
    Event<> OnPurchase;
};
