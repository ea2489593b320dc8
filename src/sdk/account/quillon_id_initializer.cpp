/*
 * Starts the back office and, once there is an account, passes its id to the analytics, the ads
 * and the listeners of the success event. On failure the callback is all that is called.
 */
#include "sdk/account/quillon_id_initializer.h"

#include "analytics/analytics_controller.h"
#include "core/logs/debug_log.h"
#include "engine/text/format.h"
#include "sdk/account/quillon_id.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/core/core_sdk.h"
#include "services/ads/tavrix.h"
#include "social/friends/friends_platform.h"

void QuillonIdTracker::UpdateUserId(int64_t userId) const {
    const std::string id = std::to_string(userId);
    AnalyticsController::Call<AppsFlyerController>([&id](auto& outlet) { outlet.SetCustomerUserId(id); });
    Tavrix::SetAppUserId(id);
}

void QuillonIdInitializer::InitQuillonId(Action<> callback) {
    const Action<> goOn = BackofficeInitializer::NoLongerThanThat(std::move(callback));
    BackofficeInitializer().Init(Action<bool>([goOn](bool success) {
        // Created on failure as well, and before the callback lets the game go on.
        QuillonConfigManager::CreateInstance(true);
        if (!success) {
            DebugLog("[QUILLON ID] Initialization failed. Reason: Something went wrong");
            return goOn();
        }
        const auto account = QuillonId::CurrentAccount(); // whoever hears of it may change it
        DebugLog("[QUILLON ID] Initialized");
        DebugLog(engine::Format("[QUILLON ID] Account id: {0}, guest: {1}", account->Id(), !account->IsRegistered()));
        // Comes before the callback, so the game goes on with the Facebook login already settled.
        OverTheFence().LogOutFromFacebookIfNotLinked();
        QuillonIdTracker().UpdateUserId(account->Id());
        goOn();
        // Raised last, so the callback has run by the time the listeners hear the id.
        OnQuillonIdSuccessInitialized.Raise(std::to_string(account->Id()));
    }));
}
