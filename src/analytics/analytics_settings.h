#pragma once
#include "engine/assets/asset.h"
#include "hidden_object/ho_mode_type.h"
#include "match3/levels/match3_type.h"
#include "prelude.h"

// A step of a tutorial, as each service counts it.
struct DTOAnalyticsTutorial {
    static constexpr int NotSet = -100;
    int boId = NotSet, dtdId = NotSet, dtdCustomId = NotSet;
    bool force = false;
    static void Describe(ClassInfo<DTOAnalyticsTutorial>& c) { FIELDS(c, boId, dtdId, dtdCustomId, force); }
};
struct AnalyticsTutorialTrackData {
    DTOAnalyticsTutorial startData, finishData;
    static void Describe(ClassInfo<AnalyticsTutorialTrackData>& c) { FIELDS(c, startData, finishData); }
};
struct AnalyticsTutorialHOModeData {
    QZ::HO::HOModeType hoMode{};
    AnalyticsTutorialTrackData trackData;
    static void Describe(ClassInfo<AnalyticsTutorialHOModeData>& c) { FIELDS(c, hoMode, trackData); }
};
struct AnalyticsTutorialTrackSettings {
    AnalyticsTutorialTrackData fueLoading;                                // the very first start of the game
    std::vector<AnalyticsTutorialTrackData> enterenceData, hoLoadingData; // the first levels, and their loading
    std::vector<AnalyticsTutorialHOModeData> hoModeData;                  // the first level of each mode
    static void Describe(ClassInfo<AnalyticsTutorialTrackSettings>& c) {
        FIELDS(c, fueLoading, enterenceData, hoLoadingData, hoModeData);
    }
};

// The number under which the back office knows a row of match-3 levels.
struct Match3TypeId {
    Match3Type match3Type = Match3Type::Default;
    std::string match3Key;
    int typeId = 0;
    static void Describe(ClassInfo<Match3TypeId>& c) { FIELDS(c, match3Type, match3Key, typeId); }
};

class AnalyticsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AnalyticsSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, tutorial, match3TypeIdDictionary, disable);
    }
    const AnalyticsTutorialTrackSettings& GetAnalyticsTutorialSettingsData() const { return tutorial; }
    bool Disable() const; // never in Production
    std::optional<int> TryGetTypeId(Match3Type match3Type, std::string_view match3Key) const {
        for (const Match3TypeId& row : match3TypeIdDictionary)
            if (row.match3Type == match3Type && row.match3Key == match3Key) return row.typeId;
        return {};
    }

    AnalyticsTutorialTrackSettings tutorial;
    std::vector<Match3TypeId> match3TypeIdDictionary;
    bool disable = false;
};

// Reports steps of tutorials. So far to nobody.
class AnalyticsTutorialController {
public:
    static void SendAnalyticsData(const DTOAnalyticsTutorial& data) {}
    static void SendTutorialBOAnalytics(int boId, bool force) {}
    static void SendTutorialDTDAnalytics(int dtdId, bool force) {}
    static void ForceCompleteAnalyticsBlock(int blockId) {}
    static void SendTutorialModeData(int boId, QZ::HO::HOModeType mode) {}
    // Whether the step is further than the one that is kept under this key.
    static bool ReplaceId(std::string_view key, int id) { return false; }
};
