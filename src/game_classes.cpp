#include "game_classes.h"

#include "core/core_classes.h"
#include "core/startup/session_classes.h"
#include "data/data_classes.h"
#include "devtools/devtools_classes.h"
#include "location/location_classes.h"
#include "persistence/bundles/bundle_classes.h"
#include "persistence/persistence_classes.h"
#include "social/social_classes.h"
#include "ui/ui_classes.h"

void AddGameClasses() {
    AddCoreClasses();
    AddDataClasses();
    AddDevtoolsClasses();
    AddPersistenceClasses();
    AddBundleClasses();
    AddLocationClasses();
    AddSessionClasses();
    AddSocialClasses();
    AddUIClasses();
}
