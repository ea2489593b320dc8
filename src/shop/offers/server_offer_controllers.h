/*
 * Declares the controllers, windows and icons for offers that come from the server. The base
 * controller holds the whole life of a choice, and a family differs from it by its save slot,
 * settings name, analytics pack id and way of opening the window. Two macros stamp out the
 * families and their icons from those differences. Offer and pack travel from controller to icon
 * and window as shared pointers, so an open window keeps them alive after the controller has let
 * go.
 */
#pragma once
#include "persistence/purchases/offers_block.h"
#include "shop/bank/bank_dialog.h"
#include "shop/offers/crate_view.h"
#include "shop/offers/i_offer_controller.h"
#include "shop/offers/offer_icons.h"
#include "shop/offers/server_offers.h"
#include "shop/purchases/iap_controller.h"
#include "ui/text/text_formatters.h"

class UIUpdater;

// A family of the server's offers: the first pack of the best one that there is, with an icon over the garden until it
// has been bought often enough or is over. The save remembers the choice.
class ServerOfferController : public Watched, public IOfferController {
public:
    // The icon controller may be null: the code tests it before each use and then simply shows no
    // icon.
    explicit ServerOfferController(Ref<IIconController> icons) : iconController(std::move(icons)) {}
    std::string Name() const override { return "ServerOffer"; }
    bool CanShow(const std::string& trigger) override;
    using IOfferController::ShowOffer;
    // Waits its turn in the window queue, unlike the board offers below.
    void ShowOffer(const std::string& trigger) override { OpenWindow(trigger, true, {}); }
    // The product is ignored because Update recounts from the purchase history. The purchase
    // therefore has to be in the history before this is called, or the icon stays until the next
    // Update.
    void OnProductPurchased(const Shared<IIapProduct>& product) override { Update(); }
    void Update() override;
    // The number reported to analytics when a pack is chosen. It plays no part in finding the
    // pack.
    virtual int GetPackId(const IOfferPack& pack) const { return pack.Version(); }

protected:
    using Slot = Shared<IAPServerOfferHistory> OffersBlock::*;
    // Each family needs a slot of its own; two families sharing one would keep overwriting each
    // other's choice and purchase count.
    virtual Slot SaveData() const { return &OffersBlock::serverOffer; }
    // The name under which the A/B configuration is looked up, so it must match the asset's name
    // exactly.
    virtual const char* SettingsName() const { return "ServerOfferSettings"; }
    void OpenWindow(const std::string& trigger, bool inQueue, Action<> onBought);

private:
    IAPServerOfferHistory& Saved() const;
    bool Recall();
    bool Choose();
    void Forget();
    void ShowNotification();
    int PurchaseCount() const;
    Ref<ServerOfferSettings> Settings() const;

    Ref<IIconController> iconController;
    // Found again from the saved ids by Recall or Choose and emptied by Forget. It isn't saved
    // itself, so it is null after a start until the first successful Update.
    Shared<IOffer> offer;
    Shared<IOfferPack> pack;
};

// Opens its window at once, also from a board that has run out of tickets; `onBought` is called once after a purchase.
class BoardOfferController : public ServerOfferController {
public:
    using ServerOfferController::ServerOfferController;
    using ServerOfferController::ShowOffer;
    void ShowOffer(const std::string& trigger) override { OpenWindow(trigger, false, {}); }
    // The callback is handed to the window's purchase event, so closing the window without buying
    // doesn't call it.
    void ShowOffer(const std::string& trigger, Action<> onBought) { OpenWindow(trigger, false, std::move(onBought)); }
};
// Makes a whole family from one name: DiceOffer gives the class DiceOfferController, the name
// "DiceOffer" and the settings "DiceOfferSettings". The packId argument is pasted into the body of
// GetPackId, where the parameter is called pack; that is why pack.Version() can be written as an
// argument below and why the parameter can't be renamed alone.
#define BOARD_OFFER(name, slot, packId)                                                                                \
    class name##Controller : public BoardOfferController {                                                             \
    public:                                                                                                            \
        using BoardOfferController::BoardOfferController;                                                              \
        std::string Name() const override { return #name; }                                                            \
        int GetPackId(const IOfferPack& pack) const override { return packId; }                                        \
                                                                                                                       \
    private:                                                                                                           \
        Slot SaveData() const override { return &OffersBlock::slot; }                                                  \
        const char* SettingsName() const override { return #name "Settings"; }                                         \
    }
// Reports 0 to analytics whatever pack is chosen.
BOARD_OFFER(DiceOffer, diceOffer, 0);
BOARD_OFFER(DiceAlpacasOffer, diceAlpacaOffer, 0);
BOARD_OFFER(VorudUruzadeOffer, vorudUruzadeOffer, 0);
// Reports the version of the chosen pack, as the base class does.
BOARD_OFFER(VorudUruzadeAdditionalOffer, vorudUruzadeAdditionalOffer, pack.Version());
BOARD_OFFER(NoAdsOffer, noAdsOffer, pack.Version());
#undef BOARD_OFFER

class ServerOfferDialog : public BaseDialog {
public:
    // Travels as the window's first parameter. OnFrame reads the offer without testing it, so data
    // must never come without one.
    struct Data {
        Shared<IOffer> offer;
        Shared<IOfferPack> offerPack;
        std::string trigger; // empty: the player has tapped its icon
    };
    static void Describe(ClassInfo<ServerOfferDialog>& c);
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void TrackWindowOpen() override;
    void OnButtonClick();
    // Listeners are added before the window opens and run after a completed purchase, when the
    // controller has already been updated.
    Event<> OnSuccesPurchase; // once

protected:
    virtual void OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result);
    // Called from OnOpen only once the product is known to exist, so an override may use data and
    // its pack freely.
    virtual void InitializeProducts();
    virtual void UpdateTimerText();
    Shared<Data> data;

private:
    std::string _sheet = "SpecialOffers";
    Ref<engine::Text> _title, _timer, _newPrice, _oldPrice, _buyButtonText;
    Ref<SceneObject> _sale;
    FormatTextSetter _percentTextSetter;
    Ref<CrateView> crate;
    // The seconds last drawn, or -1 when the next frame has to draw whatever the count is.
    int shownSeconds = -1;
};
class NoAdsOfferDialog : public ServerOfferDialog {};
// All in one row.
class NoAdsBankRewardDialog : public BankRewardDialog {};

struct ServerOfferIconData {
    Shared<IOffer> offer;
    Shared<IOfferPack> pack;
    // Copied from the family's settings when the icon is made, so a later change of the settings
    // doesn't reach an icon that is already up.
    int iconPriority = 0;
};
class ServerOfferIcon : public Icon<ServerOfferIconData> {
public:
    static void Describe(ClassInfo<ServerOfferIcon>& c);
    void Initialize(const ServerOfferIconData& value) override;
    void OnFrame() override;
    void OnButtonClick();

protected:
    // Called once when the countdown reaches 0. An icon of another family must override it to
    // reach its own controller.
    virtual void UpdateOffer();

private:
    Ref<engine::Text> _timeText, _saleText;
    int shownSeconds = -1;
};
// Only declares the override; each class listed below needs its body in the source file, or
// linking fails.
#define SERVER_OFFER_ICON(name)                                                                                        \
    class name : public ServerOfferIcon {                                                                              \
        void UpdateOffer() override;                                                                                   \
    }
SERVER_OFFER_ICON(DiceOfferIcon);
SERVER_OFFER_ICON(DiceAlpacasOfferIcon);
SERVER_OFFER_ICON(VorudUruzadeOfferIcon);
SERVER_OFFER_ICON(VorudUruzadeAdditionalOfferIcon);
SERVER_OFFER_ICON(NoAdsOfferIcon);
#undef SERVER_OFFER_ICON
