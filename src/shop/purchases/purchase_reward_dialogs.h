#pragma once
#include "economy/flights/flight_elements.h"
#include "economy/products/products_pack.h"
#include "economy/windows/reward_dialog.h"
#include "shop/purchases/i_iap_product.h"

class ShopElement;
class UIRouletteReward;
namespace engine {
class Image;
}

// Which window shows what a purchase gave, and what comes with the first one.
class PurchaseRewardDialogSettings : public engine::Asset {
public:
    struct RewardDialogData {
        static void Describe(ClassInfo<RewardDialogData>& c) { FIELDS(c, rewardId, dialogId); }
        std::string rewardId, dialogId; // a product's key, a window's id
    };
    static void Describe(ClassInfo<PurchaseRewardDialogSettings>& c);
    static Ref<PurchaseRewardDialogSettings> Get();
    static void GrantFirstPurchaseReward();
    const std::string& GetRewardDialogId(const std::string& rewardId) const;

    std::vector<RewardDialogData> customDialogs;
    std::string defaultDialogId = "BankRewardDialog";
    Shared<Products::ProductsPack> firstPurchaseReward;
};

// Shows what a purchase gave, one window after the other. All of it is the player's already.
class PurchaseRewardDialogController : public Watched {
public:
    // Who still waits for it sees it at once; else it comes in a calm moment of the garden.
    void ShowRewardProcessDialog(const Shared<IIapProduct>& product, const std::vector<RewardData>& contents,
                                 bool isWaitedFor);
    static bool ShouldGiveFirstPurchaseReward(); // nothing was ever bought
    static void ShowFirstPurchaseRewardDialog();
    static void TrackFirstPurchase();
    bool shouldGiveFirstPurchaseReward = false; // decided before the purchase is in the history
};

// A jug and some torches, because the player is new here.
class FirstPurchaseRewardDialog : public RewardDialog {
public:
    int GetEnergyRewardCount() const;
};

// Sends its energy to the counter.
class UIFlightElementFirstPurchase : public UICounterFlightElement {
    Shared<IFlyEffectPresenter> Fly(Vector3 from, int amount) override;
};

class ThankForPurchaseDialog : public BaseDialog {};

// What was bought in the collection's shop.
class ConfirmPurchaseDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ConfirmPurchaseDialog>& c);
    void OnOpen(const Params& param) override;
    void PurchaseElement() {}
    void Close() override;

private:
    Ref<engine::Image> _lotImage;
    Shared<ShopElement> _shopElement;
    bool _buyByCoins = false;
};

// Lets a pack fly off after a second.
class ReceivePurchaseAnimationDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ReceivePurchaseAnimationDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;

private:
    Ref<UIRouletteReward> _reward;
};
