#pragma once
#include "persistence/saved_list.h"

// What the item shop needs of a save record, whichever event it belongs to. The lists are shared with the event.
class IItemShopData {
public:
    virtual ~IItemShopData() = default;
    virtual SavedList<int>& ReceivedToys() = 0;
    virtual SavedList<int>& ReceivedRewards() = 0;
};
