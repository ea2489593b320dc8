#pragma once
#include "economy/products/product_sources.h"
#include "economy/views/product_view.h"
#include "shop/bank/bank_parameters.h"
#include "shop/bank/soft_bank_items.h"

class IFlyEffectPresenter;
class UIUpdater;

// A row of the shops for coins. What it sells is the player's at the tap, in one save with its price; the coins fly
// afterwards, and then a window shows what there is. Who can't pay is led to Captain Rook, and comes back.
class UISoftBankItem : public Component, public ISoftBankItem {
public:
    static void Describe(ClassInfo<UISoftBankItem>& c);
    void Init(const Shared<ISoftBankData>& data) override;
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void ButtonClick();
    const Shared<SoftBankItem>& ItemData() const { return _item; }
    std::string OfferId() const { return _item ? _item->id : std::string(); }
    Action<> OnItemUse;

protected:
    virtual void InitComponents();
    virtual void InitLabelText();
    virtual void InitSale();
    virtual void InitButton();
    virtual void InitImage();
    virtual void InitCondition() {}
    virtual void SpawnProducts();
    virtual void OnSpawnProduct(UIBaseProduct& view) {}
    virtual void UpdateElements() {}
    virtual bool TryToBuy(const SourceParameters& source);
    virtual void OnCoinsLanded();
    virtual void SendRewards() { ShowBought("RewardDialog"); }
    void ShowBought(const char* window);
    virtual std::string GetPreviousLocation() const { return "BoosterShop"; }
    virtual int GetProductAmount() const { return 1; }
    virtual std::string WindowId() const;
    bool GetCondition() const { return IsMet(_item->condition); }
    int FirstCount() const { return _item->First() ? _item->First()->Count() : 0; }
    static void ForgetClosingAd(); // whoever has bought or used something isn't offered any

    Ref<SceneObject> _flyPosition, _sale, _rewardContainer;
    Ref<engine::Text> _labelText, _saleCountText, _buttonText;
    Ref<engine::Image> _image;
    Ref<engine::ClipPlayer> _animator;
    bool _useAnimationOnRewardDialog = true;
    std::vector<Ref<UIBaseProduct>> _spawnedProducts;
    std::vector<Products::Product> _products; // what the next window shows
    Shared<SoftBankItem> _item;
    bool _lockedButton = false; // a purchase is under way
    Shared<IFlyEffectPresenter> _coinEffect;
};

class UISoftBankBoosterItem : public UISoftBankItem {
public:
    static void Describe(ClassInfo<UISoftBankBoosterItem>& c);

protected:
    void UpdateElements() override;
    std::string GetPreviousLocation() const override;
    int GetProductAmount() const override { return FirstCount(); }

private:
    Ref<engine::Text> _productCount, _rewardProductCount;
    std::string _productCountKey; // a text of the sheet "Common" with one number: how many one has
};

// A drink: one buys it, and drinks it when one likes.
class UISoftBankEnergyItem : public UISoftBankItem {
public:
    static void Describe(ClassInfo<UISoftBankEnergyItem>& c);
    void ButtonClick() override;

protected:
    void InitComponents() override;
    void InitButton() override;
    void InitSale() override;
    void InitCondition() override;
    void UpdateElements() override;
    void OnCoinsLanded() override;
    void SendRewards() override;
    std::string GetPreviousLocation() const override { return "EnergyShop"; }
    int GetProductAmount() const override { return FirstCount(); }
    virtual void InitRewardProductCount();
    virtual void InitInteractiveButton();
    virtual int Energy() const;
    virtual bool IsEndless() const;
    virtual Shared<IFlyEffectPresenter> FlyEnergy(int before, int after);
    void TakeOne(); // of those that one has; what it gives is in `_products`

    Ref<engine::Text> _rewardProductCount, _productCount, _conditionText;
    Ref<SceneObject> _buttonCoinGO, _productCountGO, _buyButtonObject, _useButtonObject, _conditionGO;
    std::string _useTextKey = "Stall.Drink", _conditionTextSheet = "SpecialOffers", _conditionTextKey = "Stall.FromDay";
    Ref<Products::CollectedSource> _productSource;
    bool _purchased = false; // the player has one

private:
    std::string GetConditionText() const;
    void InitProductBalance();
};

// Half an hour for which energy isn't counted. While it runs, the button tells how long.
class UISoftBankEnergySpecialOfferItem : public UISoftBankEnergyItem {
public:
    static void Describe(ClassInfo<UISoftBankEnergySpecialOfferItem>& c);
    void ButtonClick() override;
    void OnFrame() override;

protected:
    void InitButton() override;
    void InitRewardProductCount() override;
    void InitCondition() override {}
    void InitInteractiveButton() override;
    int GetProductAmount() const override { return int(_item->Products().size()); }

private:
    int shownSeconds = -1;
};

class UISoftBankEnergyPinkItem : public UISoftBankEnergyItem {
protected:
    std::string GetPreviousLocation() const override { return "VX_EnergyShop"; }
    std::string WindowId() const override;
    int Energy() const override;
    bool IsEndless() const override;
    Shared<IFlyEffectPresenter> FlyEnergy(int before, int after) override;
};

// On the tray in a level.
class UIHiddenObjectBoosterItem : public UISoftBankItem {
public:
    static void Describe(ClassInfo<UIHiddenObjectBoosterItem>& c);
    void ButtonClick() override;

protected:
    void UpdateElements() override;
    void OnCoinsLanded() override;
    std::string GetPreviousLocation() const override;
    int GetProductAmount() const override { return FirstCount(); }
    std::string WindowId() const override;

private:
    Ref<engine::Text> _productCount;
};
