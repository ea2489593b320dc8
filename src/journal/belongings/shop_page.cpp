/*
 * Draws the shop's items as cards and keeps the cards of a page in order. A card is set up once
 * when it gets its item, and UpdateImage then redraws it from the item's present state whenever
 * something may have changed. Clicks are passed to the item or to the purchase, after which the
 * card redraws itself and, where needed, asks its page to sort again. Cards reach the page and its
 * one selected card through ParentContainer, which must be set before any click.
 */
#include "journal/belongings/shop_page.h"

#include "data/language/language.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"
#include "journal/belongings/my_shop_controller.h"
#include "story/conditions/level_conditions.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Both components are optional, and the sepia effect is the reverse of the flag: it is on while
// the card can't be used.
void EventConditionController::SetInteractable(bool interactable) {
    if (const auto group = Get<engine::CanvasGroup>()) group->SetInteractable(interactable);
    if (const auto sepia = Get<SepiaEffectController>()) sepia->SetApplied(!interactable);
}

void UICollectionElement::Describe(ClassInfo<UICollectionElement>& c) {
    c.Base<UILockedObject>();
    FIELDS(c, ParentContainer, previewMark, lockedBackdrop, unlockedBackdrop, objectToggle, skinAppliedIcon,
           skinIndicator, eventConditionIcon, eventConditionParent, eventCondition, newLabel, saleLabel,
           lockedByConditionParent, unlockedParent, priceViews, LockedByConditionTintColor, DisabledTintColor);
    METHODS(c, OnEventConditionButtonClicked, OnToggle);
}

void UICollectionElement::OnOriginSet() {
    const Shared<ShopElement> item = Item();
    if (!item) return;
    Object().SetName(item->id);
    objectToggle->Object().SetActive(item->IsObject());
    skinIndicator->SetActive(!item->IsObject());
    const auto& prices = item->data->prices;
    for (size_t i = 0; i < priceViews.size(); ++i) {
        // Views beyond the item's prices are filled with a default Price, so no amount from an
        // earlier item remains.
        priceViews[i]->Refresh(i < prices.size() ? prices[i] : Price());
        // The index is copied into the handler, so each button keeps its own number.
        priceViews[i]->OnClick({this, [this, i] { OnPriceClick(i); }});
    }
    // Cleared first, so that a card given a new item doesn't keep the old chest. The first chest
    // among the events wins.
    chest = nullptr;
    for (const auto& source : item->data->unlockingEvents)
        if (!chest) chest = source.As<ChestUnlockerNode>();
    if (chest) eventConditionIcon->SetSprite(chest->GetSprite());
    // Comes last because it ends in UpdateImage, which reads the chest found above.
    Init(item->data->shopElementType);
}

void UICollectionElement::Init(ShopElementType) {
    // Must precede UpdateImage, which shows skinApplied as this call leaves it.
    Item()->Init();
    photoImage->SetSprite(Item()->Sprite());
    UpdateImage();
}

void UICollectionElement::UpdateImage() {
    const Shared<ShopElement> item = Item();
    if (!item) return;
    using Collections::Status;
    // CanBuy also updates the buying conditions, and the loop over levels below relies on their
    // fresh state.
    const bool canBuy = item->CanBuy(), locked = item->locked, isShown = item->IsObjectEnabled();
    const Status status = item->Status();
    eventConditionParent->SetActive(chest && locked);
    saleLabel->SetActive(item->data->isSale && !locked);
    newLabel->SetActive(item->data->isNew && !locked);
    previewMark->SetActive(item->IsPreviewAvaliable());
    lockedByConditionParent->SetActive(status == Status::LockedByCondition);
    unlockedParent->SetActive(!locked);
    // The text names the first level condition that fails: with levels 5 and 20 in the list and
    // only 5 met, it names 20. If none fails, the text stays as it was.
    for (const auto& condition : item->data->canBuyConditions)
        if (const auto level = condition.As<Match3LevelConditionNode>(); level && !level->GetState()) {
            const std::string words = Language::Get("AvailableFromCondition", "Collections");
            textElementWhenLocked->SetText(engine::Format(words, level->level));
            break;
        }
    skinAppliedIcon->SetActive(item->skinApplied);
    eventCondition->SetInteractable(canBuy);
    lockedSprite->SetActive(locked && !canBuy);
    // Stops at the shorter of the two lists, so surplus views aren't touched and surplus prices
    // aren't shown.
    for (size_t i = 0; i < std::min(priceViews.size(), item->data->prices.size()); ++i) {
        priceViews[i]->Object().SetActive(locked);
        if (locked) priceViews[i]->SetButtonInteractable(canBuy);
    }
    // A locked item with a chest keeps the locked tint even when its conditions are met. The
    // disabled tint is for owned pets and buildings that are switched off; an owned outfit gets
    // the plain colour.
    photoImage->SetColor(status == Status::LockedByCondition || (locked && chest) ? LockedByConditionTintColor
                         : !locked && item->IsObject() && !isShown                ? DisabledTintColor
                                                                                  : Color());
    SetState(!locked);
    lockedBackdrop->SetActive(locked);
    unlockedBackdrop->SetActive(!locked);
    textElementWhenLocked->Object().SetActive(locked);
    textElement->Object().SetActive(!locked);
    objectToggle->Object().SetActive(!locked && item->IsObject());
    objectToggle->SetOnQuietly(isShown);
}

void UICollectionElement::OnToggle(bool on) {
    const Shared<ShopElement> item = Item();
    // A call that matches the present state ends here, so the object isn't switched twice and the
    // page isn't sorted for nothing.
    if (!item || item->locked || on == item->IsObjectEnabled()) return;
    if (on)
        item->EnableObject();
    else
        item->DisableObject();
    UpdateImage();
    ParentContainer->UpdateContainer();
}

void UICollectionElement::OnPriceClick(size_t number) {
    // The number must be below the item's count of prices, otherwise at throws.
    MyShopController::Buy(Item()->data->prices.at(number), Item());
}

void UICollectionElement::OnIconSkinClick() {
    // Stores this card as the selected one and yields the former in one step. The former may be
    // none, or this same card, which must not be switched off.
    const Ref<UICollectionElement> before = std::exchange(ParentContainer->selectedShopElement, this);
    if (before && before != this) before->SetState(false);
    SetState(true);
    const bool isOrderNew = Item()->OnIconSkinClick();
    UpdateImage();
    if (isOrderNew) ParentContainer->UpdateContainer();
}

// Needs a chest; UpdateImage shows the part for event conditions only while there is one and the
// item is locked.
void UICollectionElement::OnEventConditionButtonClicked() { chest->ShowHint(Item()->Sprite()); }

void UICollectionElement::ChangeSprite(const std::string& spriteName) {
    photoImage->SetSprite(engine::AssetStore::Get<engine::Sprite>("commonresources", spriteName));
}

// ---- The page

void UIShopContainer::Describe(ClassInfo<UIShopContainer>& c) {
    c.Base<UIContainerWithPool<UICollectionElement, Shared<BaseLockedObject>>>();
}

Ref<UICollectionElement> UIShopContainer::Add(const Shared<BaseLockedObject>& one) {
    // Set on the template before the base class adds a card, so that a card made from it knows its
    // page from the start.
    elementTemplate->ParentContainer = this;
    return UIContainerWithPool::Add(one);
}

void UIShopContainer::UpdateContainer() {
    std::vector<Ref<UICollectionElement>> items;
    // Gathered into a list first, because moving the cards while walking over them would disturb
    // the walk.
    Foreach([&](const Ref<UICollectionElement>& item) { items.push_back(item); });
    std::ranges::stable_sort(items, {}, [](const Ref<UICollectionElement>& item) {
        // False sorts before true, so within one elementName come the locked items that can be
        // bought, then the other locked ones, then the owned. Equal cards keep their order.
        const auto what = item->CastOrigin<ShopElement>();
        return std::tuple(what->elementName, !what->locked, !what->CanBuy());
    });
    for (const Ref<UICollectionElement>& item : items) {
        item->UpdateImage();
        // Each card in turn goes to the very end, so after the loop the siblings stand in the
        // sorted order.
        item->Object().SetLastSibling();
    }
    UIContainerWithPool::UpdateContainer();
}
