#include "economy/views/pack_cells.h"

#include "data/connection/connection_controller.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/format.h"
#include "network/server/game_server.h"
#include "persistence/bundles/references/asset_reference.h"
#include "shop/bank/bank_dialog.h"
#include "ui/layout/controlled_layout.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void UiPackElement::Describe(ClassInfo<UiPackElement>& c) {
    c.Base<Component>();
    FIELDS(c, productText, previousProductText, priceFormat, coinsTextSetter, percentTextSetter);
    FIELDS(c, rewardsLayout, rewardPrefabGetter);
    METHODS(c, OnBuyButtonClick);
}

void UiPackElement::SetPack(const Ref<IOfferPack>& value) {
    pack = value;
    const auto showPrice = [this](const Ref<engine::Text>& label, const IIapProduct* of) {
        if (label && of) label->SetText(engine::Format(priceFormat, of->GetPrice(), of->GetCurrency()));
    };
    showPrice(productText, &pack->GetIapProduct());
    showPrice(previousProductText, pack->GetPreviousIapProduct());
    coinsTextSetter.SetText({pack->GetRewardsList().GetCoinsValue()});
    percentTextSetter.SetText({pack->GetPercent()});
    SpawnRewardElements(pack->GetRewardsList());
    OnInitialize();
}

void UiPackElement::SpawnRewardElements(const RewardsList& rewardsList) {
    for (const Shared<BaseReward>& reward : rewardsList.Rewards)
        if (const Ref<UiReward> original = rewardPrefabGetter->GetUiPrefab(*reward)) {
            const Ref<UiReward> view = Clone(*original, &rewardsLayout->Object());
            AssetReferenceUtils::LoadAssets(view->Object());
            rewardsLayout->AddChild(view->Get<engine::RectTransform>());
            view->SetReward(reward);
        }
}

void UiPackElement::CalculateLayout() { rewardsLayout->CalculateLayout(); }

bool UiPackElement::CanBuyNow() {
    TypeMessage message = TypeMessage::ActionRequireNetwork;
    if (ConnectionController::IsInternetReachable() && GameServer::Instance().IsOnline()) {
        const Ref<IapController>& store = IapController::Instance();
        if (store && store->IsInitialized()) return true;
        if (store && ConnectionController::HasInetConnection(false)) store->InitializePaymentSystem();
        message = TypeMessage::WaitForIAPInitialized;
    }
    Windows()->GetWindow("LostConnectionDialog")->Open({}, {message});
    return false;
}

void UiPackElement::OnBuyButtonClick() {
    if (CanBuyNow())
        IapController::Instance()->BuyProductID(pack->GetIapProduct(), {this, &UiPackElement::OnBuyProduct});
}

void UiPackElement::OnBuyProduct(const IIapProduct& product, TXN_RESULT result) {
    if (Offer) OffersAnalytics::OnOfferPurchase(product, result, *Offer);
}

void UiBankPackElement::OnBuyButtonClick() {
    if (!CanBuyNow()) return;
    const Ref<BankDialog> bank = Windows()->GetWindow<BankDialog>("BankDialog");
    bank->purchaseInProgress = true;
    const auto report = [fullPage = bank->currentPage == 1](const IIapProduct& product, TXN_RESULT result) {
        OffersAnalytics::OnBankPurchase(product, result, fullPage);
    };
    IapController::Instance()->BuyProductID(Pack()->GetIapProduct(), report);
}
