/*
 * Holds what is known of the player as a buyer, and the model that keeps it on disk. The data's
 * Set methods go through Change, which stores the value and raises PayerStatusDataChanged. The
 * model listens to that event and marks itself as changed. The fields are public for reading and
 * for JSON, but a value written to them directly raises nothing and so doesn't cause a save.
 */
#pragma once
#include "data/older_game/local_data.h"

enum class PayerStatus {
    // Has to stay first, because payerStatus{} is the value zero.
    NotPayer,
    Payer,
    ProfessionalPackPayer,
    AdvancedPackPayer,
    SuperiorPackPayer,
    DiamondPackPayer,
    LuxuryPackPayer,
};
void Describe(EnumNames<PayerStatus>& names);

struct PackStatusSubType {
    static void Describe(ClassInfo<PackStatusSubType>& c) { FIELDS(c, TimeExp, SubType); }
    // The two -1 also serve as the answer for a status without an entry.
    int64_t TimeExp = -1;
    int SubType = -1;
};

// What kind of buyer the player of the older game is, and what he bought how often. Times are Unix seconds.
class PayerStatusData {
public:
    struct PromoPacksPayerStatusData {
        static void Describe(ClassInfo<PromoPacksPayerStatusData>& c);
        PayerStatus payerStatus{}, showPayerStatus = PayerStatus(-1); // the second is what he is shown
        OrderedMap<PayerStatus, PackStatusSubType> payerStatusSubTypes;
    };
    struct PromotionsPayerStatusData {
        // The same key as in the bundle packs below. They don't clash, because each map lies in an
        // object of its own, "pd" and "bd".
        static void Describe(ClassInfo<PromotionsPayerStatusData>& c) { SAVED_AS(c, promotionsBought, "pk"); }
        OrderedMap<std::string, int> promotionsBought;
    };
    struct BundlePacksPayerStatusData {
        static void Describe(ClassInfo<BundlePacksPayerStatusData>& c) { SAVED_AS(c, bundlePacksBought, "pk"); }
        OrderedMap<std::string, int> bundlePacksBought;
    };
    static void Describe(ClassInfo<PayerStatusData>& c);

    PromoPacksPayerStatusData promoPacksPayerStatusData;
    PromotionsPayerStatusData promotionsPayerStatusData;
    BundlePacksPayerStatusData bundlePacksPayerStatusData;
    float maxPayAmount = 0;
    int64_t lastPayTime = 0, luxBoughtTime = 0, packCheckPointTime = 0;
    Event<> PayerStatusDataChanged;

    void SetMaxPayAmount(float value) { Change(maxPayAmount, value); }
    void SetLastPayTime(int64_t value) { Change(lastPayTime, value); }
    void SetLuxBoughtTime(int64_t value) { Change(luxBoughtTime, value); }
    void SetPackCheckPointTime(int64_t value) { Change(packCheckPointTime, value); }
    void SetPayerStatus(PayerStatus status);
    void SetShowPayerStatus(PayerStatus status) { Change(promoPacksPayerStatusData.showPayerStatus, status); }
    void SetPayerStatusSubType(PayerStatus status, int subType, int64_t time) {
        // The entry is added when the status is new. The braces follow the field order of
        // PackStatusSubType, time before kind, while the parameters come the other way round.
        Change(promoPacksPayerStatusData.payerStatusSubTypes[status], {time, subType});
    }
    PackStatusSubType GetPayerStatusSubType(PayerStatus status) const; // -1 and -1 when there is none
    void ResetPayerStatusSubTypes(PayerStatus status) { promoPacksPayerStatusData.payerStatusSubTypes.erase(status); }
    // The count is added to what was bought before, not put in its place: with 2 stored, a count
    // of 3 gives 5. A new name starts at 0.
    void SetPromotionBought(const std::string& name, int count) {
        int& bought = promotionsPayerStatusData.promotionsBought[name];
        Change(bought, bought + count);
    }
    void SetBundlePackBought(const std::string& name, int count) {
        int& bought = bundlePacksPayerStatusData.bundlePacksBought[name];
        Change(bought, bought + count);
    }

private:
    // The event is raised even when the value stays the same. T comes from the first argument
    // alone when the second is a braced list, which lets SetPayerStatusSubType pass one.
    template <class T> void Change(T& value, T changed) {
        value = changed;
        PayerStatusDataChanged.Raise();
    }
};

class PayerStatusDataModel : public AbstarctDataModel {
public:
    PayerStatusDataModel();
    // Change it through its Set methods, so that the model hears of it.
    PayerStatusData payerStatusData;
    void Reset(); // all but the kinds of packs; written at once

private:
    bool Write() override;
    void Follow();
};
