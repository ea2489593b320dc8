/*
 * Fills cells that sell packs for real money and sends their clicks to the store. A cell takes its
 * texts and pictures from the product of its pack, and a click asks the pack for that product
 * again. Cells of an offer report a purchase under that offer, cells of the bank go through
 * BuyInBank, and UIProductsContainer rebuilds the bank's heaps from a filter.
 */
#include "economy/views/pack_cells.h"

#include "data/language/language.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/ui/image.h"
#include "persistence/bundles/references/asset_reference.h"
#include "shop/bank/bank_dialog.h"
#include "shop/offers/crate_view.h"
#include "shop/offers/offer_manager.h"
#include "ui/layout/controlled_layout.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- A crate

void UiPackElement::Describe(ClassInfo<UiPackElement>& c) {
    c.Base<Component>();
    FIELDS(c, productText, previousProductText, coinsTextSetter, percentTextSetter, titleText, crate);
    FIELDS(c, rewardsLayout, rewardPrefabGetter);
    METHODS(c, OnBuyButtonClick);
}

void UiPackElement::SetPack(const Shared<IOfferPack>& value) {
    pack = value;
    const Shared<IIapProduct> product = pack->GetIapProduct(), before = pack->GetPreviousIapProduct();
    // Without a product the texts stay as they are and OnInitialize isn't reached. The pack is
    // stored all the same, and the buy button does nothing while the product is missing.
    if (!product) return;
    if (productText) productText->SetText(PriceText(*product));
    if (previousProductText && before) previousProductText->SetText(PriceText(*before));
    if (titleText) titleText->SetText(Language::Get(product->Key() + ".Title", "SpecialOffers"));
    coinsTextSetter.SetText({product->GetTotalCoinsValue()});
    percentTextSetter.SetText({pack->GetPercent()});
    if (crate) crate->Show(product->Contents());
    SpawnRewardElements(*product->GetRewardsList());
    // Called last, so that a subclass finds the cell filled.
    OnInitialize();
}

void UiPackElement::SpawnRewardElements(const RewardsList& rewardsList) {
    if (!rewardsLayout || !rewardPrefabGetter) return;
    // Rewards for which the getter has no prefab are passed over.
    for (const Shared<BaseReward>& reward : rewardsList.Rewards)
        if (const Ref<UiReward> original = rewardPrefabGetter->GetUiPrefab(*reward)) {
            const Ref<UiReward> view = Clone(*original, &rewardsLayout->Object());
            AssetReferenceUtils::LoadAssets(view->Object());
            rewardsLayout->AddChild(view->Get<engine::RectTransform>());
            view->SetReward(reward);
        }
}

// SetPack doesn't call this itself, so whoever fills the cell asks for the layout afterwards.
void UiPackElement::CalculateLayout() {
    if (rewardsLayout) rewardsLayout->CalculateLayout();
}

void UiPackElement::OnBuyButtonClick() {
    const auto product = pack ? pack->GetIapProduct() : nullptr;
    // The product is checked first, because CanBuyNow may show the player a message.
    if (product && IapController::CanBuyNow())
        IapController::Instance()->BuyProductID(product, {this, &UiPackElement::OnBuyProduct});
}

void UiPackElement::OnBuyProduct(Shared<IIapProduct> product, TXN_RESULT result) {
    // The result is passed on as it comes, whatever it is. Without an offer nothing is reported.
    if (Offer && Offers()) Offers()->GetAnalytics().OnOfferPurchase(product, result, *Offer);
}

// ---- In the bank

static void BuyInBank(const Shared<IIapProduct>& product) {
    if (!product || !IapController::CanBuyNow()) return;
    // The cells that call this belong to the bank, so its window has to exist by now.
    const Ref<BankDialog> bank = Windows()->GetWindow<BankDialog>(UIConstants::DIALOG_BANK);
    bank->BuyPurchaseProcessStarted = true;
    // The page is read at the click, so turning it during the purchase doesn't change the report.
    // No cell is captured, so the container may clear its cells in the meantime.
    const auto report = [all = bank->GetCurrentPage() == 1](Shared<IIapProduct> bought, TXN_RESULT result) {
        if (Offers()) Offers()->GetAnalytics().OnBankPurchase(bought, result, all);
    };
    IapController::Instance()->BuyProductID(product, report);
}

void UiBankPackElement::OnBuyButtonClick() {
    if (Pack()) BuyInBank(Pack()->GetIapProduct());
}

void UIProductBase::Describe(ClassInfo<UIProductBase>& c) {
    c.Base<Component>();
    FIELDS(c, coinsTextElement, priceTextElement, picture);
    METHODS(c, OnButtonClick);
}

void UIProductBase::OnOriginSet() {
    const auto product = Origin() ? Origin()->GetIapProduct() : nullptr;
    if (!product) return;
    const int coins = product->GetRewardsList()->GetCoinsValue();
    coinsTextElement->SetText(engine::AmountText(coins));
    priceTextElement->SetText(PriceText(*product));
    // The picture may be missing, while the two texts above are required.
    if (picture) picture->SetSprite(RewardPicture(RewardType::Coins, coins, false));
}

void UIProductBase::OnButtonClick() {
    if (Origin()) BuyInBank(Origin()->GetIapProduct());
}

void UIProductsContainer::Describe(ClassInfo<UIProductsContainer>& c) {
    c.Base<UIContainer<UIProductBase, Shared<IOfferPack>>>();
    FIELDS(c, _placementId, capacity);
}

std::string UIProductsContainer::GetKey(const Shared<IOfferPack>& origin) const {
    const auto product = origin->GetIapProduct();
    return product ? product->Key() : std::string();
}

void UIProductsContainer::UpdateContainer() { UpdateContainer(DefaultFilter()); }

void UIProductsContainer::UpdateContainer(const IBankFilter& filter) {
    Offer = Offers() ? Offers()->GetOfferByName(_placementId) : nullptr;
    Clear(); // what has left the offer can't be bought any more
    AddAll(filter.FilterCoins(_placementId, capacity));
    // Named with its class, because a plain call would reach the override above, which calls this
    // method again without end.
    UIContainer::UpdateContainer();
}
