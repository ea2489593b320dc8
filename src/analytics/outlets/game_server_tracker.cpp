/*
 * Looks up milestones in the settings and logs an app event for those that have a name there. Most
 * public methods choose an event type and a value and go through Track, which finds the matching
 * entry and passes it to the second overload. Friend invitations ask for a range of values, and
 * money spent uses bands between two totals, with the level as an extra parameter. Without
 * settings nothing is sent.
 */
#include "analytics/outlets/game_server_tracker.h"

#include "analytics/analytics_settings.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "engine/text/format.h"
#include "match3/managers/type_manager.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "services/app_events/app_events.h"

// Null if the analytics settings are absent, so callers check before use.
static Shared<AdjustAnalyticsSettings> MilestoneNames() {
    const auto settings = ResourceManager::GetAnalyticsSettings();
    return settings ? settings->GetAdjustSettings() : nullptr;
}
template <class E> static std::string NameOfKind(E kind) { return engine::PrintValue(engine::TypeOf<E>(), &kind); }
static void WarnInDebug(const std::string& text) {
    const auto general = ResourceManager::GetGeneralSettings();
    if (general && general->DebugMode) Log::Warning(text);
}

void GameServerTracker::Track(EventType type, int value) {
    const auto names = MilestoneNames();
    // No entry for this type and value is the normal case for a number that is no milestone; it
    // passes silently.
    if (const EventSettings* settings = names ? names->GetEventSettings(type, value) : nullptr) Track(*settings);
}

void GameServerTracker::Track(const EventSettings& settings) {
    const std::string kind = NameOfKind(settings.type);
    // A token leads to no more than this log line. The app event below depends on fbEventName
    // alone.
    if (!settings.androidToken.empty())
        Log::Warning("TRACK ADJUST EVENT " + kind + "; VALUE: " + std::to_string(settings.eventValue));
    if (settings.fbEventName.empty()) return;
    WarnInDebug(engine::Format("TRACK FB EVENT {0}; VALUE: {1}; EVENT NAME: {2}; CONTENT ID: {3}", kind,
                               settings.eventValue, settings.fbEventName, settings.fbContentId));
    AppEvents::LogAppEvent(settings.fbEventName);
}

void GameServerTracker::TrackLevelReached(int level) {
    Track(EventType::ReachLevelX, level);
    // A depositor can set off two events for one level, as each type has its own entry in the
    // settings.
    if (Save()->IAPHistory()->IsDepositor()) Track(EventType::ActiveDepositorUpToLevelX, level);
}

void GameServerTracker::TrackFriendsInvite(int prevValue, int nextValue) {
    const auto names = MilestoneNames();
    if (!names) return;
    // Several friends may join at once. From 3 to 6 the range asked for runs from 4 to 6, so the
    // milestone at 3 is not told again.
    for (const EventSettings* each : names->GetEventSettingsRange(EventType::InvitedXFriends, prevValue + 1, nextValue))
        Track(*each);
}

void GameServerTracker::TrackMilestoneSeconds(int value) {
    if (Save()->Progress()->IsRegistrationDayNow()) Track(EventType::MilestoneSecondsOnRD, value);
}
void GameServerTracker::TrackNewSignIn(int signInCount) {
    if (Save()->Progress()->IsRegistrationDayNow()) Track(EventType::SessionsOnInstallDay, signInCount);
}

void GameServerTracker::TrackTotalMoneySpentChanged(float prevValue, float newValue) {
    const auto names = MilestoneNames();
    // Both totals are needed, as the settings judge the step from the old one to the new; a null
    // band means there is nothing to tell.
    const RangeEventSettings* band =
        names ? names->CheckForNewRangeEventSettings(RangeEventType::DepositFromXToY, prevValue, newValue) : nullptr;
    if (!band || band->fbEventName.empty()) return;
    const int level = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
    WarnInDebug(engine::Format("TRACK FB EVENT {0} {1}", NameOfKind(band->type), band->fbEventName));
    // This goes straight to the app events, not through Track, because it carries a parameter.
    AppEvents::LogAppEvent(band->fbEventName, {{"fb_level", std::to_string(level)}});
}

std::string GameServerTracker::GetAppEventNameByAdjustEventType(const EventSettings& settings) {
    switch (settings.type) {
    case EventType::DayXRetention:
    case EventType::SessionsOnInstallDay:
        return "fb_mobile_achievement_unlocked";
    case EventType::ReachLevelX:
        // Finishing the tutorial is set up as a level reached, so only its event name tells it
        // from the other levels.
        return settings.fbEventName == "complete_tutorial" ? "fb_mobile_tutorial_completion"
                                                           : "fb_mobile_level_achieved";
    case EventType::RewardedVideoX:
        return "fb_mobile_content_view";
    case EventType::InvitedXFriends:
        return "fb_mobile_rate";
    case EventType::BecomeDepositorX:
        return "fb_mobile_initiated_checkout";
    // Types without a word of their own, such as BecomeDepositor, give an empty text.
    default:
        return {};
    }
}

std::string GameServerTracker::GetTrackEventPostData(int reason, int userLevel) {
    // Both values are whole numbers, so nothing needs escaping: 2 and 15 give
    // {"reason":2,"level":15}.
    return "{\"reason\":" + std::to_string(reason) + ",\"level\":" + std::to_string(userLevel) + "}";
}
