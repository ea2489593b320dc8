#pragma once
#include "events/special_events/special_event_item.h"

// Holds the story back while its event runs. So far it never does.
class LockQuestsPart : public EventPart {
public:
    bool CanLockQuests(const std::string& questId) const { return false; }
};
