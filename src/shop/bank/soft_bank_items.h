#pragma once
#include "core/conditions/condition.h"
#include "economy/booster_type.h"
#include "economy/products/products_pack.h"

namespace engine {
class Sprite;
}

// What a row of the shop for coins stands for.
struct ISoftBankData {
    virtual ~ISoftBankData() = default;
    virtual bool IsSpecialOffer() const = 0;           // it stands apart, before the others
    virtual const SceneObject* GetUIAsset() const = 0; // the row, to be copied; none leaves it out
};
using SoftBankList = std::vector<Shared<ISoftBankData>>;

// Such a row.
struct ISoftBankItem {
    virtual ~ISoftBankItem() = default;
    virtual void Init(const Shared<ISoftBankData>& data) = 0;
    Event<> OnButtonClicked;
};

// An offer that may put a row of its own into the shop.
struct ISoftBankOffer {
    virtual ~ISoftBankOffer() = default;
    virtual const std::vector<std::string>& Placements() const = 0; // in which shops
    virtual Shared<ISoftBankData> GetOfferData() const = 0;         // or none
};

// Something that costs coins.
struct SoftBankItem : ISoftBankData {
    static void Describe(ClassInfo<SoftBankItem>& c);
    bool IsSpecialOffer() const override { return isSpecialOffer; }
    const SceneObject* GetUIAsset() const override;
    bool IsProductsContainsBooster(BoosterType type) const;
    const std::vector<Products::Product>& Products() const { return productsPack->products; }
    const Products::Product* First() const; // or null
    int Price() const;                      // one of a booster costs what the game's settings say
    std::string Title() const;

    bool isSpecialOffer = false;
    std::string id; // tutorials find rows by it
    std::string labelTextKey, labelSheetKey, labelTextDescrition;
    int sale = 0; // percent; only shown
    int price = 0;
    Ref<engine::Sprite> sprite; // none: that of the first product
    std::string uiSoftBankItem; // a layout
    Shared<Products::ProductsPack> productsPack = MakeShared<Products::ProductsPack>();
    std::string analyticsProductName;
    Ref<Condition> condition;
};

class SoftBankItemsContainer : public engine::Asset {
public:
    static void Describe(ClassInfo<SoftBankItemsContainer>& c);
    static Ref<SoftBankItemsContainer> Named(std::string_view name); // none when there is none
    int GetLowestBoosterPrice(BoosterType type) const;
    SoftBankList All() const { return {softBankItems.begin(), softBankItems.end()}; }

    std::vector<Shared<SoftBankItem>> softBankItems;
};

// Which rows the first page shows, and which all others.
struct IFilter {
    virtual ~IFilter() = default;
    virtual SoftBankList Short(const SoftBankList& list) const { return list; }
    virtual SoftBankList Long(const SoftBankList& list) const { return list; }
};
struct EnergyDefaultFilter : IFilter {};
// What stands apart, then large packs.
struct BoostersDefaultFilter : IFilter {
    SoftBankList Short(const SoftBankList& list) const override;
};
struct BoosterFilter : IFilter {
    explicit BoosterFilter(BoosterType type) : type(type) {}
    SoftBankList Short(const SoftBankList& list) const override;
    BoosterType type;
};
