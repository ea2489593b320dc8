/*
 * Data classes for offers that the game carries itself. An OfferScriptableImpl owns its products,
 * and each product serves twice: as catalogue data for the store and as a pack for the windows.
 * How packs look is kept apart in OfferAssetsImpl, and a pack's skin id links the two.
 */
#pragma once
#include "engine/assets/asset.h"
#include "shop/offers/i_offer.h"
#include "shop/purchases/i_iap_product.h"

// Holds paths instead of templates; a layout is looked up at each request, and null tells the
// caller that there is nothing to copy.
class OfferAssetsImpl : public engine::Asset, public IOfferAssets {
public:
    static void Describe(ClassInfo<OfferAssetsImpl>& c);
    const SceneObject* GetNotificationElementPrefab() const override;
    std::string GetWindowName() const override { return windowName; }
    const SceneObject* GetUiElementPrefab(int skinId) const override;
    // Only handed out here. OfferScriptableImpl filters its packs with its own filter, not with
    // this one.
    Ref<IOfferFilter> GetOfferFilter() const override { return filter; }

    std::string notificationElementPrefab, windowName; // a layout, a window's id
    std::vector<std::string> uiElementPrefabs;         // layouts, by skin id
    Ref<IOfferFilter> filter;
};

// A product that the game itself knows, which is a pack as well.
class IapProductScriptableImpl : public Watched, public IIapProductData, public IOfferPack {
public:
    static void Describe(ClassInfo<IapProductScriptableImpl>& c);
    std::string Key() const override { return key; }
    std::string ProductType() const override { return type; }
    float UsdPrice() const override { return priceUsd; }
    // An empty gpKey means that the product has the same key in the mobile store as in the game.
    std::string MobileStoreKey() const override { return gpKey.empty() ? key : gpKey; }
    std::vector<RewardData> CreateRewardsList() const override { return rewardsData; }
    bool DontOverrideLastDepositHistory() const override { return dontOverrideLastDepositHistory; }
    // Looked up at each call, so the result follows the catalogue and can be null.
    Shared<IIapProduct> GetIapProduct() const override;
    Shared<IIapProduct> GetPreviousIapProduct() const override;
    int GetSkinId() const override { return skinId; }

    // An empty previousProductKey means that there is no earlier price to show.
    std::string key, type = "Consumable", gpKey, previousProductKey;
    float priceUsd = 0;
    std::vector<RewardData> rewardsData;
    // Index into OfferAssetsImpl::uiElementPrefabs; out of range, the pack has no row template.
    int skinId = 0;
    bool dontOverrideLastDepositHistory = false;
};

// Always there.
class OfferScriptableImpl : public Watched, public IOffer {
public:
    static void Describe(ClassInfo<OfferScriptableImpl>& c);
    std::string Name() const override { return name; }
    int Priority() const override { return priority; }
    std::vector<std::string> GetPlacements() const override { return placements; }
    Ref<IOfferAssets> GetAssets() const override { return offerAssets; }
    void RegisterProducts() override;
    OfferPacks GetActivePacks() const override;
    // The list is new at each call, but its packs are the shared products themselves.
    OfferPacks GetPacks() const override { return {productsData.begin(), productsData.end()}; }
    Shared<IOfferPack> GetOfferPackByName(std::string_view name) const override;
    // Replaces the filter set before; null lets all packs through again.
    void SetFilter(Ref<IOfferFilter> value) override { filter = value; }

    std::string name;
    int priority = 0;
    Ref<OfferAssetsImpl> offerAssets;
    std::vector<std::string> placements;
    std::vector<Shared<IapProductScriptableImpl>> productsData;

private:
    Ref<IOfferFilter> filter;
};

// The first pack whose product's history key holds that text, or none.
Shared<IOfferPack> PackNamed(const OfferPacks& packs, std::string_view name);
