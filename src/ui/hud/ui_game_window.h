/*
 * Joins the counters, buttons, icons and dialogs of the main scene behind the IHUDItem interface.
 * Most getters just hand out a Ref to a part, while the updates and dialogs pass the work on to
 * the element or window that owns it. HUDWindow supplies the groups that are shown and hidden, the
 * energy counter and the usual ways to the shops; the overrides here add to that or replace it.
 * The replacement click actions are the state that other code can set, and they are looked up
 * again at each tap.
 */
#pragma once
#include "data/language/localize.h"
#include "journal/belongings/belongings.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_window.h"
#include "ui/windows/ui_main_controller.h"

// Declared by name only, as this header just holds Refs to them. A type whose methods are called
// inline below, such as that of sceneSwitchButton, has to be complete here.
class CrossCurrencyUpdater;
class SkinSwitchMainUpdater;
class UIAdsElement;
class UICharacterIconsContainer;
class UIBuildingIconsContainer;
class UIDialogueBubble;
class UINotification;
class UINotificationsPanel;
class UIPlantationIconsContainer;
class UISpecialEventIconPlacements;
class UITeamHUDButton;

// The main HUD over the garden: counters, settings and events above, journal and play below, and what the location
// shows over its things. It opens itself when it is made and never closes.
class UIGameWindow : public HUDWindow, public ILocalize, public IUIDisableAutoClose {
public:
    static void Describe(ClassInfo<UIGameWindow>& c);
    // Calls Open of BaseDialog as soon as the dialog is created, so no other code has to open this
    // window.
    void OnCreateDialog() override { BaseDialog::Open(); }
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    // Redraws the energy counter alone; the other counters keep their text when the language
    // changes.
    void OnLanguageSwitch() override { UpdateEnergyCount(); }
    // Refreshes lives and energy when the application comes back to the front.
    void OnFocus(bool focused) override;

    Ref<SceneObject> BoosterShopButton() const override { return boosterShopButton; }
    Ref<SceneObject> PlayButtonHOTarget() const override { return playButtonHO; }
    Ref<SceneObject> MagicBoxButton() const override { return magicBoxButton; }
    Ref<SceneObject> KeyAnimationEndPoint() const override { return keyAnimationEndPoint; }
    Ref<SceneObject> SwitchSceneButton() const override;
    // The energy counter is a field of HUDWindow and keeps its text itself, so it must be set
    // before this is called.
    Ref<engine::Text> HeartsCountTextElement() const override { return energyElement->HeartsCountTextElement(); }
    Ref<engine::Text> KeysCounterTextElement() const override { return keysCounterTextElement; }
    Ref<engine::Text> StarsCounterTextElement() const override { return starsCounterTextElement; }
    Ref<engine::Text> FrendiesCounterTextElement() const override { return frendiesCounterTextElement; }
    Ref<UIAdditionalHUDElement> AdditionalRTelement() const override { return additionalRTElement; }
    Ref<UIBlackoutScreen> BlackoutScreen() const override;
    Ref<UIBuildingElementsController> BuildingButtonsController() const override;
    Ref<UISpecialEventIcon> GetSpecialEventIcon(const std::string& id) const override;
    Ref<UIHeartsNotificationElement> GetUIHeartsNotificationElement() const override;
    Ref<UIMailNotificationElement> GetFirstMailNotification() const override;
    Ref<UIHUDElement> GetUIHUDElement(const std::type_info& itsClass) const override;

    void InitTeamsButton() override;
    void UpdateElements() override;
    void UpdateIcons() override;
    // Redraws at once, without asking whether energy is still held back for an animation.
    // UpdateElements makes that check before it calls this.
    void UpdateEnergyCount() override { energyElement->UpdateView(); }
    void UpdateEnergyLimitView() override { energyElement->UpdateLimitValue(); }
    void UpdateFUEElements() override;
    void UpdateCoinsCount() override;
    void UpdateStarsCount() override;
    void UpdateSkin() override;
    void UpdateSceneSwitchButton() override { sceneSwitchButton->UpdateVisibility(); }

    using HUDWindow::ShowTopElements;
    // These four call HUDWindow first and then do their own part. An override further down has to
    // keep that call, or the groups of elements would no longer follow.
    void ShowHUD() override;
    void HideHUD(UIAnimationMode animMode) override;
    void ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                            HUDSortingLayer sortingLayer) override;
    void HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                            HUDSortingLayer sortingLayer) override;
    void ShowFUETutorialArrows() override;
    // Switches off all three pointers without looking at the tutorial's state.
    // ShowFUETutorialArrows brings back those that fit by then.
    void HideFUETutorialArrows() override { ShowArrows(false, false, false); }
    void SwitchBuildingIconsActiveState(bool show) override;
    void PlayNotificationElementsAnimation(bool show) override;
    void HideSaleNotification() override;

    // An empty Action restores the usual way, because WayToCoins tests the field before it uses
    // it. The energy button works alike.
    void SetOnCoinsButtonClickAction(Action<> action) override { onCoinsButtonClick = std::move(action); }
    void SetOnEnergyButtonClickAction(Action<> action) override { onEnergyButtonClick = std::move(action); }
    void OpenEnterDialog() override;
    void OpenJournal() override;
    void CloseJournal() override;
    void ForceOpenJournal() override;
    // No different from OpenMagicBox in this HUD; both open the box directly and don't depend on
    // magicBoxButton being active.
    void ForceOpenMagicBox() override { OpenMagicBox(); }
    void OpenMagicBox() override { Belongings::OpenBox(); }
    void OpenFortuneWheelWindow(PopupCallback onClose) override;

    Ref<BuildingInteriorIcon> GetBuildingInteriorIcon(const std::string& buildingId) const override;
    void RemoveBuildingIcon(const Ref<Building>& building) override;
    void ChangeBuildingIconState(const std::string& name, bool status) override;
    void UpdateBuildingInteriorIcons(bool showFUE) override;
    void UpdateBuildingInteriorIconsWithDelay(bool showFUE) override;
    void ShowBuildingPressArrow(const Ref<BuildingInteract>& building) override;
    void HideBuildingPressArrow(const Ref<BuildingInteract>& building) override;
    void ShowHideBuildingInteriorIcons(bool show) override;
    void AddBuildingInteriorIcon(const Ref<BuildingContainer>& building) override;
    void ShowDialogueBubble(const Ref<BaseCharacter>& character, const std::string& text, int priority,
                            bool isLeftSide) override;
    void HideDialogueBubble() override;

    void OpenCustomizeBuildingWindowForPurchase(PopupCallback onClose,
                                                const Shared<BuildingCollectionElementBase>& item) override;
    // Shares its path with the quest version below: the .cpp passes all arguments on unchanged.
    void OpenCustomizeBuildingWindow(const Ref<Building>& building, PopupCallback onClose, bool freeCustomization,
                                     const std::string& questId, const Shared<BuildingSkinOption>& selectedSkin,
                                     const SourceParameters& source) override;
    void OpenCustomizeBuildingWindowInQuest(const Ref<Building>& building, PopupCallback onClose,
                                            bool freeCustomization, const std::string& questId,
                                            const Shared<BuildingSkinOption>& selectedSkin,
                                            const SourceParameters& source) override;
    void OpenCustomizePetWindowForPurchase(PopupCallback onClose, bool freeCustomization, const std::string& questId,
                                           const Shared<AnimalSkinCollectionElement>& selectedSkin) override;

    // ---- Its buttons
    void OnHeartsButtonClick() { WayToEnergy()(); }
    // Asks for the way at each tap instead of keeping it, so a bank that has opened or an action
    // that was set in the meantime counts at once.
    void OnCoinsButtonClick() { WayToCoins()(); }
    void OnSettingsButtonClick();
    void OnInviteFriendsButtonClick();
    void OnPNButtonClick();
    void PlayHOButtonClick();
    void OnStallButtonClick();

private:
    // Private here, yet calls from HUDWindow still arrive at these overrides, since access is
    // checked in the class through which the call is made.
    Action<> WayToEnergy() override;
    Action<> WayToCoins() override;
    void UpdateNotifications();
    void UpdatePushPresent();
    // The one place where the three pointers are switched, so showing and hiding can't leave them
    // in a mixed state.
    void ShowArrows(bool play, bool journal, bool quests);
    // Takes the state from the JournalOpened and JournalClosed events, not from the methods that
    // open or close it, so it also fits when the journal is closed in another way.
    void ShowJournalOpened(bool opened);

    Ref<engine::Text> coinsCountTextElement, keysCounterTextElement, starsCounterTextElement,
        frendiesCounterTextElement;
    // The energy counter belongs with these two but lives in HUDWindow. ShowJournalOpened puts all
    // three in one list.
    Ref<UIHUDElement> keysElement, starsElement;
    Ref<UIAdditionalHUDElement> additionalRTElement;
    // Started anew by each Currency event.
    Ref<CrossCurrencyUpdater> CCUpdater;
    Ref<Palmcrest::UI::HUD::Elements::UISceneSwitchButton> sceneSwitchButton;
    Ref<SceneObject> friendiesIconGO, playButtonHO, magicBoxButton, boosterShopButton, keyAnimationEndPoint;
    Ref<SceneObject> pushPresent;                                                  // while one waits
    Ref<SceneObject> stallButton;                                                  // once Maud has put it up
    Ref<SceneObject> fueJournalButton, questsNotificationElement, fueMatch3Button; // a tutorial points at them
    Ref<SceneObject> keysThere, newDay; // why the journal calls: one of them is seen
    Ref<engine::Image> journalButtonView;
    // Indexed by whether the journal is open, so the order matters. Both must be there, or the
    // button keeps its picture.
    std::vector<Ref<engine::Sprite>> journalButtonSprites; // closed, open
    Ref<UIDialogueBubble> dialogueBubble;
    Ref<UIBlackoutScreen> blackoutScreen;
    Ref<UINotificationsPanel> notificationsPanel;
    std::vector<Ref<UINotification>> uiNotificationElements;
    // Shown and hidden with the whole HUD, unlike the two containers below, which
    // SwitchBuildingIconsActiveState switches.
    Ref<UIBuildingIconsContainer> buildingIconsContainer;
    Ref<UICharacterIconsContainer> characterIconsContainer;
    Ref<UIPlantationIconsContainer> plantationIconsContainer;
    // Also tells ShowFUETutorialArrows whether a building is still in progress, which can hold
    // back the quest marker.
    Ref<UIBuildingElementsController> buildingButtonsController;
    Ref<UISpecialEventIconPlacements> specialEventPlacements;
    Ref<UIAdsElement> watchAdElementWithTimer;
    Ref<UITeamHUDButton> teamsButton;
    // Run for special events and for changes of the dialog configuration, through UpdateSkin.
    Ref<SkinSwitchMainUpdater> skinSwitchUpdater;
    engine::Wire onFinishInit; // after every event that it was told of
    // Empty until somebody sets them. They replace the usual way to the shop, but a locked energy
    // counter or an open bank still comes first.
    Action<> onCoinsButtonClick, onEnergyButtonClick;
};
