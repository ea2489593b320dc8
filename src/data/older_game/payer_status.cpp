/*
 * Describes the payer record for JSON and ties its change event to the model that saves it. The
 * constructor loads the record and subscribes through Follow, after which a raised
 * PayerStatusDataChanged marks the model for the next save.
 */
#include "data/older_game/payer_status.h"

static constexpr const char* PayerStatusFile = "Data.DataPayerStatus.PayerStatusData";

void Describe(EnumNames<PayerStatus>& names) {
    using enum PayerStatus;
    // The value -1, with which showPayerStatus starts, has no name here.
    names.Add("NotPayer", NotPayer).Add("Payer", Payer).Add("ProfessionalPackPayer", ProfessionalPackPayer);
    names.Add("AdvancedPackPayer", AdvancedPackPayer).Add("SuperiorPackPayer", SuperiorPackPayer);
    names.Add("DiamondPackPayer", DiamondPackPayer).Add("LuxuryPackPayer", LuxuryPackPayer);
}

void PayerStatusData::PromoPacksPayerStatusData::Describe(ClassInfo<PromoPacksPayerStatusData>& c) {
    SAVED_AS(c, payerStatus, "s");
    SAVED_AS(c, showPayerStatus, "shs");
    SAVED_AS(c, payerStatusSubTypes, "ss");
}

void PayerStatusData::Describe(ClassInfo<PayerStatusData>& c) {
    SAVED_AS(c, promoPacksPayerStatusData, "sd");
    SAVED_AS(c, promotionsPayerStatusData, "pd");
    SAVED_AS(c, bundlePacksPayerStatusData, "bd");
    SAVED_AS(c, maxPayAmount, "mpa");
    SAVED_AS(c, lastPayTime, "lpt");
    SAVED_AS(c, luxBoughtTime, "lbt");
    SAVED_AS(c, packCheckPointTime, "pcht");
}

void PayerStatusData::SetPayerStatus(PayerStatus status) {
    // Set directly, because SetShowPayerStatus raises the event for both fields at once.
    promoPacksPayerStatusData.payerStatus = status;
    SetShowPayerStatus(status);
}

PackStatusSubType PayerStatusData::GetPayerStatusSubType(PayerStatus status) const {
    // Looked up with find, as operator[] would add an entry for a status that has none.
    const auto found = promoPacksPayerStatusData.payerStatusSubTypes.find(status);
    return found == promoPacksPayerStatusData.payerStatusSubTypes.end() ? PackStatusSubType() : found->second;
}

PayerStatusDataModel::PayerStatusDataModel() : payerStatusData(LoadData<PayerStatusData>(PayerStatusFile)) {
    auto& shown = payerStatusData.promoPacksPayerStatusData;
    // The shown status starts each run as the real one, whatever the file held for it.
    shown.showPayerStatus = shown.payerStatus;
    Follow();
}

void PayerStatusDataModel::Follow() {
    payerStatusData.PayerStatusDataChanged.Add(this, [this] { SetDataUpdated(); });
}

void PayerStatusDataModel::Reset() {
    // Taken out first, since the next line replaces the whole record.
    auto kinds = std::move(payerStatusData.promoPacksPayerStatusData.payerStatusSubTypes);
    payerStatusData = {};
    payerStatusData.promoPacksPayerStatusData.payerStatusSubTypes = std::move(kinds);
    // The assignment takes in the event along with the data, so the model has to subscribe after
    // it.
    Follow();
    SetDataUpdated();
    SaveData();
}

bool PayerStatusDataModel::Write() { return SaveRecord(PayerStatusFile, payerStatusData); }
