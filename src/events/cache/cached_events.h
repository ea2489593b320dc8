#pragma once
#include "network/server/server_records.h"

// The events that the server told last, for players who are offline. So far it forgets them.
class CachedEvents {
public:
    void Save(const std::vector<SpecialEventDTO>& events) {}
};
