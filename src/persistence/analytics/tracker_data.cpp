/*
 * Keeps the saved tracker numbers and the list of events already sent. Fix has to come first after
 * loading: it creates both when they are missing, and the other methods use adjustStats without a
 * check.
 */
#include "persistence/analytics/tracker_data.h"

#include "analytics/analytics_controller.h"
#include "analytics/tracker_data_handler.h"
#include "data/time/date_time_utils.h"

void TrackerData::Fix() {
    CreateIfMissing(adjustStats);
    CreateIfMissing(events);
    Apply();
}

void TrackerData::Apply() {
    if (adjustStats->firstEntryTime == 0) adjustStats->firstEntryTime = DateTimeUtils::GetCurrentTime();
    AnalyticsController::Call<ITrackerDataAnalyticsHandler>([this](auto& handler) { handler.SetData(adjustStats); });
}

void TrackerData::AddSession() {
    // Whole days of 86400 seconds, the rest cut off: 200000 seconds after the first entry give 2.
    adjustStats->days = int((DateTimeUtils::GetCurrentTime() - adjustStats->firstEntryTime) / 86400);
}

bool TrackerData::IsEventTracked(std::string_view key) const { return Contains(events, key); }

void TrackerData::AddEvent(const std::string& key) {
    CreateIfMissing(events);
    if (!IsEventTracked(key)) events->push_back(key);
}

void TrackerData::RemoveEvent(const std::string& key) {
    if (events) std::erase(*events, key);
}
