/*
 * Keeps a table of kinds of news and answers for each badge whether one of them is new.
 * UpdateNotifier reads the table; ViewNotifier and SetViewedNotifier change the state of a kind
 * and then notify the active windows. A kind with a flag keeps its state in the progress data, one
 * without keeps it in `viewed`, which each arrival in the garden scene clears. Init has to fill
 * the table first; until then no badge finds any news.
 */
#include "ui/hud/badges/ui_notifications_controller.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "journal/quests/still_to_do.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "shop/offers/soft_bank_promo_controller.h"
#include "social/teams/teams_controller.h"
#include "ui/hud/badges/ui_notification.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using namespace UIConstants;

void UINotificationsController::Init() {
    const auto always = [] { return true; };
    using Flags = UINotificationsFlags;
    // Each row holds key, parent, flag and condition; `viewed` starts as false. Conditions are
    // plain function pointers, so these lambdas can't capture anything.
    notifiers = {
        {UI_NOTIFICATION_KEY_QUESTS, UI_NOTIFICATION_KEY_JOURNAL, Flags::NewQuest, always},
        {UI_NOTIFICATION_KEY_STORY_PHOTOS, UI_NOTIFICATION_KEY_JOURNAL, Flags::NewStoryPhoto, always},
        {UI_NOTIFICATION_KEY_HISTORICAL_PHOTOS, UI_NOTIFICATION_KEY_JOURNAL, Flags::NewHistoricalPhoto, always},
        {UI_NOTIFICATION_KEY_FRIENDS, UI_NOTIFICATION_KEY_JOURNAL, Flags::NewFriend,
         [] { return ResourceManager::GetJournalSettings()->IsFriendsTabEnabled(); }},
        {UI_NOTIFICATION_KEY_SHOP, UI_NOTIFICATION_KEY_JOURNAL, Flags::NewShopItem,
         [] { return ResourceManager::GetJournalSettings()->IsShopTabEnabled(); }},
        {"Prize", UI_NOTIFICATION_KEY_JOURNAL, 0, [] { return Game()->GameStarted() && StillToDo::HasPrize(); }},
        {UI_NOTIFICATION_KEY_TEAMS, "", 0, [] { return Game()->TeamsController()->IsHUDButtonAvailable(); }},
        {UI_NOTIFICATION_KEY_WARDROBE, UI_NOTIFICATION_KEY_MAGIC_BOX, Flags::NewWardrobeItem, always},
        {UI_NOTIFICATION_KEY_ENERGY_OFFER, "", 0,
         [] {
             const auto& promo = Game()->SoftBankPromoController();
             return promo && promo->GetOfferData();
         }},
        {"LetterBoxes", "", 0,
         [] { return Shop::IsOpen() && Game()->DailyBonus() && Game()->DailyBonus()->IsDoorWaiting(); }},
    };
    NotifyWindows();
}

bool UINotificationsController::Notifier::IsAvailable() const {
    // For a flagged kind `viewed` stays false and the flag in the progress data decides; without
    // that data it has no news. The condition comes last and can still veto, for instance while a
    // journal tab is disabled.
    if (viewed) return false;
    const Shared<ProgressData> progress = Game()->GetProgress();
    if (flag && !(progress && progress->CheckUINotificationFlags(flag))) return false;
    return condition();
}

// Whoever brings news saves them. That the player has looked changes nothing else, so it is saved here.
void UINotificationsController::Notifier::SetViewed(bool value) {
    if (!flag) {
        viewed = value;
        return;
    }
    const Shared<ProgressData> progress = Game()->GetProgress();
    if (!progress) return;
    if (!value) return progress->AddUInotificationFlags(flag);
    // Already seen: returning here spares a save at each further tap.
    if (!progress->CheckUINotificationFlags(flag)) return;
    progress->RemoveUINotificationflags(flag);
    Save()->SaveAll(false);
}

// The pointer leads into the vector and holds only until Init replaces the table. It is null for a
// key without a row of its own, such as one used only as a parent.
UINotificationsController::Notifier* UINotificationsController::Find(const std::string& key) {
    const auto at = std::find_if(notifiers.begin(), notifiers.end(), [&](const Notifier& n) { return n.key == key; });
    return at == notifiers.end() ? nullptr : &*at;
}

void UINotificationsController::UpdateNotifier(UINotification& badge) const {
    badge.Activate(std::any_of(notifiers.begin(), notifiers.end(), [&](const Notifier& n) {
        return (n.key == badge.Key() || n.parent == badge.Key()) && n.IsAvailable();
    }));
}

void UINotificationsController::ViewNotifier(UINotification& badge) {
    // A badge whose key is only a parent finds no row: a tap on it marks nothing as seen, and its
    // state goes on following its kinds.
    if (Notifier* notifier = Find(badge.Key())) {
        notifier->SetViewed(true);
        badge.Activate(false);
    }
    NotifyWindows();
}

void UINotificationsController::SetViewedNotifier(const std::string& key, bool viewed) {
    if (Notifier* notifier = Find(key)) notifier->SetViewed(viewed);
    NotifyWindows();
}

void UINotificationsController::NotifyWindows() {
    if (const auto& ui = Windows()) ui->NotifyActiveWindows(cachedEventArgs);
}

void UINotificationsController::OnGameStart() {
    if (const auto& scenes = SceneLoader::Instance())
        scenes->OnSceneChanged.Add(this, &UINotificationsController::OnSceneChanged);
}

void UINotificationsController::OnGameReset() {
    // Undoes OnGameStart, so that a new start doesn't add a second listener.
    if (const auto& scenes = SceneLoader::Instance()) scenes->OnSceneChanged.RemoveAll(this);
}

void UINotificationsController::OnSceneChanged(std::string, std::string current) {
    if (current != GameConstants::GARDEN_SCENE) return;
    // Flagged kinds are left alone, as their state lives in the progress data.
    for (Notifier& notifier : notifiers)
        if (!notifier.flag) notifier.viewed = false;
}
