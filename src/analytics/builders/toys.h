#pragma once
#include "analytics/records/event_records.h"

namespace ItemShop {
class ItemShopEventItem;
}

namespace AnalyticsUtils {
DTOToyGet GetToyShopData(const ItemShop::ItemShopEventItem& event);
}
