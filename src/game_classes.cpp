/*
 * Gathers the class registrations of the game's areas behind a single call.
 */
#include "game_classes.h"

#include "analytics/analytics_classes.h"
#include "core/core_classes.h"
#include "data/data_classes.h"
#include "devtools/devtools_classes.h"
#include "economy/economy_classes.h"
#include "events/events_classes.h"
#include "hidden_object/hidden_object_classes.h"
#include "journal/journal_classes.h"
#include "location/location_classes.h"
#include "match3/match3_classes.h"
#include "network/network_classes.h"
#include "persistence/persistence_classes.h"
#include "sdk/sdk_classes.h"
#include "services/services_classes.h"
#include "shop/shop_classes.h"
#include "social/social_classes.h"
#include "story/story_classes.h"
#include "tutorial/tutorial_classes.h"
#include "ui/ui_classes.h"

// Each area brings its own list through its own header. A new area needs both its include above
// and its call here, or content that names its classes won't find them. The calls follow the
// alphabet, as the includes do, which makes a forgotten one easy to spot.
void AddGameClasses() {
    AddAnalyticsClasses();
    AddCoreClasses();
    AddDataClasses();
    AddDevtoolsClasses();
    AddEconomyClasses();
    AddEventsClasses();
    AddHiddenObjectClasses();
    AddJournalClasses();
    AddLocationClasses();
    AddMatch3Classes();
    AddNetworkClasses();
    AddPersistenceClasses();
    AddSdkClasses();
    AddServicesClasses();
    AddShopClasses();
    AddSocialClasses();
    AddStoryClasses();
    AddTutorialClasses();
    AddUIClasses();
}
