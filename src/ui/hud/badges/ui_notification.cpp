/*
 * Shows or hides the badge on a button. The badge doesn't judge for itself: UpdateScenelet hands
 * it to the notifications controller, which looks for news under its key and calls Activate with
 * the answer. It asks when it is enabled, when the loading screen closes and, in derived badges,
 * on further events such as a completed quest or a switch of language.
 */
#include "ui/hud/badges/ui_notification.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/storage_controller.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void UINotification::Describe(ClassInfo<UINotification>& c) {
    c.Base<Component>();
    FIELDS(c, notifierId, notifierScenelet, number, layoutToIgnore);
    METHODS(c, ViewNotifier);
}

void UINotification::OnCreated() {
    // What waits behind the button may come in with the location.
    if (UIMainController::HasInstance() && Windows()->HasWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN))
        Windows()
            ->GetWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN)
            ->OnWindowClosed.Add(this, &UINotification::OnGardenLoaded);
}

void UINotification::OnGardenLoaded() {
    // The badge waits for one closing only, so it takes itself off the event first.
    Windows()->GetWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN)->OnWindowClosed.RemoveAll(this);
    UpdateScenelet();
}

void UINotification::UpdateScenelet() {
    const auto& game = Game();
    if (game && game->UINotifications()) game->UINotifications()->UpdateNotifier(*this);
}

void UINotification::ViewNotifier() {
    const auto& game = Game();
    if (game && game->UINotifications()) game->UINotifications()->ViewNotifier(*this);
}

void UINotification::Activate(bool activate, int value) {
    if (notifierScenelet) notifierScenelet->SetActive(activate);
    if (layoutToIgnore) layoutToIgnore->SetIgnored(!activate);
    // The default 0 and 1 both give "!", while 5 gives "5". When the badge is switched off the old
    // text stays.
    if (activate && number) number->SetText(value < 2 ? "!" : std::to_string(value));
}

void FortuneWheelNotification::Describe(ClassInfo<FortuneWheelNotification>& c) {
    c.Base<UINotification>();
    FIELDS(c, text, freeTextKey, paidTextKey);
}

void FortuneWheelNotification::UpdateScenelet() {
    UINotification::UpdateScenelet();
    if (!HasSave()) return;
    const auto type = Save()->SavesData()->fortuneWheelData->GetWheelType();
    // Any other type of wheel leaves the text as it was.
    if (type == FortuneWheel::WheelType::Free) text->SetText(Language::Get(freeTextKey, "Common"));
    if (type == FortuneWheel::WheelType::Paid) text->SetText(engine::Format(Language::Get(paidTextKey, "Common"), 10));
}

void EnergyOfferLabelNotification::OnCreated() {
    UINotification::OnCreated();
    // The subscriptions to quests and purchases are made in Init, once the game reports a reset.
    if (const auto& game = Game()) game->OnReset.Add(this, &EnergyOfferLabelNotification::Init);
}

void EnergyOfferLabelNotification::Init() {
    const auto& game = Game();
    // UpdateScenelet is virtual, so the call reaches a derived override although the base is
    // named.
    const Action<> update(this, &UINotification::UpdateScenelet);
    game->OnQuestCompleted.Add(update);
    if (const auto& promo = game->SoftBankPromoController()) promo->OnPurchase.Add(update);
}
