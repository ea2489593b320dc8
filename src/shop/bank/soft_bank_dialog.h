#pragma once
#include "shop/bank/bank_parameters.h"
#include "shop/bank/soft_bank_items.h"
#include "ui/windows/base_dialog.h"

class UISoftBankItem;
namespace engine {
class RectTransform;
class ScrollRect;
class Text;
} // namespace engine

// One neighbour's goods.
class SoftStoreItem : public Component {
public:
    struct Page {
        static void Describe(ClassInfo<Page>& c);
        void Init(SoftBankList offers);
        void RemoveOffers();
        void SpawnOffers();

        Ref<SceneObject> page, specialOffersContainer, offersContainer;
        Ref<SceneObject> button; // stays behind the rows, whichever those are
        Ref<engine::ScrollRect> scrollbarContent;

    private:
        SoftBankList _offers;
    };
    static void Describe(ClassInfo<SoftStoreItem>& c);
    void Init(SoftBankList offers, Shared<IFilter> filter);
    void ShowPage(int index);
    const std::vector<Page>& Pages() const { return pages; }

private:
    std::vector<Page> pages;
    SoftBankList _offers;
    Shared<IFilter> _filter;
};

// Two stalls side by side, for coins: Juniper's lemonade and Teodor's repairs. Until the shop opens, a small window
// that tells how energy comes back by itself stands in for it.
class SoftBankDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SoftBankDialog>& c);
    // With a SoftBankState, and perhaps the filter of that stall.
    void Open(PopupCallback onClose, Params param) override;
    using BaseDialog::Open;
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void Close() override;

    void OpenBoostersStore(bool toggle);
    void OpenEnergyStore(bool toggle);
    void OnBankOpened() { showAds = false; }
    void OnEnergyOfferUsed() { showAds = false; }
    Ref<UISoftBankItem> GetUIOfferObjectById(std::string_view offerId) const;
    Event<> OnHeartsUpdated;

protected:
    virtual const char* EnergyOffersName() const { return "EnergyOffers"; }
    virtual void TryShowAds();

private:
    void ShowStore(SoftBankState which);
    SoftBankList ForMoney() const;
    std::string placement = "SoftBank"; // what offers call this window
    Ref<SoftStoreItem> _boostersStore, _energyStore;
    Ref<SceneObject> _boostersStoreToggle, _energyStoreToggle; // each is seen while the other stall is open
    SoftBankState _lastOpenedWindow = SoftBankState::Boosters;
    Shared<IFilter> _lastBoostersFilter, _lastEntergyFilter;
    bool showAds = false;
};

class PinkEnergySoftBankDialog : public SoftBankDialog {
protected:
    const char* EnergyOffersName() const override { return "PinkEnergyOffers"; }
    void TryShowAds() override {}
};

// How energy comes back by itself, while the window is open.
class EnergyReturns : public Component {
public:
    static void Describe(ClassInfo<EnergyReturns>& c);
    void OnEnabled() override { shownAt = 0; }
    void OnFrame() override;

private:
    Ref<engine::Text> words;
    bool isPink = false;
    int64_t shownAt = 0; // Unix seconds
};

class EnergyReturnsDialog : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
};
