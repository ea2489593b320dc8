#include "persistence/persistence_classes.h"

#include "engine/app/journey.h"
#include "persistence/bundles/bundle_classes.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/saved_value.h"
#include "persistence/storage_controller.h"

// Steps of a journey:
//     expect saved Progress.Currency.Coins 500     on the disk
//     expect deeds none                            the player has only looked in since the last start
static void AddSaveSteps() {
    using engine::Journey;
    Journey::hasPlayer = HasSave;
    Journey::AddQuestion("saved", [](const std::string& rest) {
        const size_t space = rest.find(' ');
        return space != std::string::npos && SavedValue(rest.substr(0, space)) == rest.substr(space + 1);
    });
    Journey::AddQuestion("deeds", [](const std::string& rest) {
        return SaveName(Save()->Progress()->sync).IsOfThisRun() == (rest != "none");
    });
}

void AddPersistenceClasses() {
    AddBundleClasses();
    Classes::Add<StorageController>("StorageController");
    AddSaveSteps();
}
