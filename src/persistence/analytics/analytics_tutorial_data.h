#pragma once
#include "hidden_object/ho_mode_type.h"
#include "persistence/saved_list.h"

// The last tutorial step reported for one mode of hidden-object levels.
struct HOModeData {
    QZ::HO::HOModeType mode = QZ::HO::HOModeType::words;
    int id = 0;

    static void Describe(ClassInfo<HOModeData>& c) {
        c.Field("mode", &HOModeData::mode).Key("m");
        c.Field("id", &HOModeData::id).Key("id");
    }
};

struct TutorialBlockData {
    int blockId = 0;
    int completed = 0;
    std::vector<int> completedSteps;

    static void Describe(ClassInfo<TutorialBlockData>& c) {
        c.Field("blockId", &TutorialBlockData::blockId).Key("id");
        c.Field("completed", &TutorialBlockData::completed).Key("c");
        c.Field("completedSteps", &TutorialBlockData::completedSteps).Key("cs");
    }
};

// Which tutorial steps were reported, so that each is reported once: the highest id for every kind of report.
struct AnalyticsTutorialData {
    int boId = 0; // the maker's back office
    int dtdId = 0, dtdcId = 0;
    int clockId = 0, renovationId = 0, radarId = 0, streakLostId = 0;
    std::vector<HOModeData> hoModeData;
    std::vector<TutorialBlockData> tutorialBlocks;

    // For a new record: one entry for each mode.
    void Fix() {
        for (int mode = 0; mode < QZ::HO::HOModeCount; ++mode) hoModeData.push_back({QZ::HO::HOModeType(mode), 0});
    }
    void ResetData() {
        *this = {};
        Fix();
    }

    static void Describe(ClassInfo<AnalyticsTutorialData>& c) {
        c.Field("boId", &AnalyticsTutorialData::boId).Key("boId");
        c.Field("dtdId", &AnalyticsTutorialData::dtdId).Key("dtdId");
        c.Field("dtdcId", &AnalyticsTutorialData::dtdcId).Key("dtdcId");
        c.Field("clockId", &AnalyticsTutorialData::clockId).Key("cloid");
        c.Field("renovationId", &AnalyticsTutorialData::renovationId).Key("renid");
        c.Field("radarId", &AnalyticsTutorialData::radarId).Key("radid");
        c.Field("streakLostId", &AnalyticsTutorialData::streakLostId).Key("sloid");
        c.Field("hoModeData", &AnalyticsTutorialData::hoModeData).Key("modesId");
        c.Field("tutorialBlocks", &AnalyticsTutorialData::tutorialBlocks).Key("tb");
    }
};
