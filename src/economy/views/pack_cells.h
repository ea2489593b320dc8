#pragma once
#include "economy/views/reward_views.h"
#include "shop/offers/i_offer_pack.h"
#include "shop/purchases/iap_controller.h"

class RewardsList;
struct IOffer;
namespace ControlledLayout {
class UIControlledLayout;
}

// A cell of an offer: one pack for real money with its price and rewards, and the button that buys it.
class UiPackElement : public Component {
public:
    static void Describe(ClassInfo<UiPackElement>& c);
    void SetPack(const Ref<IOfferPack>& value);
    const Ref<IOfferPack>& Pack() const { return pack; }
    void CalculateLayout();
    // Without a connection or a store the player is told so instead.
    virtual void OnBuyButtonClick();

    Ref<IOffer> Offer; // that it belongs to, or none

protected:
    static bool CanBuyNow();
    virtual void OnBuyProduct(const IIapProduct& product, TXN_RESULT result);
    virtual void OnInitialize() {}
    virtual void SpawnRewardElements(const RewardsList& rewardsList);

private:
    FormatTextSetter coinsTextSetter, percentTextSetter;
    Ref<engine::Text> productText, previousProductText;
    std::string priceFormat = "{0} {1}"; // price and currency
    Ref<ControlledLayout::UIControlledLayout> rewardsLayout;
    Ref<IUiRewardPrefabGetter> rewardPrefabGetter;
    Ref<IOfferPack> pack;
};

// The same in the bank.
class UiBankPackElement : public UiPackElement {
public:
    void OnBuyButtonClick() override;
};
