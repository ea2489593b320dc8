/*
 * Runs the garden window: a row of plants that can be watered and harvested, and the popup for the
 * harvest. Clicks on a plant go to the game's Plantation, which holds the state, and the element
 * then redraws itself from the plant. Changes that come from elsewhere arrive as plant events, and
 * the dialog passes them to the one element concerned. The row also remembers which element is
 * selected.
 */
#include "journal/belongings/garden_list.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/hud_counters.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/assets/asset_store.h"
#include "engine/ui/control.h"
#include "engine/ui/scroll_rect.h"

void UIPlantElement::Describe(ClassInfo<UIPlantElement>& c) {
    c.Base<UILockedObject>();
    FIELDS(c, ParentContainer, needPourIcon, getRewardIcon, betweenPourIcon, getRewardButton, pourPlantButton,
           timerLineImage);
    METHODS(c, OnWater, OnHarvest);
}

// The timer line moves every frame while the plant waits, since no event tells of passing time.
// The icons change only in UpdateImage.
void UIPlantElement::OnFrame() {
    const auto plant = CastOrigin<PlantElement>();
    if (plant && plant->currentPourState == PlantElement::PlantPourStatus::BetweenPour)
        timerLineImage->SetFillAmount(plant->remainingTimeForNextPour);
}

void UIPlantElement::UpdateImage() {
    using Status = PlantElement::PlantPourStatus;
    const auto plant = CastOrigin<PlantElement>();
    const bool locked = plant->locked;
    // The lock goes before the state: a locked plant shows neither icon nor button, whatever its
    // state. An unlocked one shows those of its one current state.
    const auto shownIn = [&](Status state) { return !locked && plant->currentPourState == state; };
    photoImage->SetSprite(engine::AssetStore::Get<engine::Sprite>("uibundle", plant->spriteName));
    lockedSprite->SetActive(locked);
    textElementWhenLocked->Object().SetActive(locked);
    activeSprite->SetActive(!locked);
    textElement->Object().SetActive(!locked);
    textElement->SetText(Language::Get("MyGarden." + plant->id, "Journal"));
    getRewardIcon->SetActive(shownIn(Status::GetReward));
    getRewardButton->Object().SetActive(shownIn(Status::GetReward));
    needPourIcon->SetActive(shownIn(Status::NeedWater));
    pourPlantButton->Object().SetActive(shownIn(Status::NeedWater));
    betweenPourIcon->SetActive(shownIn(Status::BetweenPour));
}

void UIPlantElement::OnIconSkinClick() {
    // exchange stores the new selection and returns the old one, which is switched off first. A
    // click on the selected element skips that, so it stays on.
    const Ref<UIPlantElement> before = std::exchange(ParentContainer->selectedPlantElement, this);
    if (before && before != this) before->SetState(false);
    SetState(true);
}

void UIPlantElement::OnWater() {
    const auto plant = CastOrigin<PlantElement>();
    Game()->Plantation()->PourPlantation(plant, Game()->Plantation()->GetPlantationById(plant->id));
    // The plant's state may have changed in the call above, so the icons and buttons are read anew
    // instead of waiting for an event.
    UpdateImage();
}

void UIPlantElement::OnHarvest() {
    const auto plant = CastOrigin<PlantElement>();
    Game()->Plantation()->TakeReward(plant, Game()->Plantation()->GetPlantationById(plant->id));
    UpdateImage();
}

// ---- The row

void UIGardenContainer::Describe(ClassInfo<UIGardenContainer>& c) {
    c.Base<UIContainerWithPool<UIPlantElement, Shared<BaseLockedObject>>>();
    FIELDS(c, skinsScrollRect);
    METHODS(c, MoveSkinsLeft, MoveSkinsRight);
}

Ref<UIPlantElement> UIGardenContainer::Add(const Shared<BaseLockedObject>& one) {
    // Set on the template before an element is made from it, because OnIconSkinClick uses
    // ParentContainer without a check.
    elementTemplate->ParentContainer = this;
    return UIContainerWithPool::Add(one);
}

void UIGardenContainer::RefreshUIPlantElementIcon(const Shared<BaseLockedObject>& plant) {
    // News of a plant that has no element in the row is passed over.
    if (const Ref<UIPlantElement> item = GetByOrigin(plant)) item->UpdateImage();
}

void UIGardenContainer::Move(float by) {
    // Kept between 0 and 1, the two ends of the row: a step of 0.3 from 0.9 stops at 1.
    skinsScrollRect->SetHorizontalPosition(std::clamp(skinsScrollRect->NormalizedPosition().x + by, 0.f, 1.f));
}

// ---- The harvest

void UIGardenRewardWindow::Describe(ClassInfo<UIGardenRewardWindow>& c) {
    c.Base<UIPopupWindow>();
    FIELDS(c, rewardRoot);
    METHODS(c, OnContinueButtonClick);
}

void UIGardenRewardWindow::SetData(const Shared<BaseReward>& value) {
    reward = value;
    // The view is made for the first harvest and reused for later ones, which only change its
    // data.
    if (!rewardView) rewardView = UIRewardProduct::Make(rewardRoot.Get());
    rewardView->SetRewardByData(reward);
}

void UIGardenRewardWindow::OnContinueButtonClick() {
    reward = nullptr;
    ClosePopupAccepted();
}

void UIGardenRewardWindow::CloseWindow() {
    // The animation is stopped once the window is closed, and after that the coin counter is told
    // to show the balance, so it doesn't depend on the animation reaching its end.
    UIPopupWindow::CloseWindow();
    RewardAnimController::KillRewardAnimation();
    HudCounters::ShowBalance(HudCounters::Coins);
}

// ---- The window

void MyGardenDialog::Describe(ClassInfo<MyGardenDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, gardenContainer, rewardWindow);
}

// Done once at creation, before OnOpen clears and fills the container.
void MyGardenDialog::OnCreateDialog() { gardenContainer->Init(); }

void MyGardenDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Cleared before the check, so without a plantation the window opens empty instead of with the
    // rows of last time.
    gardenContainer->Clear();
    if (!Game()->Plantation()) return;
    for (const Shared<PlantElement>& plant : Game()->Plantation()->Plants()) gardenContainer->Add(plant);
}

void MyGardenDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    // Events of other kinds fail the cast and are ignored.
    if (const auto news = dynamic_cast<const UIEventsPlantArgs*>(&args))
        gardenContainer->RefreshUIPlantElementIcon(news->plant);
}
