/*
 * Answers which identity and which outlets apply to this build. The general settings say whether
 * it is a production build, and the row for the current platform supplies the rest.
 */
#include "analytics/analytics_settings.h"

#include "analytics/outlets/adjust_settings.h"
#include "analytics/outlets/milestones.h"
#include "analytics/tutorials/tutorial_steps_sequence.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"

// A new member has to be named here as well to be part of the described asset.
void AnalyticsSettings::Describe(ClassInfo<AnalyticsSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, disable, platformSettings, adjust, appsFlyerSettings, facebookEventSettings, tutorial);
    FIELDS(c, match3TypeIdDictionary, match3Sequence, questsSequence, devToDevSequence, ProductMovementAnalytics);
    FIELDS(c, abAnalyticsURL, abTestingPrefix, memoryWarningCooldown, makeUserActiveLevelId);
}

bool AnalyticsSettings::Disable() const {
    return disable && !ResourceManager::GetGeneralSettings()->IsProductionBuild();
}

const PlatformSettings* AnalyticsSettings::GetPlatformSettings(std::string_view platformId) const {
    const auto found = std::ranges::find(platformSettings, platformId, &PlatformSettings::platformId);
    // The pointer leads into the vector and is good only while that stays unchanged. With two rows
    // of one id, the first wins.
    return found == platformSettings.end() ? nullptr : &*found;
}

std::string AnalyticsSettings::GetBOAppId() const {
    const PlatformSettings* settings = GetPlatformSettingsForCurrentPlatform();
    // No row for the platform gives an empty id.
    if (!settings) return {};
    return ResourceManager::GetGeneralSettings()->IsProductionBuild() ? settings->newBackOfficeAppId
                                                                      : settings->newBackOfficeTestAppId;
}

bool IsOutletEnabled(bool PlatformSettings::*enabled) {
    // Asked first, so production needs neither settings nor a platform row. Elsewhere, a missing
    // one means off.
    if (ResourceManager::GetGeneralSettings()->IsProductionBuild()) return true;
    const auto settings = ResourceManager::GetAnalyticsSettings();
    const PlatformSettings* platform = settings ? settings->GetPlatformSettingsForCurrentPlatform() : nullptr;
    return platform && platform->*enabled;
}
