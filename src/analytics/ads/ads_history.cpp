#include "analytics/ads/ads_history.h"

#include "persistence/working_map.h"

void AdsHistory::OnSerialize() { FillSavedList(itemsSerializationContainer, items); }

void AdsHistory::OnDeserialize() { FillWorkingMap(items, itemsSerializationContainer, &AdsHistoryItem::location); }
