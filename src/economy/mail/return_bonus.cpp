/*
 * Decides what a player gets after being away: a gift to claim, or failing that a letter. Schedule
 * opens the claim, ReturnGift::Ask puts a controller holding that gift on the schedule, and
 * ShowReturnBonus offers its products. The claim is settled when the player takes them, not when
 * they are shown.
 */
#include "economy/mail/return_bonus.h"

#include "core/game/game_controller.h"
#include "core/startup/schedule_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/gifts.h"
#include "economy/mail/mail_system.h"
#include "engine/assets/asset_store.h"
#include "persistence/storage_controller.h"

void ReturnBonusSettings::Describe(ClassInfo<ReturnBonusSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, absentDays, rewardPack, letterDays);
}

ReturnBonusController::ReturnBonusController(Ref<ReturnGift> gift)
    : gift(std::move(gift)),
      returnBonusSettings(engine::AssetStore::Get<ReturnBonusSettings>("settings", "ReturnBonusSettings")) {}

// Counts in seconds, and strictly more: for 3 days that is 259200, so the answer turns true one
// second later. The cast comes first so the multiplication is done in 64 bits.
static bool WasAwayFor(int days) {
    return DateTimeUtils::GetCurrentTime() - Save()->GetLastSessionTime() > int64_t(days) * 24 * 60 * 60;
}

bool ReturnBonusController::HaveReturnBonus() const {
    return returnBonusSettings && returnBonusSettings->rewardPack && WasAwayFor(returnBonusSettings->absentDays);
}

// With `letterDays` 7 the id is "MissingFor7Days", and a letter with that id has to be written in
// the container. An unopened one in the inbox isn't added again.
void ReturnBonusController::WriteLetter() const {
    if (!returnBonusSettings || !WasAwayFor(returnBonusSettings->letterDays)) return;
    const std::string letter = "MissingFor" + std::to_string(returnBonusSettings->letterDays) + "Days";
    if (!Save()->SavesData()->ContainsMail(letter)) Game()->MailSystem()->AddMail(letter);
}

void ReturnBonusController::Schedule() {
    // The letter is considered just when no gift is due, so a player doesn't get both from one
    // call.
    if (!HaveReturnBonus()) return WriteLetter();
    const auto promised = MakeShared<ReturnGift>();
    promised->products = returnBonusSettings->rewardPack->products;
    Claims::Open(promised);
}

void ReturnBonusController::ShowReturnBonus() const {
    if (!gift) return;
    // The action holds its own reference, so the gift outlives this controller until it is taken.
    const Action<> take(gift.Get(), [gift = gift] { Claims::Settle(*gift, Claim::Answer::Yes); });
    Gifts::Owe(gift->products, take, {.window = gift->window, .inTurn = true}); // the loading screen may still be going
}

// It is the player who answers.
void ReturnGift::Ask(Action<Answer>) {
    // The action passed in stays unused; the answer arrives through Claims::Settle once the
    // products are taken.
    Game()->ScheduleController()->Add(Shared<ISchedule>(MakeShared<ReturnBonusController>(this)));
}

void ReturnGift::Pay() {
    Claim::Pay();
    // Reported after the base class has paid, so a payment that throws isn't tracked.
    AnalyticsUtils::TrackRewards(products, source);
}
