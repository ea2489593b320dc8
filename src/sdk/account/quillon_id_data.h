/*
 * The saved part of the event: whether the present was given, and a date from the server's clock,
 * under the short keys r and sd.
 */
#pragma once
#include "events/special_events_block.h"

// The event that invites guests to connect an account.
struct QuillonIdData : BaseUniversalSaveItem {
    bool rewardReceived = false;
    int64_t showDate = 0;

    static void Describe(ClassInfo<QuillonIdData>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(8);
        c.Field("rewardReceived", &QuillonIdData::rewardReceived).Key("r");
        c.Field("showDate", &QuillonIdData::showDate).Key("sd");
    }
};
