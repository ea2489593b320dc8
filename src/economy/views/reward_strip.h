#pragma once
#include "economy/products/products_pack.h"

class RewardAnimController;
namespace engine {
class Animator;
class RectTransform;
class Text;
} // namespace engine

// ---- How the product of a slot leaves

class UIBaseAnimRewardElement : public Component {
public:
    virtual void Play(const Products::Product& product, RewardAnimController& rewAnim, Action<> onComplete) = 0;
};

// As a stream of coins to their counter.
class UIAnimRewardElement : public UIBaseAnimRewardElement {
public:
    static void Describe(ClassInfo<UIAnimRewardElement>& c);
    void Play(const Products::Product& product, RewardAnimController& rewAnim, Action<> onComplete) override;

private:
    Ref<engine::RectTransform> startPosition;
};

// Only waits.
class UIShopAnimRewardElement : public UIBaseAnimRewardElement {
public:
    static void Describe(ClassInfo<UIShopAnimRewardElement>& c);
    void Play(const Products::Product& product, RewardAnimController& rewAnim, Action<> onComplete) override;

private:
    float waitTime = 0;
};

// ---- Slots: each is shown when the pack has a product for it

class UIBaseRouletteRewardElement : public Component {
public:
    static void Describe(ClassInfo<UIBaseRouletteRewardElement>& c);
    void SetData(const Products::ProductsPack& pack);
    virtual void SetData(const Products::Product& product);
    virtual const Products::Product* GetRewardFromRewardList(const Products::ProductsPack& pack) const = 0;
    Ref<UIBaseAnimRewardElement> animElement;

private:
    Ref<engine::Text> textElementAmount;
};

// For the first currency.
class UIShopRewardElement : public UIBaseRouletteRewardElement {
public:
    const Products::Product* GetRewardFromRewardList(const Products::ProductsPack& pack) const override;
};

// For the first product of that name.
class UIRouletteRewardElement : public UIBaseRouletteRewardElement {
public:
    static void Describe(ClassInfo<UIRouletteRewardElement>& c);
    const Products::Product* GetRewardFromRewardList(const Products::ProductsPack& pack) const override;

private:
    std::string rewardName;
};

// A row of slots that shows a pack and lets it fly.
class UIRouletteReward : public Component {
public:
    static void Describe(ClassInfo<UIRouletteReward>& c);
    void SetData(const Ref<Products::ProductsPack>& pack);
    // Calls back once, when all has landed.
    void PlayRewardAnimation(RewardAnimController& rewAnimController, Action<> callback);

private:
    std::vector<Ref<UIBaseRouletteRewardElement>> elements;
    Products::ProductsPack shown; // its own, as the pack may be gone before they fly
};

// The box of a tournament's prize: it opens, and its strip flies.
class UITournamentReward : public Component {
public:
    static void Describe(ClassInfo<UITournamentReward>& c);
    void Idle();
    void SetReward(Action<> callbackStartAnimation, Action<> callbackFinishAnimation, const std::string& animName);
    void PlayRewardAnimation(const Action<>& start, Action<> finish);
    Ref<UIRouletteReward> reward;

private:
    Ref<engine::Animator> animator;
    float animDelay = 0;
};
