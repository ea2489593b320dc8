#include "shop/bank/soft_bank_dialog.h"

#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"

void SoftBankDialog::Describe(ClassInfo<SoftBankDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, description);
}

void SoftBankDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    ShowRecovery();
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
