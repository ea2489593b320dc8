/*
 * Signs the player in and out of the games service and reports achievements and level scores to
 * it. Game events look up an achievement that fits and hand it to CompleteAchievement, which drops
 * it unless the platform supports achievements and somebody is signed in. AutoCompleteAchievements
 * runs both at Init and after a successful sign-in, because either may come first: the settings
 * are missing in one case, the player in the other. All of this rests on toAchieve, and while it
 * is null no achievement is looked up and no score is posted.
 */
#include "social/achievements/social_services.h"

#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/resources/game_resources_controller.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "services/games_service/prize_shelf.h"
#include "social/achievements/games_platforms.h"
#include "story/quests/quest_system.h"
#include "ui/windows/ui_main_controller.h"

static constexpr const char* IsConnectedToGp = "IsConnectedToGp";

static int LevelOfTheMainRow() { return Save()->Progress()->match3Level; }

bool GplayServices::Connected() { return PrizeShelf::IsSignedIn(); }

void GplayServices::InitAndConnect(bool isManually, Action<> callBack) {
    // At a start without the player's own wish, only a stored "true" lets the sign-in go ahead; a
    // missing entry counts as no. When this returns early, callBack isn't called.
    if (Connected() || (!isManually && engine::Preferences::GetText(IsConnectedToGp) != "true")) return;
    PrizeShelf::SignIn([](bool success) {
        if (success) OnPlayerConnected();
    });
    // Runs whatever the sign-in brings, so it must not be taken as a sign of success.
    callBack();
}

void GplayServices::OnPlayerConnected() {
    Log::Info("connection to gps succes");
    engine::Preferences::SetText(IsConnectedToGp, "true");
    engine::Preferences::Save();
    SocialServices::AutoCompleteAchievements();
    TellWindowsOfSocialServices();
}

void GplayServices::OnPlayerDisconnected() {
    engine::Preferences::SetText(IsConnectedToGp, "false");
    engine::Preferences::Save();
}

void GplayServices::Disconnect() {
    PrizeShelf::SignOut();
    TellWindowsOfSocialServices();
}

// ---- What the game tells them

static Ref<AchievementsSettings> toAchieve;

ISocialServicePlatform& SocialServices::SocialServicesPlatform() {
    static AndroidGooglePlaySocialServicesPlatform platform;
    return platform;
}

std::string SocialServices::LocalUserId() { return SocialServicesPlatform().GetLocalUserId(); }

void SocialServices::Init() {
    if (toAchieve) return;
    toAchieve =
        AssetBundlesLoader::Instance()->GetBundleAssetByName<AchievementsSettings>("settings", "AchievementsSettings");
    AutoCompleteAchievements();
}

void SocialServices::AutoCompleteAchievements() {
    if (toAchieve)
        for (const Shared<AchievementNode>& node : toAchieve->nodes)
            if (node->IsAutoComplete()) CompleteAchievement(node.get());
}

void SocialServices::CompleteAchievement(const IAchievement* achievement) {
    ISocialServicePlatform& platform = SocialServicesPlatform();
    if (!achievement || !platform.IsAchievementsSupported() || !platform.IsAuthenticated()) return;
    // The id is copied into the callback, so that the log line doesn't need the achievement to
    // live until the answer comes.
    platform.ReportProgress(*achievement, [id = achievement->GooglePlayId()](bool success) {
        if (ResourceManager::GetGeneralSettings()->DebugMode)
            Log::Info(engine::Format("Achievement with id {0} was reported {1}", id, success));
    });
}

void SocialServices::PostLevelToLeaderBoard(int level) {
    ISocialServicePlatform& platform = SocialServicesPlatform();
    if (!toAchieve || !platform.IsAuthenticated() || toAchieve->googlePlayLeaderboardId.empty()) return;
    platform.ReportScore(level, toAchieve->googlePlayLeaderboardId,
                         [](bool) { Log::Info("report level to social-succes"); });
}

// T picks the kind of achievement and fits the one among them. If there is none,
// CompleteAchievement gets null and does nothing.
template <class T, class F> static void CompleteFirst(F fits) {
    if (toAchieve) SocialServices::CompleteAchievement(toAchieve->GetNode<T>(fits));
}

void SocialServices::OnMainLevelCompleted() {
    const int level = LevelOfTheMainRow();
    // The level must be equal, not just reached: an achievement for level 50 fits at 50, but no
    // longer at 51.
    CompleteFirst<LevelCompletedAchievement>([level](const auto& node) { return node.level == level; });
    PostLevelToLeaderBoard(level);
}

void SocialServices::OnLevelCompleted() {
    // Here too the number must be met exactly: with an amount of 5, a streak of 5 fits and one of
    // 6 doesn't.
    CompleteFirst<LevelsCompletedInRowAchievement>(
        [streak = Save()->Progress()->winningStreak](const auto& node) { return node.amount == streak; });
}

void SocialServices::OnLocationCompleted(int index) {
    CompleteFirst<LocationCompletedAchievement>([index](const auto& node) { return node.locationIndex == index; });
}

void SocialServices::OnBoosterUnlocked(BoosterType type) {
    CompleteFirst<BoosterUnlockedAchievement>([type](const auto& node) { return node.boosterType == type; });
}
