#pragma once
#include "journal/belongings/shop_element.h"
#include "ui/windows/base_dialog.h"

class UIWardrobeContainer;
namespace engine {
class ScrollRect;
}

// One outfit of the heroine. Hers has the mark; a tap chooses another.
class UICharacterSkin : public UILockedObject {
public:
    static void Describe(ClassInfo<UICharacterSkin>& c);
    void UpdateImage() override;
    void SetBottomTextValue();
    void OnIconSkinClick() override;
    Ref<UIWardrobeContainer> ParentContainer;
};

// All outfits in a row.
class UIWardrobeContainer : public UIContainerWithPool<UICharacterSkin, Shared<BaseLockedObject>> {
public:
    static void Describe(ClassInfo<UIWardrobeContainer>& c);
    std::string GetKey(const Shared<BaseLockedObject>& one) const override { return one->id; }
    Ref<UICharacterSkin> Add(const Shared<BaseLockedObject>& one) override;
    void UpdateContainer() override;
    void RefreshCurrentSkinByCharacter();
    void SwitchAllSkinTabs(const Ref<UICharacterSkin>& chosen);
    void RefreshSkinsText();
    void MoveSkinsLeft() { Move(-0.33f); }
    void MoveSkinsRight() { Move(0.33f); }
    void ScrollRectChanges(Vector2 position);

    Shared<ShopElement> currentCharacterSkin; // that she wears
    Ref<UICharacterSkin> SelectedCharacterSkin;

private:
    void Move(float by);
    Ref<engine::ScrollRect> skinsScrollRect;
    Ref<SceneObject> leftArrow, rightArrow;
};

// The heroine's outfits. It is opened with them, as a list of shop elements.
class WardrobeDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<WardrobeDialog>& c);
    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;

private:
    Ref<UIWardrobeContainer> wardrobeContainer;
};
