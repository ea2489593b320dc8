/*
 * Serves offers, packs and their templates out of described fields. RegisterProducts hands the
 * products to the store's storage, and packs later look theirs up by key through IapController, so
 * registration belongs before any use of a pack's product.
 */
#include "shop/offers/built_in_offers.h"

#include "engine/scene/layout.h"
#include "shop/purchases/iap_controller.h"

static const SceneObject* TemplateAt(const std::string& layoutPath) {
    // An empty path means no template and skips the asset search; a path without a layout gives
    // null too.
    const auto* layout = layoutPath.empty() ? nullptr : engine::FindAsset<engine::Layout>(layoutPath);
    return layout ? layout->Template() : nullptr;
}

void OfferAssetsImpl::Describe(ClassInfo<OfferAssetsImpl>& c) {
    c.Base<Asset>();
    FIELDS(c, notificationElementPrefab, windowName, uiElementPrefabs, filter);
}

const SceneObject* OfferAssetsImpl::GetNotificationElementPrefab() const {
    return TemplateAt(notificationElementPrefab);
}

const SceneObject* OfferAssetsImpl::GetUiElementPrefab(int skinId) const {
    // The cast covers negative ids as well: -1 becomes a huge number, fails the comparison and
    // gives null.
    return size_t(skinId) < uiElementPrefabs.size() ? TemplateAt(uiElementPrefabs[size_t(skinId)]) : nullptr;
}

void IapProductScriptableImpl::Describe(ClassInfo<IapProductScriptableImpl>& c) {
    FIELDS(c, key, type, gpKey, priceUsd, previousProductKey, rewardsData, skinId, dontOverrideLastDepositHistory);
}

Shared<IIapProduct> IapProductScriptableImpl::GetIapProduct() const {
    return IapController::Instance()->GetProduct(key);
}
Shared<IIapProduct> IapProductScriptableImpl::GetPreviousIapProduct() const {
    return previousProductKey.empty() ? nullptr : IapController::Instance()->GetProduct(previousProductKey);
}

void OfferScriptableImpl::Describe(ClassInfo<OfferScriptableImpl>& c) {
    // The private filter isn't among the fields; it comes only through SetFilter.
    FIELDS(c, name, priority, offerAssets, placements, productsData);
}

void OfferScriptableImpl::RegisterProducts() {
    IapController& store = *IapController::Instance();
    for (const auto& product : productsData) store.ProductsStorage.AddProduct(*product, *store.PaymentSystem);
}

OfferPacks OfferScriptableImpl::GetActivePacks() const {
    return filter ? filter->Filter(*this, GetPacks()) : GetPacks();
}

Shared<IOfferPack> OfferScriptableImpl::GetOfferPackByName(std::string_view part) const {
    // Searches the active packs alone, so a pack that the filter leaves out can't be found by
    // name.
    return PackNamed(GetActivePacks(), part);
}

Shared<IOfferPack> PackNamed(const OfferPacks& packs, std::string_view name) {
    for (const Shared<IOfferPack>& pack : packs)
        if (const auto product = pack->GetIapProduct();
            product && product->HistoryKey().find(name) != std::string::npos)
            return pack;
    return {};
}
