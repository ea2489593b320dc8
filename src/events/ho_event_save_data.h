/*
 * Keeps an event's own attempts, streaks and level-selector state in the save, by joining the
 * event-part record with the shared hidden-object fields. The constructor gives the inherited
 * fields their start values, and Describe ties each saved field to a short key.
 */
#pragma once
#include "events/special_events_block.h"
#include "hidden_object/entry/i_ho_save_data.h"

// An event's own progress through hidden-object levels; the level selector reads it in the place of the player's.
struct HOEventSaveData : EventPartSaveData, HOSaveFields {
    int globalAttempt = 0, totalEarnedKeysCount = 0;

    HOEventSaveData() {
        // Set in the body, because a constructor can't name inherited members in its initializer
        // list.
        attempt = 1;
        // A fresh record holds an empty list and an empty selector state here, not null.
        lastPlayedHO = MakeShared<std::vector<int>>();
        hoSelectorSaveData = MakeShared<HOSelectorSystem::HOSelectorSaveData>();
    }

    static void Describe(ClassInfo<HOEventSaveData>& c) {
        c.Base<EventPartSaveData>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(1);
        c.Field("Attempt", &HOEventSaveData::attempt).Key("a");
        c.Field("GlobalAttempt", &HOEventSaveData::globalAttempt).Key("ga");
        c.Field("Streak", &HOEventSaveData::streak).Key("s").ByItself();
        c.Field("TrueStreak", &HOEventSaveData::trueStreak).Key("ts").ByItself();
        c.Field("HOEnterData", &HOEventSaveData::hoEnterData).Key("ed");
        c.Field("LastPlayedHO", &HOEventSaveData::lastPlayedHO).Key("lp").ByItself();
        c.Field("LastPlayedHOModes", &HOEventSaveData::lastPlayedHOModes).Key("lpm").ByItself();
        c.Field("HOSelectorSaveData", &HOEventSaveData::hoSelectorSaveData).Key("sd").ByItself();
        c.Field("TotalEarnedKeysCount", &HOEventSaveData::totalEarnedKeysCount).Key("tekc");
    }
};
