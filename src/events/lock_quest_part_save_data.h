/*
 * Saves an event part's last quest id and key limit under short keys; a new record starts with an
 * empty id and a limit of 0.
 */
#pragma once
#include "events/special_events_block.h"

// Which quests may be played while an event runs.
struct LockQuestPartSaveData : EventPartSaveData {
    std::string lastQuestId;
    int maxKeysLimit = 0;

    static void Describe(ClassInfo<LockQuestPartSaveData>& c) {
        c.Base<EventPartSaveData>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(3);
        c.Field("lastQuestId", &LockQuestPartSaveData::lastQuestId).Key("lqID");
        c.Field("maxKeysLimit", &LockQuestPartSaveData::maxKeysLimit).Key("mkl");
    }
};
