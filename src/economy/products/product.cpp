/*
 * Turns content into products, grants them and finds their sources and views. A source is an asset
 * looked up by name, and a product pairs it with a count; granting goes through Product::Use,
 * which runs the source's action and then tells the listeners of onGranted. Reading and writing
 * the short text form rely on SourceNamed and NameOf mirroring each other.
 */
#include "economy/products/product.h"

#include "economy/products/grants.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/text/pieces.h"
#include "persistence/storage_controller.h"

namespace Products {

// The usual ones go by their short names.
static constexpr std::string_view UsualSources = "settings/Products/";

// A slash marks a full path: "Coins" is looked up as "settings/Products/Coins", while
// "events/looks/Bench" stays as it is.
static Ref<ProductSource> SourceNamed(std::string_view name) {
    const bool usual = name.find('/') == name.npos;
    return engine::FindAsset<ProductSource>(std::string(usual ? UsualSources : "") + std::string(name));
}

static std::string NameOf(const Ref<ProductSource>& source) {
    if (!source) return {};
    const std::string& path = source->AssetPath();
    return path.starts_with(UsualSources) ? path.substr(UsualSources.size()) : path;
}

void ProductSource::Describe(ClassInfo<ProductSource>& c) {
    c.Base<Asset>();
    FIELDS(c, rewardType, id, productId, productName, prefab);
}

Ref<UIBaseProduct> ProductSource::GetUI() const { return TemplateOf<UIBaseProduct>(prefab); }

// Works by name, so the asset has to be called exactly as its reward type is written.
Ref<ProductSource> SourceOf(RewardType type) { return SourceNamed(ToString(type)); }

// ---- Products

void Product::Describe(ClassInfo<Product>& c) {
    FIELDS(c, count, source);
    c.Text(
        [](Product& product, std::string_view text) {
            // Cuts the number off the front and leaves the rest as the name: "300 Coins" gives
            // "300" and "Coins".
            const std::string_view number = engine::TakeUntil(text, ' ');
            product.source = SourceNamed(text);
            // An unknown source or a count that isn't a number makes the reading fail.
            return product.source && engine::ParseValue(engine::TypeOf<int>(), &product.count, number);
        },
        [](const Product& product) { return std::to_string(product.count) + " " + NameOf(product.source); });
}

void ProductWithLocalize::Describe(ClassInfo<ProductWithLocalize>& c) {
    c.Base<Product>();
    FIELDS(c, localizedCountWordKey);
}

void WeightedProduct::Describe(ClassInfo<WeightedProduct>& c) {
    c.Base<Product>();
    FIELDS(c, weight);
}

// The copy shares the source and the parent pack; only the count differs.
Product Product::Clone(int newCount) const {
    Product copy = *this;
    copy.count = newCount;
    return copy;
}

void Product::Use() const {
    // Held until the end of the function, so that changes made by the source and by the listeners
    // go into one save.
    const Hold together = Save()->SaveTogether();
    source->DoAction(count);
    // Raised after the action, so listeners find the product already granted. The source must be
    // set, as it is used unchecked above.
    onGranted.Raise(this);
}

void UseAll(const std::vector<Product>& products) {
    for (const Product& product : products) product.Use();
}

// Gives none when the source is missing or has no view; callers have to check.
Ref<UIBaseProduct> Product::MakeView(SceneObject* parent) const {
    const Ref<UIBaseProduct> original = source ? source->GetUI() : nullptr;
    return original ? original->CopyFor(*this, parent) : nullptr;
}

// ---- Finding sources

void SourceContainer::Describe(ClassInfo<SourceContainer>& c) {
    c.Base<Asset>();
    FIELDS(c, sourceItems);
}

Ref<ProductSource> SourceContainer::GetProductSource(RewardType type) const {
    // The first entry of the type decides; if its source is unset, none is returned without an
    // error line.
    for (const SourceItem& item : sourceItems)
        if (item.rewardType == type) return item.productSource;
    Log::Error("sourceItem is null can't find reward type: " + ToString(type));
    return {};
}

void ProductSourceGetter::Describe(ClassInfo<ProductSourceGetter>& c) {
    c.Base<Asset>();
    FIELDS(c, productSources);
}

Ref<ProductSource> ProductSourceGetter::GetProductSource(RewardType type) const {
    // Goes by the type that each source itself states, skips unset entries, and is silent when
    // nothing fits.
    for (const Ref<ProductSource>& source : productSources)
        if (source && source->RewardType() == type) return source;
    return {};
}

} // namespace Products
