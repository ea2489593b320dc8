/*
 * Decides whether a milestone is told and remembers in the save those meant to be told once. It
 * also holds the time limit on purchases and the switches that work for developers only.
 */
#include "analytics/outlets/milestones.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "engine/formats/records.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

bool Milestone::Send(const Action<const std::string&>& send) const {
    TrackerData* told = HasSave() ? Save()->SavesData()->adjustData.get() : nullptr;
    // The save is asked by saveId, not by id, so milestones that share a saveId count as one.
    if (id.empty() || (shouldBeSaved && told && told->IsEventTracked(saveId))) return false;
    send(id);
    // Noted only after `send` returns; without a save the event goes out but is not remembered.
    if (shouldBeSaved && told) told->AddEvent(saveId);
    return true;
}

bool AppsFlyerPurchaseWithinHoursEvent::IsReady(const TrackerData::STracker& player) const {
    // The limit itself is outside: with 72, 48 hours still pass and 72 do not.
    return AppsFlyerPurchaseEvent::IsReady(player) &&
           DateTimeUtils::GetHoursFromDate(Save()->IAPHistory()->FirstLaunchUnixTime()) < hours;
}

void AppsFlyerEventSettings::Describe(ClassInfo<AppsFlyerEventSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, appsAndroidFlyerAppId, sandBox, logEnable, events);
    c.Field("appsFlyerKey", &AppsFlyerEventSettings::appsFlyerKey).As<engine::Secret>();
}

static bool IsForDevelopers() {
    const auto general = ResourceManager::GetGeneralSettings();
    return !general->IsProductionBuild() || general->IsCheatMode();
}
bool AppsFlyerEventSettings::LogEnable() const { return logEnable && IsForDevelopers(); }
bool AppsFlyerEventSettings::SandBox() const { return sandBox && IsForDevelopers(); }
