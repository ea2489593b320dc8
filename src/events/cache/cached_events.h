#pragma once
#include "network/server/server_records.h"

// The events that the server told last, for players who are offline.
class CachedEvents {
public:
    using List = Shared<std::vector<SpecialEventDTO>>;
    void Save(const std::vector<SpecialEventDTO>& events);
    const List& Load(); // none when there is no such file, or it can't be read

private:
    List events;
};
