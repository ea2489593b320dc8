#pragma once
#include "events/special_events_block.h"
#include "persistence/progress/ho_enter_data.h"

// An event's own progress through hidden-object levels.
struct HOEventSaveData : EventPartSaveData {
    int attempt = 1;
    int globalAttempt = 0;
    int streak = 0, trueStreak = 0;
    SavedList<Shared<HOEnterData>> hoEnterData;
    SavedList<int> lastPlayedHO = MakeShared<std::vector<int>>();
    SavedList<int> lastPlayedHOModes;
    Shared<HOSelectorSystem::HOSelectorSaveData> hoSelectorSaveData =
        MakeShared<HOSelectorSystem::HOSelectorSaveData>();
    int totalEarnedKeysCount = 0;

    static void Describe(ClassInfo<HOEventSaveData>& c) {
        c.Base<EventPartSaveData>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(1);
        c.Field("Attempt", &HOEventSaveData::attempt).Key("a");
        c.Field("GlobalAttempt", &HOEventSaveData::globalAttempt).Key("ga");
        c.Field("Streak", &HOEventSaveData::streak).Key("s");
        c.Field("TrueStreak", &HOEventSaveData::trueStreak).Key("ts");
        c.Field("HOEnterData", &HOEventSaveData::hoEnterData).Key("ed");
        c.Field("LastPlayedHO", &HOEventSaveData::lastPlayedHO).Key("lp");
        c.Field("LastPlayedHOModes", &HOEventSaveData::lastPlayedHOModes).Key("lpm");
        c.Field("HOSelectorSaveData", &HOEventSaveData::hoSelectorSaveData).Key("sd");
        c.Field("TotalEarnedKeysCount", &HOEventSaveData::totalEarnedKeysCount).Key("tekc");
    }
};
