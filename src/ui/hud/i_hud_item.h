/*
 * Gives the game one set of calls for whichever HUD is on the screen, so that it can fetch
 * counters and buttons, refresh them or open dialogs without knowing the HUD's class. The question
 * whether it is open and the main calls for showing and hiding are pure, so a concrete HUD must
 * supply them; the rest have bodies that return an empty Ref or do nothing. HUDWindow implements
 * the pure ones for the HUDs built on it, and UIGameWindow adds the parts, icons and dialogs.
 * Which counters or buttons a call means is said by TopHUDConstraints and BotHUDConstrains.
 */
#pragma once
#include "ui/hud/hud_groups.h"
#include "ui/windows/base_dialog.h"

// Names are enough here, since these types appear below only inside Ref or Shared or as a
// reference parameter. A file that calls their methods has to include their own headers.
class BaseCharacter;
class Building;
class BuildingContainer;
class BuildingInteract;
class BuildingInteriorIcon;
class UIAdditionalHUDElement;
class UIBlackoutScreen;
class UIBuildingElementsController;
class UIHUDElement;
class UIHeartsNotificationElement;
class UIMailNotificationElement;
class UISpecialEventIcon;
class AnimalSkinCollectionElement;
class BuildingCollectionElementBase;
struct BuildingSkinOption;
struct SourceParameters;
namespace engine {
class Text;
}

// What a HUD can be asked for. One that lacks something answers none, or does nothing.
struct IHUDItem {
    // Virtual, so that deleting a HUD through a pointer to IHUDItem runs the destructor of its
    // real class.
    virtual ~IHUDItem() = default;
    virtual bool IsHUDWindowOpened() const = 0;

    // ---- Its parts, and where things fly to
    virtual Ref<SceneObject> BoosterShopButton() const { return {}; }
    // A caller can't tell from the type whether the HUD has the part, so it has to test the Ref
    // before it aims an animation or a tutorial at it.
    virtual Ref<SceneObject> PlayButtonHOTarget() const { return {}; }
    virtual Ref<SceneObject> MagicBoxButton() const { return {}; }
    virtual Ref<SceneObject> KeyAnimationEndPoint() const { return {}; }
    virtual Ref<SceneObject> SwitchSceneButton() const { return {}; }
    virtual Ref<engine::Text> HeartsCountTextElement() const { return {}; }
    virtual Ref<engine::Text> KeysCounterTextElement() const { return {}; }
    virtual Ref<engine::Text> StarsCounterTextElement() const { return {}; }
    virtual Ref<engine::Text> FrendiesCounterTextElement() const { return {}; }
    virtual Ref<UIAdditionalHUDElement> AdditionalRTelement() const { return {}; }
    virtual Ref<UIBlackoutScreen> BlackoutScreen() const { return {}; }
    virtual Ref<UIBuildingElementsController> BuildingButtonsController() const { return {}; }
    // The default ignores the id. UIGameWindow passes it on to its icon placements and returns
    // what they find.
    virtual Ref<UISpecialEventIcon> GetSpecialEventIcon(const std::string& id) const { return {}; }
    virtual Ref<UIHeartsNotificationElement> GetUIHeartsNotificationElement() const { return {}; }
    virtual Ref<UIMailNotificationElement> GetFirstMailNotification() const { return {}; }
    // The stars or energy counter, if it is exactly of this class.
    virtual Ref<UIHUDElement> GetUIHUDElement(const std::type_info& itsClass) const { return {}; }

    // ---- Bringing it up to date
    virtual void InitTeamsButton() {}
    // As these have bodies, a method in a HUD whose signature no longer matches would be a
    // separate one, and calls through the interface would end here without effect. Writing
    // `override` there turns that into a compile error, so keep it when a signature changes.
    virtual void UpdateElements() {}
    virtual void UpdateIcons() {}
    virtual void UpdateEnergyCount() {}
    virtual void UpdateEnergyLimitView() {}
    virtual void UpdateFUEElements() {}
    virtual void UpdateCoinsCount() {}
    virtual void UpdateStarsCount() {}
    virtual void UpdateSkin() {}
    virtual void UpdateSceneSwitchButton() {}

    // ---- Showing and hiding
    virtual void ShowHUD() = 0;
    // Pure like ShowHUD. UIGameWindow extends both: after the shared work in HUDWindow it also
    // switches the interior icons of the buildings.
    virtual void HideHUD(UIAnimationMode animMode) = 0;
    // Shows the named elements and hides all others. Those that were named the last time go with `animMode`.
    virtual void ShowTopElements(TopHUDConstraints constraints, HUDSortingLayer sortingLayer) = 0;
    virtual void ShowTopElements(UIAnimationMode animMode, UIAnimationMode hideOtherAnimMode,
                                 TopHUDConstraints constraints, HUDSortingLayer sortingLayer) = 0;
    virtual void ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                    HUDSortingLayer sortingLayer) = 0;
    // These two hide what isn't named.
    virtual void HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                    HUDSortingLayer sortingLayer) = 0;
    virtual void HideTopElements(UIAnimationMode animMode, TopHUDConstraints constraints,
                                 HUDSortingLayer sortingLayer) = 0;
    // This one hides what is named.
    virtual void HideDirectTopElement(UIAnimationMode animMode, TopHUDConstraints constraints,
                                      HUDSortingLayer sortingLayer) = 0;
    virtual void ShowFUETutorialArrows() {}
    virtual void HideFUETutorialArrows() {}
    virtual void SwitchBuildingIconsActiveState(bool show) {}
    virtual void PlayNotificationElementsAnimation(bool show) {}
    virtual void HideSaleNotification() {}
    virtual void DisableSceneUIButtons() {}
    virtual void EnableSceneUIButtons() {}

    // ---- Its buttons. Until they are given none again, these do something else than usual.
    virtual void SetOnCoinsButtonClickAction(Action<> action) {}
    // Taken by value, so that the HUD can move it into a field. UIGameWindow looks at that field
    // at each tap, so a new action counts from the next tap on.
    virtual void SetOnEnergyButtonClickAction(Action<> action) {}
    virtual void OpenEnterDialog() {}
    virtual void OpenBoostersShop() {}
    virtual void OpenEnergyShop() {}
    virtual void OpenJournal() {}
    virtual void CloseJournal() {}
    // Differs from OpenJournal, which in UIGameWindow closes a journal that is already open and
    // does nothing while a scenario runs. This one makes neither check.
    virtual void ForceOpenJournal() {}
    virtual void ReturnToGardenScene() {}
    virtual void ForceOpenMagicBox() {}
    virtual void OpenMagicBox() {}
    virtual void FrendiesButtonClick() {}
    // The callback is passed by value here and in the calls for looks below, so an implementation
    // can move it on to the dialog it opens.
    virtual void OpenFortuneWheelWindow(PopupCallback onClose) {}

    // ---- What it shows over the location
    virtual Ref<BuildingInteriorIcon> GetBuildingInteriorIcon(const std::string& buildingId) const { return {}; }
    virtual void RemoveBuildingIcon(const Ref<Building>& building) {}
    virtual void ChangeBuildingIconState(const std::string& name, bool status) {}
    virtual void UpdateBuildingInteriorIcons(bool showFUE) {}
    virtual void UpdateBuildingInteriorIconsWithDelay(bool showFUE) {}
    virtual void ShowBuildingPressArrow(const Ref<BuildingInteract>& building) {}
    virtual void HideBuildingPressArrow(const Ref<BuildingInteract>& building) {}
    virtual void ShowHideBuildingInteriorIcons(bool show) {}
    virtual void AddBuildingInteriorIcon(const Ref<BuildingContainer>& building) {}
    virtual void ShowDialogueBubble(const Ref<BaseCharacter>& character, const std::string& text, int priority,
                                    bool isLeftSide) {}
    virtual void HideDialogueBubble() {}

    // ---- Choosing and buying looks. The HUD comes back when the window closes, except in a quest.
    virtual void OpenCustomizeBuildingWindowForPurchase(PopupCallback onClose,
                                                        const Shared<BuildingCollectionElementBase>& item) {}
    virtual void OpenCustomizeBuildingWindow(const Ref<Building>& building, PopupCallback onClose,
                                             bool freeCustomization, const std::string& questId,
                                             const Shared<BuildingSkinOption>& selectedSkin,
                                             const SourceParameters& source) {}
    // Has the same parameters as OpenCustomizeBuildingWindow, so the compiler won't notice if a
    // caller picks the wrong one; only the name says that a quest is asking.
    virtual void OpenCustomizeBuildingWindowInQuest(const Ref<Building>& building, PopupCallback onClose,
                                                    bool freeCustomization, const std::string& questId,
                                                    const Shared<BuildingSkinOption>& selectedSkin,
                                                    const SourceParameters& source) {}
    virtual void OpenCustomizePetWindowForPurchase(PopupCallback onClose, bool freeCustomization,
                                                   const std::string& questId,
                                                   const Shared<AnimalSkinCollectionElement>& selectedSkin) {}
};
