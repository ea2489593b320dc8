/*
 * Builds the firefly and window records of an event and sends them to the analytics handlers. Each
 * Track function takes its record from the matching Get function, fills in what only the caller
 * knows, and passes it to AnalyticsController::Call.
 */
#include "analytics/builders/boards.h"

#include "analytics/analytics_controller.h"
#include "analytics/analytics_utils.h"
#include "events/roofs/roofs_event.h"

// Boards are sent counted from 1. An event without the part also gives 1, the same as board index
// 0.
static int BoardNumber(const VorudUruzadeEventItem& event) {
    return event.VorudUruzadeEventPart() ? event.VorudUruzadeEventPart()->Board() + 1 : 1;
}

DTOFireflyGet AnalyticsUtils::GetFireflyData(const VorudUruzadeEventItem& event) {
    auto record = Common<DTOFireflyGet>();
    record.pcEventId = event.Order();
    record.boardNumber = BoardNumber(event);
    return record;
}

DTOVorudUruzadeWindowOpen AnalyticsUtils::GetVorudUruzadeWindowOpen(const VorudUruzadeEventItem& event) {
    auto record = Common<DTOVorudUruzadeWindowOpen>();
    record.pcEventId = event.Order();
    record.boardNumber = BoardNumber(event);
    // Whole hours, rounded down: 7199 seconds give 1, and an event that is already over gives 0
    // rather than a negative number.
    record.eventTime = std::max(event.GetSecondsLeft(), 0) / 3600;
    record.eventFinished = event.IsEventEndByTime();
    record.previousLocation = "none";
    return record;
}

void AnalyticsUtils::TrackFireflies(const VorudUruzadeEventItem& event, int count, const std::string& source) {
    DTOFireflyGet record = GetFireflyData(event);
    record.fireflyCount = count;
    record.source = source;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::FireflyGet, record);
}

void AnalyticsUtils::TrackRoofsWindow(const VorudUruzadeEventItem& event, const std::string& name) {
    DTOVorudUruzadeWindowOpen record = GetVorudUruzadeWindowOpen(event);
    record.name = name;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::VorudUruzadeWindowOpen, record);
}
