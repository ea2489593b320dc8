/*
 * Starts the maker's services and checks the game's sessions and events before CoreInteractor gets
 * them. Init gives the native core its platform and session time, starts it, and goes on to the
 * account only when InitDone answers; the game's callback travels along to QuillonId::Init.
 * Sessions can be managed by hand only when the automatic mode is off, and the game's events are
 * refused while a hold is out. BackofficeInitializer sets the production flag and the logs around
 * that start, and limits how long a step waits for the account.
 */
#include "sdk/core/core_sdk.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/core_constants.h"
#include "sdk/core/core_interactor.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/events/event_records.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/promo/promo.h"
#include "sdk/requests/server_request.h"
#include "sdk/support/support.h"

namespace QuillonSDK {

static constexpr const char* CorePart = CoreConstants::LOG_TYPE_CORE;

// A static within a function is made at the first call, so it is ready whatever the order in which
// other statics start. It is empty until Init.
static std::string& Version() {
    static std::string version;
    return version;
}

const std::string& CoreSDK::ApplicationVersion() { return Version(); }

void CoreSDK::Init(Action<bool> callback) { Init(AppUtils::GetAppVersion(), std::move(callback)); }

void CoreSDK::Init(std::string applicationVersion, Action<bool> callback) {
    // Set before the other steps, so that whoever asks for ApplicationVersion during the start
    // gets the new one.
    Version() = std::move(applicationVersion);
    QuillonDebug::LogDebug(CorePart,
                           [] { return engine::Format("versions: {0}", ServerUtils::GetDefaultUserAgentString()); });
    const QuillonSettings& settings = *QuillonSettings::Instance();
    // Both settings reach the native core before InitSDK starts it.
    Native().SetOsPlatform(int(settings.AndroidStore));
    Native().SetInterSessionTime(settings.InterSessionTime);
    CoreInteractor::InitSDK(settings.ApplicationId, settings.IsProduction, settings.IsAutoSessionManagementEnabled,
                            CoreConstants::CORE_VERSION, AppUtils::GetAppVersion());
    CoreInteractor::InitDone([callback = std::move(callback)] { QuillonId::Init(callback); });
}

bool CoreSDK::IsInitialized() { return QuillonId::Service()->IsInitialized(); }

void CoreSDK::Forget() {
    // An empty service takes the place of each. The account goes last, so that none of the other
    // three is left without it.
    Support::OverrideService({});
    Promo::OverrideService({});
    RemoteConfigs::OverrideService({});
    QuillonId::OverrideService({});
}

void CoreSDK::SetLogEnabled(bool isEnabled) {
    // Two switches: the first for the default logger, the second for the native core. Outside
    // production both logs stay on even with false, and a custom logger decides for itself.
    QuillonDefaultLogger::SetEnabled(isEnabled);
    CoreInteractor::SetLogEnabled(isEnabled);
}

// ---- Sessions

bool CoreSDK::IsAutoSessionManagementEnabled() { return CoreInteractor::IsAutoSessionManagementEnabled(); }

// In automatic mode a call by hand only leaves an error in the log; the running session isn't
// touched.
static bool MayManageSessions() {
    if (!CoreSDK::IsAutoSessionManagementEnabled()) return true;
    QuillonDebug::LogError(CorePart, "ERROR - You have no possibility to manage session in auto mode");
    return false;
}

void CoreSDK::StartSession() {
    QuillonDebug::LogDebug(CorePart, "StartSession");
    if (MayManageSessions()) CoreInteractor::StartSession();
}

void CoreSDK::FinishSession() {
    QuillonDebug::LogDebug(CorePart, "FinishSession");
    if (MayManageSessions()) CoreInteractor::FinishSession(true);
}

// ---- Events

static bool MaySend(const std::string& eventName, const CustomParams& customParams) {
    if (!CoreInteractor::IsEventsBlocked()) return true;
    QuillonDebug::LogError(CorePart, [&] {
        return engine::Format("ERROR - events blocked if KAV window has been opened. Cannot save and send event : "
                              "eventName = {0} : eventData = {1}",
                              eventName, customParams.NamesForLog());
    });
    return false;
}

void CoreSDK::SendEvent(const std::string& eventName, const CustomParams& customParams, bool sendWithPreviousToken) {
    if (!MaySend(eventName, customParams)) return;
    // The names in EventNames are kept for the SDK's own events, so a custom event can't pass for
    // one of them.
    if (EventNames::Contains(eventName))
        return QuillonDebug::LogError(CorePart, [&] {
            return engine::Format("ERROR - event name has not been permitted for custom event. Cannot save and send "
                                  "event{0} : eventName = {1} : eventData = {2}",
                                  sendWithPreviousToken ? " with previous token" : "", eventName,
                                  customParams.NamesForLog());
        });
    CoreInteractor::SendEvent(eventName, &customParams, sendWithPreviousToken);
}

// Leaves out the test of the name, as its callers take theirs from EventNames. These events go
// with the current token.
static void SendTyped(const char* eventName, const CustomParams& customParams) {
    if (MaySend(eventName, customParams)) CoreInteractor::SendEvent(eventName, &customParams, false);
}

void CoreSDK::SendLevelAttemptEvent(const LevelAttemptInfo& info) {
    SendTyped(EventNames::LEVEL_ATTEMPT, ToCustomParams(info));
}

void CoreSDK::SendProductMovementEvent(const ProductMovementInfo& info) {
    SendTyped(EventNames::PRODUCT_MOVEMENT, info.toCustomParams());
}

void CoreSDK::SendPurchase(const Purchase& purchase) { SendTyped(EventNames::PURCHASE, purchase.toCustomParams()); }

void CoreSDK::SetLanguage(const std::string& languageCode) {
    // The native core and the SDK's windows must be told together, or they would differ. The code
    // isn't tested here; SpeakLikeTheGame does so before it calls.
    Native().SetLanguage(languageCode);
    LocalizationManager::UpdateLanguage(languageCode);
}

void CoreSDK::SpeakLikeTheGame() {
    const std::string& language = NameOf(Language::CurrentLanguage());
    SetLanguage(IsLanguageAvailable(language) ? language : "en");
}

bool CoreSDK::IsLanguageAvailable(const std::string& languageCode) {
    return LocalizationManager::IsLanguageAvailable(languageCode);
}

} // namespace QuillonSDK

void BackofficeInitializer::Init(Action<bool> callback) {
    // Must come first: the log switches and the whole start read this flag.
    QuillonSDK::QuillonSettings::Instance()->IsProduction = ResourceManager::GetGeneralSettings()->IsProductionBuild();
    const bool isLogging = engine::Preferences::GetInt("QuillonLogs") == 1;
    CoreSDK::SetLogEnabled(isLogging);
    CoreSDK::Init(std::move(callback));
    // Said again because InitSDK has started the native core in between and, outside production,
    // has set the state to true itself.
    CoreSDK::SetLogEnabled(isLogging);
}

Action<> BackofficeInitializer::NoLongerThanThat(Action<> goOn) {
    const auto left = std::make_shared<Action<>>(std::move(goOn));
    // The exchange empties `left` before the step runs, so even a call from within the step can't
    // run it twice. A later call meets an empty Action, which therefore has to do nothing when
    // called.
    const Action<> once([left] { std::exchange(*left, {})(); });
    // Counted from the first request, not from this call: with a request at 10 and a call at 11.5
    // the end is 13, so 1.5 seconds are left. Without a request yet it is three seconds from now,
    // and a later request doesn't move it.
    const double end = QuillonId::Service()->FirstRequestTime().value_or(Clock::RealNow()) + LongestWait;
    // Also over as soon as the step has run, so that the watch doesn't go on until the end.
    const auto isOver = [left, end] { return !left->IsSet() || Clock::RealNow() >= end; };
    InvokeHelper::Invoke(once, Until(isOver));
    return once;
}
