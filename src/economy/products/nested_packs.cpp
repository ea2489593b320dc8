/*
 * Chooses products by chance from packs and from packs of packs. A pack lists what is on offer
 * through WeightedProducts, which its kinds narrow down or build themselves, and Pick draws one
 * product from that list. The packs of packs call Pick on one child or on each, and some keep the
 * result in drawn, which their Use grants later; so a draw has to come before Use. A pack with
 * nothing on offer adds nothing, and results may be shorter than the number of children.
 */
#include "economy/products/nested_packs.h"

#include "economy/products/product_sources.h"
#include "location/buildings/looks.h"

namespace Products {

// Built anew on each call, so a product that was won meanwhile drops out by the next draw.
WeightedList<WeightedProduct> WeightedProductsPack::WeightedProducts() const {
    WeightedList<WeightedProduct> onOffer;
    for (const WeightedProduct& product : products)
        if (IsOnOffer(product)) onOffer.push_back(product);
    return onOffer;
}

void WeightedProductsPack::Pick(std::vector<Product>& into) {
    WeightedList<WeightedProduct> onOffer = WeightedProducts();
    // The pick points into the local list, so it is copied out before that goes; the copy is a
    // plain Product without the weight.
    if (const WeightedProduct* picked = onOffer.GetRandomWeightedItem(&RandomIndex)) into.push_back(*picked);
}

void WeightedProductsPackWithWeight::Describe(ClassInfo<WeightedProductsPackWithWeight>& c) {
    c.Base<WeightedProductsPack>();
    FIELDS(c, weight);
}

void AlpacaProductsPackWithWeight::Describe(ClassInfo<AlpacaProductsPackWithWeight>& c) {
    c.Base<WeightedProductsPackWithWeight>();
    FIELDS(c, toys);
    c.AfterRead(&AlpacaProductsPackWithWeight::MakeToys);
}

// Runs once the content is read and turns each id into a product. Products hold only a Ref, so the
// sources are kept alive in this pack. Equal weights give every toy on offer the same chance.
void AlpacaProductsPackWithWeight::MakeToys() {
    for (const int id : toys) {
        const auto toy = MakeShared<AlpacaToySource>();
        toy->id = toy->productName = "DiceAlpacaToy";
        toy->rewardType = RewardType::DiceAlpacaToy;
        toy->alpacaId = id;
        sources.push_back(toy);
        WeightedProduct& product = products.emplace_back();
        product.count = 1;
        product.source = toy.get();
        product.weight = 1;
    }
}

// A product with any other kind of source, or none, is never on offer here.
bool AlpacaProductsPackWithWeight::IsOnOffer(const Product& product) const {
    const Ref<AlpacaToySource> toy = product.Source().As<AlpacaToySource>();
    return toy && !toy->Collected();
}

bool DecorWeightedProductsPackWithWeight::IsOnOffer(const Product& product) const {
    const Ref<BuildingSkinSource> look = product.Source().As<BuildingSkinSource>();
    return look && look->IsStillToWin();
}

WeightedList<WeightedProduct> GardenLooksPackWithWeight::WeightedProducts() const {
    WeightedList<WeightedProduct> onOffer;
    // Asks for the looks on every call, in place of the products from the content, so the offer
    // follows the garden.
    for (const auto& [house, skin] : LooksToGet(Way::Win)) {
        // The source of a look is made once and found again by building and skin, as in
        // "Barn/Winter". Products from earlier draws thus keep a source that lives as long as this
        // pack.
        Shared<ProductSource>& look = looks[house->buildingName + "/" + skin->name];
        if (!look) {
            const auto source = MakeShared<BuildingSkinSource>();
            source->id = source->productName = "BuildingCustomization";
            source->rewardType = RewardType::BuildingCustomization;
            source->buildingNameId = house->buildingName;
            source->skinNameId = skin->name;
            look = source;
        }
        WeightedProduct product;
        product.count = 1;
        product.source = look.get();
        product.weight = 1;
        onOffer.push_back(product);
    }
    return onOffer;
}

// ---- Packs of packs

Ref<ProductsPackWithLevel> NestedProductsPackWithLevel::PackOfLevel(int level) {
    // ChildPacks passes this pack's source ids on to the children first. If two children have the
    // same level, the first one wins.
    for (const Ref<ProductsPackWithLevel>& child : ChildPacks())
        if (child && child->Level() == level) return child;
    return {};
}

std::vector<Product> NestedWeightedProductsPack::GetWeightedProducts(std::vector<int>& randomIndexes) {
    // Only the number of indexes tells a repeat from a new draw. With 3 children, an empty list is
    // filled with 3 new indexes, while {2, 0, 1} takes product 2 of the first child, 0 of the
    // second and 1 of the third.
    const bool again = randomIndexes.size() == childPacks.size();
    randomIndexes.resize(childPacks.size());
    std::vector<Product> picked;
    for (size_t i = 0; i < childPacks.size(); ++i) {
        WeightedProductsPack& child = *childPacks[i];
        if (!again) {
            child.Pick(picked);
            randomIndexes[i] = child.RandomIndex;
        } else if (const auto index = size_t(child.RandomIndex = randomIndexes[i]); index < child.products.size()) {
            // An index of -1 turns into a huge size_t and fails the range check, as does one
            // beyond a list that has become shorter; that child then adds nothing.
            picked.push_back(child.products[index]);
        }
    }
    return picked;
}

// Returns the member itself, so the next draw replaces what the caller sees; copy it to keep it.
const std::vector<Product>& ConstructedProductPack::RandomWeightedPack() {
    drawn.clear();
    for (const Ref<WeightedProductsPack>& child : childPacks) child->Pick(drawn);
    return drawn;
}

std::vector<Product>& DiceConstructedProductsPack::GetProducts(bool isFirstPackReward) {
    drawn.clear();
    if (isFirstPackReward && !childPacks.empty()) childPacks.front()->Pick(drawn);
    // Also reached for a first reward whose first child had nothing left. The call is virtual, so
    // a priority pack comes in here.
    if (drawn.empty()) SetRandomWeightedPack();
    return drawn;
}

// Sold out children are left out before the draw, so that none of them can win it and leave the
// player with nothing. If the first of two is empty, the second is the only candidate, whatever
// the weights.
void DiceConstructedProductsPack::SetRandomWeightedPack() {
    WeightedList<Ref<WeightedProductsPackWithWeight>> stocked;
    for (const Ref<WeightedProductsPackWithWeight>& child : childPacks)
        if (!child->WeightedProducts().empty()) stocked.push_back(child);
    if (const auto* child = stocked.GetRandomWeightedItem()) (*child)->Pick(drawn);
}

void DiceConstructedProductsPackWithPriority::Describe(ClassInfo<DiceConstructedProductsPackWithPriority>& c) {
    c.Base<DiceConstructedProductsPack>();
    FIELDS(c, priorityPack);
}

// Falls back to the draw among the children when no priority pack is set or it has run out.
void DiceConstructedProductsPackWithPriority::SetRandomWeightedPack() {
    if (!priorityPack || priorityPack->WeightedProducts().empty())
        return DiceConstructedProductsPack::SetRandomWeightedPack();
    drawn.clear();
    priorityPack->Pick(drawn);
}

} // namespace Products
