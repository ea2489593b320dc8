#pragma once
#include "events/reminders/reminders.h"
#include "ui/windows/base_dialog.h"

// The neighbours' guest book. However many stars the player draws, they are nobody else's business: its button leads to
// the game's page in its store.
class RateUsDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<RateUsDialog>& c);
    void OnOpen(const Params& param) override;
    void OnRateClick(int rate); // shows the stars below it, so all five are 6
    void ClickOkButton();

private:
    std::vector<Ref<SceneObject>> rateStars;
    RateUsLocation location = RateUsLocation::FromPopup;
};
