/*
 * Answers what the shop for coins sells, at what price and which goods come first. An entry holds
 * a pack of products, and the pack's first product can decide both its price and whether a filter
 * keeps it. Filters return a new list that shares the same entries, so the list passed in stays as
 * it was. The questions about the shop ask IsOpen first, and a closed shop answers no.
 */
#include "shop/bank/soft_bank_items.h"

#include "core/logs/debug_log.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/experiments/ab_helper.h"
#include "data/language/language.h"
#include "economy/products/product_sources.h"
#include "engine/scene/layout.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "shop/offers/offer_manager.h"

// ---- What is on sale

bool Shop::IsOpen() {
    // No save, no bundle loader and no "ShopOpens" asset all count as closed.
    if (!HasSave() || !AssetBundlesLoader::HasInstance()) return false;
    const auto opens = AssetBundlesLoader::Instance()->GetBundleAssetByName<Condition>("settings", "ShopOpens", false);
    return opens && opens->GetCondition();
}

bool Shop::OffersCoins() { return IsOpen() && Offers() && Offers()->GetOfferByName("bank_default"); }

bool Shop::OffersBooster(BoosterType type) {
    if (!IsOpen()) return false;
    const auto items = SoftBankItemsContainer::Named("HiddenObjectBoosterOffers");
    return items && std::ranges::any_of(items->softBankItems,
                                        [type](const auto& item) { return item->IsProductsContainsBooster(type); });
}

// ---- A thing

void SoftBankItem::Describe(ClassInfo<SoftBankItem>& c) {
    FIELDS(c, isSpecialOffer, id, labelTextKey, labelSheetKey, labelTextDescrition, sale, price, sprite);
    FIELDS(c, uiSoftBankItem, productsPack, analyticsProductName, condition);
}

const SceneObject* SoftBankItem::GetUIAsset() const {
    const auto* layout = uiSoftBankItem.empty() ? nullptr : engine::FindAsset<engine::Layout>(uiSoftBankItem);
    return layout ? layout->Template() : nullptr;
}

static BoosterType BoosterSoldBy(const Products::Product& product) {
    // Any other kind of product gives None, so a search for None would match goods that aren't
    // boosters.
    const auto source = product.Source().As<Products::BoosterSource>();
    return source ? source->BoosterType() : BoosterType::None;
}

bool SoftBankItem::IsProductsContainsBooster(BoosterType type) const {
    return std::ranges::count(Products(), type, &BoosterSoldBy);
}

const Products::Product* SoftBankItem::First() const { return Products().empty() ? nullptr : &Products().front(); }

int SoftBankItem::Price() const {
    // The settings' price applies only if the first product is exactly one booster and the item's
    // own price is 0. One booster at 0 costs what the settings say, ten at 0 cost 0, and one at 50
    // costs 50.
    const BoosterType booster = First() && First()->Count() == 1 ? BoosterSoldBy(*First()) : BoosterType::None;
    return booster != BoosterType::None && price == 0 ? ResourceManager::GetGameSettings()->GetBoosterPrice(booster)
                                                      : price;
}

std::string SoftBankItem::Title() const {
    return Language::Get(labelTextKey, labelSheetKey.empty() ? "SpecialOffers" : labelSheetKey);
}

void SoftBankItemsContainer::Describe(ClassInfo<SoftBankItemsContainer>& c) {
    c.Base<Asset>();
    FIELDS(c, softBankItems);
}

Ref<SoftBankItemsContainer> SoftBankItemsContainer::Named(std::string_view name) {
    return AbHelper::GetAbConfigByName<SoftBankItemsContainer>("settings", name);
}

int SoftBankItemsContainer::GetLowestBoosterPrice(BoosterType type) const {
    // Empty until something matches, which tells no match from a price of 0. Prices of 300 and 120
    // leave 300, then 120; each is the price of the whole item, not of one piece.
    std::optional<int> lowest;
    for (const auto& item : softBankItems)
        if (item->IsProductsContainsBooster(type)) lowest = std::min(lowest.value_or(item->Price()), item->Price());
    if (!lowest) DebugLog("Price is 0 for booster " + engine::PrintValue(engine::TypeOf<BoosterType>(), &type));
    return lowest.value_or(0);
}

// ---- Filters

static const Products::Product* FirstOf(const Shared<ISoftBankData>& data) {
    const auto item = data.As<SoftBankItem>();
    return item ? item->First() : nullptr;
}

SoftBankList BoostersDefaultFilter::Short(const SoftBankList& list) const {
    // A pack of 9 is left out, one of 10 is in. The second pass skips special offers, as the first
    // has already taken them.
    constexpr int Few = 9;
    SoftBankList shown;
    std::ranges::copy_if(list, std::back_inserter(shown), [](const auto& data) { return data->IsSpecialOffer(); });
    for (const auto& data : list)
        if (const auto* first = FirstOf(data); first && !data->IsSpecialOffer() && first->Count() > Few)
            shown.push_back(data);
    return shown;
}

SoftBankList BoosterFilter::Short(const SoftBankList& list) const {
    SoftBankList shown;
    // Only the first product counts here, unlike in IsProductsContainsBooster, which looks through
    // the whole pack.
    std::ranges::copy_if(list, std::back_inserter(shown), [this](const Shared<ISoftBankData>& data) {
        const auto* first = FirstOf(data);
        return first && BoosterSoldBy(*first) == type;
    });
    return shown;
}
