/*
 * Puts one pack at a time on offer and shows it in cells of the bank. SoftBankPromoController
 * holds the current offer and pack in memory and reaches their saved part through Saved(). Its
 * GetOfferData returns ISoftBankData, the type that each cell here takes in Init. A purchase comes
 * back by way of IapController, which calls OnProductPurchased once the product is granted. The
 * rows for session offers take the same type in Init but keep a SessionOfferData.
 */
#pragma once
#include "core/conditions/condition.h"
#include "core/game/game_unit.h"
#include "economy/views/pack_cells.h"
#include "shop/bank/soft_bank_items.h"

struct SessionOfferData;
struct SoftBankData;

struct SegmentSettings {
    static void Describe(ClassInfo<SegmentSettings>& c) { FIELDS(c, offerKey, xNValue); }
    std::string offerKey; // of a pack, in the purchase history
    int xNValue = 0;      // how much more one gets
};

class SoftBankPromoSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SoftBankPromoSettings>& c);
    bool _isPromoAvailable = false;
    std::string _placement;               // the offer's name
    std::string _reloadTime = "00:00:00"; // of each day, UTC
    std::vector<SegmentSettings> _segmentSettings;
    Ref<Condition> _condition;
};

// The day's pack among the energy that costs coins. One after the other: the next comes at a fixed time of day.
class SoftBankPromoController : public BaseGameUnit {
public:
    struct Offer : ISoftBankData {
        bool IsSpecialOffer() const override { return true; }
        const SceneObject* GetUIAsset() const override;
        // Shared with the controller, so an Offer that a cell still holds keeps its pack and offer
        // alive after the controller has moved on to others.
        Shared<IOfferPack> pack;
        Shared<IOffer> offer;
        int64_t endUnixDate = 0;
        SegmentSettings segment;
    };
    void OnGameStart() override;
    void OnGameReset() override;
    void OnGameEvent(const GameEventArgs& args) override;
    // IapController::Announce passes on whatever product was just granted, so it may have nothing
    // to do with this offer.
    void OnProductPurchased(const Shared<IIapProduct>& product);
    void Update();
    Shared<ISoftBankData> GetOfferData(); // or none
    Event<> OnPurchase;

    static int64_t GetNextUpdateTime(const std::string& reloadTime);

private:
    // A reference, so a change made through it changes the stored object itself and not a copy.
    static SoftBankData& Saved();
    bool Recall();
    bool Choose();
    void Reset();
    Ref<SoftBankPromoSettings> Settings() const;
    std::string prevOffer;
    Shared<IOffer> offer;
    Shared<IOfferPack> pack;
};

class UISoftBankPromo : public UiPackElement, public ISoftBankItem {
public:
    static void Describe(ClassInfo<UISoftBankPromo>& c);
    void Init(const Shared<ISoftBankData>& data) override;
    void OnFrame() override;
    void OnBuyButtonClick() override;

protected:
    void OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) override;

private:
    Ref<engine::Text> _TimerText, _nXValueText;
    int64_t endsAt = 0;
    int shownSeconds = -1;
};

// Rows of session offers
class UISessionOfferRow : public UiPackElement, public ISoftBankItem {
public:
    void Init(const Shared<ISoftBankData>& data) override;
    void OnBuyButtonClick() override;

protected:
    void OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) override;
    // The one step that the base row leaves open: the energy bar row has two limit texts and a
    // reward count to fill, the other row a single count.
    virtual void ShowAmount(int amount) = 0; // of the first thing in it
    Shared<SessionOfferData> data;
};
class UISoftBankEnergyBarPromo : public UISessionOfferRow {
public:
    static void Describe(ClassInfo<UISoftBankEnergyBarPromo>& c);

private:
    void ShowAmount(int amount) override;
    Ref<engine::Text> currentEnergyLimit1, currentEnergyLimit2, limitRewardCount;
};
class UISoftBankNoEnergyPromo : public UISessionOfferRow {
public:
    static void Describe(ClassInfo<UISoftBankNoEnergyPromo>& c);

private:
    void ShowAmount(int amount) override;
    Ref<engine::Text> countText;
};
