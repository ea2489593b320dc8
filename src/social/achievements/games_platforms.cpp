/*
 * Passes the calls of each platform on to PrizeShelf or GplayServices, choosing the id that fits
 * the device. The mock keeps its own signed-in state, but takes the player's id from the shelf.
 */
#include "social/achievements/games_platforms.h"

#include "services/games_service/prize_shelf.h"
#include "ui/windows/ui_main_controller.h"

void TellWindowsOfSocialServices() { Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::SocialServicesUpdated)); }

bool OrbisNativeSocialServicesPlatform::IsAuthenticated() const { return PrizeShelf::IsSignedIn(); }
std::string OrbisNativeSocialServicesPlatform::GetLocalUserId() const { return PrizeShelf::PlayerId(); }
void OrbisNativeSocialServicesPlatform::ReportScore(int64_t score, const std::string& board, Action<bool> callback) {
    PrizeShelf::ReportScore(score, board, std::move(callback));
}

void AndroidGooglePlaySocialServicesPlatform::Authenticate(bool isManually) {
    GplayServices::InitAndConnect(isManually);
}
void AndroidGooglePlaySocialServicesPlatform::Disconnect() { GplayServices::Disconnect(); }
void AndroidGooglePlaySocialServicesPlatform::ReportProgress(const IAchievement& achievement, Action<bool> callback) {
    // The same achievement carries two ids; this platform sends the Google Play one, iOS the Game
    // Center one.
    PrizeShelf::ReportProgress(achievement.GooglePlayId(), 100, std::move(callback));
}

void IOSGameCenterSocialServicesPlatform::Authenticate(bool) { PrizeShelf::SignIn({}); }
void IOSGameCenterSocialServicesPlatform::ReportProgress(const IAchievement& achievement, Action<bool> callback) {
    PrizeShelf::ReportProgress(achievement.GameCenterId(), 100, {});
    // Answers at once, without waiting for the shelf, which gets an empty callback.
    callback(true);
}

std::string MockSocialServicesPlatform::GetLocalUserId() const { return PrizeShelf::PlayerId(); }
void MockSocialServicesPlatform::Set(bool value) {
    // Set before the windows are told, so that those that ask in return see the new state.
    isAuthenticated = value;
    TellWindowsOfSocialServices();
}
