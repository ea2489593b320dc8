/*
 * Fills the popup for what a pet has found and draws the marks on a way of steps. The popup builds
 * its view of the reward anew for each SetData, while a mark keeps all its looks ready and
 * switches between them.
 */
#include "journal/belongings/pet_views.h"

#include "economy/hud_counters.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_views.h"
#include "engine/assets/asset_store.h"

void UIPetRewardPopup::Describe(ClassInfo<UIPetRewardPopup>& c) {
    c.Base<UIPopupWindow>();
    FIELDS(c, petImage, rewardRoot);
    METHODS(c, OnContinueButtonClick);
}

void UIPetRewardPopup::SetData(const Shared<AnimalCollectionElement>& petAnimal, const Shared<BaseReward>& value) {
    const Ref<BaseCharacter> pet = petAnimal->Character();
    // The pet is pictured in the skin that it wears now; without a character, or with no skin set,
    // the element's own sprite serves.
    const std::string worn = pet ? pet->GetCurrentCharacterSkin() : std::string();
    petImage->SetSprite(worn.empty() ? petAnimal->Sprite()
                                     : engine::AssetStore::Get<engine::Sprite>("commonresources", worn));
    // The window can be filled again, and without this the old reward would stay beside the new
    // one.
    if (rewardItem) rewardItem->Object().Destroy();
    rewardItem = UIRewardProduct::Make(rewardRoot.Get());
    // Keeps the reward in the field and passes it on in one go.
    rewardItem->SetRewardByData(reward = value);
    rewardItem->SetImageSize({80, 80});
    rewardItem->SetTextSide(TextSide::Right);
}

void UIPetRewardPopup::CloseWindow() {
    UIPopupWindow::CloseWindow();
    RewardAnimController::KillRewardAnimation();
    HudCounters::ShowBalance(HudCounters::Coins);
}

// ---- Steps

void UIWardrobeProgressElement::Describe(ClassInfo<UIWardrobeProgressElement>& c) {
    c.Base<Component>();
    FIELDS(c, bottomElement, topElement, centerElement);
}

void UIWardrobeProgressElement::SetElementType(PrElementType type) {
    const auto looks = Looks();
    // The type's number is the index in Looks: Top is 1, so only topElement stays active.
    for (size_t i = 0; i < looks.size(); ++i) looks[i]->SetActive(i == size_t(type));
}

void UIWardrobeProgressElement::SetTextValue(const std::string& text) {
    // Hidden looks get the words too, so a later SetElementType needs no new text.
    for (const Ref<SceneObject>& look : Looks())
        if (const auto words = look->GetInChildren<engine::Text>(true)) words->SetText(text);
}

void UIWardrobeProgressElement::ChangeStatusToPassed() {
    for (const Ref<SceneObject>& look : Looks())
        for (const Ref<engine::Image>& image : look->GetAllInChildren<engine::Image>(true))
            image->SetColor(Color::Hex(0x5afd54, 150 / 255.f));
}

void UIPetProgressElement::Describe(ClassInfo<UIPetProgressElement>& c) {
    c.Base<UIWardrobeProgressElement>();
    FIELDS(c, petSprite);
}
