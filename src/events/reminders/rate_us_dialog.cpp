/*
 * Opens with the full row of stars and redraws it on each tap, but the number drawn is not kept.
 * The button notes that the player has answered and then leads to the store.
 */
#include "events/reminders/rate_us_dialog.h"

#include "engine/animation/tweens.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void RateUsDialog::Describe(ClassInfo<RateUsDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, rateStars);
    METHODS(c, OnRateClick, ClickOkButton);
}

void RateUsDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    location = param.Or(0, RateUsLocation::FromPopup);
    // The stars are flat before they are shown, so none flashes up at full size ahead of its
    // tween.
    for (const Ref<SceneObject>& star : rateStars) star->SetLocalScale({0, 0, 1});
    OnRateClick(int(rateStars.size()) + 1);
    for (const Ref<SceneObject>& star : rateStars) star->Get<engine::Tweens>()->Restart("animate");
}

void RateUsDialog::OnRateClick(int rate) {
    // A rate of 3 shows stars 0 and 1, since 2 + 1 is not below 3.
    for (size_t i = 0; i < rateStars.size(); ++i) rateStars[i]->SetActive(int(i) + 1 < rate);
}

void RateUsDialog::ClickOkButton() {
    Close();
    // This flag silences RateUsReminder for good.
    Save()->Progress()->SetProgressFlags(ProgressFlags::EverClickRateUs, true);
    Save()->SaveAll(false);
    Windows()->GetWindow("GuestBookThanksDialog")->Open();
    GameReminders::RateUsProcess(location);
}
