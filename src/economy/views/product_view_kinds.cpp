/*
 * Specialised product views, two assets that pick a view's template, and a gift box that plays its
 * product out. The views take a product through SetOrigin, which keeps it and then sets text, art
 * or picture, and some narrow what ApplyOnUI refreshes. The template getters turn a key into a
 * layout path and leave the lookup to TemplateOf. The box runs as one routine: open, spawn and
 * raise the product, call back, clear.
 */
#include "economy/views/product_view_kinds.h"

#include "economy/hud_counters.h"
#include "economy/products/product_sources.h"
#include "economy/rewards/base_reward.h"
#include "engine/animation/animator.h"
#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "events/clinic/toy_shop_views.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

// The base isn't called, so only the kept product and the text change here. A count of one is
// still written, as "x1".
void UIAdsRewardProduct::SetOrigin(const Products::Product& product) {
    origin = product;
    if (text) text->SetText("x" + engine::AmountText(product.Count()));
}

// The base goes first, so that the text set here has the last word. A count of 1 hides the text, 3
// shows "+3".
void UIMatch3RewardProduct::SetOrigin(const Products::Product& product) {
    UIBaseProduct::SetOrigin(product);
    if (!text) return;
    text->Object().SetActive(product.Count() > 1);
    text->SetText("+" + engine::AmountText(product.Count()));
}

void UICoinsProduct::ApplyOnUI() { HudCounters::ShowBalance(HudCounters::Coins); }

void UILivesLimitProduct::ApplyOnUI() {
    Windows()->HUDManager->UpdateEnergyLimitView();
    Windows()->HUDManager->UpdateEnergyCount();
}

void UIImageStateProduct::Describe(ClassInfo<UIImageStateProduct>& c) {
    c.Base<UIBaseProduct>();
    FIELDS(c, image, activeSprite, inActiveSprite);
}

// Changes nothing unless the image and both sprites are set, so a half-filled layout keeps the
// picture it has.
void UIImageStateProduct::SetActiveSprite(bool active) {
    if (image && activeSprite && inActiveSprite) image->SetSprite(active ? activeSprite : inActiveSprite);
}

void UITooltipProduct::Describe(ClassInfo<UITooltipProduct>& c) {
    c.Base<UIBaseProduct>();
    FIELDS(c, container, art);
}

void UITooltipProduct::SetOrigin(const Products::Product& product) {
    if (art) art->Destroy();
    UIBaseProduct::SetOrigin(product);
}

// The other overload runs first: it removes the art of the former product and sets up the base,
// whose text is then replaced. The art is a copy under `container`, so the template stays
// untouched. A count of 1 gives an empty text.
void UITooltipProduct::SetOrigin(const Products::Product& product, const SceneObject& artTemplate) {
    SetOrigin(product);
    art = Clone(artTemplate, container.Get());
    if (text) text->SetText(product.Count() > 1 ? engine::AmountText(product.Count()) : "");
}

void UIAlpacaToyProduct::Describe(ClassInfo<UIAlpacaToyProduct>& c) {
    c.Base<UIBaseProduct>();
    FIELDS(c, alpacaToysResources);
}

// A product from another source keeps what the base has set up, and `alpacaToyId` stays as it was.
void UIAlpacaToyProduct::SetOrigin(const Products::Product& product) {
    UIBaseProduct::SetOrigin(product);
    const Ref<Products::AlpacaToySource> toy = product.Source().As<Products::AlpacaToySource>();
    if (!toy) return;
    alpacaToyId = toy->AlpacaId();
    // The id is stored before this, so it can be read even where no resources are set. With
    // resources, the layout needs a picture.
    if (alpacaToysResources) Picture()->SetSprite(alpacaToysResources->GetMainItemSprite(alpacaToyId));
}

void UIChapterRewardProduct::Describe(ClassInfo<UIChapterRewardProduct>& c) {
    c.Base<UIBaseProduct>();
    FIELDS(c, bundleName, fullPath);
}

Ref<engine::Sprite> UIChapterRewardProduct::ChapterImage() const {
    return engine::AssetStore::Get<engine::Sprite>(bundleName, fullPath);
}

// ---- Which view for what

void UIProductPrefabGetter::Describe(ClassInfo<UIProductPrefabGetter>& c) {
    c.Base<Asset>();
    FIELDS(c, prefabs, otherwise);
}

// `otherwise` serves only types without an entry. An entry whose layout can't be found gives none;
// it doesn't fall back.
Ref<UIBaseProduct> UIProductPrefabGetter::GetUiPrefab(RewardType type) const {
    return TemplateOf<UIBaseProduct>(prefabs.contains(type) ? prefabs.at(type) : otherwise);
}

Ref<UIBaseProduct> UIProductPrefabGetter::GetUiPrefab(const BaseReward& reward) const {
    return GetUiPrefab(reward.GetRewardType());
}

void UiBoosterRewardPrefabGetter::Describe(ClassInfo<UiBoosterRewardPrefabGetter>& c) {
    c.Base<Asset>();
    FIELDS(c, prefabs, otherwise);
}

// The same rule as for types: an unlisted id gets `otherwise`, a listed one only its own layout.
Ref<UIBaseProduct> UiBoosterRewardPrefabGetter::GetUiPrefab(const std::string& currentId) const {
    return TemplateOf<UIBaseProduct>(prefabs.contains(currentId) ? prefabs.at(currentId) : otherwise);
}

// ---- A box

void UIAnimatedProduct::Describe(ClassInfo<UIAnimatedProduct>& c) {
    c.Base<Component>();
    FIELDS(c, animController, showPosition, spawnPosition, gift);
    c.Field("origin", &UIAnimatedProduct::Origin);
    METHODS(c, OnGiftClick);
}

// A tap while the box is still playing is ignored, so one run can't start inside another.
void UIAnimatedProduct::OnGiftClick() {
    if (!IsPlaying()) playing = StartRoutine(Play());
}

Routine UIAnimatedProduct::Play() {
    co_await OpenGift();
    co_await SendGiftStart();
    // Called before the clearing below, so that the receiver can still reach the product's view
    // through Gift().
    callback(this);
    SendGiftEnd();
}

Routine UIAnimatedProduct::OpenGift() {
    if (!animController) co_return;
    animController->Play(OPEN_GIFT_ANIMATION);
    // Waits for twice the length of the state: one of 0.5 s holds the routine for 1 s. Without an
    // animator this stage takes no time.
    co_await Seconds(2 * animController->StateLength());
}

Routine UIAnimatedProduct::SendGiftStart() {
    using engine::Tween;
    // Comes before the check, as the view may be made only now. If there is still none, the stage
    // ends at once and the callback follows.
    Spawn();
    if (!gift) co_return;
    const Ref<SceneObject> thing = &gift->Object();
    // Both tweens run side by side, and the wait after them has the same duration, so the routine
    // goes on when the product is in place at full size.
    Tween::Move(thing, showPosition->Position(), START_TWEEN_DURATION);
    Tween::Scale(thing, 1, START_TWEEN_DURATION).From(Vector3(0.5f, 0.5f, 1));
    co_await Seconds(START_TWEEN_DURATION);
}

void UIAnimatedProduct::SendGiftEnd() { Clear(); }

void UIAnimatedProduct::Spawn() {
    // A view that is there already is kept, so Spawn may be called ahead of the tap.
    if (!gift) gift = Origin.MakeView(spawnPosition.Get());
}

void UIAnimatedProduct::Clear() {
    if (gift) gift->Object().Destroy();
}

void UIAnimatedProduct::CloseGift() {
    if (!animController) return;
    animController->Play(CLOSE_GIFT_ANIMATION);
    // A step of no time puts the closed look in place now, not with the next frame.
    animController->Update(0);
}

void UIAnimatedCard::Describe(ClassInfo<UIAnimatedCard>& c) {
    c.Base<Component>();
    FIELDS(c, uiProductRoot, uiProduct);
}

void UISpecialOfferReward::Describe(ClassInfo<UISpecialOfferReward>& c) {
    c.Base<Component>();
    FIELDS(c, rewardAmountElement, rewardTextElement, fmtRewardAmount, hideCounterForSingle);
}

void UISpecialOfferReward::SetAmount(int amount) {
    // With `hideCounterForSingle` an amount of 1 hides the element and 2 shows it; without it the
    // element is shown for any amount. The text is written either way.
    if (rewardAmountElement) rewardAmountElement->SetActive(!hideCounterForSingle || amount > 1);
    SetText(engine::Format(engine::WithAmounts(fmtRewardAmount), amount));
}
