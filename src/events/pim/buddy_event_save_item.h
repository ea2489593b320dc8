/*
 * Keeps an event's streaks and whether its reward was collected, on top of the universal save
 * item, and names the short key under which each value is stored.
 */
#pragma once
#include "events/special_events_block.h"

struct BuddyEventSaveItem : BaseUniversalSaveItem {
    int streak = 0, lastStreak = 0;
    bool rewardCollected = false;

    static void Describe(ClassInfo<BuddyEventSaveItem>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(6);
        c.Field("streak", &BuddyEventSaveItem::streak).Key("s").ByItself();
        c.Field("lastStreak", &BuddyEventSaveItem::lastStreak).Key("ls").ByItself();
        c.Field("rewardCollected", &BuddyEventSaveItem::rewardCollected).Key("rc");
    }
};
