/*
 * Keeps the HUD of the buddy event's scene up to date and turns its buttons into windows or a
 * scene change. Opening fills energy, coins and event icons once through UpdateElements; after
 * that ReceiveUIEvents follows the changes of coins and hearts. Energy views come from the
 * inherited energyElement, coins from this window's own text. Entering a room and going home are
 * both refused while ActionManager plays something.
 */
#include "events/pim/buddy_event_hud.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/text/amount.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/hud/special_event_icon_placements.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_events_controller.h"
#include "location/icons/detail_reward_bubble.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/counters.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void BuddyEventHUD::Describe(ClassInfo<BuddyEventHUD>& c) {
    c.Base<HUDWindow>();
    FIELDS(c, coinsCountTextElement, specialEventPlacements, playButtonHOTarget, notificationsPanel, sceneButtons, gift,
           rewardBubble);
    METHODS(c, OnSettingsButtonClick, GiftButtonClick, OnEnergyButtonClick, OnCoinsButtonClick, OpenEnterDialog,
            ReturnToGardenScene);
}

// ---- Up to date

void BuddyEventHUD::OnOpen(const Params& param) {
    HUDWindow::OnOpen(param);
    Object().SetFirstSibling(); // below the loading screen, which is still there
    rewardBubble->Close();
    // Events bring only changes, so the present amounts have to be read here once.
    UpdateElements();
}

void BuddyEventHUD::ReceiveUIEvents(const UIEventsArgs& args) {
    // Null when the event carries no new value. Coins then keep their text, while hearts fall back
    // to the energy element's own refresh.
    const auto* changed = dynamic_cast<const UIEventsValueChangedArgs*>(&args);
    if (args.eventType == UIEventType::CoinsUpdated && changed)
        coinsCountTextElement->SetText(engine::AmountText(changed->NewValue));
    if (args.eventType == UIEventType::HeartsUpdated) {
        if (changed)
            energyElement->UpdateView(changed->NewValue);
        else
            energyElement->UpdateView();
    }
}

void BuddyEventHUD::UpdateElements() {
    UpdateEnergyCount();
    UpdateCoinsCount();
    UpdateIcons();
}

void BuddyEventHUD::UpdateIcons() { specialEventPlacements->UpdateIcons(); }
void BuddyEventHUD::UpdateEnergyCount() { energyElement->UpdateView(); }
void BuddyEventHUD::UpdateEnergyLimitView() { energyElement->UpdateLimitValue(); }
void BuddyEventHUD::UpdateCoinsCount() {
    coinsCountTextElement->SetText(engine::AmountText(Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins)));
}

Ref<engine::Text> BuddyEventHUD::HeartsCountTextElement() const { return energyElement->HeartsCountTextElement(); }
Ref<UISpecialEventIcon> BuddyEventHUD::GetSpecialEventIcon(const std::string& id) const {
    return specialEventPlacements->GetIcon(id);
}
Ref<UIBlackoutScreen> BuddyEventHUD::BlackoutScreen() const {
    // Borrowed from another window, which therefore has to exist whenever this is called.
    return Windows()->GetWindow(UIConstants::WINDOW_GAME_UI).As<IHUDItem>()->BlackoutScreen();
}

// ---- Showing and hiding

void BuddyEventHUD::ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                       HUDSortingLayer sortingLayer) {
    HUDWindow::ShowBottomElements(animMode, constrains, sortingLayer);
    notificationsPanel->SetActive(true);
}

void BuddyEventHUD::HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                       HUDSortingLayer sortingLayer) {
    HUDWindow::HideBottomElements(animMode, constrains, sortingLayer);
    notificationsPanel->SetActive(false);
    // Hiding also ends a reward animation that is still running, and ShowBottomElements doesn't
    // start it again.
    RewardAnimController::KillRewardAnimation();
}

// ---- Buttons

void BuddyEventHUD::OnSettingsButtonClick() { Windows()->GetWindow(UIConstants::DIALOG_SETTINGS)->OpenInQueue(); }

void BuddyEventHUD::GiftButtonClick() {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
    // The event may be gone, or of another type, while the button is still there; the click then
    // does nothing.
    if (event && SceneLoader::IsInBuddyScene()) rewardBubble->Show(event->Reward()->Products(), *gift, 0.7f);
}

void BuddyEventHUD::OpenEnterDialog() {
    // A click during a scenario is dropped, not remembered for later.
    if (!ActionManager::IsPlaying()) Windows()->GetWindow(UIConstants::BUDDY_EVENT_ENTER_DIALOG)->Open();
}

// Not out of a scene, nor twice.
void BuddyEventHUD::ReturnToGardenScene() {
    if (ActionManager::IsPlaying() || SceneLoader::Instance()->IsSceneLoading()) return;
    // Loading starts before the HUD closes; from then on IsSceneLoading turns a second click away.
    SceneLoader::Instance()->LoadGardenScene(std::string(GameConstants::GARDEN_SCENE));
    Close();
}

const char* BuddyEventHUD::EnergyShop() const { return UIConstants::DIALOG_SOFT_BANK_PINK_ENERGY; }
