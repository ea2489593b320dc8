#include "persistence/persistence_classes.h"

#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_settings.h"
#include "hidden_object/player_progress_so.h"
#include "persistence/storage_controller.h"
#include "shop/purchases/max_payment_settings.h"
#include "story/quests/quests_database.h"
#include "story/scenarios/action_stage.h"

void AddPersistenceClasses() {
    Classes::Add<StorageController>("StorageController");

    Classes::Add<CurrencySettings>("CurrencySettings");
    Classes::Add<LivesSettings>("LivesSettings");
    Classes::Add<MaxPaymentSettings>("MaxPaymentSettings");
    Classes::Add<PlayerProgressSO>("PlayerProgressSO");
    Classes::Add<QuestsDatabase>("QuestsDatabase");
    Classes::Add<Assets::Scripts::Cutscene::StageNode>("StageNode");
}
