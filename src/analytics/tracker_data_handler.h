#pragma once
#include "analytics/analytics_handlers.h"
#include "persistence/analytics/tracker_data.h"

// A tracker that wants to know the player's numbers.
struct ITrackerDataAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void SetData(const Shared<TrackerData::STracker>& data) = 0;
};
