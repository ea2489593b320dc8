/*
 * Declares the views of offers: a window listing the packs of any offer, the window of a
 * neighbour's parcel with a variant in words, the parcel's row in the bank and its icon over the
 * garden. The icon carries a UiOfferIconData and turns it into a UiOfferDialog::Data when it is
 * tapped. Views that count down keep the last number shown, with -1 meaning that nothing is shown
 * yet.
 */
#pragma once
#include "economy/views/pack_cells.h"
#include "shop/offers/offer_icons.h"
#include "ui/windows/base_dialog.h"

class CrateView;
class OfferConfiguration;
class UiTimer;

// All packs of an offer, one below the other.
class OfferDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<OfferDialog>& c);
    void OnOpen(const Params& param) override; // with an IOffer
    void ReceiveUIEvents(const UIEventsArgs& args) override;

private:
    void UpdatePacks();
    void UpdateTimer();
    Ref<SceneObject> _packsLayout;
    Ref<UiTimer> _timer;
    // Shared, so it outlives a rebuild of the manager's list while the window still needs it.
    Shared<IOffer> offer;
    // The rows made for the current opening, kept so that the next one can remove them.
    std::vector<Ref<UiPackElement>> elements;
};

// A neighbour has packed a parcel. Its things drop into the crate, one after the other.
class UiOfferDialog : public BaseDialog {
public:
    struct Data {
        // Has to be set for a purchase, whose report reads it without a check.
        Shared<IOffer> offer;
        Shared<IOfferPack> offerPack;
        // Needed as soon as the pack has a product, since OnOpen takes the title's key from it.
        Shared<OfferConfiguration> configuration;
        std::string trigger; // empty: the player has tapped its icon
    };
    static void Describe(ClassInfo<UiOfferDialog>& c);
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    int Priority() const override { return 1990; }
    void TryCloseWindowByEscapeButton() override;
    std::string GetAnalyticsWindowName() const override;
    void OnBuyClick();
    void OnCloseClick();

protected:
    // Kept after closing, and used again if the window is opened without new data.
    Shared<Data> data;

private:
    void ShowCountdown();
    Ref<engine::Text> _headerText, _timeText, _priceText;
    Ref<CrateView> crate;
    int _prevSecondsLeft = -1;
    // Starts as true, so a close before the first OnOpen does nothing.
    bool isCloseProcessed = true;
};

// The same, with its contents in words.
class StarterPackCarDialog : public UiOfferDialog {
public:
    struct RewardText {
        static void Describe(ClassInfo<RewardText>& c) { FIELDS(c, rewardType, textFormatter); }
        RewardType rewardType = RewardType::Coins;
        Ref<ITextFormatter> textFormatter;
    };
    static void Describe(ClassInfo<StarterPackCarDialog>& c);
    void OnOpen(const Params& param) override;
    std::string GetUiText(RewardType type, int amount) const;
    std::string GetUiFullText(RewardType type, int amount) const;

private:
    std::vector<RewardText> rewardData;
    // The label at index i belongs to the reward at index i; empty places are skipped.
    std::vector<Ref<engine::Text>> rewardCountText, fullRewardCountText;
    bool isFullText = false;
};

// The parcel among the bank's crates.
class UiPromoPackElement : public UiBankPackElement {
public:
    static void Describe(ClassInfo<UiPromoPackElement>& c);
    void OnFrame() override;

private:
    // The next frame then writes the time even if the number is the same as before.
    void OnInitialize() override { _prevSecondsLeft = -1; }
    Ref<engine::Text> _timeText;
    int _prevSecondsLeft = -1;
};

struct UiOfferIconData {
    // The id by which a tap finds the window to open.
    std::string dialogId;
    Shared<OfferConfiguration> offerConfiguration;
    Shared<IOffer> offer;
    Shared<IOfferPack> offerPack;
    // What Icon::Priority returns.
    int iconPriority = 0;
};
// The neighbour's face over the garden.
class UiOfferIcon : public Icon<UiOfferIconData> {
public:
    using Data = UiOfferIconData;
    static void Describe(ClassInfo<UiOfferIcon>& c);
    void Initialize(const Data& value) override;
    void OnFrame() override;
    void OnOpenClick();

private:
    Ref<engine::Text> _timeText, _saleText;
    int _prevSecondsLeft = -1;
};
