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
    c.Field("notifierId", &UINotification::notifierId);
    c.Field("notifierScenelet", &UINotification::notifierScenelet);
    c.Field("number", &UINotification::number);
    c.Field("layoutToIgnore", &UINotification::layoutToIgnore);
    c.Method("ViewNotifier", &UINotification::ViewNotifier);
}

void UINotification::OnCreated() {
    // What waits behind the button may come in with the location.
    if (UIMainController::HasInstance() &&
        UIMainController::Instance()->HasWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN))
        UIMainController::Instance()
            ->GetWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN)
            ->OnWindowClosed.Add(this, &UINotification::OnGardenLoaded);
}

void UINotification::OnGardenLoaded() {
    UIMainController::Instance()->GetWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN)->OnWindowClosed.RemoveAll(this);
    UpdateScenelet();
}

void UINotification::UpdateScenelet() {
    const auto& game = GameController::Instance();
    if (game && game->UINotifications()) game->UINotifications()->UpdateNotifier(*this);
}

void UINotification::ViewNotifier() {
    const auto& game = GameController::Instance();
    if (game && game->UINotifications()) game->UINotifications()->ViewNotifier(*this);
}

void UINotification::Activate(bool activate, int value) {
    if (notifierScenelet) notifierScenelet->SetActive(activate);
    if (layoutToIgnore) layoutToIgnore->SetIgnored(!activate);
    if (activate && number) number->SetText(value < 2 ? "!" : std::to_string(value));
}

void FortuneWheelNotification::Describe(ClassInfo<FortuneWheelNotification>& c) {
    c.Base<UINotification>();
    c.Field("text", &FortuneWheelNotification::text);
    c.Field("freeTextKey", &FortuneWheelNotification::freeTextKey);
    c.Field("paidTextKey", &FortuneWheelNotification::paidTextKey);
}

void FortuneWheelNotification::UpdateScenelet() {
    UINotification::UpdateScenelet();
    if (!StorageController::HasInstance() || !StorageController::Instance()->SavesData()) return;
    const auto type = StorageController::Instance()->SavesData()->fortuneWheelData->GetWheelType();
    if (type == FortuneWheel::WheelType::Free) text->SetText(Language::Get(freeTextKey, "Common"));
    if (type == FortuneWheel::WheelType::Paid) text->SetText(engine::Format(Language::Get(paidTextKey, "Common"), 10));
}

void EnergyOfferLabelNotification::OnCreated() {
    UINotification::OnCreated();
    if (const auto& game = GameController::Instance()) game->OnReset.Add(this, &EnergyOfferLabelNotification::Init);
}

void EnergyOfferLabelNotification::Init() {
    const auto& game = GameController::Instance();
    const Action<> update(this, &UINotification::UpdateScenelet);
    game->OnQuestCompleted.Add(update);
    if (const auto& promo = game->SoftBankPromoController()) promo->OnPurchase.Add(update);
}
