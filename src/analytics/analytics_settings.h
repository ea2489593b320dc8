#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// A step of a tutorial, as the maker's back office counts it.
struct DTOAnalyticsTutorial {
    int boId = 0;
    static void Describe(ClassInfo<DTOAnalyticsTutorial>& c) { FIELDS(c, boId); }
};
struct AnalyticsTutorialStep {
    DTOAnalyticsTutorial startData, finishData;
    static void Describe(ClassInfo<AnalyticsTutorialStep>& c) { FIELDS(c, startData, finishData); }
};
struct AnalyticsTutorialSettingsData {
    AnalyticsTutorialStep fueLoading; // the very first start of the game
    static void Describe(ClassInfo<AnalyticsTutorialSettingsData>& c) { FIELDS(c, fueLoading); }
};

class AnalyticsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AnalyticsSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, tutorial);
    }
    const AnalyticsTutorialSettingsData& GetAnalyticsTutorialSettingsData() const { return tutorial; }
    AnalyticsTutorialSettingsData tutorial;
};

// Reports steps of tutorials. So far to nobody.
class AnalyticsTutorialController {
public:
    static void SendAnalyticsData(const DTOAnalyticsTutorial& data) {}
};
