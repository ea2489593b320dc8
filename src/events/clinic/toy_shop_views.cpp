/*
 * Draws the shelf of collected things: finds their pictures by id, switches a thing between found
 * and waiting, sets the buttons of a row's present and runs the row's celebration. A thing reads
 * its pictures from the resources given to Init, so Init has to come before the views are set. The
 * celebration starts the things' clips, waits, lays shining copies over them and removes these
 * again, or sooner if the row is disabled.
 */
#include "events/clinic/toy_shop_views.h"

#include "engine/animation/tween.h"

namespace ItemShop {

// The first entry with this id wins. The pointer leads into the vector, so it holds as long as
// that isn't changed.
const UIItemShopResource* UIItemShopResources::GetItemShopResource(int id) const {
    const auto found = std::ranges::find(uIItemShopResources, id, &UIItemShopResource::itemId);
    return found == uIItemShopResources.end() ? nullptr : &*found;
}
Ref<engine::Sprite> UIItemShopResources::GetMainItemSprite(int id) const {
    const UIItemShopResource* item = GetItemShopResource(id);
    return item ? item->mainItemSprite : nullptr;
}
Ref<engine::Sprite> UIItemShopResources::GetSilhouetteItemSprite(int id) const {
    const UIItemShopResource* item = GetItemShopResource(id);
    return item ? item->silhouetteItemSprite : nullptr;
}

} // namespace ItemShop

void UIToyShopItem::Describe(ClassInfo<UIToyShopItem>& c) {
    c.Base<Component>();
    FIELDS(c, itemId, mainView, toyAnimStartName);
}

float UIToyShopItem::ActionAnimationLength() const {
    const auto clips = Get<engine::ClipPlayer>();
    return clips ? clips->Length(toyAnimStartName) : 0;
}

void UIToyShopItem::SetCollectedView() { mainView->SetSprite(resources->GetMainItemSprite(itemId)); }
void UIToyShopItem::SetNotCollectedView() { mainView->SetSprite(resources->GetSilhouetteItemSprite(itemId)); }

void UIToyShopItem::PlayToyActionAnimation() {
    const auto clips = Get<engine::ClipPlayer>();
    if (!clips) return;
    clips->Stop();
    clips->Play(toyAnimStartName);
}

void UIToyShopItem::PlayToyGlareEffect(const Ref<engine::Material>& material) {
    DisableToyGlareEffect();
    glare = Clone(*mainView, &mainView->Object());
    engine::RectTransform& place = glare->Transform();
    // The copy hangs on the picture itself: anchored at its pivot, with no offset and at scale 1,
    // it lies over it.
    place.SetAnchors(place.Pivot(), place.Pivot());
    place.SetAnchoredPosition({});
    glare->Object().SetLocalScale({1, 1, 1});
    glare->SetMaterial(material);
    glare->SetAlpha(0);
    // Runs without an end, from 0 to 0.6 in half a second and back, until DisableToyGlareEffect
    // destroys the copy.
    engine::Tween::Fade(glare, 0.6f, 0.5f).Loops(-1, engine::Loop::BackAndForth);
}

void UIToyShopItem::DisableToyGlareEffect() {
    if (glare) glare->Object().Destroy();
}

void UIItemShopAnimatedGift::Describe(ClassInfo<UIItemShopAnimatedGift>& c) {
    c.Base<UIAnimatedGift>();
    FIELDS(c, actionAnimationName, collectButton, checkmark, infoButton, relatedItems, index);
    METHODS(c, ReceiveRewardClick, RewardInfoClick);
}

void UIItemShopAnimatedGift::Show(bool isReady, bool isReceived) {
    isGiftReceived = isReceived;
    collectButton->SetActive(isReady);
    checkmark->SetActive(isReceived);
    // (false, false) shows the info button, (true, false) the collect button, (false, true) the
    // checkmark.
    if (infoButton) infoButton->SetActive(!isReady && !isReceived);
}

void UIItemShopAnimatedGift::SetReadyToReceiveView() {
    Show(true, false);
    if (!actionAnimationName.empty()) PlayAnimation(actionAnimationName);
}

void UIToyShopLine::Describe(ClassInfo<UIToyShopLine>& c) {
    c.Base<Component>();
    FIELDS(c, glareMaterial, glareEffectLength, aniamtionTimeShift);
}

void UIToyShopLine::StartReceiveAnimation() {
    // An older run would take the glare away in the middle of the new one.
    lineRoutine.Stop();
    lineRoutine = StartRoutine(ReceiveAnimation());
}

Routine UIToyShopLine::ReceiveAnimation() {
    const auto items = Object().GetAllInChildren<UIToyShopItem>();
    float joy = 0;
    for (const Ref<UIToyShopItem>& item : items) {
        item->PlayToyActionAnimation();
        // The last thing's clip sets the wait: with 2 seconds and a shift of 0.75 they shine after
        // 1.5.
        joy = item->ActionAnimationLength();
    }
    co_await Seconds(joy * aniamtionTimeShift);
    for (const Ref<UIToyShopItem>& item : items) item->PlayToyGlareEffect(glareMaterial);
    co_await Seconds(glareEffectLength);
    DisableGlare();
}

void UIToyShopLine::DisableGlare() {
    for (const Ref<UIToyShopItem>& item : Object().GetAllInChildren<UIToyShopItem>(true)) item->DisableToyGlareEffect();
}

void UIToyShopLine::OnDisabled() {
    // A stopped routine doesn't reach its own DisableGlare, so it is called here.
    lineRoutine.Stop();
    DisableGlare();
}
