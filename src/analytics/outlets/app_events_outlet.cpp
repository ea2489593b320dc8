/*
 * Reports purchases and milestones to Facebook's app events. On creation the component registers
 * as a handler and installs the function that carries app events on to the SDK; on start it
 * fetches its settings. After that, a purchase or a level-up checks the milestones of its own
 * kinds against the player's tracker data.
 */
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/outlets/milestones.h"
#include "analytics/outlets/outlets.h"
#include "analytics/records/purchase_record.h"
#include "analytics/tracker_data_handler.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "sdk/core/core_sdk.h"
#include "sdk/events/custom_params.h"
#include "services/app_events/app_events.h"
#include "shop/purchases/i_iap_product.h"

namespace {

// Tells the social network of purchases, and of the milestones that the settings name.
class AppEventsOutlet : public Component,
                        public IBaseAnalyticsHandler,
                        public IPurchaseAnalyticsHandler,
                        public ILevelAnalyticsHandler,
                        public ITrackerDataAnalyticsHandler {
public:
    static void Describe(ClassInfo<AppEventsOutlet>& c) { c.Base<Component>(); }
    void OnCreated() override {
        // Only the registration depends on the setting; deliver is installed either way.
        if (AnalyticsEnabled()) AnalyticsController::Instance()->AddHandler(this);
        // Captures nothing, so it does not depend on the life of this component. An event logged
        // as "Day" reaches the SDK as "AppEvent_Day".
        AppEvents::deliver = [](const std::string& name, const AppEvents::Values& values) {
            QuillonSDK::CustomParams event;
            for (const auto& [key, value] : values) event.PutString(key, value);
            CoreSDK::SendEvent("AppEvent_" + name, event);
        };
    }
    bool AnalyticsEnabled() const override { return IsOutletEnabled(&PlatformSettings::enabledFacebookAnalytics); }
    void OnStart() override {
        const auto analytics = ResourceManager::GetAnalyticsSettings();
        // Without analytics settings this stays null, and SendReached then sends no milestones.
        settings = analytics ? analytics->GetFacebookSettings() : nullptr;
        LogEnable = ResourceManager::GetGeneralSettings()->DebugMode;
    }
    // Keeps the shared object itself, so later checks see its values of that moment. It must not
    // be null, as SendReached dereferences it untested.
    void SetData(const Shared<TrackerData::STracker>& data) override { player = data; }

    void Purchase(const StoreProduct*, const IAPParameters& data) override {
        // Milestones are checked even without an iapProduct; only the purchase event needs one,
        // for its price and key.
        SendReached<FacebookPurchaseEvent>();
        if (data.iapProduct)
            AppEvents::LogPurchase(data.iapProduct->PriceUsd(), "USD", {{"fb_content_id", data.iapProduct->Key()}});
    }
    // The record is not used: a level-up is just the occasion to check the two day milestones.
    void LevelUp(const DTOLevelUp&) override {
        SendReached<FacebookGameDayReachEvent>();
        SendReached<FacebookDayEvent>();
    }

private:
    // Kind selects the class of milestone to look for among the settings' events. The callback
    // logs each name that the milestone passes on, and in debug mode notes its saveId.
    template <class Kind> void SendReached() {
        if (!settings) return;
        SendMilestones<Kind>(settings->events, *player, [this](const Milestone& event) {
            event.Send([](const std::string& name) { AppEvents::LogAppEvent(name); });
            if (LogEnable) Log::Info("[Facebook]: " + event.saveId);
        });
    }

    Shared<FacebookEventSettings> settings;
    // Starts as a default tracker and not as null, so that a purchase before SetData still has
    // something to read.
    Shared<TrackerData::STracker> player = MakeShared<TrackerData::STracker>();
};

} // namespace

void AddAppEventsOutlet() {
    // The registry's name is separate from the C++ one: this outlet is known there as
    // FacebookController.
    Classes::Add<AppEventsOutlet>("FacebookController");
    Classes::Add<FacebookEventSettings>("FacebookEventSettings");
    Classes::Add<FacebookPurchaseEvent>("FacebookPurchaseEvent");
    Classes::Add<FacebookGameDayReachEvent>("FacebookGameDayReachEvent");
    Classes::Add<FacebookDayEvent>("FacebookDayEvent");
}
