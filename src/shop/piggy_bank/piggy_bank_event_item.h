#pragma once
#include "events/special_events/special_event_item.h"

// Collects what the player's rooms pay once more, until the player buys it. So far nothing does.
class PiggyBankCoreEventItem : public SpecialEventItem {
public:
    virtual int Balance() const { return 0; }
    virtual bool IsFull() const { return false; }
    int Stage = 0;
};
