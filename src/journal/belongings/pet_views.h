/*
 * Views for pets and for ways of steps: a popup with a pet's reward, and a mark with three looks
 * that the pet's version extends with a picture. The marks share one array of looks, through which
 * type, text and colour are all set.
 */
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "journal/belongings/pets_controller.h"
#include "ui/windows/ui_base_window.h"

class BaseReward;
class UIRewardProduct;

// What a pet has found for the player.
class UIPetRewardPopup : public UIPopupWindow {
public:
    static void Describe(ClassInfo<UIPetRewardPopup>& c);
    void SetData(const Shared<AnimalCollectionElement>& petAnimal, const Shared<BaseReward>& value);
    // Lets go of the reward only; this handler doesn't close the window.
    void OnContinueButtonClick() { reward = nullptr; }
    using UIPopupWindow::CloseWindow;
    void CloseWindow() override;

private:
    Ref<engine::Image> petImage;
    Ref<SceneObject> rewardRoot;
    Ref<UIRewardProduct> rewardItem;
    Shared<BaseReward> reward;
};

// A mark on a way of steps: of its three looks it shows one.
class UIWardrobeProgressElement : public Component {
public:
    // The values index Looks, so a change of order here must be made there as well.
    enum class PrElementType { Bottom, Top, Center };
    static void Describe(ClassInfo<UIWardrobeProgressElement>& c);
    void SetElementType(PrElementType type);
    void SetTextValue(const std::string& text);
    void ChangeStatusToPassed();

private:
    // In the order of PrElementType: bottom 0, top 1, center 2.
    std::array<Ref<SceneObject>, 3> Looks() const { return {bottomElement, topElement, centerElement}; }
    Ref<SceneObject> bottomElement, topElement, centerElement;
};

class UIPetProgressElement : public UIWardrobeProgressElement {
public:
    static void Describe(ClassInfo<UIPetProgressElement>& c);
    void SetPetSprite(const Ref<engine::Sprite>& sprite) { petSprite->SetSprite(sprite); }

private:
    Ref<engine::Image> petSprite;
};
