/*
 * Keeps the main HUD in step with the game. UpdateElements fills everything from the current
 * state, once on opening if there is a save and again when progress is loaded; in between,
 * ReceiveUIEvents refreshes just the part that an event concerns. Showing and hiding goes through
 * HUDWindow first and then adds the building icons, the notifications and the tutorial arrows,
 * which are worked out anew from quests, keys and stars. Taps either open a dialog by its id or
 * follow the way that WayToEnergy and WayToCoins return at that moment.
 */
#include "ui/hud/ui_game_window.h"

#include "analytics/ads/ui_ads_element.h"
#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/hud_counters.h"
#include "economy/rewards/rewards_list.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/text/amount.h"
#include "events/challenge/daily_challenge_system.h"
#include "events/special_events/hud/special_event_icon_placements.h"
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"
#include "journal/journal_dialog.h"
#include "location/buildings/building.h"
#include "location/characters/base_character.h"
#include "location/construction/building_elements_controller.h"
#include "location/customization/customization_dialogs.h"
#include "location/icons/dialogue_bubble.h"
#include "location/icons/scene_icons.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/stall_entrance.h"
#include "network/push/pn_controller.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "shop/bank/bank_parameters.h"
#include "shop/bank/coin_purchase.h"
#include "shop/bank/soft_bank_dialog.h"
#include "social/friends/friends_platform.h"
#include "social/teams/team_button.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/badges/notifications_panel.h"
#include "ui/hud/badges/ui_notification.h"
#include "ui/hud/hud_manager.h"
#include "ui/loading/blackout_screen.h"
#include "ui/ui_constants.h"
#include "ui/windows/skin_switch.h"
#include "ui/windows/type_message.h"

using namespace UIConstants;

// Lists the fields and methods that the engine's ClassInfo should know by name. The two
// replacement click actions aren't among them, as they are set only in code. energyElement isn't
// either, because it belongs to HUDWindow, which has its own Describe. A new field of the same
// kind has to be added here as well as in the header.
void UIGameWindow::Describe(ClassInfo<UIGameWindow>& c) {
    c.Base<HUDWindow>();
    FIELDS(c, coinsCountTextElement, keysCounterTextElement, starsCounterTextElement, frendiesCounterTextElement,
           keysElement, starsElement, additionalRTElement, CCUpdater, sceneSwitchButton, friendiesIconGO, playButtonHO,
           stallButton, magicBoxButton, boosterShopButton, keyAnimationEndPoint, fueJournalButton,
           questsNotificationElement, keysThere, newDay, pushPresent, fueMatch3Button, journalButtonView,
           journalButtonSprites, dialogueBubble, blackoutScreen, notificationsPanel, uiNotificationElements,
           buildingIconsContainer, characterIconsContainer, plantationIconsContainer, buildingButtonsController,
           specialEventPlacements, watchAdElementWithTimer, teamsButton, skinSwitchUpdater, onFinishInit);
    METHODS(c, OnHeartsButtonClick, OnCoinsButtonClick, OnSettingsButtonClick, OnInviteFriendsButtonClick,
            OnPNButtonClick, PlayHOButtonClick, OnStallButtonClick, OpenJournal);
}

// Counts as not running while there is no ActionManager yet. The play button, the stall button and
// OpenJournal ask this first, so that a tap can't open something in the middle of a scenario.
static bool IsScenarioRunning() {
    const auto& scenarios = Assets::Scripts::Cutscene::ActionManager::Instance();
    return scenarios && scenarios->isRunning;
}

static Ref<BaseDialog> Window(const char* id) { return Windows()->GetWindow(id); }

// ---- Up to date

static void ShowBalance(const Ref<engine::Text>& text, CrossCurrency currency) {
    // Without a game the text keeps what it showed before.
    if (const auto& game = Game()) text->SetText(engine::AmountText(game->CurrencyGetter()->GetCurrency(currency)));
}

void UIGameWindow::OnOpen(const Params& param) {
    HUDWindow::OnOpen(param);
    Object().SetFirstSibling(); // below the loading screen, which is still there
    // Without a save there are no balances to show yet. The ProgressLoaded event calls
    // UpdateElements later and makes up for it.
    if (HasSave()) UpdateElements();
}

void UIGameWindow::UpdateElements() {
    // What still flies to its counter isn't counted yet.
    if (!HudCounters::IsHeldBack(HudCounters::Energy)) UpdateEnergyCount();
    // Each counter has its own flag: while coins are held back, stars and keys are still brought
    // up to date. The counter of frendies has no such check and is written each time.
    if (!HudCounters::IsHeldBack(HudCounters::Coins)) UpdateCoinsCount();
    if (!HudCounters::IsHeldBack(HudCounters::Stars)) UpdateStarsCount();
    if (!HudCounters::IsHeldBack(HudCounters::Keys)) ShowBalance(keysCounterTextElement, CrossCurrency::Keys);
    ShowBalance(frendiesCounterTextElement, CrossCurrency::Frendies);
    // Without settings the icon is hidden, just as when they disable it.
    const auto settings = ResourceManager::GetGameSettings();
    friendiesIconGO->SetActive(settings && settings->IsFriendiesIconEnabled());
    magicBoxButton->SetActive(false);
    watchAdElementWithTimer->UpdateElement();
    UpdateNotifications();
    UpdatePushPresent();
    UpdateIcons();
}

// Writes the balance without asking HudCounters; that check is made in UpdateElements. Whoever
// calls this directly while coins still fly shows the final sum too early. The same holds for
// UpdateStarsCount.
void UIGameWindow::UpdateCoinsCount() { ShowBalance(coinsCountTextElement, CrossCurrency::Coins); }
void UIGameWindow::UpdateStarsCount() { ShowBalance(starsCounterTextElement, CrossCurrency::Stars); }

void UIGameWindow::UpdateNotifications() {
    for (const Ref<UINotification>& badge : uiNotificationElements) badge->UpdateScenelet();
}

// A missing PN controller counts as no reward, so the present is hidden. The game itself must
// exist by now, as it isn't tested here.
void UIGameWindow::UpdatePushPresent() { pushPresent->SetActive(Game()->PN() && Game()->PN()->IsPNReward()); }

void UIGameWindow::UpdateIcons() {
    specialEventPlacements->UpdateIcons();
    UpdateSceneSwitchButton();
    // Called for what it does to the button, as no result is used. Without a teams controller the
    // button stays as it is.
    if (Game() && Game()->TeamsController()) teamsButton->CanShowButton();
    // The quest system is tested first, so StallEntrance is asked for its level only once quests
    // exist.
    stallButton->SetActive(QuestSystem::HasInstance() && StallEntrance::HasLevel());
}

void UIGameWindow::UpdateSkin() { skinSwitchUpdater->UpdateAll(); }
void UIGameWindow::InitTeamsButton() { teamsButton->Init(); }

// The arrows are left alone while this window isn't open; ShowBottomElements works them out again
// when the buttons come back.
void UIGameWindow::UpdateFUEElements() {
    if (IsOpened()) ShowFUETutorialArrows();
}

void UIGameWindow::ReceiveUIEvents(const UIEventsArgs& args) {
    // Null for events that carry no new value. The cast is made once for all cases, and those that
    // need a value test it.
    const auto* changed = dynamic_cast<const UIEventsValueChangedArgs*>(&args);
    // Writes the value that came with the event, not the balance of the game: an event with
    // NewValue 150 shows 150 whatever the balance says. An event without a value leaves the text
    // as it is.
    const auto showNew = [&](const Ref<engine::Text>& text) {
        if (changed) text->SetText(engine::AmountText(changed->NewValue));
    };
    switch (args.eventType) {
    case UIEventType::AdsUpdated:
        watchAdElementWithTimer->UpdateElement();
        break;
    case UIEventType::ChallengeUpdated:
        if (const auto& challenges = Game()->DailyChallenges()) challenges->UpdateChallangesInfo();
        break;
    case UIEventType::GameEventStarted:
    case UIEventType::GameEventCompleted:
        UpdateFUEElements();
        break;
    case UIEventType::MailAdded:
        notificationsPanel->OnMailAdded();
        break;
    case UIEventType::MailRemoved:
        // A cast to a reference throws std::bad_cast if the type is wrong, so MailRemoved must be
        // sent with UIEventsMailsArgs.
        notificationsPanel->OnMailRemoved(dynamic_cast<const UIEventsMailsArgs&>(args));
        break;
    case UIEventType::PNRewardUpdated:
        UpdatePushPresent();
        break;
    case UIEventType::MagicBoxUpdated:
        magicBoxButton->SetActive(false);
        break;
    case UIEventType::UINotificationsUpdated:
        UpdateNotifications();
        break;
    case UIEventType::FrendiesUpdated:
        showNew(frendiesCounterTextElement);
        break;
    case UIEventType::CoinsUpdated:
        showNew(coinsCountTextElement);
        break;
    case UIEventType::HeartsUpdated:
        // Unlike the plain texts, the energy element can redraw itself without a value, so this
        // event is of use even when none came along.
        if (changed)
            energyElement->UpdateView(changed->NewValue);
        else
            energyElement->UpdateView();
        break;
    case UIEventType::KeysUpdated:
        showNew(keysCounterTextElement);
        break;
    case UIEventType::StarsUpdated:
        showNew(starsCounterTextElement);
        // The number of stars can decide whether the quest marker is shown, so the arrows are
        // worked out again, but not while windows are open.
        if (!Windows()->HasOpenedWindows()) UpdateFUEElements();
        break;
    case UIEventType::ProgressLoaded:
        // Here the HUD catches up with a loaded save: it is shown, the icons of characters and
        // plantations are switched on, and then all counters, badges and icons are filled.
        ShowHUD();
        SwitchBuildingIconsActiveState(true);
        UpdateElements();
        break;
    case UIEventType::SpecialEventsUpdated:
        // Special events need both the skin and the icons refreshed; the cases below need just the
        // icons.
        UpdateSkin();
        [[fallthrough]];
    case UIEventType::QuestCompleted:
    case UIEventType::SubscriptionPurchase:
        UpdateIcons();
        break;
    case UIEventType::Currency:
        CCUpdater->InitCC();
        break;
    case UIEventType::JournalOpened:
    case UIEventType::JournalClosed:
        ShowJournalOpened(args.eventType == UIEventType::JournalOpened);
        break;
    case UIEventType::UpdateDialogConfig:
        UpdateSkin();
        break;
    default:
        break;
    }
    // Reached after every event, even one that the switch ignores, because each case ends in a
    // break or falls through to one. A `return` inside a case would leave this call out.
    onFinishInit.Call(*this);
}

void UIGameWindow::OnFocus(bool focused) {
    const auto& game = Game();
    // Acts only when the focus comes back and the game has started. The infinite lives are updated
    // before the counter is redrawn, so that it doesn't show their state from before the pause.
    if (!focused || !game || !game->GameStarted()) return;
    if (const auto& lives = LivesController::Instance()) lives->UpdateInfiniteLives();
    UpdateEnergyCount();
}

// ---- Showing and hiding

void UIGameWindow::ShowHUD() {
    HUDWindow::ShowHUD();
    // HUDWindow may have decided to show nothing, and it doesn't report that. So the same
    // conditions are tested here; otherwise the icons of the buildings would appear in a level or
    // while somebody holds the HUD away.
    if (!IsInLevelScene() && !IsHeldAway()) buildingIconsContainer->EnableInteriorIcons();
}

void UIGameWindow::HideHUD(UIAnimationMode animMode) {
    HUDWindow::HideHUD(animMode);
    // Hiding needs no condition, unlike ShowHUD: the icons go whatever the reason.
    buildingIconsContainer->DisableInteriorIcons();
}

void UIGameWindow::ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                      HUDSortingLayer sortingLayer) {
    HUDWindow::ShowBottomElements(animMode, constrains, sortingLayer);
    notificationsPanel->Object().SetActive(true);
    // Works the arrows out anew instead of restoring the old ones, since keys, stars or quests may
    // have changed while the buttons were hidden.
    ShowFUETutorialArrows();
}

// The constraints matter only to HUDWindow. The notifications and the arrows go in any case, even
// if some buttons are named to stay, and a running reward animation is ended.
void UIGameWindow::HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                      HUDSortingLayer sortingLayer) {
    HUDWindow::HideBottomElements(animMode, constrains, sortingLayer);
    notificationsPanel->Object().SetActive(false);
    HideFUETutorialArrows();
    RewardAnimController::KillRewardAnimation();
}

void UIGameWindow::ShowFUETutorialArrows() {
    const auto& game = Game();
    // Returning here leaves the arrows as they are; it doesn't hide them. That is up to
    // HideFUETutorialArrows.
    if (!game || !game->GameStarted() || game->isHOMode) return;
    const FUEController& tutorial = *game->FUE();
    const bool needKeys = tutorial.ShouldShowNeedKeysFUE(), dialogOpen = tutorial.IsFUEDialogOpened();
    const auto& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    const auto next = quests ? quests->GetAnyAvailableQuest() : nullptr;
    const bool isFree = !next || next->priceKeys == 0; // the story's day is over, or the next quest costs nothing
    // Matters only on the last quest day while that day isn't open yet. With priceStars 5 and 4
    // stars this is true and keeps the quest marker off; with 5 stars it is false. The save is
    // read only if the day test has passed.
    const bool lacksStars = next && next->isLastQuestDay && !Save()->QuestBlock()->isLastQuestDayOpen &&
                            Game()->GetStars() < next->priceStars;
    // A new look is chosen when none is being built.
    const bool waits =
        next && next->isOpenNewCustomize && buildingButtonsController->GetActiveBuildingSkipTimeElement();
    // Exactly one of the two is active, as they get opposite values.
    keysThere->SetActive(!isFree);
    newDay->SetActive(isFree);
    // If keys are needed, only the play arrow can show, and not even that while a tutorial dialog
    // is open. Otherwise the journal arrow and the quest marker are decided separately and may
    // show together. An open dialog holds back the marker but not the journal arrow.
    ShowArrows(needKeys && !dialogOpen, !needKeys && tutorial.ShouldShowCompleteQuestFUE(),
               !needKeys && !dialogOpen && tutorial.HasKeysForQuest() && !lacksStars && !waits && quests &&
                   quests->HasAnyQuest());
}

// Sets all three each time, so that no arrow from an earlier state is left over. keysThere and
// newDay aren't touched.
void UIGameWindow::ShowArrows(bool play, bool journal, bool quests) {
    fueMatch3Button->SetActive(play);
    fueJournalButton->SetActive(journal);
    questsNotificationElement->SetActive(quests);
}

// Switches the icons of characters and plantations. Those of the buildings follow ShowHUD, HideHUD
// and ShowHideBuildingInteriorIcons instead.
void UIGameWindow::SwitchBuildingIconsActiveState(bool show) {
    characterIconsContainer->Object().SetActive(show);
    plantationIconsContainer->Object().SetActive(show);
}

void UIGameWindow::PlayNotificationElementsAnimation(bool show) { notificationsPanel->PlayElementAnimation(show); }
void UIGameWindow::HideSaleNotification() {
    // The panel may have no container for sales; then there is nothing to hide.
    if (const auto& sales = notificationsPanel->SaleNotificationContainer()) sales->HideNotification();
}

// ---- Parts

Ref<SceneObject> UIGameWindow::SwitchSceneButton() const { return &sceneSwitchButton->Object(); }
Ref<UIBlackoutScreen> UIGameWindow::BlackoutScreen() const { return blackoutScreen; }
Ref<UIBuildingElementsController> UIGameWindow::BuildingButtonsController() const { return buildingButtonsController; }
Ref<UISpecialEventIcon> UIGameWindow::GetSpecialEventIcon(const std::string& id) const {
    return specialEventPlacements->GetIcon(id);
}
Ref<UIHeartsNotificationElement> UIGameWindow::GetUIHeartsNotificationElement() const {
    return notificationsPanel->HeartsNotificationElement();
}
Ref<UIMailNotificationElement> UIGameWindow::GetFirstMailNotification() const {
    return notificationsPanel->GetFirstMailNotification();
}
Ref<UIHUDElement> UIGameWindow::GetUIHUDElement(const std::type_info& itsClass) const {
    // Dereferencing gives typeid the real class of the element, not the declared UIHUDElement, so
    // a class derived from the wanted one doesn't match. The test for null comes first because
    // typeid throws on a dereferenced null pointer. The keys counter isn't searched.
    for (const Ref<UIHUDElement>& element : {starsElement, Ref<UIHUDElement>(energyElement)})
        if (element && typeid(*element.Get()) == itsClass) return element;
    return {};
}

// ---- Buttons

Action<> UIGameWindow::WayToEnergy() {
    // The lock is asked before the replacement action, so a locked counter leads nowhere even if
    // an action has been set.
    if (energyElement->LockButtonClick) return {};
    return onEnergyButtonClick ? onEnergyButtonClick : HUDWindow::WayToEnergy();
}

Action<> UIGameWindow::WayToCoins() {
    // While the bank is open there is nowhere further to go, and a replacement action doesn't
    // change that.
    if (Windows()->IsOpened(DIALOG_BANK)) return {};
    if (onCoinsButtonClick) return onCoinsButtonClick;
    // Between two levels, too, one can buy lemonade, and has to come back to that.
    if (IsPlayingLevel() && Windows()->IsOpened(DIALOG_SOFT_BANK))
        return [] {
            // The dialog is fetched when the tap comes, not when the way is asked for, and the
            // lambda captures nothing of this window. The soft bank is told before the bank opens,
            // and its id goes along as the place to return to.
            Windows()->GetWindow<SoftBankDialog>(DIALOG_SOFT_BANK)->OnBankOpened();
            Shop::GoToBank(DIALOG_SOFT_BANK, {"default", WINDOW_GAME_UI});
        };
    return HUDWindow::WayToCoins();
}

void UIGameWindow::OnSettingsButtonClick() { Window(DIALOG_SETTINGS)->OpenInQueue(); }
void UIGameWindow::OnInviteFriendsButtonClick() { SocialController::TryOpenInviteFriends(InvitationType::MainScene); }
void UIGameWindow::OpenEnterDialog() { Window(DIALOG_ENTER)->Open(); }

void UIGameWindow::PlayHOButtonClick() {
    if (IsScenarioRunning()) return;
    // The choice between the rooms of the rush and the usual ones has to be made before the dialog
    // for entering opens.
    RoyalRushHOTaskLogic::ChooseItsRooms(RoyalRushHOTaskLogic::IsJoined());
    OpenEnterDialog();
}

void UIGameWindow::OnStallButtonClick() {
    if (!IsScenarioRunning()) LevelLoadController::OpenStall();
}

void UIGameWindow::OnPNButtonClick() {
    Shared<RewardsList> rewards;
    // TryReceiveReward fills `rewards` through the reference, and only the case of success reads
    // it. The present on the HUD isn't touched here; it follows the PNRewardUpdated event or the
    // next UpdateElements.
    switch (Game()->PN()->TryReceiveReward(rewards)) {
    case PNController::Result::Success:
        return Window(DIALOG_PN_REWARD)->OpenInQueue({}, {rewards});
    case PNController::Result::ConnectionError:
        Game()->PN()->UpdateRewardsList(); // so that the prize may be there at the next tap
        return Window(DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::ActionRequireNetwork});
    default:
        return;
    }
}

void UIGameWindow::OpenFortuneWheelWindow(PopupCallback onClose) {
    // If the wheel has no window, nothing opens and the callback isn't run.
    if (const Ref<BaseDialog> wheel = Window(DIALOG_FORTUNE_WHEEL)) wheel->Open(std::move(onClose), {});
}

// ---- The journal

void UIGameWindow::OpenJournal() {
    // A tap on the journal button toggles: it closes an open journal and opens a closed one. While
    // a scenario runs it does neither, though CloseJournal and ForceOpenJournal still work when
    // called directly.
    if (IsScenarioRunning()) return;
    if (Windows()->IsOpened(DIALOG_JOURNAL))
        CloseJournal();
    else
        ForceOpenJournal();
}

void UIGameWindow::CloseJournal() {
    if (Windows()->IsOpened(DIALOG_JOURNAL)) Window(DIALOG_JOURNAL)->Close();
}

void UIGameWindow::ForceOpenJournal() { Windows()->GetWindow<JournalDialog>(DIALOG_JOURNAL)->OpenDialog(); }

void UIGameWindow::ShowJournalOpened(bool opened) {
    for (const Ref<UIHUDElement>& counter : {Ref<UIHUDElement>(energyElement), keysElement, starsElement}) {
        // The buttons of energy, keys and stars are switched off while the journal is open and on
        // again afterwards. The coins counter isn't part of this.
        counter->SetButtonState(!opened);
        counter->UpdateView();
    }
    // The bool serves as index: false takes sprite 0, true takes sprite 1. With fewer than two
    // sprites the picture is left alone.
    if (journalButtonSprites.size() > 1) journalButtonView->SetSprite(journalButtonSprites[opened]);
}

// ---- Over the location

Ref<BuildingInteriorIcon> UIGameWindow::GetBuildingInteriorIcon(const std::string& buildingId) const {
    return buildingIconsContainer->GetInteriorIcon(buildingId);
}
void UIGameWindow::RemoveBuildingIcon(const Ref<Building>& building) {
    buildingIconsContainer->RemoveBuildingIcon(building);
}
void UIGameWindow::ChangeBuildingIconState(const std::string& name, bool status) {
    // A building without an icon is passed over.
    if (const auto icon = GetBuildingInteriorIcon(name)) icon->ChangeState(status);
}
void UIGameWindow::UpdateBuildingInteriorIcons(bool showFUE) { buildingIconsContainer->UpdateInteriorIcons(showFUE); }
void UIGameWindow::UpdateBuildingInteriorIconsWithDelay(bool showFUE) {
    buildingIconsContainer->UpdateInteriorIconsWithDelay(showFUE);
}
void UIGameWindow::ShowBuildingPressArrow(const Ref<BuildingInteract>& building) {
    buildingIconsContainer->ShowPressArrow(building);
}
void UIGameWindow::HideBuildingPressArrow(const Ref<BuildingInteract>& building) {
    buildingIconsContainer->HidePressArrow(building);
}
void UIGameWindow::ShowHideBuildingInteriorIcons(bool show) { buildingIconsContainer->ShowHideInteriorIcons(show); }
void UIGameWindow::AddBuildingInteriorIcon(const Ref<BuildingContainer>& building) {
    buildingIconsContainer->AddInteriorIcon(building);
}
void UIGameWindow::ShowDialogueBubble(const Ref<BaseCharacter>& character, const std::string& text, int priority,
                                      bool isLeftSide) {
    dialogueBubble->Show(character, text, priority, isLeftSide);
}
void UIGameWindow::HideDialogueBubble() { dialogueBubble->Hide(); }

// ---- Looks

void UIGameWindow::OpenCustomizeBuildingWindow(const Ref<Building>& building, PopupCallback onClose,
                                               bool freeCustomization, const std::string& questId,
                                               const Shared<BuildingSkinOption>& selectedSkin,
                                               const SourceParameters& source) {
    // Takes the same path as the call for quests, so a change there reaches both. The callback is
    // moved on and mustn't be used here afterwards.
    OpenCustomizeBuildingWindowInQuest(building, std::move(onClose), freeCustomization, questId, selectedSkin, source);
}

void UIGameWindow::OpenCustomizeBuildingWindowInQuest(const Ref<Building>& building, PopupCallback onClose,
                                                      bool freeCustomization, const std::string& questId,
                                                      const Shared<BuildingSkinOption>& selectedSkin,
                                                      const SourceParameters& source) {
    Windows()
        ->GetWindow<CustomizeBuildingDialog>(DIALOG_CUSTOMIZE_BUILDING)
        ->OpenForBuildingsChoose(building, std::move(onClose), freeCustomization, questId, selectedSkin, source);
}

void UIGameWindow::OpenCustomizeBuildingWindowForPurchase(PopupCallback onClose,
                                                          const Shared<BuildingCollectionElementBase>& item) {
    Windows()->GetWindow<PreviewDialog>(DIALOG_PREVIEW_PURCHASE)->OpenForBuildingPurchase(std::move(onClose), item);
}

void UIGameWindow::OpenCustomizePetWindowForPurchase(PopupCallback onClose, bool freeCustomization,
                                                     const std::string& questId,
                                                     const Shared<AnimalSkinCollectionElement>& selectedSkin) {
    // The preview takes the skin before the flag and the quest id, in another order than the
    // parameters here.
    Windows()
        ->GetWindow<PreviewDialog>(DIALOG_PREVIEW_PURCHASE)
        ->OpenAnimalPurchase(std::move(onClose), selectedSkin, freeCustomization, questId);
}
