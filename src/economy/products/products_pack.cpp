/*
 * Names the fields of each kind of pack, on top of those of its base, and grants a fixed pack
 * together with its views.
 */
#include "economy/products/products_pack.h"

#include "economy/views/product_view.h"

namespace Products {

void BaseProductsPack::Describe(ClassInfo<BaseProductsPack>& c) {
    c.Base<Asset>();
    FIELDS(c, key, category, sourceId, sourceTypeId);
}

// Unlike Use, which hands over the whole list, this grants one product at a time, each before its
// view is applied. A product without a view is still granted.
void ProductsPack::UseWithApplayOnUI() {
    for (const Product& product : products) {
        product.Use();
        if (const Ref<UIBaseProduct> view = product.Source()->GetUI()) view->ApplyOnUI();
    }
}

void ProductsPackWithLevel::Describe(ClassInfo<ProductsPackWithLevel>& c) {
    c.Base<ProductsPack>();
    FIELDS(c, level);
}

void ProductsPackWithPrice::Describe(ClassInfo<ProductsPackWithPrice>& c) {
    c.Base<ProductsPack>();
    FIELDS(c, price);
}

void ProductsPackWithWeight::Describe(ClassInfo<ProductsPackWithWeight>& c) {
    c.Base<ProductsPack>();
    FIELDS(c, weight);
}

void ProductsPackAds::Describe(ClassInfo<ProductsPackAds>& c) {
    c.Base<ProductsPack>();
    FIELDS(c, title, description, rewardDialogId, additionalView);
}

void ABProductsPack::Describe(ClassInfo<ABProductsPack>& c) {
    // Based on BaseProductsPack, so it has no product list of its own, only packs.
    c.Base<BaseProductsPack>();
    FIELDS(c, packId, packs);
}

void ProductsPackStorage::Describe(ClassInfo<ProductsPackStorage>& c) {
    c.Base<Asset>();
    FIELDS(c, packs);
}

} // namespace Products
