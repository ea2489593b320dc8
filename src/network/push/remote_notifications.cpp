/*
 * Keeps the player's choice about pushes in the preferences and passes push events on: a received
 * push to the game, the device's push token to analytics. OnStarted reads the choice once and
 * makes the handler only if pushes are on, so a later SetPushesEnabled neither makes nor drops it.
 */
#include "network/push/remote_notifications.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "engine/files/preferences.h"
#include "ui/windows/base_dialog.h"

static constexpr std::string_view PUSHES_ENABLED = "QWPushesEnabled"; // 1 or -1

bool RemoteNotifications::IsConfigurationRequired() { return !engine::Preferences::Has(PUSHES_ENABLED); }

bool RemoteNotifications::IsPushesEnabled() {
    // The first query stores the default, and IsConfigurationRequired is false from then on.
    // Whoever wants to know whether to ask the player has to call that one first.
    if (IsConfigurationRequired()) SetPushesEnabled(true);
    return engine::Preferences::GetInt(PUSHES_ENABLED) > 0;
}

void RemoteNotifications::SetPushesEnabled(bool enabled) {
    engine::Preferences::SetInt(PUSHES_ENABLED, enabled ? 1 : -1);
    engine::Preferences::Save();
}

void RemoteNotifications::OnPushesPopupCallback(const PopupCallbackParameters& parameters) {
    SetPushesEnabled(parameters.CallbackType == PopupCallbackType::Accepted);
}

void RemoteNotifications::OnStarted() {
    const bool enabled = IsPushesEnabled();
    if (enabled) _eventHandler = MakeShared<GSRemoteNotificationsEventHandler>();
    Log::Info(std::string("RemoteNotifications::Start isPushesEnabled = ") + (enabled ? "True" : "False"));
}

void GSRemoteNotificationsEventHandler::OnPNReceived(const std::string&) {
    // A push that comes while there is no game is dropped.
    if (GameController::HasInstance()) Game()->OnPNReceived();
}

void GSRemoteNotificationsEventHandler::OnPNTokenReceived(const std::string& pushToken) {
    AnalyticsController::Call<IEnterAnalyticsHandler>([&](auto& handler) { handler.SetPushToken(pushToken); });
}
