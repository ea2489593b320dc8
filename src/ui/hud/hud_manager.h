/*
 * Holds one IHUDItem and forwards calls to it, so callers needn't know which HUD is in use. The
 * constructor picks the main HUD, and SetDefaultHUD, SetBuddyEventHUD and SetHUDItem change it
 * later. The forwards dereference item without a check, so it must not be empty. What a HUD was
 * told or gave out stays with that HUD: a switch hides the old one and carries nothing over to the
 * new.
 */
#pragma once
#include "ui/hud/i_hud_item.h"

// The one way to the HUD on the screen, whichever that is: the main one in the garden, or that of the buddy event. It
// passes everything on to it.
class HUDManager {
public:
    // Needs the window controller to be up already, since SetDefaultHUD asks Windows() for the
    // main window. The item is still empty at this point, so no HUD gets hidden.
    HUDManager() { SetDefaultHUD(); }
    // Makes the main HUD the item first and closes the buddy event's window after, so HUDItem()
    // already gives the main one while that window closes.
    void SetDefaultHUD();
    // Opens the buddy event's window before making it the item; the main HUD is then hidden by
    // SetHUDItem, but its window isn't closed here.
    void SetBuddyEventHUD();
    // A reference to the field itself: after a switch it reads as the new HUD. Copy the Ref to
    // keep hold of the old one.
    const Ref<IHUDItem>& HUDItem() const { return item; }
    void SetHUDItem(const Ref<IHUDItem>& value); // the other one is hidden

    // The type goes over as a typeid and the answer is cast back to T, so asking for UIKeysElement
    // gives a Ref to UIKeysElement.
    template <class T> Ref<T> GetUIHUDElement() const { return item->GetUIHUDElement(typeid(T)).template As<T>(); }
    bool IsHUDWindowOpened() const { return item->IsHUDWindowOpened(); }
    // This and the getters below ask the HUD in use now. Ask again after a switch, as a result
    // kept from before came from the HUD that is now hidden.
    Ref<SceneObject> PlayButtonHOTarget() const { return item->PlayButtonHOTarget(); }
    Ref<SceneObject> MagicBoxButton() const { return item->MagicBoxButton(); }
    Ref<SceneObject> KeyAnimationEndPoint() const { return item->KeyAnimationEndPoint(); }
    Ref<engine::Text> HeartsCountTextElement() const { return item->HeartsCountTextElement(); }
    Ref<engine::Text> KeysCounterTextElement() const { return item->KeysCounterTextElement(); }
    Ref<engine::Text> StarsCounterTextElement() const { return item->StarsCounterTextElement(); }
    Ref<engine::Text> FrendiesCounterTextElement() const { return item->FrendiesCounterTextElement(); }
    Ref<UIAdditionalHUDElement> AdditionalRTelement() const { return item->AdditionalRTelement(); }
    Ref<UIBlackoutScreen> BlackoutScreen() const { return item->BlackoutScreen(); }
    Ref<UIBuildingElementsController> BuildingButtonsController() const { return item->BuildingButtonsController(); }
    Ref<UISpecialEventIcon> GetSpecialEventIcon(const std::string& id) const { return item->GetSpecialEventIcon(id); }
    Ref<UIHeartsNotificationElement> GetUIHeartsNotificationElement() const {
        return item->GetUIHeartsNotificationElement();
    }
    Ref<UIMailNotificationElement> GetFirstMailNotification() const { return item->GetFirstMailNotification(); }

    void InitTeamsButton() { item->InitTeamsButton(); }
    void UpdateElements() { item->UpdateElements(); }
    void UpdateIcons() { item->UpdateIcons(); }
    void UpdateEnergyCount() { item->UpdateEnergyCount(); }
    void UpdateEnergyLimitView() { item->UpdateEnergyLimitView(); }
    void UpdateFUEElements() { item->UpdateFUEElements(); }
    void UpdateCoinsCount() { item->UpdateCoinsCount(); }
    void UpdateStarsCount() { item->UpdateStarsCount(); }
    void UpdateSkin() { item->UpdateSkin(); }

    void ShowHUD() { item->ShowHUD(); }
    void HideHUD(UIAnimationMode animMode) { item->HideHUD(animMode); }
    // In HUDWindow the constraints are the whole set to be seen: elements outside it are hidden.
    // This short form shows with Default and passes Immediate as hideOtherAnimMode.
    void ShowTopElements(TopHUDConstraints constraints, HUDSortingLayer layer) {
        item->ShowTopElements(constraints, layer);
    }
    // In HUDWindow hideOtherAnimMode is for elements that the current constraints didn't name
    // either; those that they did name leave with animMode.
    void ShowTopElements(UIAnimationMode animMode, UIAnimationMode hideOtherAnimMode, TopHUDConstraints constraints,
                         HUDSortingLayer layer) {
        item->ShowTopElements(animMode, hideOtherAnimMode, constraints, layer);
    }
    // Unlike its upper counterpart, HUDWindow's version only adds: buttons that aren't named stay
    // as they are.
    void ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains, HUDSortingLayer layer) {
        item->ShowBottomElements(animMode, constrains, layer);
    }
    // Here constrains names what stays, so NONE hides every button that has a group.
    void HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains, HUDSortingLayer layer) {
        item->HideBottomElements(animMode, constrains, layer);
    }
    // Names what stays, too: with COINS the keys leave and the coins stay. Coins that are hidden
    // already aren't brought back.
    void HideTopElements(UIAnimationMode animMode, TopHUDConstraints constraints, HUDSortingLayer layer) {
        item->HideTopElements(animMode, constraints, layer);
    }
    // The other way round, it names what leaves: with COINS the coins go and the keys stay.
    void HideDirectTopElement(UIAnimationMode animMode, TopHUDConstraints constraints, HUDSortingLayer layer) {
        item->HideDirectTopElement(animMode, constraints, layer);
    }
    void ShowFUETutorialArrows() { item->ShowFUETutorialArrows(); }
    void HideFUETutorialArrows() { item->HideFUETutorialArrows(); }
    void SwitchBuildingIconsActiveState(bool show) { item->SwitchBuildingIconsActiveState(show); }
    void PlayNotificationElementsAnimation(bool show) { item->PlayNotificationElementsAnimation(show); }
    void HideSaleNotification() { item->HideSaleNotification(); }
    void DisableSceneUIButtons() { item->DisableSceneUIButtons(); }
    void EnableSceneUIButtons() { item->EnableSceneUIButtons(); }

    // Goes to the HUD in use now; SetHUDItem doesn't pass it on to the next one. The action is
    // taken by value and moved on, which saves a copy.
    void SetOnCoinsButtonClickAction(Action<> action) { item->SetOnCoinsButtonClickAction(std::move(action)); }
    void SetOnEnergyButtonClickAction(Action<> action) { item->SetOnEnergyButtonClickAction(std::move(action)); }
    void OpenEnterDialog() { item->OpenEnterDialog(); }
    void OpenBoostersShop() { item->OpenBoostersShop(); }
    void OpenEnergyShop() { item->OpenEnergyShop(); }
    void OpenJournal() { item->OpenJournal(); }
    void CloseJournal() { item->CloseJournal(); }
    void ForceOpenJournal() { item->ForceOpenJournal(); }
    void ReturnToGardenScene() { item->ReturnToGardenScene(); }
    void ForceOpenMagicBox() { item->ForceOpenMagicBox(); }
    void OpenMagicBox() { item->OpenMagicBox(); }
    void FrendiesButtonClick() { item->FrendiesButtonClick(); }
    void OpenFortuneWheelWindow(PopupCallback onClose) { item->OpenFortuneWheelWindow(std::move(onClose)); }

    Ref<BuildingInteriorIcon> GetBuildingInteriorIcon(const std::string& buildingId) const {
        return item->GetBuildingInteriorIcon(buildingId);
    }
    void RemoveBuildingIcon(const Ref<Building>& building) { item->RemoveBuildingIcon(building); }
    void ChangeBuildingIconState(const std::string& name, bool status) { item->ChangeBuildingIconState(name, status); }
    void UpdateBuildingInteriorIcons(bool showFUE) { item->UpdateBuildingInteriorIcons(showFUE); }
    void UpdateBuildingInteriorIconsWithDelay(bool showFUE) { item->UpdateBuildingInteriorIconsWithDelay(showFUE); }
    void ShowBuildingPressArrow(const Ref<BuildingInteract>& building) { item->ShowBuildingPressArrow(building); }
    void HideBuildingPressArrow(const Ref<BuildingInteract>& building) { item->HideBuildingPressArrow(building); }
    // The item calls this ShowHideBuildingInteriorIcons, so a search for one name misses the
    // other. AddInteriorIcon differs in the same way.
    void ShowHideInteriorIcons(bool show) { item->ShowHideBuildingInteriorIcons(show); }
    void AddInteriorIcon(const Ref<BuildingContainer>& building) { item->AddBuildingInteriorIcon(building); }
    void ShowDialogueBubble(const Ref<BaseCharacter>& character, const std::string& text, int priority,
                            bool isLeftSide) {
        item->ShowDialogueBubble(character, text, priority, isLeftSide);
    }
    void HideDialogueBubble() { item->HideDialogueBubble(); }

    void OpenCustomizeBuildingWindowForPurchase(PopupCallback onClose,
                                                const Shared<BuildingCollectionElementBase>& element) {
        item->OpenCustomizeBuildingWindowForPurchase(std::move(onClose), element);
    }
    void OpenCustomizeBuildingWindow(const Ref<Building>& building, PopupCallback onClose, bool freeCustomization,
                                     const std::string& questId, const Shared<BuildingSkinOption>& selectedSkin,
                                     const SourceParameters& source) {
        item->OpenCustomizeBuildingWindow(building, std::move(onClose), freeCustomization, questId, selectedSkin,
                                          source);
    }
    void OpenCustomizeBuildingWindowInQuest(const Ref<Building>& building, PopupCallback onClose,
                                            bool freeCustomization, const std::string& questId,
                                            const Shared<BuildingSkinOption>& selectedSkin,
                                            const SourceParameters& source) {
        item->OpenCustomizeBuildingWindowInQuest(building, std::move(onClose), freeCustomization, questId, selectedSkin,
                                                 source);
    }
    void OpenCustomizePetWindowForPurchase(PopupCallback onClose, bool freeCustomization, const std::string& questId,
                                           const Shared<AnimalSkinCollectionElement>& selectedSkin) {
        item->OpenCustomizePetWindowForPurchase(std::move(onClose), freeCustomization, questId, selectedSkin);
    }

private:
    Ref<IHUDItem> item; // always one
};
