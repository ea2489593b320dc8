/*
 * Builds the window record of a buddy event and the progress record of a piggy bank, turning the
 * seconds left into minutes for the first and hours for the second.
 */
#include "analytics/builders/special_events.h"

#include "analytics/analytics_utils.h"
#include "events/pim/buddy_event_item.h"
#include "events/savings/piggy_bank_parts.h"

DTOVXWindowOpen AnalyticsUtils::GetBuddyEventWindowOpenDTO(const std::string& windowName, const BuddyEventItem* event) {
    DTOVXWindowOpen record;
    record.bundleVersion = BundleVersion();
    record.gameDay = GameDay();
    record.name = windowName;
    if (!event) return record;
    record.eventTime = event->GetSecondsLeft() / 60;
    record.pcEventId = event->Order();
    return record;
}

DTOPiggyBankProgress AnalyticsUtils::GetPiggyBankProgressData(const PiggyBankCoreEventItem& event) {
    auto record = Common<DTOPiggyBankProgress>();
    record.pcEventId = event.Order();
    record.moneyBoxId = event.MoneyBoxId();
    // Ids are shifted by one so that 0 can stand for no segment.
    record.segmentId = event.CurrentSegment ? event.CurrentSegment->id + 1 : 0;
    // Hours rounded up, and at least 1: 3601 seconds give 2, 3600 give 1, and an event that is
    // over still gives 1.
    record.timeLeft = std::max(1, (std::max(event.GetSecondsLeft(), 0) + 3599) / 3600);
    return record;
}
