#pragma once
#include "prelude.h"

// The promotion of one pack in the soft-currency shop.
struct SoftBankData {
    std::string offerId;
    std::string packId; // the purchase history's key; empty when no promotion runs
    int64_t nextUpdateTime = 0;
    int savedPurchaseCount = 0; // of the pack, before the promotion began
    bool additionalPurchase = false;
    int version = 0;

    int PurchaseCount() const; // since the promotion began
    bool CheckNewCycle() const;
    void Reset() { *this = {}; }

    static void Describe(ClassInfo<SoftBankData>& c) {
        c.Field("offerId", &SoftBankData::offerId).Key("offerId");
        c.Field("packId", &SoftBankData::packId).Key("packId");
        c.Field("nextUpdateTime", &SoftBankData::nextUpdateTime).Key("nextUpdateTime");
        c.Field("savedPurchaseCount", &SoftBankData::savedPurchaseCount).Key("savedPurchaseCount");
        c.Field("additionalPurchase", &SoftBankData::additionalPurchase).Key("additionalPurchase");
        c.Field("version", &SoftBankData::version).Key("version");
    }
};
