#include "persistence/persistence_classes.h"

#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_settings.h"
#include "persistence/storage_controller.h"
#include "shop/purchases/max_payment_settings.h"

void AddPersistenceClasses() {
    Classes::Add<StorageController>("StorageController");

    Classes::Add<CurrencySettings>("CurrencySettings");
    Classes::Add<LivesSettings>("LivesSettings");
    Classes::Add<MaxPaymentSettings>("MaxPaymentSettings");
}
