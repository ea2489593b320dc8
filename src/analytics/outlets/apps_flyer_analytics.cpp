/*
 * Starts the AppsFlyer attribution SDK and sends purchases and custom events through it.
 * StartAppsFlyer has to come before the tracking methods: besides setting up the SDK it settles
 * the disabled flag, which both of them test. A small receiver that logs messages from Android is
 * registered along with it.
 */
#include "analytics/outlets/apps_flyer_analytics.h"

#include "analytics/outlets/outlets.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/device/device.h"
#include "engine/formats/records.h"
#include "engine/formats/tokens.h"
#include "engine/text/number.h"
#include "services/attribution/attribution.h"
#include "services/store/store_product.h"

void AppsFlyerAnalytics::Describe(ClassInfo<AppsFlyerAnalytics>& c) {
    c.Base<Component>();
    FIELDS(c, disabled, debugMode);
    c.Field("appsFlyerDevKey", &AppsFlyerAnalytics::appsFlyerDevKey).As<engine::Secret>();
}

void AppsFlyerAnalytics::StartAppsFlyer() {
    // The |= can only turn the outlet off: one disabled in its own settings stays so in
    // production, and other builds send nothing.
    disabled |= !ResourceManager::GetGeneralSettings()->IsProductionBuild();
    if (disabled) return;
    Attribution::SetIsDebug(debugMode);
    // The SDK needs its key before it is started, so these two calls must keep their order.
    Attribution::InitSDK(appsFlyerDevKey, "");
    Attribution::StartSDK();
}

void AppsFlyerAnalytics::TrackPurchase(const StoreProduct& product) {
    if (disabled) return;
    std::string order;
    try {
        order = StoreReceipt::Read(product.receipt).orderId;
    } catch (const engine::FormatError& e) {
        return Log::Error("TrackAndroidPurchase parse receipt error: " + std::string(e.what()));
    }
    // A receipt that can be read but names no order is passed over silently, while an unreadable
    // one is logged above. Neither is sent, since the order identifies the purchase.
    if (order.empty()) return;
    // The order serves as both receipt id and order id. The price goes out in the store's local
    // currency, named by af_currency, with no conversion here.
    Attribution::SendEvent("af_purchase", {{"af_revenue", engine::NumberText(float(product.localizedPrice))},
                                           {"af_content_id", product.id},
                                           {"af_currency", product.isoCurrencyCode},
                                           {"af_quantity", "1"},
                                           {"af_validated", "true"},
                                           {"af_receipt_id", order},
                                           {"af_order_id", order}});
}

// The second argument is ignored, and the event goes out without values.
void AppsFlyerAnalytics::TrackCustomEvent(const std::string& eventName, const std::string&) {
    if (!disabled) Attribution::SendEvent(eventName, {});
}

std::string AppsFlyerAnalytics::GetAndroidId() { return engine::Device::UniqueId(); }

void AndroidNotificationAnalyticReceiver::Describe(ClassInfo<AndroidNotificationAnalyticReceiver>& c) {
    c.Base<Component>();
    // Makes the method known by its name, so a rename also changes what callers by name have to
    // use.
    METHODS(c, MessageFromAndroid);
}
void AndroidNotificationAnalyticReceiver::MessageFromAndroid(std::string message) {
    Log::Info("Message received " + message);
}

void AddUnaskedOutlets() {
    Classes::Add<AppsFlyerAnalytics>("AppsFlyerAnalytics");
    Classes::Add<AndroidNotificationAnalyticReceiver>("AndroidNotificationAnalyticReceiver");
}
