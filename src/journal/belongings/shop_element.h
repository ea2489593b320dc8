#pragma once
#include "journal/belongings/shop_data.h"
#include "journal/locked_object.h"

class BaseCharacter;
class Building;
struct BuildingSkinOption;

namespace Collections {
enum class Status { LockedByCondition, ConditionMet, Unlocked };
}

// Something to own and to put into the garden: a pet, an outfit, a building or a look for one of these. The kinds below
// know what it stands for there. What is owned may be shown and hidden, and the camera finds it.
class ShopElement : public BaseLockedObject, public std::enable_shared_from_this<ShopElement> {
public:
    // One of the right kind; a kind that doesn't exist is an error line and none.
    static Shared<ShopElement> Make(const Shared<UIShopElementData>& data);
    explicit ShopElement(const Shared<UIShopElementData>& data);

    const Shared<UIShopElementData> data;
    const std::string& SkinId() const { return data->skinId; }
    Ref<engine::Sprite> Sprite() const { return data->assetBundleSprite.GetSource(); }
    bool skinApplied = false; // a pet's look that it wears right now

    // ---- What may be done with it
    bool IsObject() const; // and not a look of something
    bool IsDress() const { return data->shopElementType == ShopElementType::CharacterSkin; }
    bool CanBuy() const;
    bool CanShowConditionsSatisfied() const;
    Collections::Status Status() const;
    bool IsLockedByCondition() const { return Status() == Collections::Status::LockedByCondition; }
    bool IsPurchaseable() const { return !data->prices.empty(); }
    int GetPrice() const { return data->prices.at(0).value; }
    bool IsPreviewAvaliable() const;
    void Init();
    void UnlockElementSilent() { locked = false; }

    // ---- In the garden
    virtual void EnableObject() {}
    virtual void DisableObject() {}
    virtual bool OnIconSkinClick() = 0; // whether the shop's order has changed
    virtual bool IsObjectEnabled() const = 0;
    virtual bool IsInGarden() const = 0; // whether the garden's save has it, and so the player
    void OnFastPurchase(Action<> call);
    void FocusOnTarget(Action<> whenThere = {}) const;
    virtual Vector3 GetTargetPosition() const = 0;
    virtual void OnCutSceneComplete() {}

protected:
    void CloseContainerWindow() const;
};

class BuildingCollectionElementBase : public ShopElement {
public:
    using ShopElement::ShopElement;
    Shared<::Building> Building() const; // none while no location is there
    Shared<BuildingSkinOption> GetBuildingSkinOption() const;
    bool OnIconSkinClick() override;
    bool IsObjectEnabled() const override;
    bool IsInGarden() const override;
    Vector3 GetTargetPosition() const override;
};

class BuildingCollectionElement : public BuildingCollectionElementBase {
public:
    using BuildingCollectionElementBase::BuildingCollectionElementBase;
    void EnableObject() override;
    void DisableObject() override;
};

class BuildingSkinCollectionElement : public BuildingCollectionElementBase {
public:
    using BuildingCollectionElementBase::BuildingCollectionElementBase;
};

// Of somebody in the garden: an outfit, or a pet's look.
class AnimalSkinCollectionElement : public ShopElement {
public:
    using ShopElement::ShopElement;
    Ref<BaseCharacter> Character() const;
    bool OnIconSkinClick() override;
    bool IsObjectEnabled() const override { return false; }
    bool IsInGarden() const override;
    Vector3 GetTargetPosition() const override;
    void OnCutSceneComplete() override;
};

class AnimalCollectionElement : public AnimalSkinCollectionElement {
public:
    explicit AnimalCollectionElement(const Shared<UIShopElementData>& data);
    Vector3 startPosition;
    void EnableObject() override;
    void DisableObject() override;
    bool IsObjectEnabled() const override;
    bool IsInGarden() const override;
    Vector3 GetTargetPosition() const override { return startPosition; }
};
