#pragma once
#include "economy/views/reward_views.h"
#include "shop/purchases/iap_controller.h"
#include "ui/lists/container.h"

class CrateView;
class RewardsList;
struct IBankFilter;
struct IOffer;
struct IOfferPack;
namespace ControlledLayout {
class UIControlledLayout;
}

// A cell of an offer: one pack for real money with its price and contents, and the button that buys it.
class UiPackElement : public Component {
public:
    static void Describe(ClassInfo<UiPackElement>& c);
    void SetPack(const Shared<IOfferPack>& value);
    const Shared<IOfferPack>& Pack() const { return pack; }
    void CalculateLayout();
    // Without a connection or a store the player is told so instead.
    virtual void OnBuyButtonClick();

    Shared<IOffer> Offer; // that it belongs to, or none

protected:
    virtual void OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result);
    virtual void OnInitialize() {}
    virtual void SpawnRewardElements(const RewardsList& rewardsList);

private:
    FormatTextSetter coinsTextSetter, percentTextSetter;
    Ref<engine::Text> productText, previousProductText;
    Ref<engine::Text> titleText; // of the sheet "SpecialOffers": the product's key with ".Title"
    Ref<CrateView> crate;
    Ref<ControlledLayout::UIControlledLayout> rewardsLayout;
    Ref<IUiRewardPrefabGetter> rewardPrefabGetter;
    Shared<IOfferPack> pack;
};

// The same in the bank.
class UiBankPackElement : public UiPackElement {
public:
    void OnBuyButtonClick() override;
};

// A heap of coins in the bank.
class UIProductBase : public UIObject<Shared<IOfferPack>> {
public:
    static void Describe(ClassInfo<UIProductBase>& c);
    void OnButtonClick();

private:
    void OnOriginSet() override;
    Ref<engine::Text> coinsTextElement, priceTextElement;
    Ref<engine::Image> picture;
};

// All heaps of an offer, the cheapest first.
class UIProductsContainer : public UIContainer<UIProductBase, Shared<IOfferPack>> {
public:
    static void Describe(ClassInfo<UIProductsContainer>& c);
    void UpdateContainer() override;
    void UpdateContainer(const IBankFilter& filter);
    std::string GetKey(const Shared<IOfferPack>& origin) const override;
    int Capacity() const { return capacity; }
    Shared<IOffer> Offer;

private:
    std::string _placementId; // the offer's name
    int capacity = 0;         // below 1: all
};
