#pragma once
#include "journal/belongings/shop_element.h"

class UIShopContainer;
namespace engine {
class Toggle;
} // namespace engine

// What an event's chest has to do with an item; an old photograph until the item may be bought.
class EventConditionController : public Component {
public:
    static void Describe(ClassInfo<EventConditionController>& c) { c.Base<Component>(); }
    void SetInteractable(bool interactable);
};

// An item on the journal's shop page.
class UICollectionElement : public UILockedObject {
public:
    static void Describe(ClassInfo<UICollectionElement>& c);
    void UpdateImage() override;
    void OnIconSkinClick() override;
    void ChangeSprite(const std::string& spriteName);
    void ShowInMyShop(bool show) { Object().SetActive(show); }
    void Init(ShopElementType type);
    Ref<UIShopContainer> ParentContainer;

protected:
    void OnOriginSet() override;

private:
    Shared<ShopElement> Item() const { return CastOrigin<ShopElement>(); }
    void OnEventConditionButtonClicked();
    void OnToggle(bool on);
    void OnPriceClick(size_t number);

    Ref<SceneObject> previewMark, lockedBackdrop, unlockedBackdrop, skinAppliedIcon, skinIndicator,
        eventConditionParent, newLabel, saleLabel, lockedByConditionParent, unlockedParent;
    Ref<engine::Toggle> objectToggle;
    Ref<engine::Image> eventConditionIcon;
    Ref<EventConditionController> eventCondition;
    std::vector<Ref<UIPrice>> priceViews;
    Color LockedByConditionTintColor{0.45f, 0.45f, 0.45f}, DisabledTintColor{0.7f, 0.7f, 0.7f};
    Shared<ChestUnlockerNode> chest; // that it comes out of
};

// The items in their order: by whose they are, those still to be had first, and of these those that can be bought.
class UIShopContainer : public UIContainerWithPool<UICollectionElement, Shared<BaseLockedObject>> {
public:
    static void Describe(ClassInfo<UIShopContainer>& c);
    std::string GetKey(const Shared<BaseLockedObject>& one) const override { return one->id; }
    Ref<UICollectionElement> Add(const Shared<BaseLockedObject>& one) override;
    void UpdateContainer() override;
    Ref<UICollectionElement> selectedShopElement;
};
