#include "persistence/persistence_classes.h"

#include "engine/app/journey.h"
#include "persistence/bundles/bundle_classes.h"
#include "persistence/saved_value.h"
#include "persistence/storage_controller.h"

void AddPersistenceClasses() {
    AddBundleClasses();
    Classes::Add<StorageController>("StorageController");
    // expect saved Progress.Currency.Coins 500
    engine::Journey::AddQuestion("saved", [](const std::string& rest) {
        const size_t space = rest.find(' ');
        return space != std::string::npos && SavedValue(rest.substr(0, space)) == rest.substr(space + 1);
    });
}
