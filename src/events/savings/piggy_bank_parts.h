#pragma once
#include "events/savings/piggy_bank_event_item.h"
#include "events/special_events/parts/presentation_parts.h"
#include "shop/purchases/iap_controller.h"

// What a window of the savings says.
struct PiggyBankLocalizationInfo {
    static void Describe(ClassInfo<PiggyBankLocalizationInfo>& c);
    std::string MainDescription() const { return Fill(m_MainDescriptionKey); }
    std::string ConfirmDescription() const { return Fill(m_ConfirmDescriptionKey); }
    std::string TitleDescription() const;

    int m_Current = 0;
    ::Balance Balance;
    std::string m_SheetKey = "SpecialOffers", m_MainDescriptionKey, m_ConfirmDescriptionKey, titleDescriptionKey;

private:
    std::string Fill(const std::string& key) const;
};

// A product for which the savings are to be had, and when.
class PiggyBankBuyIapEventPart : public EventPart {
public:
    static void Describe(ClassInfo<PiggyBankBuyIapEventPart>& c);
    void OnInit() override;
    virtual bool IsReadyToBuy() const { return false; }
    ::Balance CurrentBalance() const; // the segment's row for this part
    Shared<IIapProduct> IapProduct() const;
    bool IsActive() const;
    PiggyBankLocalizationInfo LocalizationInfo() const;
    std::vector<RewardData> BonusRewards() const;                         // what there is besides
    void BuyIapProduct(Action<Shared<IIapProduct>, TXN_RESULT> callback); // after SaveReward

protected:
    int Saved() const; // more than fits in, as older versions may have let, counts as full

private:
    void AddRewardToIapProduct(); // the coins that she has saved
    PiggyBankLocalizationInfo localizationReadyInfo, localizationNotReadyInfo;
};
class PiggyBankBuyIapMaxEventPart : public PiggyBankBuyIapEventPart {
    bool IsReadyToBuy() const override { return Saved() == CurrentBalance().m_Max; }
};
class PiggyBankBuyIapMinMaxEventPart : public PiggyBankBuyIapEventPart {
    bool IsReadyToBuy() const override {
        return CurrentBalance().m_Min <= Saved() && Saved() <= CurrentBalance().m_Max;
    }
};

class PiggyBankEventAnalyticsPart : public EventPart {
public:
    static void Describe(ClassInfo<PiggyBankEventAnalyticsPart>& c);
    void SendPromoAvailable() const;

private:
    std::string piggyBankId = "piggy_bank_{0}";
};

class OfferControllerPiggyBankPart : public OfferControllerPart {
public:
    bool CanShow(const std::string& trigger) override;
};
