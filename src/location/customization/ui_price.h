#pragma once
#include "economy/currency/currency_types.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
} // namespace engine

struct Price {
    static void Describe(ClassInfo<Price>& c) { FIELDS(c, currencyType, value); }
    Ref<engine::Sprite> GetIcon() const;

    SoftCurrencyType currencyType = SoftCurrencyType::Coins;
    int value = -1; // none
};

// Turns pictures into old photographs, and back.
class SepiaEffectController : public Component {
public:
    static void Describe(ClassInfo<SepiaEffectController>& c);
    void SetApplied(bool on);

private:
    std::vector<Ref<engine::Image>> targetImages;
};

// A button with a price on it; without a price there is no button.
class UIPrice : public Component {
public:
    static void Describe(ClassInfo<UIPrice>& c);
    void Refresh(const Price& value);
    void SetButtonInteractable(bool canBuy);
    const Price& GetPrice() const { return price; }
    void OnClick(Action<> call); // instead of what it did before

private:
    Ref<engine::Image> icon;
    Ref<engine::Text> priceText, priceTextDisabled;
    Ref<engine::Button> button;
    Price price;
};
