#pragma once
#include "analytics/records/event_records.h"

class BuddyEventItem;
class PiggyBankCoreEventItem;

namespace AnalyticsUtils {
// Without an event, only the window and the player's day.
DTOVXWindowOpen GetBuddyEventWindowOpenDTO(const std::string& windowName, const BuddyEventItem* event);
DTOPiggyBankProgress GetPiggyBankProgressData(const PiggyBankCoreEventItem& event);
} // namespace AnalyticsUtils
