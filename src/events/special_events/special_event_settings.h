#pragma once
#include "events/special_events/special_event_item.h"

// Which events the game knows, each an asset of its own. The order is that in which they are told of everything.
class SpecialEventSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SpecialEventSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, items, updateEventsDelay);
    }
    Ref<SpecialEventItem> GetItem(std::string_view id) const {
        for (const Ref<SpecialEventItem>& item : items)
            if (item && item->id == id) return item;
        return {};
    }

    std::vector<Ref<SpecialEventItem>> items;
    float updateEventsDelay = 0; // seconds in the background after which the list is asked for anew; 0: never
};
