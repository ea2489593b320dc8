#include "analytics/analytics_settings.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"

bool AnalyticsSettings::Disable() const {
    return disable && !ResourceManager::GetGeneralSettings()->IsProductionBuild();
}
