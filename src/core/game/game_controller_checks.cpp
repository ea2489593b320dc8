#include "analytics/session_time_handler.h"
#include "core/chance/rand_funcs.h"
#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/gifts.h"
#include "economy/mail/return_bonus.h"
#include "economy/products/products_pack.h"
#include "events/fair/tournament_event_item.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "network/backend/server.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "sdk/core/level_attempt_info.h"
#include "social/friends/friends_platform.h"
#include "social/friends/player_picture.h"
#include "tutorial/fue_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// What a new session finds of the time since the last one: how long the player was away, a newer app, a level that the
// app's end cut short.

void GameController::SetUserAbsenceTime() {
    AbsenceTimeInMinutes = float(DateTimeUtils::GetCurrentTime() - Save()->GetLastSessionTime()) / 60;
}

void GameController::CheckFriendsPlatformLogin() {
    if (!SocialController::HasInstance()) return;
    FacebookSocialPlatform& friends = OverTheFence();
    if (!friends.IsLoggedIn()) return friends.OnFbLogin.Add(this, &GameController::OnFbLogin);
    OnFbLogin(true);
    friends.PayReward(); // he may have been paid in a garden that was given up for this one
}

void GameController::OnFbLogin(bool success) {
    if (!success) return;
    ProgressData& progress = *Save()->Progress();
    // An older version wrote this for whoever had chosen no face: he keeps the one that he has.
    const bool isNew = !progress.CheckProgressFlags(ProgressFlags::EverLoginToFacebook);
    if (isNew && progress.avatarId == PlayerPicture::FromTheNetwork) progress.avatarId = 0;
    progress.SetProgressFlags(ProgressFlags::EverLoginToFacebook, true);
}

// Players who come from an older version may get something for it, once.
void GameController::CheckUpdateRewardByVersion() {
    if (!Server::HasInstance()) return;
    ProgressData& progress = *Save()->Progress();
    const auto settings = ResourceManager::GetGameSettings();
    const int latest = Server::Instance()->LatestVersion, critical = Server::Instance()->CriticalVersion;
    const int build = ResourceManager::GetGeneralSettings()->GetBuildNumber(), last = progress.currentAndroidVersion;
    const bool forced = settings->getRewardForForseUpdate && last != 0 && last < critical;
    const bool minor = settings->getRewardForMinorUpdate && last != 0 && last < latest && build >= latest;
    progress.userHadPreviousVersion = last != 0 && (last != build || progress.userHadPreviousVersion);

    const bool isPromised = progress.CheckProgressFlags(ProgressFlags::GetRewardForUpdate);
    if (isPromised && latest == 0) return; // no valley has said yet whether it is for this version

    const Ref<Products::ProductsPack> pack = forced ? settings->rewardForseUpdate : settings->rewardMinorUpdate;
    if (isPromised && (forced || minor) && pack) {
        const std::string source = forced ? "ForceUpdateReward" : "SoftUpdateReward";
        progress.SetProgressFlags(ProgressFlags::GetRewardForUpdate, false);
        if (progress.attempt > 1) {
            const auto gift = MakeShared<ReturnGift>();
            gift->id = "update";
            gift->products = pack->products;
            gift->window = UIConstants::DIALOG_GAME_UPDATE_REWARD;
            gift->source = source;
            Claims::Open(gift);
        } else {
            Gifts::Give(pack->products, source);
        }
    }
    // Coming back from a device that has an older one is no update.
    progress.currentAndroidVersion = progress.currentIOSVersion = std::max(build, last);
}

// Whoever hasn't told a name gets one, "Green Thumb 5462", and it follows the language.
void GameController::CheckUserName() {
    if (!HasSave()) return;
    Language::OnSuccessSwitch().Add(this, &GameController::CheckUserName);
    static std::string madeUpName; // the name that the game made up, without its number
    const std::string words = Language::Get("PlayerNameDefault", "Common") + " ";
    const std::string before = std::exchange(madeUpName, words), name = GetUserInput("name");
    if (name.empty()) return SetUserInput("name", words + std::to_string(RandFuncs::RndRange(1000, 9999)));
    if (before.empty() || before == words || !name.starts_with(before)) return;
    const std::string number = name.substr(before.size());
    if (number.size() == 4 && number.find_first_not_of("0123456789") == number.npos)
        Save()->SavesData()->SetUserInput("name", words + number); // written with the next save
}

// A level that the app didn't live to end counts as left.
void GameController::CheckLastHOSession() {
    sessionTimeHandler->OnAppContinue();
    HOLastSessionData& last = *Save()->SavesData()->lastSessionHOData;
    if (!last.isHOStarted) return;
    last.isHOStarted = false;
    ProgressData& progress = *Save()->Progress();
    const DTOCompleteHO record = last.GetHOLastSessionData();
    ++HOEnterController()->GetStandardHOEnterData(last.hoId)->failAttempt;

    const auto leave = [](const auto& event) {
        if (!event) return; // the event may have ended since
        event->ProcessLeaveSessionFromHO();
        if (const auto part = event->template GetPart<HOEventSavePart>()) part->Streak() = 0;
    };
    if (record.royalRush == 1)
        leave(SpecialEvents()->GetSpecialItemById<RoyalRushTournamentEventItem>(GameConstants::ID_EVENT_ROYAL_RUSH));
    if (record.buddyEvent == 1)
        leave(SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY));
    if (record.coinMode == 1) progress.coinMode->streak = 0;
    // A completed room is recorded as played for coins, but counts for whichever streak is the player's.
    if (record.royalRush != 1 && record.buddyEvent != 1) HOEnterController()->SetStreak(0);

    if (record.bundleVersion != 0) {
        if (record.royalRush != 1)
            AnalyticsController::Call<IHOAnalyticsHandler>([&](auto& handler) {
                if (record.buddyEvent == 1)
                    handler.VXHOComplete(last.BuddyEventData()->GetHOLastSessionBudyEventData());
                else if (record.coinMode == 1)
                    handler.CMHOComplete(record);
                else
                    handler.HOCompleteNew(record);
            });
        AnalyticsController::Call<QuillonBackOfficeController>(
            [&](auto& handler) { handler.EventLevelAttempts(last.GetLevelAttemptInfo()); });
    }
    (record.coinMode == 1 ? progress.coinMode->trueStreak : progress.trueStreak) = 0;
}

// Players of an older version who are far enough don't need the tutorial on renovating.
void GameController::ResolveUserHadPreviousVersionDependecy() {
    if (!FUE()->CanShowFUE(FUEId::RENOVATION) || !Save()->Progress()->userHadPreviousVersion) return;
    const auto condition =
        AssetBundlesLoader::Instance()->GetBundleAssetByName<Condition>("settings", "RenovationFUECondition");
    if (condition && condition->GetCondition()) FUE()->SaveFueAsViewed(FUEId::RENOVATION, true);
}

std::string GameController::GetUserInput(std::string_view key) const {
    return HasSave() ? Save()->SavesData()->GetUserInput(key) : std::string();
}

void GameController::SetUserInput(const std::string& key, const std::string& value) {
    if (key.empty()) return;
    Save()->SavesData()->SetUserInput(key, value);
    Save()->SaveAll(false);
}
