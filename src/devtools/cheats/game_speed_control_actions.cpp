/*
 * Carries out single changes to a running game: balances, lives, daily bonuses, ads, tutorial
 * marks, server groups and log switches. A new balance goes into the progress block, then the
 * whole save is written, then the open windows are told the number. Most other methods hand the
 * work to the controller or block that owns the matter. The settings switches are joined with
 * IsCheatsEnable(), so they can't come on while cheats are off.
 */
#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_history.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/experiments/ab_controller.h"
#include "devtools/cheats/game_speed_control.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "economy/mail/mail_system.h"
#include "economy/resources/game_resources_controller.h"
#include "engine/files/preferences.h"
#include "engine/text/number.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "events/special_events/special_events_controller.h"
#include "events/wheel/fortune_wheel_controller.h"
#include "journal/roulette/roulette_controller.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "persistence/local_storage.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/rewards/daily_bonus_block.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id_event_item.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "ui/windows/ui_main_controller.h"

// Saves a balance that was just set, and shows it.
static void TellBalance(UIEventType counter, int count) {
    // The setter must have run before this, since SaveAll writes what the progress block holds at
    // this moment. The windows get the caller's count and don't read it back.
    Save()->SaveAll();
    Windows()->NotifyActiveWindows(UIEventsValueChangedArgs(counter, count));
}

// ---- What the player has

void GameSpeedControl::SetCoins(int count) {
    Save()->Progress()->SetCoins(count);
    TellBalance(UIEventType::CoinsUpdated, count);
}

void GameSpeedControl::SetKeys(int count) {
    Save()->Progress()->SetKeys(count);
    TellBalance(UIEventType::KeysUpdated, count);
}

void GameSpeedControl::SetStars(int count) {
    Save()->Progress()->SetStars(count);
    TellBalance(UIEventType::StarsUpdated, count);
    Log::Info("Stars count =" + std::to_string(Save()->Progress()->Stars()));
}

void GameSpeedControl::AddFrendies(int count) { Game()->CurrencyGetter()->FindForFriendly()->AddFrendies(count); }

void GameSpeedControl::SetCurrentLivesAmount(int count) { LivesController::Instance()->SetCurrentLives(count); }

void GameSpeedControl::AddTimeForNotLoseHearts(int time) {
    // The product is worked out in 64 bits and cut at INT_MAX. With a coef of 3600, a time of
    // 1,000,000 would give 3.6 billion, too much for an int, and becomes 2,147,483,647.
    const int seconds = int(std::min<int64_t>(int64_t(time) * coef, INT_MAX));
    if (isBought)
        LivesController::Instance()->UseInfinityLives<StandardLives>(seconds);
    else
        Game()->GameResources()->AddInfLives(seconds);
}

void GameSpeedControl::ResetInfinityLives() { LivesController::Instance()->ResetAllInfinityLives(); }

void GameSpeedControl::UnlockAllBoosters() {
    using enum BoosterType;
    // Only the boosters named here are unlocked, so a new one has to be added to this list by
    // hand.
    for (const BoosterType booster : {Magnet, Clock, FlashLight, Radar, MaxCombo, Stamp})
        Game()->GameResources()->UnlockBooster(booster);
}

// ---- What comes each day

void GameSpeedControl::SetDailyBonusDay(const std::string& day) {
    int number = 0;
    // Text that ParseNumber refuses leaves the current day as it was.
    if (engine::ParseNumber(day, number)) Game()->DailyBonus()->ForceSetCurrentDay(number);
}

void GameSpeedControl::ForceUpdateDailyBonus() {
    if (Game()->DailyBonus()->IsDoorWaiting()) Game()->DailyBonus()->Open(); // however often they have rung today
}

// Assigns fresh values into the existing block and doesn't swap the block, so pointers to it held
// elsewhere stay good.
void GameSpeedControl::ResetDailyBonus() {
    *Save()->DailyBonus() = {};
    Save()->SaveAll();
}

void GameSpeedControl::EnableLocalBonusSystem(bool on) {
    // Turning the switch either way also wipes the daily bonus and saves, through ResetDailyBonus.
    ResourceManager::GetGameSettings()->activateLocalTime = on && IsCheatsEnable();
    ResetDailyBonus();
}

void GameSpeedControl::AddFreeSpin(int roulette) {
    // The argument counts from 0 and the roulettes' ids from 1: 0 becomes "r1", 2 becomes "r3".
    RouletteController::AddFreeSpin("r" + std::to_string(roulette + 1), RewardSourceType::Default);
}

void GameSpeedControl::ResetFortuneWheel() {
    FortuneWheelController::Made().CheatResetProgress();
    Windows()->AutoCloseAllWindow();
}

void GameSpeedControl::ResetPaidFortuneWheel() {
    Save()->SavesData()->fortuneWheelData->SetFortuneWheelWasPaid(true);
    Windows()->AutoCloseAllWindow();
}

void GameSpeedControl::ResetAds() {
    // The history is emptied first, so that UpdateAds already finds it empty.
    Save()->AdsHistory()->Clear();
    Game()->Ads()->UpdateAds();
}

// ---- Lessons, levels, marks in the save

void GameSpeedControl::ClearFUE() {
    ProgressData& progress = *Save()->Progress();
    progress.dailyTaskFUEShowed = progress.dailyTaskFirstCompleteFUEShowed = progress.dailyTaskFirstIconClickFUEShowed =
        0;
    // The list is replaced and not emptied: whoever still holds the former one keeps seeing its
    // entries.
    Save()->SavesData()->sb->scheduledFUEs = MakeShared<std::vector<std::string>>();
    Save()->SaveAll();
}

// Goes by its parameter and not by its name: true switches the garden's lessons off. Without
// cheats the flag becomes false whatever is passed.
void GameSpeedControl::EnableFUE(bool disabled) {
    ResourceManager::GetGeneralSettings()->disableGardenSceneFUE = disabled && IsCheatsEnable();
}

void GameSpeedControl::EnableForceFinishButtonDC(bool enabled) {
    ResourceManager::GetGeneralSettings()->m3ForceFinishDC = enabled && IsCheatsEnable();
}

void GameSpeedControl::ClearV24Fix() {
    constexpr const char* fix = "ILPR24";
    // The mark is kept both in the preferences and in the save, and has to leave both to count as
    // gone.
    engine::Preferences::Delete(fix);
    // The list may be absent, and then there is nothing to erase. Otherwise every equal entry
    // goes, duplicates too.
    if (const SavedList<std::string>& fixes = Save()->SavesData()->sb->fixes) std::erase(*fixes, fix);
    Save()->SaveAll();
}

// ---- The server and other players

void GameSpeedControl::UpdateEvents() { Game()->SpecialEvents()->ReloadFromServer(); }

// "12_B": the test, and what one is in it. It holds until the next login.
void GameSpeedControl::UpdateAbGroups(const std::string& group) {
    GameServer::Instance().UpdateAbGroups(group.empty() ? std::vector<std::string>() : std::vector{group});
    const size_t end = group.find('_');
    // For "12_B" the underscore is at 2, which gives {"12":"B"}. Only the first underscore
    // divides, so "12_B_2" gives {"12":"B_2"}, and a text without one gives an empty object.
    // GetAbGroup comes last, when both the server and the account have the new group.
    GameServer::Instance().CurrentAccount()->abStr =
        end == group.npos ? "{}" : "{\"" + group.substr(0, end) + "\":\"" + group.substr(end + 1) + "\"}";
    Game()->AbController()->GetAbGroup();
}

void GameSpeedControl::ShowQuillonIdLoginOverlay() { QuillonIdOverlayManager::ShowOverlay({}); }

void GameSpeedControl::ResetQuillonId() {
    const auto item = Game()->SpecialEvents()->GetSpecialItemById<QuillonIdEventItem>(GameConstants::ID_EVENT_QUILLON);
    if (!item) return;
    // The mark is taken back before Init, so that the item sets itself up as one whose reward is
    // still to come.
    item->SetIsRewardRecived(false);
    item->Init();
}

void GameSpeedControl::OnNewUserId(const std::string& id) {
    // Clearing has to come first, or it could take away the id that the next line writes.
    LocalStorage::ClearKeyChain();
    LocalStorage::SaveFakeDeviceId(id);
}

void GameSpeedControl::OpenShareLocationWindow(const std::string& chapterName) {
    // The mail's id is the chapter's name with "Reward" behind it. A name without such a mail does
    // nothing.
    const Shared<Mail> mail = Game()->MailSystem()->GetMailById(chapterName + "Reward");
    if (!mail) return;
    // A mail whose window is no UIBaseMailPopup can't be opened and filled directly. It goes into
    // the queue with the chapter's name, and the open windows are closed to make way for it.
    if (!Windows()->GetWindow(mail->WindowId).As<UIBaseMailPopup>()) {
        Game()->MailSystem()->AddMailAndOpenInQueue(mail, {}, chapterName);
        return Windows()->AutoCloseAllWindow();
    }
    const Ref<UIBaseMailPopup> letter = Game()->MailSystem()->AddMailAndOpen(mail, {});
    // Only this kind of letter is given the chapter's name; another kind stays open as it is.
    if (const auto chapter = letter.As<UIChapterCompletedRewardPopup>()) chapter->SetData(chapterName);
}

// ---- The log, frames, fingers

static void KeepSwitch(const char* preference, const char* words, bool on) {
    // The switch is stored as 1 or 0 and written out at once. The words passed in end with a space
    // because True or False is joined straight on, as in "devtodev log True".
    engine::Preferences::SetInt(preference, on);
    engine::Preferences::Save();
    Log::Info(words + std::string(on ? "True" : "False"));
}

void GameSpeedControl::QuillonBackofficeLogToggle(bool on) { KeepSwitch("QuillonLogs", "quillon bo log ", on); }
void GameSpeedControl::DevToDevLogToggle(bool on) { KeepSwitch("Dev2DevLogs", "devtodev log ", on); }
void GameSpeedControl::OnDragThresholdButtonClick(int pixels) { AppUtils::UpdateDragThreshold(pixels); }
