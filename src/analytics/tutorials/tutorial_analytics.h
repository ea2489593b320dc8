#pragma once
#include "engine/assets/asset.h"
#include "hidden_object/ho_mode_type.h"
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

// Steps that belong together; the one whose id is the block's ends it.
struct TutorialBlock {
    int blockId = 0;
    std::vector<int> BoTutorialIds;
    static void Describe(ClassInfo<TutorialBlock>& c) { FIELDS(c, blockId, BoTutorialIds); }
};
struct TutorialBlockSettings {
    std::vector<TutorialBlock> tutorials;
    const TutorialBlock* GetTutorialBlockById(int id) const; // or null
    const TutorialBlock* GetTutorialBlockByBOId(int boId) const;
    static bool IsLastPartOfBlockByBO(const TutorialBlock& block, int boId) { return block.blockId == boId; }
    static void Describe(ClassInfo<TutorialBlockSettings>& c) { FIELDS(c, tutorials); }
};

struct AnalyticsTutorialTrackSettings {
    AnalyticsTutorialTrackData fueLoading;                                // the very first start of the game
    std::vector<AnalyticsTutorialTrackData> enterenceData, hoLoadingData; // the first levels, and their loading
    std::vector<AnalyticsTutorialHOModeData> hoModeData;                  // the first level of each mode
    TutorialBlockSettings tutorialBlockSettings;
    static void Describe(ClassInfo<AnalyticsTutorialTrackSettings>& c) {
        FIELDS(c, fueLoading, enterenceData, hoLoadingData, hoModeData, tutorialBlockSettings);
    }
};

// Reports each step of the tutorials to the back office once for each player, however often it is played. A step that
// stands in no block isn't reported, unless it is forced.
class AnalyticsTutorialController {
public:
    static void SendTutorialBOAnalytics(int tutorialId, bool force);
    static void SendAnalyticsData(const DTOAnalyticsTutorial& data) { SendTutorialBOAnalytics(data.boId, data.force); }
    static void SendTutorialDTDAnalytics(int tutorialId, bool force) {} // nobody counts these
    static void SendTutorialDTDCustomAnalytics(int tutorialId, bool force) {}
    static void ForceCompleteAnalyticsBlock(int blockId);

    // ---- Tutorials that come once: whether the step is further than the last of its kind, which it then is. They
    // report nothing.
    static bool SendTutorialModeData(int tutorialId, QZ::HO::HOModeType mode);
    static bool SendTutorialRenovationData(int tutorialId) { return ReplaceId("RenovationId", tutorialId); }
    static bool SendTutorialBoosterClockData(int tutorialId) { return ReplaceId("ClockId", tutorialId); }
    static bool SendTutorialBoosterRadarData(int tutorialId) { return ReplaceId("RadarId", tutorialId); }
    static bool SendTutorialStreakLostData(int tutorialId) { return ReplaceId("StreakLostId", tutorialId); }
    // By the kind's name: "BOAnalyticsId", "RenovationId", "GarbageId", ...
    static bool ReplaceId(std::string_view analyticsType, int analyticsId);
    static void GetStorageCase(int& val, std::string_view analyticsType);
};
