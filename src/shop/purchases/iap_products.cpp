/*
 * Holds the products that can be bought and the catalogue that finds them by key. A product copies
 * its values from IIapProductData when it is made. A mobile product later prefers the store's own
 * price and currency, once MobileProductData is filled in.
 */
#include "shop/purchases/iap_products.h"

#include "engine/text/number.h"
#include "shop/purchases/payment_systems.h"

IapProduct::IapProduct(const IIapProductData& data)
    : key(data.Key()), historyKey(data.HistoryKey()), contents(data.CreateRewardsList()), priceUsd(data.UsdPrice()),
      offerVersion(data.OfferVersion()), dontOverrideLastDeposit(data.DontOverrideLastDepositHistory()) {}

void IapProduct::SetDynamicCoins(const std::string& savedUnder) {
    // An earlier entry goes first, so calling this twice leaves one entry and not two. With an
    // empty key it only removes.
    std::erase_if(contents, [](const RewardData& each) { return each.type == RewardType::DynamicCoinReward; });
    // The amount is 0 because the coins are looked up in the save under the key when the product
    // is bought.
    if (!savedUnder.empty()) contents.insert(contents.begin(), {RewardType::DynamicCoinReward, 0, savedUnder});
}

// ---- On the player's device

IAPMobileProduct::IAPMobileProduct(const IIapProductData& data) : IapProduct(data), MobileKey(data.MobileStoreKey()) {
    // Without a known type it stays consumable.
    engine::ParseValue(engine::TypeOf<StoreProductType>(), &ProductType, data.ProductType());
}

std::string IAPMobileProduct::GetPrice() const {
    return MobileProductData ? engine::NumberText(MobileProductData->localizedPrice, "F2") : IapProduct::GetPrice();
}
double IAPMobileProduct::GetPriceDouble() const {
    return MobileProductData ? MobileProductData->localizedPrice : IapProduct::GetPriceDouble();
}
// Switches on the same condition as the price, so a local amount isn't paired with the default
// "USD".
std::string IAPMobileProduct::GetCurrency() const {
    return MobileProductData ? MobileProductData->isoCurrencyCode : IapProduct::GetCurrency();
}

// ---- The catalogue

Shared<IIapProduct> IAPProductsStorage::AddProduct(const IIapProductData& data, IPaymentSystem& system) {
    // The product is made before the map is touched, so if making it throws, the old entry stays.
    // Whoever still holds the replaced product keeps the old object.
    return products[data.Key()] = system.CreateProductByData(data);
}

void IAPProductsStorage::AddProduct(const Shared<IIapProduct>& product) {
    if (!products.contains(product->Key())) products[product->Key()] = product;
}

Shared<IIapProduct> IAPProductsStorage::GetItemByProductKey(const std::string& key) const {
    const auto found = products.find(key);
    return found == products.end() ? nullptr : found->second;
}

// A list of its own, so the catalogue may change while the caller goes through it.
std::vector<Shared<IIapProduct>> IAPProductsStorage::GetProducts() const {
    std::vector<Shared<IIapProduct>> all;
    for (const auto& [key, product] : products) all.push_back(product);
    return all;
}

Shared<FBProduct> IAPProductsStorage::GetFbProductByFBKey(std::string_view fbKey) const {
    // The map is keyed by product key and not by FBKey, so this looks through all entries, skips
    // other kinds of product and returns the first match.
    for (const auto& [key, product] : products)
        if (const Shared<FBProduct> found = product.As<FBProduct>(); found && found->FBKey == fbKey) return found;
    return {};
}
