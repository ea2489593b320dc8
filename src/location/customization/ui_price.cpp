/*
 * Shows a price on a button and lets the look of the button follow whether it can be paid. Refresh
 * keeps the price and fills the icon and both texts; SetButtonInteractable then swaps those texts
 * without touching the price, and OnClick sets what a tap does.
 */
#include "location/customization/ui_price.h"

#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/ui/control.h"

Ref<engine::Sprite> Price::GetIcon() const {
    // The order has to match SoftCurrencyType, whose number is the index.
    constexpr const char* icons[] = {"coin", "key", "star"};
    return engine::AssetStore::Get<engine::Sprite>("base_ui", icons[int(currencyType)]);
}

void SepiaEffectController::Describe(ClassInfo<SepiaEffectController>& c) {
    c.Base<Component>();
    FIELDS(c, targetImages);
}

void SepiaEffectController::SetApplied(bool on) {
    // Null takes the effect off again.
    const auto faded = on ? engine::AssetStore::GetBuiltIn<engine::Material>("materials/old_photograph") : nullptr;
    for (const Ref<engine::Image>& image : targetImages) image->SetMaterial(faded);
}

void UIPrice::Describe(ClassInfo<UIPrice>& c) {
    c.Base<Component>();
    FIELDS(c, icon, priceText, priceTextDisabled, button);
}

void UIPrice::Refresh(const Price& value) {
    price = value;
    // Only -1 means no price: 0 still shows the button.
    button->Object().SetActive(price.value != -1);
    if (price.value == -1) return;
    icon->SetSprite(price.GetIcon());
    for (const auto& text : {priceText, priceTextDisabled}) text->SetText(engine::AmountText(price.value));
}

void UIPrice::OnClick(Action<> call) {
    button->onClick.Clear();
    button->onClick.Add(std::move(call));
}

void UIPrice::SetButtonInteractable(bool canBuy) {
    button->SetInteractable(canBuy);
    priceText->Object().SetActive(canBuy);
    priceTextDisabled->Object().SetActive(!canBuy);
    if (const auto sepia = Get<SepiaEffectController>()) sepia->SetApplied(!canBuy);
}
