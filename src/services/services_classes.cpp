#include "services/services_classes.h"

#include "services/ads/iron_source.h"
#include "services/ads/tavrix.h"
#include "services/native_dialog/native_dialog.h"
#include "services/social_network/fence_sheet.h"
#include "services/store/store.h"

void AddServicesClasses() {
    Classes::Add<NativeDialog>("NativeDialog");
    Classes::Add<FenceSheet>("FenceSheet");
    Classes::Add<IronSource::Events>("IronSourceEvents");
    Classes::Add<Tavrix>("Tavrix");
    Classes::Add<RehearsalStore>("RehearsalStore");
}
