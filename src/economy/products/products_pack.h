#pragma once
#include "economy/products/product.h"

namespace Products {

// Products that the player is given or buys together, as a settings asset. Packs that choose by chance, and packs of
// packs: nested_packs.h.
class BaseProductsPack : public engine::Asset {
public:
    static void Describe(ClassInfo<BaseProductsPack>& c);
    virtual const std::string& Key() const { return key; }
    const std::string& Category() const { return category; }
    // Where it comes from, for analytics.
    virtual const std::string& SourceId() const { return sourceId; }
    virtual void SetSourceId(const std::string& value) { sourceId = value; }
    virtual int SourceTypeId() const { return sourceTypeId; }
    virtual void SetSourceTypeId(int value) { sourceTypeId = value; }

    virtual std::vector<Product> GetBaseProducts() const { return {}; }
    // Grants it. It is saved as one, with the caller's next save, else in the next frame.
    virtual void Use() { UseAll(GetBaseProducts()); }

    std::string key, category, sourceId;
    int sourceTypeId = 0;
};

struct IProductsPack {
    virtual ~IProductsPack() = default;
    virtual std::vector<Product>& GetProducts() = 0;
};

// A fixed list.
template <class T> class BaseGenericProductsPack : public BaseProductsPack {
public:
    static void Describe(ClassInfo<BaseGenericProductsPack>& c) {
        c.template Base<BaseProductsPack>();
        c.Field("products", &BaseGenericProductsPack::products);
        c.AfterRead(&BaseGenericProductsPack::OnLoaded);
    }
    const std::vector<T>& Products() const { return products; }
    std::vector<Product> GetBaseProducts() const override { return {products.begin(), products.end()}; }

    std::vector<T> products;

private:
    void OnLoaded() {
        for (T& product : products) product.ParentProductsPack = this;
    }
};

class ProductsPack : public BaseGenericProductsPack<Product>, public IProductsPack {
public:
    std::vector<Product>& GetProducts() override { return products; }
    // Grants it and lets the counters show it at once.
    void UseWithApplayOnUI();
};

// Whoever holds several of these chooses among them.
class ProductsPackWithLevel : public ProductsPack {
public:
    static void Describe(ClassInfo<ProductsPackWithLevel>& c);
    int Level() const { return level; }
    void SetLevel(int value) { level = value; }
    int level = 0;
};

class ProductsPackWithPrice : public ProductsPack {
public:
    static void Describe(ClassInfo<ProductsPackWithPrice>& c);
    int Price() const { return price; }
    int price = 0;
};

class ProductsPackWithWeight : public ProductsPack, public IWeightObject {
public:
    static void Describe(ClassInfo<ProductsPackWithWeight>& c);
    float Weight() const override { return weight; }
    float weight = 0;
};

// What watching a film earns.
class ProductsPackAds : public ProductsPack {
public:
    static void Describe(ClassInfo<ProductsPackAds>& c);
    std::string title, description; // keys of the sheet "Common"
    std::string rewardDialogId;
    std::string additionalView; // a layout
};

class ProductsPackWithLocalize : public BaseGenericProductsPack<ProductWithLocalize> {};

// Stands for the first of its packs.
class ABProductsPack : public BaseProductsPack {
public:
    static void Describe(ClassInfo<ABProductsPack>& c);
    template <class T = BaseProductsPack> Ref<T> GetProductsPack() const {
        return packs.empty() ? Ref<T>() : packs.front().As<T>();
    }
    const std::string& Key() const override { return GetProductsPack()->Key(); }
    const std::string& SourceId() const override { return GetProductsPack()->SourceId(); }
    void SetSourceId(const std::string& value) override { GetProductsPack()->SetSourceId(value); }
    int SourceTypeId() const override { return GetProductsPack()->SourceTypeId(); }
    void SetSourceTypeId(int value) override { GetProductsPack()->SetSourceTypeId(value); }
    std::vector<Product> GetBaseProducts() const override { return GetProductsPack()->GetBaseProducts(); }
    void Use() override { GetProductsPack()->Use(); }

    std::string packId;
    std::vector<Ref<BaseProductsPack>> packs;
};

// Packs by their keys. Each look-up gives the first that fits if that is a T, else none.
class ProductsPackStorage : public engine::Asset {
public:
    static void Describe(ClassInfo<ProductsPackStorage>& c);
    template <class T = BaseProductsPack> Ref<T> GetPack(std::string_view key) const {
        return GetPack<T>([key](const BaseProductsPack& pack) { return pack.Key() == key; });
    }
    template <class T = BaseProductsPack, std::predicate<const BaseProductsPack&> F> Ref<T> GetPack(F fits) const {
        for (const Ref<BaseProductsPack>& pack : packs)
            if (pack && fits(*pack)) return pack.As<T>();
        return {};
    }
    std::vector<Ref<BaseProductsPack>> packs;
};

namespace ProductsConstants {
inline constexpr std::string_view PRODUCTS_PACK_STORAGE = "ProductsPackStorage", PACK_FACEBOOK = "Facebook",
                                  ADVERTISEMENT_PACK = "Advertisement", PACK_UNSUPPORTED_ADS = "AdsUnsupportedGifts",
                                  PACK_MISSING_FOR_N_DAYS = "MissingFor{0}DaysGifts",
                                  PACK_DAY_N_COMPLETE = "DayCompleteReward", PACK_CHAPTER_N_COMPLETE = "{0}Reward",
                                  DAILY_BONUS_PACK = "DailyBonus", DAILY_BONUS_REWARD = "DailyBonus{0}",
                                  ANIMAL_TRAINING_MATCH3_PACK = "AnimalTrainingMatch3",
                                  PACK_OUT_OF_MOVES = "OutOfMovesProducts", CHEST_MATCH3_REWARD = "ChestMatch3",
                                  CHEST_MATCH3_DEFINED_REWARD = "ChestMatch3Defined";
}

} // namespace Products
