/*
 * Turns analytics calls into attribution events. A purchase goes out at once as af_purchase, while
 * logins, level-ups, bank presses, session times and passed levels are held against the milestone
 * list in the settings. Those handlers share SendReached, which hands the list and the current
 * player to SendMilestones and sends the events that come back. OnCreated has to run first,
 * because it fills the settings and installs the hook that carries events on to CoreSDK; the
 * service itself waits for SetCustomerUserId.
 */
#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/outlets/milestones.h"
#include "analytics/outlets/outlets.h"
#include "analytics/records/purchase_record.h"
#include "analytics/tracker_data_handler.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/number.h"
#include "sdk/account/quillon_id.h"
#include "sdk/core/core_sdk.h"
#include "sdk/events/custom_params.h"
#include "services/attribution/attribution.h"
#include "services/store/store_product.h"
#include "shop/purchases/i_iap_product.h"

namespace {

// Tells whoever knows which advert brought the player what came of it: purchases, and the milestones that the settings
// name. The service starts once it is known who plays.
class AttributionOutlet : public Component,
                          public IBaseAnalyticsHandler,
                          public AppsFlyerController,
                          public ITrackerDataAnalyticsHandler,
                          public IEnterAnalyticsHandler,
                          public IPurchaseAnalyticsHandler,
                          public ILevelAnalyticsHandler,
                          public IHOAnalyticsHandler {
public:
    static void Describe(ClassInfo<AttributionOutlet>& c) { c.Base<Component>(); }
    void OnCreated() override {
        if (AnalyticsEnabled()) AnalyticsController::Instance()->AddHandler(this);
        const auto analytics = ResourceManager::GetAnalyticsSettings();
        // Without analytics settings, or without an AppsFlyer part in them, a default object takes
        // their place, so later code reads settings->events and settings->appsFlyerKey with no
        // null check.
        settings = analytics && analytics->GetAppsFlyerSettings() ? analytics->GetAppsFlyerSettings()
                                                                  : MakeShared<AppsFlyerEventSettings>();
        // The hook captures nothing, so it doesn't depend on how long this component lives. The
        // name gets a prefix: af_purchase reaches CoreSDK as Attribution_af_purchase.
        Attribution::deliver = [](const std::string& name, const Attribution::Values& values) {
            QuillonSDK::CustomParams event;
            for (const auto& [key, value] : values) event.PutString(key, value);
            CoreSDK::SendEvent("Attribution_" + name, event);
        };
    }
    bool AnalyticsEnabled() const override { return IsOutletEnabled(&PlatformSettings::enabledAppsFlyerAnalytics); }
    void OnStart() override {
        if (isUserIdSet) StartService();
    }
    void SetCustomerUserId(const std::string& userId) override {
        isUserIdSet = true;
        const auto& account = QuillonId::CurrentAccount();
        // Two ids joined by a comma, with 0 when there is no account: user abc gives "abc,0", or
        // "abc,42" if the account's internal id is 42. It is set before StartService so that the
        // service knows the player from its start.
        Attribution::SetCustomerUserId(userId + "," + std::to_string(account ? account->InternalUserId() : 0));
        StartService();
    }
    // Later milestone checks look at this player. SendReached dereferences the pointer unchecked,
    // so data mustn't be null.
    void SetData(const Shared<TrackerData::STracker>& data) override { player = data; }

    void Login() override { SendReached<AppsFlyerRetentionEvent>(); }
    void LevelUp(const DTOLevelUp&) override { SendReached<AppsFlyerGameDayReachEvent>(); }
    void BankPress() override { SendReached<AppsFlyerBankPressEvent>(); }
    void SessionTime(int seconds) override {
        for (const Shared<AppsFlyerEvent>& event : settings->events) {
            if (!event.As<AppsFlyerSessionTimeEvent>()) continue;
            // The event objects live in the settings and serve again for the next report, so the
            // old Duration is cleared before the new one is added. SendReached then sends it as
            // text, 600 seconds as "600".
            event->ClearParameters();
            event->AddParameter("Duration", std::to_string(seconds));
        }
        SendReached<AppsFlyerSessionTimeEvent>();
    }
    void Purchase(const StoreProduct* product, const IAPParameters& data) override;

    void HOComplete(const DTOCompleteHO& record) override { LevelPass(record); }
    void HOCompleteNew(const DTOCompleteHO& record) override { LevelPass(record); }
    void RRHOComplete(const DTOCompleteHO& record) override { LevelPass(record); }
    void VXHOComplete(const DTOCompleteHOVX& record) override { LevelPass(record); }
    void CMHOComplete(const DTOCompleteHO& record) override { LevelPass(record); }

private:
    void LevelPass(const DTOCompleteHO& record) {
        // The level handlers come here whatever the result, but only HO_RESULT_COMPLETE counts as
        // a pass.
        if (record.result == AnalyticsConstants::HO_RESULT_COMPLETE) SendReached<AppsFlyerLevelPassEvent>();
    }
    void StartService() {
        // std::exchange sets the flag and returns its old value, so the second and later calls
        // leave here and the SDK is started once.
        if (std::exchange(isInitialized, true)) return;
        Attribution::InitSDK(settings->appsFlyerKey, "");
        Attribution::StartSDK();
        LogEnable = ResourceManager::GetGeneralSettings()->DebugMode;
    }
    template <class Kind> void SendReached() {
        SendMilestones<Kind>(settings->events, *player, [this](const AppsFlyerEvent& event) {
            const bool sent =
                event.Send([&event](const std::string& name) { Attribution::SendEvent(name, event.eventParameters); });
            if (sent && LogEnable) Log::Info("[AppsFlyer]: " + event.id);
        });
    }

    Shared<AppsFlyerEventSettings> settings;
    // A default player stands here until SetData, so an early milestone still has something to be
    // checked against.
    Shared<TrackerData::STracker> player = MakeShared<TrackerData::STracker>();
    bool isUserIdSet = false, isInitialized = false;
};

void AttributionOutlet::Purchase(const StoreProduct* product, const IAPParameters& data) {
    if (!product) return Log::Info("AF purchase product is null");
    // An empty source is only logged: the purchase still goes out, with "none" as its
    // af_content_type.
    if (data.sourceParams.sourceId.empty()) Log::Info("AF purchase data.sourceParams is null");
    const auto known = [](const std::string& text) { return text.empty() ? "none" : text; };
    // Empty texts become "none". The quantity is the number of coins, not of products: a pack of
    // 500 coins gives "500".
    const Attribution::Values values{{"af_content_id", known(product->id)},
                                     {"af_content_type", known(data.sourceParams.sourceId)},
                                     {"af_revenue", engine::NumberText(product->localizedPrice)},
                                     {"af_currency", known(product->isoCurrencyCode)},
                                     {"af_order_id", known(product->transactionId)},
                                     {"af_quantity", std::to_string(data.coins)}};
    Attribution::SendEvent("af_purchase", values);
    if (LogEnable) {
        std::string lines = "[AppsFlyer]: af_purchase\n";
        for (const auto& [name, value] : values) lines += name + " : " + value + "\n";
        Log::Info(lines);
    }
    // Purchase milestones follow the plain purchase event, which goes out whether or not one is
    // reached.
    SendReached<AppsFlyerPurchaseEvent>();
}

} // namespace

void AddAttributionOutlet() {
    // The outlet is registered under the name AppsFlyerController, not its own. The class is local
    // to this file, so this registration is what makes it available elsewhere.
    Classes::Add<AttributionOutlet>("AppsFlyerController");
    Classes::Add<AppsFlyerEventSettings>("AppsFlyerEventSettings");
    Classes::Add<AppsFlyerRetentionEvent>("AppsFlyerRetentionEvent");
    Classes::Add<AppsFlyerGameDayReachEvent>("AppsFlyerGameDayReachEvent");
    Classes::Add<AppsFlyerPurchaseEvent>("AppsFlyerPurchaseEvent");
    Classes::Add<AppsFlyerPurchaseWithinHoursEvent>("AppsFlyerPurchaseWithinHoursEvent");
    Classes::Add<AppsFlyerSessionTimeEvent>("AppsFlyerSessionTimeEvent");
    Classes::Add<AppsFlyerLevelPassEvent>("AppsFlyerLevelPassEvent");
    Classes::Add<AppsFlyerBankPressEvent>("AppsFlyerBankPressEvent");
}
