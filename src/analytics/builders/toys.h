/*
 * Declares the toy record's builders; only the alpaca one must be told which toy it is.
 */
#pragma once
#include "analytics/records/event_records.h"

namespace ItemShop {
class ItemShopEventItem;
}
class TournamentEventItemDiceAlpacas;

namespace AnalyticsUtils {
DTOToyGet GetToyShopData(const ItemShop::ItemShopEventItem& event);
DTOToyGet GetAlpacaToyShopData(const TournamentEventItemDiceAlpacas& event, int itemId);
} // namespace AnalyticsUtils
