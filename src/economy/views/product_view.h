#pragma once
#include "economy/products/product.h"
#include "engine/animation/tween.h"
#include "engine/scene/layout.h"
#include "ui/text/animated_number.h"

class BaseReward;
struct ITextFormatter;
namespace engine {
class ClipPlayer;
}

// The component at the top of a layout, to be copied; none if there is no such layout.
template <class T> Ref<T> TemplateOf(std::string_view layoutPath) {
    const auto* layout = engine::FindAsset<engine::Layout>(layoutPath);
    return layout && layout->Template() ? layout->Template()->Get<T>() : Ref<T>();
}

// A view of something that the player gets: of a product, or of a reward.
struct IUIReward {
    virtual ~IUIReward() = default;
    virtual const Products::Product* ShownProduct() const { return nullptr; }
    virtual const BaseReward* ShownReward() const { return nullptr; }
    // It has landed: the HUD shows the new balances.
    virtual void ApplyOnUI() = 0;

    // What it shows, if that is a T.
    template <class T> const T* GetReward() const {
        if constexpr (std::same_as<T, Products::Product>)
            return ShownProduct();
        else
            return dynamic_cast<const T*>(ShownReward());
    }
};

// Shows one product. A view with a `picture` serves every kind: it takes the picture, the name and the way to count
// from the product's reward type, and gets the flight element that suits it unless its layout has one. The usual ones
// are rewards/views/product, of 120 units, and rewards/views/prize for the desk of a window.
class UIBaseProduct : public Component, public IUIReward, public IAnimatedNumericTextItem {
public:
    static void Describe(ClassInfo<UIBaseProduct>& c);
    // Of a template.
    Ref<UIBaseProduct> CopyFor(const Products::Product& product, SceneObject* parent) const;

    const Products::Product& Origin() const { return origin; }
    virtual void SetOrigin(const Products::Product& product);
    // Without a product, and without anything to fly.
    void ShowKind(RewardType type, int amount);
    virtual void SetAmount(int amount);
    virtual bool CanShowText() const;
    void CheckEnabled();
    void SetActiveAmountText(bool active);

    // Falls into its place after `delay`, and its tag swings.
    engine::Tween Drop(float delay);
    // Flies to where it is counted, and is gone. Calls back in any case, at once if it can't fly.
    void Fly(Action<> onLanded = {});
    const Ref<engine::Image>& Picture() const { return picture; }

    const Products::Product* ShownProduct() const override { return origin.Source() ? &origin : nullptr; }
    void ApplyOnUI() override;
    const Shared<IAnimatedNumericText>& AnimatedNumericText() const override { return animatedNumericText; }
    void InitAnimatedNumericText() override;
    void OnCreated() override;

protected:
    void AddFlightElement();

    Products::Product origin;
    Ref<engine::Text> text;
    Ref<SceneObject> textGO; // shown and hidden with the amount

private:
    std::vector<Ref<engine::Text>> additionalText;
    Ref<engine::ClipPlayer> anim;
    bool animationEnabled = true, textEnabled = true, showTextForSingle = false;
    Ref<ITextFormatter> textFormatter;
    Shared<IAnimatedNumericText> animatedNumericText;

    Ref<engine::Image> picture;
    Ref<engine::Text> nameText;
    bool big = false;
    std::string amountFormat = "{0}"; // where there is no formatter
    std::optional<RewardType> kind;
};
