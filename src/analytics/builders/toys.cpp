/*
 * Builds the same toy record for two events, the item shop and the alpaca dice. Toy has to come
 * first, because SetRow looks up the row by the toy id that is already in the record.
 */
#include "analytics/builders/toys.h"

#include "analytics/analytics_utils.h"
#include "events/clinic/item_shop_event.h"
#include "events/pond/dice_event.h"

static DTOToyGet Toy(const SpecialEventItem& event, size_t count, int id) {
    auto record = AnalyticsUtils::Common<DTOToyGet>();
    record.pcEventId = event.Order();
    record.toysCount = int(count);
    record.toyId = id;
    return record;
}

// Without a reward part, or without a row for this toy, the row fields keep their defaults.
// rowComplete is an id and not a flag: a completed row 3 gives 3, an incomplete one 0.
static void SetRow(DTOToyGet& record, const Ref<ItemShop::ItemShopRewardPart>& rows, bool isComplete) {
    const ItemShop::ItemShopRewardData* row = rows ? rows->GetRewardData(record.toyId) : nullptr;
    if (!row) return;
    record.rowId = row->id;
    record.rowComplete = isComplete ? row->id : 0;
}

DTOToyGet AnalyticsUtils::GetToyShopData(const ItemShop::ItemShopEventItem& event) {
    DTOToyGet record = Toy(event, event.ReceivedItems.size(), event.CurrentItemId);
    SetRow(record, event.RewardPart(), event.ItemsRowCompeted(event.CurrentItemId));
    return record;
}

DTOToyGet AnalyticsUtils::GetAlpacaToyShopData(const TournamentEventItemDiceAlpacas& event, int itemId) {
    DTOToyGet record = Toy(event, event.ReceivedItems().size(), itemId);
    SetRow(record, event.AlpacasRewardPart(), event.ItemsRowCompeted(itemId));
    return record;
}
