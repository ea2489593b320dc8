/*
 * Passes analytics events on to the destinations that subscribed to them. The constructor builds
 * the adapters from the platform's settings, Initialize lets them subscribe, and Send looks up the
 * subscription by the event's type. Initialize therefore belongs before the first Send.
 */
#include "analytics/typed/analytics_service.h"

#include "analytics/analytics_settings.h"
#include "analytics/typed/back_office_adapter.h"
#include "core/settings/resource_manager.h"

namespace Quillon::Services::AnalyticsService {

namespace Adapters::DevToDev {

// The same destination in another service, which is told nothing.
class DevToDevAdapter : public IAnalyticsAdapter, public Watched {
public:
    explicit DevToDevAdapter(DevToDevSettings settings) : settings(std::move(settings)) {}
    void Initialize(IEventSubscriber& eventSubscriber) override {
        // A disabled adapter stays in the list but takes no subscription.
        if (!settings.Enable) return;
        eventSubscriber.Subscribe<Events::InitializeUserEvent>({this, &DevToDevAdapter::OnUser});
        eventSubscriber.Subscribe<Events::GetQuestEvent>({this, &DevToDevAdapter::OnQuest});
    }

private:
    void OnUser(const Events::InitializeUserEvent&) {}
    void OnQuest(const Events::GetQuestEvent&) {}
    const DevToDevSettings settings;
};

} // namespace Adapters::DevToDev

// ---- Settings

static const PlatformSettings& SettingsOfPlatform() {
    // Static because callers receive a reference, which must outlive this call when the platform
    // has no settings.
    static const PlatformSettings none;
    const auto settings = ResourceManager::GetAnalyticsSettings();
    const PlatformSettings* platform = settings ? settings->GetPlatformSettingsForCurrentPlatform() : nullptr;
    return platform ? *platform : none;
}

BackOfficeSettings BackOfficeSettings::Convert() {
    const PlatformSettings& platform = SettingsOfPlatform();
    const auto settings = ResourceManager::GetAnalyticsSettings();
    // The values go in by position, so their order must match what BackOfficeSettings expects.
    return {settings ? settings->GetBOAppId() : "", platform.enabledBackOfficeAnalytics,
            platform.enableNewBackOfficeLogs};
}

DevToDevSettings DevToDevSettings::Convert() {
    const PlatformSettings& platform = SettingsOfPlatform();
    return {platform.devToDevKey, platform.devToDevSecret, platform.enabledDevToDevAnalytics,
            platform.enableDevToDevLogs};
}

// ---- The service

AnalyticsService::AnalyticsService() {
    adapters.push_back(std::make_unique<Adapters::DevToDev::DevToDevAdapter>(DevToDevSettings::Convert()));
    adapters.push_back(std::make_unique<Adapters::BackOffice::BackOfficeAdapter>(BackOfficeSettings::Convert()));
}

void AnalyticsService::Initialize() {
    for (const auto& adapter : adapters) adapter->Initialize(*this);
}

void AnalyticsService::Send(const BaseAnalyticsEvent* event) {
    // AnalyticsHandler passes on the converter's result unchecked, and that is null for a model
    // without a converter.
    if (!event) return;
    // Dereferencing gives the event's real type rather than the base's. An event that has no
    // subscription is dropped silently.
    const auto subscription = subscriptions.find(typeid(*event));
    if (subscription != subscriptions.end()) subscription->second->Invoke(*event);
}

void AnalyticsService::Dispose() {
    for (const auto& adapter : adapters) adapter->Dispose();
}

} // namespace Quillon::Services::AnalyticsService
