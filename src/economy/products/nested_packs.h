#pragma once
#include "core/chance/weighted_list.h"
#include "economy/products/products_pack.h"

#include <map>

// Packs that choose by chance, and packs of packs. Where there is nothing to pick from, nothing is picked.
namespace Products {

// Using it grants all its products; the packs below pick one of them.
class WeightedProductsPack : public BaseGenericProductsPack<WeightedProduct> {
public:
    virtual WeightedList<WeightedProduct> WeightedProducts() const; // those on offer now
    // Adds one of those.
    void Pick(std::vector<Product>& into);
    int RandomIndex = -1; // of the last pick

protected:
    virtual bool IsOnOffer(const Product& product) const { return true; }
};

class WeightedProductsPackWithWeight : public WeightedProductsPack, public IWeightObject {
public:
    static void Describe(ClassInfo<WeightedProductsPackWithWeight>& c);
    float Weight() const override { return weight; }
    float weight = 0;
};

// Only toys that the player doesn't have yet.
class AlpacaProductsPackWithWeight : public WeightedProductsPackWithWeight {
public:
    static void Describe(ClassInfo<AlpacaProductsPackWithWeight>& c);

private:
    bool IsOnOffer(const Product& product) const override;
    void MakeToys();
    std::vector<int> toys; // their ids, in the place of products
    std::vector<Shared<ProductSource>> sources;
};

// Only looks that the player doesn't have yet.
class DecorWeightedProductsPackWithWeight : public WeightedProductsPackWithWeight {
    bool IsOnOffer(const Product& product) const override;
};

// One of the looks that the garden sells now.
class GardenLooksPackWithWeight : public DecorWeightedProductsPackWithWeight {
public:
    WeightedList<WeightedProduct> WeightedProducts() const override;

private:
    mutable std::map<std::string, Shared<ProductSource>> looks; // once they were on offer
};

// Using it grants all its children; who wants one of them picks it.
template <class T> class NestedProductsPack : public BaseProductsPack {
public:
    static void Describe(ClassInfo<NestedProductsPack>& c) {
        c.template Base<BaseProductsPack>();
        c.Field("childPacks", &NestedProductsPack::childPacks);
        c.Field("ownPacks", &NestedProductsPack::ownPacks); // written inside it
        c.AfterRead(&NestedProductsPack::OnLoaded);
    }
    const std::vector<Ref<T>>& ChildPacks() {
        ShareIds();
        return childPacks;
    }
    // A child that is made while the game runs, and lives as long as this pack.
    T& AddChildPack() {
        childPacks.push_back(ownPacks.emplace_back(MakeShared<T>()));
        return *ownPacks.back();
    }
    void Use() override {
        for (const Ref<T>& child : childPacks) child->Use();
    }

    std::vector<Ref<T>> childPacks;

private:
    void OnLoaded() {
        childPacks.insert(childPacks.end(), ownPacks.begin(), ownPacks.end());
        ShareIds();
    }
    void ShareIds() {
        for (const Ref<T>& child : childPacks)
            if (child) {
                child->SetSourceId(sourceId);
                child->SetSourceTypeId(sourceTypeId);
            }
    }
    std::vector<Shared<T>> ownPacks;
};

class NestedProductsPackWithLevel : public NestedProductsPack<ProductsPackWithLevel> {
public:
    Ref<ProductsPackWithLevel> PackOfLevel(int level); // exactly that one, or none
};

class NestedProductsPackWithPrice : public NestedProductsPack<ProductsPackWithPrice> {};

class NestedProductsPackWithWeight : public NestedProductsPack<ProductsPackWithWeight> {
public:
    WeightedList<Ref<ProductsPackWithWeight>> WeightedPacks() const {
        return WeightedList<Ref<ProductsPackWithWeight>>(childPacks);
    }
};

class NestedWeightedProductsPack : public NestedProductsPack<WeightedProductsPack> {
public:
    // One product of each child. Indexes of an earlier call give the same again; any others are replaced by new ones.
    std::vector<Product> GetWeightedProducts(std::vector<int>& randomIndexes);
};

// One product of each child; using it grants what was drawn last.
class ConstructedProductPack : public NestedProductsPack<WeightedProductsPack> {
public:
    const std::vector<Product>& RandomWeightedPack();
    void Use() override { UseAll(drawn); }

private:
    std::vector<Product> drawn;
};

// One product of one child, both by weight; using it grants what was drawn last.
class DiceConstructedProductsPack : public NestedProductsPack<WeightedProductsPackWithWeight>, public IProductsPack {
public:
    std::vector<Product>& GetProducts() override { return GetProducts(false); }
    virtual std::vector<Product>& GetProducts(bool isFirstPackReward); // from the first child, while it has any
    const std::vector<Product>& RandomWeightedPack() { return GetProducts(); }
    virtual void SetRandomWeightedPack();
    void Use() override { UseAll(drawn); }

protected:
    std::vector<Product> drawn;
};

// From one pack as long as that has any.
class DiceConstructedProductsPackWithPriority : public DiceConstructedProductsPack {
public:
    static void Describe(ClassInfo<DiceConstructedProductsPackWithPriority>& c);
    using DiceConstructedProductsPack::GetProducts;
    std::vector<Product>& GetProducts(bool) override { return DiceConstructedProductsPack::GetProducts(false); }
    void SetRandomWeightedPack() override;
    Ref<WeightedProductsPackWithWeight> priorityPack;
};

} // namespace Products
