#include "analytics/builders/toys.h"

#include "analytics/analytics_utils.h"
#include "events/collection/item_shop_event.h"

DTOToyGet AnalyticsUtils::GetToyShopData(const ItemShop::ItemShopEventItem& event) {
    auto record = Common<DTOToyGet>();
    record.pcEventId = event.Order();
    record.toysCount = int(event.ReceivedItems.size());
    record.toyId = event.CurrentItemId;
    const Ref<ItemShop::ItemShopRewardPart> rows = event.RewardPart();
    if (const ItemShop::ItemShopRewardData* row = rows ? rows->GetRewardData(event.CurrentItemId) : nullptr) {
        record.rowId = row->id;
        record.rowComplete = event.ItemsRowCompeted(event.CurrentItemId) ? row->id : 0;
    }
    return record;
}
