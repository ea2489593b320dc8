#include "persistence/persistence_classes.h"

#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_settings.h"
#include "engine/app/journey.h"
#include "hidden_object/player_progress_so.h"
#include "persistence/saved_value.h"
#include "persistence/storage_controller.h"
#include "shop/purchases/max_payment_settings.h"
#include "story/quests/quests_database.h"
#include "story/scenarios/action_stage.h"

void AddPersistenceClasses() {
    Classes::Add<StorageController>("StorageController");
    // expect saved Progress.Currency.Coins 500
    engine::Journey::AddQuestion("saved", [](const std::string& rest) {
        const size_t space = rest.find(' ');
        return space != std::string::npos && SavedValue(rest.substr(0, space)) == rest.substr(space + 1);
    });

    Classes::Add<CurrencySettings>("CurrencySettings");
    Classes::Add<LivesSettings>("LivesSettings");
    Classes::Add<MaxPaymentSettings>("MaxPaymentSettings");
    Classes::Add<PlayerProgressSO>("PlayerProgressSO");
    Classes::Add<QuestsDatabase>("QuestsDatabase");
    Classes::Add<Assets::Scripts::Cutscene::StageNode>("StageNode");
}
