/*
 * Decides after a completed level which small request, if any, the icon stands for, and opens its
 * window on a tap. RemindersIconPart asks the reminders in their order and keeps the first that is
 * due. The icon shows the picture of that one and reports back once it is enabled, which counts an
 * attempt in the saved progress. Those counts and levels are what IsDue reads the next time, so
 * asking and counting have to stay in step.
 */
#include "events/reminders/reminders.h"

#include "core/game/game_unit.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "network/push/remote_notifications.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static int LevelAtTheStall() { return Save()->Progress()->match3Level; }

void ReminderEventItem::Describe(ClassInfo<ReminderEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, minLevel, maxAttempts, levelsBetween);
}

// Never twice on the same level. The gap between two requests holds only above minLevel; on
// minLevel itself it is skipped. With minLevel 10, levelsBetween 5 and the last request on level
// 12, levels 13 to 16 are refused and 17 is due again.
bool ReminderEventItem::IsDue(int attempts, int lastLevel) const {
    const int level = LevelAtTheStall();
    if (level == lastLevel || level < minLevel || (level > minLevel && level < lastLevel + levelsBetween)) return false;
    return maxAttempts == 0 || attempts < maxAttempts;
}

// The pointers to members let the reminders share this code while each keeps its own pair of
// fields. A pair must be the same one that its CheckForReminder hands to IsDue.
static void CountReminder(int ProgressData::*attempts, int ProgressData::*lastLevel) {
    ProgressData& progress = *Save()->Progress();
    ++(progress.*attempts);
    progress.*lastLevel = LevelAtTheStall();
    Save()->SaveAll(false);
}

bool RateUsReminder::CheckForReminder() {
    const ProgressData& progress = *Save()->Progress();
    return !progress.CheckProgressFlags(ProgressFlags::EverClickRateUs) &&
           IsDue(progress.rateUsAttempts, progress.lastLevelWithRateUs);
}
void RateUsReminder::UpdateReminder() {
    CountReminder(&ProgressData::rateUsAttempts, &ProgressData::lastLevelWithRateUs);
}
void RateUsReminder::OnIconClick() { Windows()->GetWindow("RateUsDialog")->Open({}, {RateUsLocation::FromPopup}); }

bool FollowUsReminder::CheckForReminder() {
    const ProgressData& progress = *Save()->Progress();
    return !progress.CheckProgressFlags(ProgressFlags::EverClickFollowUs) &&
           IsDue(progress.followUsAttempts, progress.lastLevelWithFollowUs);
}
void FollowUsReminder::UpdateReminder() {
    CountReminder(&ProgressData::followUsAttempts, &ProgressData::lastLevelWithFollowUs);
}
void FollowUsReminder::OnIconClick() { Windows()->GetWindow(UIConstants::DIALOG_FOLLOW_US)->Open(); }

// Being signed in is what ends this one, not a saved flag, so it can come back after signing out.
bool FacebookSignInReminder::CheckForReminder() {
    const ProgressData& progress = *Save()->Progress();
    return !OverTheFence().IsLoggedIn() &&
           IsDue(progress.facebookReminderAttemtsCount, progress.lastLevelWithFacebookReminder);
}
void FacebookSignInReminder::UpdateReminder() {
    CountReminder(&ProgressData::facebookReminderAttemtsCount, &ProgressData::lastLevelWithFacebookReminder);
}
void FacebookSignInReminder::OnIconClick() { Windows()->GetWindow(UIConstants::DIALOG_FB_LOGIN)->Open(); }

// IsDue is not asked and UpdateReminder stays the empty one, so maxAttempts and levelsBetween have
// no effect here: it is due after every level from minLevel on, as long as the configuration is
// required.
bool NotifyMeReminder::CheckForReminder() {
    return RemoteNotifications::IsConfigurationRequired() && LevelAtTheStall() >= minLevel;
}
void NotifyMeReminder::OnIconClick() {
    Windows()->GetWindow(UIConstants::DIALOG_ASK_FOR_PUSHES)->OpenInQueue([](PopupCallbackParameters answer) {
        RemoteNotifications::OnPushesPopupCallback(answer);
    });
}

// ---- Their icon

void RemindersIconPart::Describe(ClassInfo<RemindersIconPart>& c) {
    c.Base<IconPart>();
    FIELDS(c, reminders);
}

void RemindersIconPart::OnGameEvent(const GameEventArgs& args) {
    if (args.eventType == GameEventType::LevelCompleted) CheckReminders();
}

void RemindersIconPart::CheckReminders() {
    const auto due = std::ranges::find_if(reminders, [](const auto& reminder) { return reminder->CheckForReminder(); });
    // With nothing new due, a request that was not tapped yet stays.
    if (due == reminders.end()) return;
    currentReminder = *due;
    isCounted = false;
}

void RemindersIconPart::OnSeen() {
    // The icon may be enabled many times for one request; the exchange lets only the first time
    // count, until CheckReminders picks again.
    if (currentReminder && !std::exchange(isCounted, true)) currentReminder->UpdateReminder();
}

void RemindersIconPart::OnIconClick() {
    // The request is taken out before its window opens, so a second tap finds none and does
    // nothing.
    if (const auto reminder = std::exchange(currentReminder, nullptr)) reminder->OnIconClick();
}

void UIRemindersIcon::Describe(ClassInfo<UIRemindersIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, icons);
}

void UIRemindersIcon::UpdateIcon() { UpdateElement(); }

void UIRemindersIcon::UpdateElement() {
    const Ref<RemindersIconPart> part = iconPart.As<RemindersIconPart>();
    // Set before the object is switched on below, because OnEnabled reads it to tell whether
    // something was seen.
    currentReminder = part && part->IsIconVisible() ? Ref<ReminderEventItem>(part->GetCurrentReminder()) : nullptr;
    for (const ReminderIcons& each : icons) each.go->SetActive(currentReminder && currentReminder->id == each.id);
    Object().SetActive(bool(currentReminder));
}

// Only now has the player seen it.
void UIRemindersIcon::OnEnabled() {
    if (currentReminder) iconPart.As<RemindersIconPart>()->OnSeen();
}

void GameReminders::RateUsProcess(RateUsLocation) {
    // The valley's page only tells how one gets the game: an opinion has its place in a store.
    const std::string& page = ResourceManager::GetResource<OutsideAddresses>("OutsideAddresses")->storePage;
    // Only a full address with a scheme is opened; an empty or plain text leads nowhere.
    if (page.find("://") != page.npos) AppUtils::OpenLinkInNewTab(page);
}
