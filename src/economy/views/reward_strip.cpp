/*
 * Shows a pack of products in a row of slots, then sends them off and reports once when all are
 * through. SetData copies the pack's products and lets each slot choose the one it stands for.
 * PlayRewardAnimation puts the same question to the slots again, on that copy, so SetData has to
 * come first. The tournament box plays its own animation and starts the strip after a delay.
 */
#include "economy/views/reward_strip.h"

#include "core/timing/invoke_helper.h"
#include "economy/products/product_sources.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/animation/animator.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"

void UIAnimRewardElement::Describe(ClassInfo<UIAnimRewardElement>& c) {
    c.Base<UIBaseAnimRewardElement>();
    FIELDS(c, startPosition);
}

// Needs `startPosition`. Completion is left to the controller, which takes over the callback.
void UIAnimRewardElement::Play(const Products::Product& product, RewardAnimController& rewAnim, Action<> onComplete) {
    rewAnim.PlayRewardAnimation(product, *startPosition, nullptr, std::move(onComplete));
}

void UIShopAnimRewardElement::Describe(ClassInfo<UIShopAnimRewardElement>& c) {
    c.Base<UIBaseAnimRewardElement>();
    FIELDS(c, waitTime);
}

// Product and controller are ignored: the slot counts as landed after `waitTime`, though nothing
// flies.
void UIShopAnimRewardElement::Play(const Products::Product&, RewardAnimController&, Action<> onComplete) {
    InvokeHelper::Invoke(std::move(onComplete), waitTime);
}

// ---- Slots

void UIBaseRouletteRewardElement::Describe(ClassInfo<UIBaseRouletteRewardElement>& c) {
    c.Base<Component>();
    FIELDS(c, textElementAmount, animElement);
}

// The subclass picks the product. A slot without one is hidden and keeps its old text, which
// doesn't show.
void UIBaseRouletteRewardElement::SetData(const Products::ProductsPack& pack) {
    const Products::Product* product = GetRewardFromRewardList(pack);
    Object().SetActive(product);
    if (product) SetData(*product);
}

void UIBaseRouletteRewardElement::SetData(const Products::Product& product) {
    if (textElementAmount) textElementAmount->SetText(engine::AmountText(product.Count()));
}

// The result points into the pack, so it holds only as long as that list is alive and unchanged.
// Of a booster followed by two currencies, the first currency is taken.
const Products::Product* UIShopRewardElement::GetRewardFromRewardList(const Products::ProductsPack& pack) const {
    for (const Products::Product& product : pack.products)
        if (product.Source().As<Products::CurrencySource>()) return &product;
    return nullptr;
}

void UIRouletteRewardElement::Describe(ClassInfo<UIRouletteRewardElement>& c) {
    c.Base<UIBaseRouletteRewardElement>();
    FIELDS(c, rewardName);
}

// Matches the name exactly, and the first match wins. Each product up to it needs a source. The
// result points into the pack here too.
const Products::Product* UIRouletteRewardElement::GetRewardFromRewardList(const Products::ProductsPack& pack) const {
    for (const Products::Product& product : pack.products)
        if (product.Source()->ProductName() == rewardName) return &product;
    return nullptr;
}

// ---- The strip

void UIRouletteReward::Describe(ClassInfo<UIRouletteReward>& c) {
    c.Base<Component>();
    FIELDS(c, elements);
}

void UIRouletteReward::SetData(const Ref<Products::ProductsPack>& pack) {
    // Without a pack the copy is emptied as well, so a later PlayRewardAnimation calls back with
    // nothing flown.
    shown.products = pack ? pack->products : std::vector<Products::Product>();
    for (const Ref<UIBaseRouletteRewardElement>& slot : elements) {
        if (pack)
            slot->SetData(*pack);
        else
            slot->Object().SetActive(false);
    }
}

void UIRouletteReward::PlayRewardAnimation(RewardAnimController& rewAnimController, Action<> callback) {
    // One more than fly, until all have set off: some may land at once.
    const Action<> landed = [flying = MakeShared<int>(int(elements.size()) + 1), callback] {
        if (--*flying == 0) callback();
    };
    // Three slots start the count at 4. If two are empty they land at once and leave 2, the call
    // after the loop leaves 1, and the one real flight brings it to 0 and calls back. The count is
    // shared, as flights can outlast this call.
    for (const Ref<UIBaseRouletteRewardElement>& slot : elements) {
        const Products::Product* product = slot->GetRewardFromRewardList(shown);
        // A product whose slot has no `animElement` counts as landed straight away; otherwise the
        // count would never reach 0.
        if (product && slot->animElement)
            slot->animElement->Play(*product, rewAnimController, landed);
        else
            landed();
    }
    // Takes off the extra one. With no slots at all, this is what calls back.
    landed();
}

void UITournamentReward::Describe(ClassInfo<UITournamentReward>& c) {
    c.Base<Component>();
    FIELDS(c, reward, animator, animDelay);
}

void UITournamentReward::Idle() { animator->Play("IdleBox"); }

// Only the box's animation begins now. `start` is called after `animDelay`, together with the
// strip.
void UITournamentReward::SetReward(Action<> start, Action<> finish, const std::string& animName) {
    animator->Play(animName);
    CallLater(animDelay, [=, this] { PlayRewardAnimation(start, finish); });
}

void UITournamentReward::PlayRewardAnimation(const Action<>& start, Action<> finish) {
    // Has to come first: if nothing flies, `finish` is called before the next line returns.
    start();
    reward->PlayRewardAnimation(*RewardAnimController::Instance(), std::move(finish));
}
