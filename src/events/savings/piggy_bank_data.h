/*
 * Carries the state of a savings event between sessions, filled and read by
 * PiggyBankCoreEventItem::Keep; the segment is held by its id, with 0 for none.
 */
#pragma once
#include "events/special_events_block.h"

struct PiggyBankData : BaseUniversalSaveItem {
    int balance = 0;
    int segmentId = 0;
    int stage = 0;
    bool purchased = false;

    static void Describe(ClassInfo<PiggyBankData>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(5);
        c.Field("balance", &PiggyBankData::balance).Key("bl");
        c.Field("segmentId", &PiggyBankData::segmentId).Key("sid");
        c.Field("stage", &PiggyBankData::stage).Key("s");
        c.Field("purchased", &PiggyBankData::purchased).Key("p");
    }
};
