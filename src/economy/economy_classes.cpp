#include "economy/economy_classes.h"

#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_controller.h"
#include "economy/lives/lives_settings.h"
#include "economy/mail/mail_system.h"
#include "economy/rewards/special_tween_manager.h"

void AddEconomyClasses() {
    Classes::Add<CurrencySettings>("CurrencySettings");
    Classes::Add<LivesController>("LivesController");
    Classes::Add<LivesSettings>("LivesSettings");
    Classes::Add<UIBaseMailPopup>("UIBaseMailPopup");
    Classes::Add<SpecialTweenManager>("SpecialTweenManager");
}
