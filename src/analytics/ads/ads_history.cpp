/*
 * Counts ad views per cap, in windows that begin with the first view. AddView just counts;
 * GetDayViews and GetTimeLeft drop an item whose window is over, and the next view then begins a
 * new one. For the save the map is turned into a list and back.
 */
#include "analytics/ads/ads_history.h"

#include "data/time/date_time_utils.h"
#include "persistence/working_map.h"

void AdsHistory::SetValuableUser(bool isValuable, const std::string& itsGroup) {
    isAnalyticsSent = 1;
    isValuableUser = isValuable;
    group = itsGroup;
    lastCachedTime = DateTimeUtils::GetCurrentTime();
}

// ---- Views

static int64_t EndOf(const AdsHistoryItem& item, int reloadTime) {
    // A window of 2 minutes begun at 1000 ends at 1120, and that second still belongs to it.
    return item.dayStartTime + int64_t(reloadTime) * 60;
}

AdsHistoryItem* AdsHistory::Find(int id) const {
    const auto found = items.find(id);
    return found == items.end() ? nullptr : found->second.get();
}

void AdsHistory::AddView(int id) {
    const int64_t now = DateTimeUtils::GetServerTime();
    if (AdsHistoryItem* item = Find(id)) {
        // dayStartTime stays as it is, so later views don't lengthen the window.
        ++item->dayViews;
        item->lastShowTime = now;
    } else {
        items[id] = MakeShared<AdsHistoryItem>(id, now, now, 1);
    }
}

int AdsHistory::GetDayViews(int id, int reloadTime) {
    const AdsHistoryItem* item = Find(id);
    if (!item) return 0;
    if (EndOf(*item, reloadTime) >= DateTimeUtils::GetServerTime()) return item->dayViews;
    items.erase(id);
    return 0;
}

int AdsHistory::GetTimeLeft(int id, int interval, int reloadTime) {
    const AdsHistoryItem* item = Find(id);
    if (!item) return 0;
    const int64_t now = DateTimeUtils::GetServerTime(), left = item->lastShowTime + int64_t(interval) * 60 - now;
    // An interval still running keeps the item even past its window. Inside the window the result
    // may be negative: last view at 1000, 1 minute, now 1100 gives -40.
    if (left > 0 || EndOf(*item, reloadTime) >= now) return int(left);
    items.erase(id);
    return 0;
}

int AdsHistory::GetWindowLeft(int id, int reloadTime) const {
    const AdsHistoryItem* item = Find(id);
    // The extra second matches the >= in GetDayViews: at 1120 the window above has 1 second left.
    return item ? int(std::max<int64_t>(EndOf(*item, reloadTime) + 1 - DateTimeUtils::GetServerTime(), 0)) : 0;
}

void AdsHistory::WriteAdsItem(int location, int64_t daysStartTime, int daysViews) {
    items.insert({location, MakeShared<AdsHistoryItem>(location, daysStartTime, daysStartTime, daysViews)});
}

// ---- The save

void AdsHistory::OnSerialize() { FillSavedList(itemsSerializationContainer, items); }

void AdsHistory::OnDeserialize() { FillWorkingMap(items, itemsSerializationContainer, &AdsHistoryItem::location); }
