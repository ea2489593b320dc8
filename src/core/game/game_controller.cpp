#include "core/game/game_controller.h"

#include "analytics/ads/ads_controller.h"
#include "core/startup/schedule_controller.h"
#include "data/experiments/ab_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/mail/mail_system.h"
#include "events/daily/daily_challenge_system.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "journal/journal_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "network/push/pn_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/storage_controller.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "social/teams/teams_controller.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"

GameController::GameController()
    : assetBundlesTaskController(MakeShared<::AssetBundlesTaskController>()),
      scheduleController(MakeShared<::ScheduleController>()), locations(MakeShared<LocationController>()),
      characters(MakeShared<CharactersController>()), journal(MakeShared<JournalController>()),
      levelLoadController(MakeShared<::LevelLoadController>()), teamsController(MakeShared<Teams::TeamsController>()),
      currencyGetter(MakeShared<CrossCurrencyManager>()), fue(MakeShared<FUEController>()),
      hoEnterController(MakeShared<::HOEnterController>()), mailSystem(MakeShared<::MailSystem>()),
      pn(MakeShared<PNController>()) {}
GameController::~GameController() = default;

void GameController::RaiseEvent(const GameEventArgs& args) {
    for (size_t i = 0; i < units.size(); ++i) // a unit may add another
        if (const Ref<IGameUnit> unit = units[i]) engine::Guard(this, [&] { unit->OnGameEvent(args); });
}

const Shared<::AbController>& GameController::AbController() {
    if (!abController) abController = MakeShared<::AbController>();
    return abController;
}

std::string GameController::GetUserInput(std::string_view key) const {
    return StorageController::HasInstance() ? StorageController::Instance()->SavesData()->GetUserInput(key)
                                            : std::string();
}

int GameController::GetKeys() const { return currencyGetter->GetCurrency(CrossCurrency::Keys); }
int GameController::GetStars() const { return currencyGetter->GetCurrency(CrossCurrency::Stars); }

void GameController::InitUINotifications() {
    uiNotifications = MakeShared<UINotificationsController>();
    uiNotifications->Init();
    AddUnit(uiNotifications);
}
