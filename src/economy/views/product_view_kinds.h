/*
 * Variants of the usual product view, the assets that choose among templates, and components that
 * stand round a view. A variant overrides SetOrigin to write the count or the art its own way, or
 * ApplyOnUI to refresh less of the HUD. The getters return templates, which are to be copied
 * before a product is set on them. The box makes its view from its own product and leads it
 * through stages that subclasses can replace.
 */
#pragma once
#include "economy/views/product_view.h"

namespace ItemShop {
class UIItemShopResources;
}
namespace engine {
class Animator;
} // namespace engine

// ---- Views that differ from the usual one

// "x3".
class UIAdsRewardProduct : public UIBaseProduct {
public:
    void SetOrigin(const Products::Product& product) override;
};
// Behaves just as its base; only the type differs.
class UIDayRewardProduct : public UIAdsRewardProduct {};

// "+3".
class UIMatch3RewardProduct : public UIBaseProduct {
public:
    void SetOrigin(const Products::Product& product) override;
};

// Doesn't tell what is inside.
class UIChestProduct : public UIBaseProduct {
public:
    // Keeps the product without calling the base, so text and picture stay as the layout has them.
    void SetOrigin(const Products::Product& product) override { origin = product; }
    void ApplyOnUI() override {}
};

// These touch only their own counter, or none.
class UICoinsProduct : public UIBaseProduct {
public:
    void ApplyOnUI() override;
};
class UILivesLimitProduct : public UIBaseProduct {
public:
    void ApplyOnUI() override;
};
class UIUnlimitedLivesProduct : public UIBaseProduct {
public:
    void ApplyOnUI() override {}
};

// A view with two looks. Setting a product doesn't choose between them; SetActiveSprite does.
class UIImageStateProduct : public UIBaseProduct {
public:
    static void Describe(ClassInfo<UIImageStateProduct>& c);
    void SetActiveSprite(bool active);

private:
    Ref<engine::Image> image;
    Ref<engine::Sprite> activeSprite, inActiveSprite;
};

// Shows whatever art it is given.
class UITooltipProduct : public UIBaseProduct {
public:
    static void Describe(ClassInfo<UITooltipProduct>& c);
    void SetOrigin(const Products::Product& product) override;
    // An overload, not an override: a call through UIBaseProduct reaches only the version without
    // art, which also removes the art shown before.
    void SetOrigin(const Products::Product& product, const SceneObject& artTemplate);

private:
    // `container` is the parent of the copied art; `art` is that copy, replaced with each product.
    Ref<SceneObject> container, art;
};

class UIAlpacaToyProduct : public UIBaseProduct {
public:
    static void Describe(ClassInfo<UIAlpacaToyProduct>& c);
    void SetOrigin(const Products::Product& product) override;
    // Stays -1 until a product with a toy as its source is set.
    int alpacaToyId = -1;

private:
    Ref<ItemShop::UIItemShopResources> alpacaToysResources;
};

// Holds where a chapter's picture is stored. ChapterImage asks the asset store at each call and
// keeps nothing here.
class UIChapterRewardProduct : public UIBaseProduct {
public:
    static void Describe(ClassInfo<UIChapterRewardProduct>& c);
    Ref<engine::Sprite> ChapterImage() const;

private:
    std::string bundleName, fullPath;
};

// ---- Which view for what. Each gives a template, or none.

struct IUIProductPrefabGetter {
    virtual ~IUIProductPrefabGetter() = default;
    // May return none, so check the result before copying it.
    virtual Ref<UIBaseProduct> GetUiPrefab(RewardType type) const = 0;
};

class UIProductPrefabGetter : public engine::Asset, public IUIProductPrefabGetter {
public:
    static void Describe(ClassInfo<UIProductPrefabGetter>& c);
    Ref<UIBaseProduct> GetUiPrefab(RewardType type) const override;
    // Not part of the interface: it takes the reward's type and goes on to the overload above.
    Ref<UIBaseProduct> GetUiPrefab(const BaseReward& reward) const;

private:
    OrderedMap<RewardType, std::string> prefabs; // layouts
    // The layout for types that `prefabs` doesn't list.
    std::string otherwise;
};

// By the id of a product's source.
class UiBoosterRewardPrefabGetter : public engine::Asset {
public:
    static void Describe(ClassInfo<UiBoosterRewardPrefabGetter>& c);
    Ref<UIBaseProduct> GetUiPrefab(const std::string& currentId) const;

private:
    // Layouts by id; an id that isn't listed gets `otherwise`.
    OrderedMap<std::string, std::string> prefabs;
    std::string otherwise;
};

// ---- Round a product

// A box that opens at a tap and lets its product rise out of it.
class UIAnimatedProduct : public Component {
public:
    static constexpr const char *OPEN_GIFT_ANIMATION = "Open", *CLOSE_GIFT_ANIMATION = "Close";
    // In seconds, for the move, the scaling and the wait that covers both.
    static constexpr float START_TWEEN_DURATION = 1;
    static void Describe(ClassInfo<UIAnimatedProduct>& c);
    void OnGiftClick();
    // True from the tap until the view has been cleared, the callback included.
    bool IsPlaying() const { return playing.IsRunning(); }
    const Ref<UIBaseProduct>& Gift() const { return gift; }
    virtual void CloseGift();
    virtual void Spawn();
    virtual void Clear();

    // Set it before Spawn, which makes the view from it. A later change doesn't alter a view
    // already made.
    Products::Product Origin;
    // It gets the box, not the product; the view is then still there in Gift().
    Action<Ref<UIAnimatedProduct>> callback; // when the product is out

protected:
    // The stages of a run, in the order in which Play calls them. A subclass can replace a stage
    // but not the order, as Play is private and not virtual.
    virtual Routine OpenGift();
    virtual Routine SendGiftStart();
    virtual void SendGiftEnd();

private:
    Routine Play();
    Ref<engine::Animator> animController;
    // The view is made under `spawnPosition` and moves to `showPosition`.
    Ref<SceneObject> showPosition, spawnPosition;
    Ref<UIBaseProduct> gift;
    RoutineHandle playing;
};

// Its product is there already.
class UIDailyProduct : public UIAnimatedProduct {
    // Takes the place of the whole stage, its Spawn included. So Spawn must have been called
    // before the tap for the callback to find a view.
    Routine SendGiftStart() override { co_await NextFrame(); }
};

class UIAnimatedCard : public Component {
public:
    static void Describe(ClassInfo<UIAnimatedCard>& c);
    // Only remembers the view; putting it under `uiProductRoot` is left to the caller.
    void Init(const Ref<UIBaseProduct>& view) { uiProduct = view; }
    const Ref<UIBaseProduct>& UIProduct() const { return uiProduct; }
    Ref<SceneObject> uiProductRoot;

private:
    Ref<UIBaseProduct> uiProduct;
};

// A line of an offer: "x3".
class UISpecialOfferReward : public Component {
public:
    static void Describe(ClassInfo<UISpecialOfferReward>& c);
    void SetAmount(int amount);
    // Needs `rewardTextElement`, while `rewardAmountElement` may be missing.
    void SetText(std::string text) { rewardTextElement->SetText(std::move(text)); }

private:
    Ref<SceneObject> rewardAmountElement;
    Ref<engine::Text> rewardTextElement;
    // {0} stands for the amount: 3 gives "x3".
    std::string fmtRewardAmount = "x{0}";
    bool hideCounterForSingle = false;
};
