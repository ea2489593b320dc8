/*
 * Hooks the adapter's quest handler up to the event service, after passing the log setting on to
 * the SDK; with Enable false it does neither.
 */
#include "analytics/typed/back_office_adapter.h"

#include "analytics/typed/analytics_service.h"
#include "sdk/core/core_sdk.h"

namespace Quillon::Services::AnalyticsService::Adapters::BackOffice {

void BackOfficeAdapter::Initialize(IEventSubscriber& eventSubscriber) {
    if (!settings.Enable) return;
    CoreSDK::SetLogEnabled(settings.EnableLogs);
    eventSubscriber.Subscribe<GetQuestEvent>({&getQuest, &GetQuestHandler::Handle});
}

} // namespace Quillon::Services::AnalyticsService::Adapters::BackOffice
