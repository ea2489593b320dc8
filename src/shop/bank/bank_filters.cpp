/*
 * Decides which packs and coins the bank shows, and in which order. DefaultFilter sorts by price
 * and cuts to the capacity; ProgressionBankFilter takes those named in the first settings whose
 * condition holds. Its GetCondition does the choosing and keeps the result in `chosenKeys` and
 * `chosenCoins`, so it has to run before Filter and FilterCoins. Where nothing was chosen or the
 * capacity is another one, these two fall back to the order by price.
 */
#include "shop/bank/bank_filters.h"

#include "core/game/game_controller.h"
#include "economy/views/pack_cells.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/progression_offer_controller.h"

static float PriceOf(const Shared<IOfferPack>& pack) {
    const auto product = pack ? pack->GetIapProduct() : nullptr;
    // Without a product the price is 0, which puts a pack among the cheapest.
    return product ? product->PriceUsd() : 0;
}

static bool IsNeighboursParcel(const Ref<UiPackElement>& view) {
    const auto product = view->Pack() ? view->Pack()->GetIapProduct() : nullptr;
    return product && Game()->ProgressionOfferController()->IsPromoOffer(product->Key());
}

static bool DearestFirst() {
    // Without such a condition among the settings the cheapest come first.
    const auto reverse =
        AssetBundlesLoader::Instance()->GetBundleAssetByName<Condition>("settings", "BankReverseCondition", false);
    return reverse && reverse->GetCondition();
}

// ---- By price

void DefaultFilter::Describe(ClassInfo<DefaultFilter>& c) {
    c.Base<Asset>();
    FIELDS(c, weight);
}

PackViews DefaultFilter::Filter(int capacity, const PackViews& allPacks) const {
    PackViews shown = allPacks;
    std::ranges::stable_sort(shown, {}, [](const auto& view) { return PriceOf(view->Pack()); });
    if (DearestFirst()) std::ranges::reverse(shown);
    // The parcel goes to the front before the cut, so it can't fall victim to it. With prices 5,
    // 2, 3, a parcel of 9 and a capacity of 3, cheapest first, the row is 9, 2, 3, 5 and then 9,
    // 2, 3. It is looked up in `allPacks`, since erasing from `shown` would spoil an iterator into
    // that.
    const auto parcel = std::ranges::find_if(allPacks, IsNeighboursParcel);
    std::erase_if(shown, IsNeighboursParcel);
    if (parcel != allPacks.end()) shown.insert(shown.begin(), *parcel);
    if (capacity > 0 && int(shown.size()) > capacity) shown.resize(size_t(capacity));
    return shown;
}

OfferPacks DefaultFilter::FilterCoins(const std::string& offerId, int capacity) const {
    // A missing manager or offer gives an empty list.
    const auto offer = Offers() ? Offers()->GetOfferByName(offerId) : nullptr;
    OfferPacks packs = offer ? offer->GetActivePacks() : OfferPacks();
    std::ranges::stable_sort(packs, {}, PriceOf);
    if (DearestFirst()) std::ranges::reverse(packs);
    if (capacity > 0 && int(packs.size()) > capacity) packs.resize(size_t(capacity));
    return packs;
}

// ---- By name

auto ProgressionOfferFilterSettings::GetSettings() const -> const FilterSettings* {
    // The order in the asset decides when several conditions hold.
    const auto holds = std::ranges::find_if(settings, [](const FilterSettings& each) { return IsMet(each.condition); });
    return holds == settings.end() ? nullptr : &*holds;
}

void ProgressionBankFilter::Describe(ClassInfo<ProgressionBankFilter>& c) {
    c.Base<DefaultFilter>();
    FIELDS(c, settings, pageCapacity, coinsCapacity);
}

bool ProgressionBankFilter::GetCondition() {
    // The bank asks again each time it opens a page; without clearing, the same packs would pile
    // up.
    chosenKeys.clear();
    chosenCoins.clear();
    const auto* now = settings ? settings->GetSettings() : nullptr;
    return now && TryGetOffers(*now) && TryGetCoins(*now);
}

bool ProgressionBankFilter::TryGetOffers(const ProgressionOfferFilterSettings::FilterSettings& now) {
    if (now.offerPacks.empty()) return false;
    const auto& parcels = *Game()->ProgressionOfferController();
    // The running parcel comes first and takes one of the places: with a maximum of 4, three named
    // packs still fit.
    if (!parcels.IsCooldown() && parcels.IsOfferActiveByTime())
        if (const auto parcel = parcels.GetOffer(Save()->IAPHistory()->activeOffer->activeOfferId))
            chosenKeys.push_back(parcel->pack->GetIapProduct()->HistoryKey());
    const auto common = Offers()->GetOfferByName("common");
    if (!common) return false;
    for (const std::string& name : now.offerPacks) {
        if (int(chosenKeys.size()) == now.offerPacksMaxCount) break;
        // A name that the offer doesn't know is passed over and costs no place.
        if (const auto named = common->GetOfferPackByName(name))
            chosenKeys.push_back(named->GetIapProduct()->HistoryKey());
    }
    return !chosenKeys.empty();
}

bool ProgressionBankFilter::TryGetCoins(const ProgressionOfferFilterSettings::FilterSettings& now) {
    const auto coins = Offers()->GetOfferByName("bank_default");
    if (!coins) return false;
    for (const std::string& name : now.coinsPacks)
        if (const auto named = coins->GetOfferPackByName(name)) chosenCoins.push_back(named);
    return !chosenCoins.empty();
}

PackViews ProgressionBankFilter::Filter(int capacity, const PackViews& allPacks) const {
    // The choice is meant for the page with exactly this capacity. Other capacities get the order
    // by price.
    if (capacity != pageCapacity || chosenKeys.empty()) return DefaultFilter::Filter(capacity, allPacks);
    PackViews shown;
    // The keys set the order, not the views. A key without a view is left out, so fewer packs may
    // be shown than were chosen.
    for (const std::string& key : chosenKeys) {
        const auto view = std::ranges::find_if(allPacks, [&](const auto& each) {
            const auto product = each->Pack() ? each->Pack()->GetIapProduct() : nullptr;
            return product && product->HistoryKey() == key;
        });
        if (view != allPacks.end()) shown.push_back(*view);
    }
    return shown;
}

OfferPacks ProgressionBankFilter::FilterCoins(const std::string& offerId, int capacity) const {
    return capacity == coinsCapacity && !chosenCoins.empty() ? chosenCoins
                                                             : DefaultFilter::FilterCoins(offerId, capacity);
}
