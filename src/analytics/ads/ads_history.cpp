#include "analytics/ads/ads_history.h"

#include "data/time/date_time_utils.h"
#include "persistence/working_map.h"

void AdsHistory::SetValuableUser(bool isValuable, const std::string& itsGroup) {
    isAnalyticsSent = 1;
    isValuableUser = isValuable;
    group = itsGroup;
    lastCachedTime = DateTimeUtils::GetCurrentTime();
}

void AdsHistory::OnSerialize() { FillSavedList(itemsSerializationContainer, items); }

void AdsHistory::OnDeserialize() { FillWorkingMap(items, itemsSerializationContainer, &AdsHistoryItem::location); }
