#pragma once
#include "events/collection/buddy_event_custom_data.h"
#include "events/special_events/special_event_item.h"

// Five rooms to win in a row, in a scene of their own. So far nobody leads there.
class BuddyEventItem : public SpecialEventItem {
public:
    int LastStreakValue = 0, StreakValue = 0;
    BuddyEventCustomData::Preset CurrentPreset;
    void ProcessLeaveSessionFromHO() {}
    void SucsessGameComplete() {} // the row grows; the save is written
    void FailedGameComplete() {}  // it is over
};
