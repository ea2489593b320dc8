#pragma once
#include "core/chance/weighted_collection.h"
#include "economy/rewards/reward_type.h"
#include "engine/assets/asset.h"

class UIBaseProduct;
namespace engine {
class Layout;
}

namespace Products {

class BaseProductsPack;

// One kind of thing that can be granted, as a settings asset: what granting does, how much of it the player has, and
// what shows it. The usual ones lie in settings/Products/ under the names of their reward types; the kinds:
// product_sources.h.
class ProductSource : public engine::Asset {
public:
    static void Describe(ClassInfo<ProductSource>& c);
    ::RewardType RewardType() const { return rewardType; }
    const std::string& Id() const { return id; }
    int ProductId() const { return productId; }
    const std::string& ProductName() const { return productName; }

    virtual bool CanBeDone() const { return true; }
    virtual void DoAction(int count) = 0;
    virtual int GetProductBalance() const { return 0; }
    virtual int GetCount() const { return 0; }
    // A template: copy it before it is used.
    virtual Ref<UIBaseProduct> GetUI() const;

    ::RewardType rewardType = ::RewardType::Coins;
    std::string id, productName;
    int productId = 0;
    std::string prefab = "rewards/views/product"; // the layout of its view
};

// So many of one source. In content: "300 Coins", "1 events/looks/Bench", or {"count": 1, "source": ...}.
class Product {
public:
    static void Describe(ClassInfo<Product>& c);
    Product() = default;
    Product(int count, Ref<ProductSource> source) : count(count), source(std::move(source)) {}

    int Count() const { return count; }
    const Ref<ProductSource>& Source() const { return source; }
    ::RewardType Type() const { return source->RewardType(); }
    Product Clone(int newCount) const;

    // Grants it. It is saved with the caller's next save, else in the next frame; most counters aren't told.
    void Use() const;
    bool CanBeUsed() const { return source->CanBeDone(); }
    // A copy of its source's view that shows it, or none.
    Ref<UIBaseProduct> MakeView(SceneObject* parent) const;

    // 0 unless the source is a T.
    template <class T, class F> int GetCount(F predicate) const {
        return GetSourceCount<T>([&](const T& kind) { return predicate(kind) ? count : 0; });
    }
    template <class T, class F> int GetSourceCount(F countOf) const {
        const T* kind = dynamic_cast<const T*>(source.Get());
        return kind ? countOf(*kind) : 0;
    }

    int count = 0;
    Ref<ProductSource> source;
    Ref<BaseProductsPack> ParentProductsPack;
};

// With a word that is shown beside its count.
struct ProductWithLocalize : Product {
    static void Describe(ClassInfo<ProductWithLocalize>& c);
    std::string localizedCountWordKey;
};

struct WeightedProduct : Product, IWeightObject {
    static void Describe(ClassInfo<WeightedProduct>& c);
    float Weight() const override { return weight; }
    float weight = 0;
};

// The usual source of a type, or none.
Ref<ProductSource> SourceOf(RewardType type);
inline Product Of(RewardType type, int count) { return {count, SourceOf(type)}; }
// Grants all, to be saved as one.
void UseAll(const std::vector<Product>& products);

// ---- Other sources than the usual ones, for features that have their own

class SourceContainer : public engine::Asset {
public:
    struct SourceItem {
        static void Describe(ClassInfo<SourceItem>& c) { FIELDS(c, rewardType, productSource); }
        RewardType rewardType = RewardType::Coins;
        Ref<ProductSource> productSource;
    };
    static void Describe(ClassInfo<SourceContainer>& c);
    Ref<ProductSource> GetProductSource(RewardType type) const; // none is an error line
    std::vector<SourceItem> sourceItems;
};

class ProductSourceGetter : public engine::Asset {
public:
    static void Describe(ClassInfo<ProductSourceGetter>& c);
    Ref<ProductSource> GetProductSource(RewardType type) const;
    std::vector<Ref<ProductSource>> productSources;
};

} // namespace Products
