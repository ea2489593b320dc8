#pragma once
#include "events/special_events_block.h"
#include "hidden_object/entry/i_ho_save_data.h"

// An event's own progress through hidden-object levels; the level selector reads it in the place of the player's.
struct HOEventSaveData : EventPartSaveData, IHOSaveData {
    int attempt = 1;
    int globalAttempt = 0;
    int streak = 0, trueStreak = 0;
    SavedList<Shared<::HOEnterData>> hoEnterData;
    SavedList<int> lastPlayedHO = MakeShared<std::vector<int>>();
    SavedList<int> lastPlayedHOModes;
    Shared<HOSelectorSystem::HOSelectorSaveData> hoSelectorSaveData =
        MakeShared<HOSelectorSystem::HOSelectorSaveData>();
    int totalEarnedKeysCount = 0;

    int Attempt() const override { return attempt; }
    void SetAttempt(int value) override { attempt = value; }
    const Shared<HOSelectorSystem::HOSelectorSaveData>& HOSelectorSaveData() const override {
        return hoSelectorSaveData;
    }
    const SavedList<Shared<::HOEnterData>>& HOEnterData() const override { return hoEnterData; }
    const SavedList<int>& LastPlayedHO() const override { return lastPlayedHO; }
    const SavedList<int>& LastPlayedHOModes() const override { return lastPlayedHOModes; }
    Shared<::HOEnterData> GetHOEnterData(int id) override { return FindOrAddHOEnterData(hoEnterData, id); }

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
