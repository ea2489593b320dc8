/*
 * Holds the configuration of analytics as one asset: a row for each platform, the settings of
 * single outlets, tutorial sequences and the numbers of match-3 rows. Code mostly reads it through
 * the getters, which pick the current platform's row or hand out shared assets. Describe tells the
 * engine which members belong to the stored form.
 */
#pragma once
#include "analytics/tutorials/tutorial_analytics.h"
#include "engine/formats/records.h"
#include "match3/levels/match3_type.h"

// Declared only, because the asset holds them through Shared. Describe is defined in the .cpp,
// which includes the headers it needs for them.
class AdjustAnalyticsSettings;
class AppsFlyerEventSettings;
class FacebookEventSettings;
class TutorialStepsSequence;

// The number under which the back office knows a row of match-3 levels.
struct Match3TypeId {
    Match3Type match3Type = Match3Type::Default;
    std::string match3Key;
    int typeId = 0;
    static void Describe(ClassInfo<Match3TypeId>& c) { FIELDS(c, match3Type, match3Key, typeId); }
};

// Which outlets run on one platform, and as whom. In a production build all of them do.
struct PlatformSettings {
    static void Describe(ClassInfo<PlatformSettings>& c) {
        FIELDS(c, platformId, enabledDevToDevAnalytics, enableDevToDevLogs, enabledBackOfficeAnalytics);
        FIELDS(c, newBackOfficeAppId, newBackOfficeTestAppId, enableNewBackOfficeLogs, enabledAppsFlyerAnalytics);
        FIELDS(c, enabledFacebookAnalytics, tavrixEnabled);
        // Described apart from the other fields so that the key and the secret are marked as
        // engine::Secret instead of plain text.
        c.Field("devToDevKey", &PlatformSettings::devToDevKey).As<engine::Secret>();
        c.Field("devToDevSecret", &PlatformSettings::devToDevSecret).As<engine::Secret>();
    }
    // Compared exactly, case included, with what GetPlatformId returns.
    std::string platformId;
    // The enabled flags can be passed to IsOutletEnabled as member pointers, such as
    // &PlatformSettings::enabledDevToDevAnalytics. They start as false, so an outlet has to be
    // switched on for test builds.
    bool enabledDevToDevAnalytics = false;
    std::string devToDevKey, devToDevSecret;
    bool enableDevToDevLogs = false;
    bool enabledBackOfficeAnalytics = false;
    // GetBOAppId picks the first in production and the second elsewhere, which keeps test data
    // under its own id.
    std::string newBackOfficeAppId, newBackOfficeTestAppId;
    bool enableNewBackOfficeLogs = false;
    bool enabledAppsFlyerAnalytics = false, enabledFacebookAnalytics = false, tavrixEnabled = false;
};

// What is told to whom.
class AnalyticsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AnalyticsSettings>& c);
    bool Disable() const; // never in Production

    // Fixed, so rows for other platforms can be looked up by id but are never the current one.
    static std::string GetPlatformId() { return "android"; }
    const PlatformSettings* GetPlatformSettings(std::string_view platformId) const; // or null
    const PlatformSettings* GetPlatformSettingsForCurrentPlatform() const {
        return GetPlatformSettings(GetPlatformId());
    }
    std::string GetBOAppId() const;
    // An empty result means that no row fits, which differs from a row whose typeId is 0. Both
    // type and key have to match: a row with the right type and another key is passed over. The
    // first fitting row wins.
    std::optional<int> TryGetTypeId(Match3Type match3Type, std::string_view match3Key) const {
        for (const Match3TypeId& row : match3TypeIdDictionary)
            if (row.match3Type == match3Type && row.match3Key == match3Key) return row.typeId;
        return {};
    }

    const AnalyticsTutorialTrackSettings& GetAnalyticsTutorialSettingsData() const { return tutorial; }
    // Returned by reference to avoid a copy. The asset may be unset, so callers check before they
    // use it.
    const Shared<AdjustAnalyticsSettings>& GetAdjustSettings() const { return adjust; }
    const Shared<AppsFlyerEventSettings>& GetAppsFlyerSettings() const { return appsFlyerSettings; }
    const Shared<FacebookEventSettings>& GetFacebookSettings() const { return facebookEventSettings; }
    const Shared<TutorialStepsSequence>& GetMatch3Sequence() const { return match3Sequence; }
    const Shared<TutorialStepsSequence>& GetQuestsSequence() const { return questsSequence; }
    const Shared<TutorialStepsSequence>& GetDevToDevSequence() const { return devToDevSequence; }

    bool disable = false;
    std::vector<PlatformSettings> platformSettings;
    Shared<AdjustAnalyticsSettings> adjust;
    Shared<AppsFlyerEventSettings> appsFlyerSettings;
    Shared<FacebookEventSettings> facebookEventSettings;
    AnalyticsTutorialTrackSettings tutorial;
    std::vector<Match3TypeId> match3TypeIdDictionary;
    int makeUserActiveLevelId = 0; // with it, a player counts as active
    Shared<TutorialStepsSequence> match3Sequence, questsSequence, devToDevSequence;
    // Kept as a plain Asset, which spares this header the interface; a user has to cast it.
    Shared<Asset> ProductMovementAnalytics; // an IProductMovementAnalytics
    // Read by nobody; settings that carry them stay valid.
    std::string abAnalyticsURL, abTestingPrefix;
    int memoryWarningCooldown = 0; // seconds
};

// Whether an outlet runs in this build.
bool IsOutletEnabled(bool PlatformSettings::*enabled);
