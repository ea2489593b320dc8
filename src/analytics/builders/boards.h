#pragma once
#include "analytics/records/event_records.h"

class VorudUruzadeEventItem;

namespace AnalyticsUtils {
DTOFireflyGet GetFireflyData(const VorudUruzadeEventItem& event);
DTOVorudUruzadeWindowOpen GetVorudUruzadeWindowOpen(const VorudUruzadeEventItem& event);
// Tell the outlets that the player got some, or that a window of the roofs opened.
void TrackFireflies(const VorudUruzadeEventItem& event, int count, const std::string& source);
void TrackRoofsWindow(const VorudUruzadeEventItem& event, const std::string& name);
} // namespace AnalyticsUtils
