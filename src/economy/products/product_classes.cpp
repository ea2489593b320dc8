/*
 * Ties the product sources and packs to string names, with one Classes::Add call for each class.
 * Each name is "Products." followed by the class's own name, and the list is in alphabetical
 * order. No product or pack is made or granted here. The function only fills the registry, so it
 * has to run before a class is looked up by its name.
 */
#include "economy/economy_classes.h"
#include "economy/products/nested_packs.h"
#include "economy/products/product.h"
#include "economy/products/product_sources.h"
#include "economy/products/products_pack.h"

// The compiler doesn't check these strings against the types. Renaming a class leaves its string
// as it was, and changing the string also means changing any data that carries the old one. A new
// source or pack needs a line of its own, even if its base class has one.
void AddProductClasses() {
    using namespace Products;
    Classes::Add<ABProductsPack>("Products.ABProductsPack");
    Classes::Add<AlpacaProductsPackWithWeight>("Products.AlpacaProductsPackWithWeight");
    Classes::Add<AlpacaToySource>("Products.AlpacaToySource");
    Classes::Add<BoosterSource>("Products.BoosterSource");
    // BuildingSkinSource and BuildingSource share the base CustomizationSource, which has no line
    // here: only the two concrete kinds get a name.
    Classes::Add<BuildingSkinSource>("Products.BuildingSkinSource");
    Classes::Add<BuildingSource>("Products.BuildingSource");
    Classes::Add<BusinessSource>("Products.BusinessSource");
    Classes::Add<CollectedSource>("Products.CollectedSource");
    Classes::Add<ConstructedProductPack>("Products.ConstructedProductPack");
    Classes::Add<CurrencySource>("Products.CurrencySource");
    Classes::Add<DecorWeightedProductsPackWithWeight>("Products.DecorWeightedProductsPackWithWeight");
    Classes::Add<DiceAlpacaTicketSource>("Products.DiceAlpacaTicketSource");
    Classes::Add<DiceConstructedProductsPack>("Products.DiceConstructedProductsPack");
    Classes::Add<DiceConstructedProductsPackWithPriority>("Products.DiceConstructedProductsPackWithPriority");
    Classes::Add<DiceTicketSource>("Products.DiceTicketSource");
    Classes::Add<EnergyLimitSource>("Products.EnergyLimitSource");
    Classes::Add<EnergySource>("Products.EnergySource");
    // EnergySourceOverlimited adds nothing to EnergySource and grants through the same DoAction,
    // but it is a separate type and so needs a separate name.
    Classes::Add<EnergySourceOverlimited>("Products.EnergySourceOverlimited");
    Classes::Add<GardenLooksPackWithWeight>("Products.GardenLooksPackWithWeight");
    Classes::Add<InfinityEnergyPinkSource>("Products.InfinityEnergyPinkSource");
    Classes::Add<InfinityEnergySource>("Products.InfinityEnergySource");
    Classes::Add<KeySource>("Products.KeySource");
    Classes::Add<NestedProductsPackWithLevel>("Products.NestedProductsPackWithLevel");
    Classes::Add<NestedProductsPackWithPrice>("Products.NestedProductsPackWithPrice");
    Classes::Add<NestedProductsPackWithWeight>("Products.NestedProductsPackWithWeight");
    Classes::Add<NestedWeightedProductsPack>("Products.NestedWeightedProductsPack");
    Classes::Add<PinkEnergySourceOverlimited>("Products.PinkEnergySourceOverlimited");
    Classes::Add<ProductSourceGetter>("Products.ProductSourceGetter");
    Classes::Add<ProductsPack>("Products.ProductsPack");
    Classes::Add<ProductsPackAds>("Products.ProductsPackAds");
    Classes::Add<ProductsPackStorage>("Products.ProductsPackStorage");
    Classes::Add<ProductsPackWithLevel>("Products.ProductsPackWithLevel");
    Classes::Add<ProductsPackWithLocalize>("Products.ProductsPackWithLocalize");
    Classes::Add<ProductsPackWithPrice>("Products.ProductsPackWithPrice");
    Classes::Add<ProductsPackWithWeight>("Products.ProductsPackWithWeight");
    Classes::Add<RefillEnergySource>("Products.RefillEnergySource");
    Classes::Add<RoyalRushEventSource>("Products.RoyalRushEventSource");
    Classes::Add<SourceContainer>("Products.SourceContainer");
    Classes::Add<SourceWithAdditionalView>("Products.SourceWithAdditionalView");
    Classes::Add<SpecialEventSource>("Products.SpecialEventSource");
    Classes::Add<VorudUruzadeDiceSource>("Products.VorudUruzadeDiceSource");
    Classes::Add<VorudUruzadeFireflySource>("Products.VorudUruzadeFireflySource");
    Classes::Add<WeightedProductsPack>("Products.WeightedProductsPack");
    Classes::Add<WeightedProductsPackWithWeight>("Products.WeightedProductsPackWithWeight");
}
