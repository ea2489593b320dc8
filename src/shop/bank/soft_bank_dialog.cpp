#include "shop/bank/soft_bank_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "shop/offers/ads_offer_controller.h"
#include "ui/windows/ui_main_controller.h"

void SoftBankDialog::Describe(ClassInfo<SoftBankDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, description);
}

void SoftBankDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    ShowRecovery();
    OnDialogCompletelyClose.Add(&SoftBankDialog::TryShowAds);
}

void SoftBankDialog::OnFrame() {
    if (DateTimeUtils::GetCurrentTime() != shownAt) ShowRecovery();
}

void SoftBankDialog::ShowRecovery() {
    shownAt = DateTimeUtils::GetCurrentTime();
    const LivesController& lives = *LivesController::Instance();
    int64_t fullAt = 0;
    if (lives.IsInfiniteLives() || !lives.IsWaitingForNextLives<StandardLives>(fullAt))
        return description->SetText(Language::Get("Energy.Full", "Common"));
    const int next = std::max(lives.GetHeartRecoveryTimeLeft<StandardLives>(), 0);
    const int minutes = (DateTimeUtils::GetSecondsLeft(fullAt) + 59) / 60;
    description->SetText(
        engine::Format(Language::Get("Energy.ComesBack", "Common"), next / 60, next % 60, minutes / 60, minutes % 60));
}

void SoftBankDialog::TryShowAds() {
    const auto isEmpty = engine::AssetStore::Get<Condition>("settings", "EnergyWastedCondition");
    const Shared<AdsOfferController> offers = Game()->AdsOfferController();
    if (!isEmpty || !isEmpty->GetCondition() || LivesController::Instance()->IsInfiniteLives()) return;
    if (!offers || !offers->IsAvailable(AdLocation::BankEnergy)) return;
    Game()->Ads()->TrackAdAvailable(Game()->Ads()->GetAvailableUnit(AdLocation::BankEnergy));
    offers->ShowOffer(AdLocation::BankEnergy, false, Windows()->GetActiveWindowsCount() < 3, {});
}
