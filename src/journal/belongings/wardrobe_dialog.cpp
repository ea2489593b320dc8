/*
 * Fills a row with one card per outfit, marks the one the heroine wears and lets a tap put on
 * another. The window hands its list to the row, which asks her character what is worn, keeps the
 * matching outfit in currentCharacterSkin and has the cards redraw against it. A tap goes back
 * through the row, since the other cards must lose their mark. The cards have to be in the row
 * before the worn outfit is looked for.
 */
#include "journal/belongings/wardrobe_dialog.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/assets/asset_store.h"
#include "engine/ui/scroll_rect.h"
#include "location/characters/characters_controller.h"

void UICharacterSkin::Describe(ClassInfo<UICharacterSkin>& c) {
    c.Base<UILockedObject>();
    FIELDS(c, ParentContainer);
}

void UICharacterSkin::UpdateImage() {
    const bool locked = Origin()->locked;
    photoImage->SetSprite(engine::AssetStore::Get<engine::Sprite>("commonresources", Origin()->spriteName));
    lockedSprite->SetActive(locked);
    textElement->Object().SetActive(!locked);
    textElementWhenLocked->Object().SetActive(locked);
    const auto& worn = ParentContainer->currentCharacterSkin;
    // Comes before the caption, which asks IsChosen().
    SetState(!locked && worn && worn->id == Origin()->id);
    SetBottomTextValue();
}

void UICharacterSkin::SetBottomTextValue() {
    if (!textElement || !textElementWhenLocked) return;
    const std::string words = Language::Get(Origin()->locked ? "JournalFriends.Unavailable.Name"
                                            : IsChosen()     ? "AppliedSkin"
                                                             : "JournalWardrope.ChangeSkin.Available",
                                            "Journal");
    textElement->SetText(words);
    textElementWhenLocked->SetText(words);
}

void UICharacterSkin::OnIconSkinClick() {
    const Ref<UICharacterSkin> self = this;
    if (ParentContainer->SelectedCharacterSkin != self) ParentContainer->SwitchAllSkinTabs(self);
    ParentContainer->SelectedCharacterSkin = self;
    SetState(true);
    // She puts on what she owns; the camera shows her with it.
    const auto outfit = CastOrigin<ShopElement>();
    if (!outfit->locked && outfit != ParentContainer->currentCharacterSkin) outfit->OnIconSkinClick();
    // All captions and not just this one: the card that lost its mark must no longer say that it
    // is applied.
    ParentContainer->RefreshSkinsText();
}

// ---- The row

void UIWardrobeContainer::Describe(ClassInfo<UIWardrobeContainer>& c) {
    c.Base<UIContainerWithPool<UICharacterSkin, Shared<BaseLockedObject>>>();
    FIELDS(c, skinsScrollRect, leftArrow, rightArrow);
    METHODS(c, MoveSkinsLeft, MoveSkinsRight, ScrollRectChanges);
}

Ref<UICharacterSkin> UIWardrobeContainer::Add(const Shared<BaseLockedObject>& one) {
    // UpdateImage() and a tap use ParentContainer without a check, so the template has it before a
    // card is added.
    elementTemplate->ParentContainer = this;
    // An outfit that has a card already is redrawn, not added a second time.
    const Ref<UICharacterSkin> item = GetByOrigin(one);
    if (item) {
        item->UpdateImage();
        return item;
    }
    const Ref<UICharacterSkin> added = UIContainerWithPool::Add(one);
    added->Object().SetName(one->id);
    return added;
}

void UIWardrobeContainer::UpdateContainer() {
    RefreshCurrentSkinByCharacter();
    UIContainerWithPool::UpdateContainer();
}

void UIWardrobeContainer::RefreshCurrentSkinByCharacter() {
    const Ref<BaseCharacter> heroine = Game()->Characters()->GetCharacterByName(CharactersController::Heroine);
    // Without her, the outfit known last stays the current one.
    if (!heroine) return;
    const std::string worn = heroine->GetCurrentCharacterSkin();
    // Cleared first, as the loop reads it. With nothing worn and three outfits that are locked,
    // open and open, the second is taken and the third finds the place filled.
    currentCharacterSkin = nullptr;
    Foreach([&](const Ref<UICharacterSkin>& item) {
        const auto outfit = item->CastOrigin<ShopElement>();
        // Nothing put on yet is the first one.
        outfit->skinApplied = worn.empty() ? !currentCharacterSkin && !outfit->locked : outfit->SkinId() == worn;
        if (outfit->skinApplied) currentCharacterSkin = outfit;
    });
    // A second pass, because a card compares itself with currentCharacterSkin, which is settled
    // only when the whole row has been gone through.
    Foreach([](const Ref<UICharacterSkin>& item) { item->UpdateImage(); });
}

void UIWardrobeContainer::SwitchAllSkinTabs(const Ref<UICharacterSkin>& chosen) {
    Foreach([&](const Ref<UICharacterSkin>& item) {
        if (item != chosen) item->SetState(false);
    });
}

void UIWardrobeContainer::RefreshSkinsText() {
    Foreach([](const Ref<UICharacterSkin>& item) { item->SetBottomTextValue(); });
}

void UIWardrobeContainer::Move(float by) {
    // Held between 0 and 1: from 0.8, a step of 0.33 would lead to 1.13 and ends at 1.
    skinsScrollRect->SetHorizontalPosition(std::clamp(skinsScrollRect->NormalizedPosition().x + by, 0.f, 1.f));
}

void UIWardrobeContainer::ScrollRectChanges(Vector2 position) {
    // An arrow goes when its end is less than a hundredth away: at 0.995 only the left one is
    // shown, at 0.5 both are.
    rightArrow->SetActive(position.x <= 0.99f);
    leftArrow->SetActive(position.x >= 0.01f);
}

// ---- The window

void WardrobeDialog::Describe(ClassInfo<WardrobeDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, wardrobeContainer);
}

void WardrobeDialog::OnCreateDialog() { wardrobeContainer->Init(); }

void WardrobeDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Opened without a list, the window takes an empty one.
    wardrobeContainer->AddAll(param.Or(0, std::vector<Shared<BaseLockedObject>>()));
    wardrobeContainer->UpdateContainer();
}
