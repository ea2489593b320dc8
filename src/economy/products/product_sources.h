#pragma once
#include "economy/currency/currency_types.h"
#include "economy/products/product.h"

class Building;
class SpecialEventItem;
class TournamentEventItemDice;
class TournamentEventItemDiceAlpacas;

// What products can be of. One whose event, building or kind of energy isn't there grants nothing.
namespace Products {

// ---- Currencies and boosters

class CurrencySource : public ProductSource {
public:
    static void Describe(ClassInfo<CurrencySource>& c);
    CrossCurrency CurrencyType() const { return type; }
    void DoAction(int count) override;
    int GetProductBalance() const override;
    CrossCurrency type = CrossCurrency::Coins;
};

class KeySource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
};

class BoosterSource : public ProductSource {
public:
    static void Describe(ClassInfo<BoosterSource>& c);
    ::BoosterType BoosterType() const { return boosterType; }
    void DoAction(int count) override;
    int GetProductBalance() const override;
    ::BoosterType boosterType = ::BoosterType::None;
};

// ---- Energy

// Also beyond the limit.
class EnergySource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
};
class EnergySourceOverlimited : public EnergySource {};

class PinkEnergySourceOverlimited : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
};

// Counted in seconds; it begins at once.
class InfinityEnergySource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
    bool IsActive() const;
};

class InfinityEnergyPinkSource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
    bool IsActive() const;
};

// Up to the limit, whatever the count.
class RefillEnergySource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
    int GetCount() const override { return refilledEnergyCount; } // what the last refill added

private:
    int refilledEnergyCount = 0;
};

class EnergyLimitSource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
};

// A drink, saved under its id until it is drunk for the additional product.
class CollectedSource : public ProductSource {
public:
    static void Describe(ClassInfo<CollectedSource>& c);
    void DoAction(int count) override;
    int GetProductBalance() const override;
    void Use(); // takes one, if there is any
    int aditionalProductCount = 0;
    Ref<ProductSource> aditionalProductSource;
};

// ---- For events

class DiceTicketSource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
    virtual Shared<TournamentEventItemDice> GetEventItem() const;
};

class DiceAlpacaTicketSource : public DiceTicketSource {
public:
    Shared<TournamentEventItemDice> GetEventItem() const override;
};

class AlpacaToySource : public ProductSource {
public:
    static void Describe(ClassInfo<AlpacaToySource>& c);
    int AlpacaId() const { return alpacaId; }
    static Shared<TournamentEventItemDiceAlpacas> DiceAlpacasEvent();
    void DoAction(int count) override;
    bool Collected() const;
    int alpacaId = 0;
};

class VorudUruzadeFireflySource : public ProductSource {
public:
    void DoAction(int count) override;
    int GetProductBalance() const override;
};

// One more die for the roofs.
class VorudUruzadeDiceSource : public ProductSource {
public:
    void DoAction(int count) override;
};

// Stands for what an event counts by itself.
class SpecialEventSource : public ProductSource {
public:
    static void Describe(ClassInfo<SpecialEventSource>& c);
    void DoAction(int count) override;
    std::string eventId;

protected:
    Ref<SpecialEventItem> eventItem; // found by the last grant
};

class RoyalRushEventSource : public SpecialEventSource {
public:
    int GetProductBalance() const override;
};

// ---- For the garden

// Shown by a cut scene.
class CustomizationSource : public ProductSource {
public:
    static void Describe(ClassInfo<CustomizationSource>& c);
    const std::string& ProcessCutSceneName() const { return processCutSceneName; }
    virtual bool IsAvailable() const { return true; }
    void DoAction(int count) override;
    Shared<Building> GetBuilding() const;
    const std::string& BuildingNameId() const { return buildingNameId; }
    const std::string& SkinNameId() const { return skinNameId; }

    std::string processCutSceneName, buildingNameId, skinNameId;
    bool forceProcess = false; // at once, not when the open windows have closed
};

class BuildingSource : public CustomizationSource {
public:
    void DoAction(int count) override;
};

class BuildingSkinSource : public CustomizationSource {
public:
    void DoAction(int count) override;
    bool IsAvailable() const override;   // it can be seen already
    bool IsStillToWin() const;           // the building has this look, and the player neither has nor builds it
    Ref<engine::Sprite> Picture() const; // as it will stand in the garden; or none
};
// Nobody is given what he has plenty of: a look that is his, a helper that he has many of, energy beyond a full bar.
// There are coins in its place. Whoever gives something asks once, then pays, shows and saves what has come out.
inline constexpr int WorthOfALook = 200, WorthOfAHelper = 25, WorthOfEnergy = 3, PlentyOfHelpers = 10;
[[nodiscard]] std::vector<Product> PayForPlenty(std::vector<Product> products);

// ---- Others

class BusinessSource : public ProductSource {
public:
    static void Describe(ClassInfo<BusinessSource>& c);
    const std::string& BusinessName() const { return businessName; }
    void DoAction(int count) override {}
    int GetProductBalance() const override { return 1; }
    std::string businessName;
};

// Another source with a second view.
class SourceWithAdditionalView : public ProductSource {
public:
    static void Describe(ClassInfo<SourceWithAdditionalView>& c);
    const Ref<ProductSource>& Source() const { return productSource; }
    bool CanBeDone() const override { return productSource->CanBeDone(); }
    void DoAction(int count) override { productSource->DoAction(count); }
    int GetProductBalance() const override { return productSource->GetProductBalance(); }
    int GetCount() const override { return productSource->GetCount(); }
    Ref<UIBaseProduct> GetUI() const override;
    Ref<UIBaseProduct> GetAdditionalUI() const;

    Ref<ProductSource> productSource;
    std::string additionalView; // a layout
};

} // namespace Products
