/*
 * Counts energy that comes back with time, with the numbers in the saved progress and the pace in
 * the object. Changes of the amount pass through Set, which starts the recovery on a fall below
 * the limit, saves and can tell the HUD. Recover turns passed time into lives, while
 * UpdateInfiniteLives runs down the endless time. The two kinds differ in where their numbers lie
 * and how they know that they are recovering. A pace has to be set before Recover gives anything.
 */
#include "economy/lives/lives.h"

#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "economy/hud_counters.h"
#include "engine/draw/sprite.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "ui/windows/ui_main_controller.h"

static constexpr int LongestWait = 12 * 60 * 60;

int BaseLives::LivesRecoveryTimeLeft() const {
    return Saturated(Saved().nextRecovery - DateTimeUtils::GetCurrentTime());
}

bool BaseLives::IsWaitingForNextLives(int64_t& scheduledFillingTime) const {
    const Record saved = Saved();
    const bool waiting = IsRecovering();
    // The next life comes at nextRecovery itself, hence the -1. With 2 of 5 lives, the next at
    // 1000 and 600 seconds for one, it is full at 1000 + 600 * 2 = 2200.
    scheduledFillingTime =
        waiting ? saved.nextRecovery + livesRecoveryTime * (int64_t(saved.limit) - saved.lives - 1) : 0;
    return waiting;
}

void BaseLives::Save() const {
    // While saving is locked, a change stays in the progress in memory and isn't written from
    // here.
    if (SaveAllAvailable) ::Save()->SaveAll();
}

// ---- Changes

void BaseLives::Set(int lives, bool refreshUI) {
    // Only the step from full to below the limit starts the clock; losing another life later
    // leaves the running wait alone.
    const bool wasFull = IsLivesLimitReached();
    Saved().lives = lives;
    // Before the save, so that it has both the lives and when they recover.
    if (wasFull && !IsLivesLimitReached()) StartRecovery();
    Save();
    if (refreshUI) HudCounters::Tell(HudCounters::Energy);
}

void BaseLives::AddLives(int value, bool refreshUI) {
    // With 4 of 5 lives, adding 3 gives 1. Above the limit the difference is negative and the call
    // below ignores it, so surplus lives are kept.
    AddLivesOverlimit(std::min(value, Saturated(int64_t(MaxLivesLimit()) - LivesAmount())), refreshUI);
}

void BaseLives::AddLivesOverlimit(int value, bool refreshUI) {
    if (value > 0) Set(SaturatedSum(LivesAmount(), value), refreshUI);
}

void BaseLives::RemoveLives(int value, bool refreshUI) {
    if (value >= 0 && LivesAmount() >= value) Set(LivesAmount() - value, refreshUI);
}

// ---- Coming back

const LivesData::RecoveryLimitData* BaseLives::ReadRecoveryData(LivesData::LivesType type) {
    const Ref<LivesSettings> settings = ResourceManager::GetLivesSettings();
    const LivesData::LivesData* data = settings ? settings->GetLivesData(type) : nullptr;
    if (!data) return nullptr;
    const LivesData::RecoveryLimitData* today = data->LivesLimitDataByCurrentDay();
    if (!today) today = &data->defaultRecoveryLimit;
    livesRecoveryTime = today->SecondsForOne();
    return today;
}

void BaseLives::Recover() {
    // A pace of 0 would divide by zero below.
    if (livesRecoveryTime <= 0 || IsLivesLimitReached()) return;
    const int64_t now = DateTimeUtils::GetCurrentTime();
    int64_t& next = Saved().nextRecovery;
    // A clock that was set back would leave `next` far ahead; it is pulled in to one interval from
    // now, or 12 hours if that is shorter.
    next = std::min(next, now + std::min(livesRecoveryTime, LongestWait));
    if (next >= now) return;
    // Counts the intervals that ended before now. With next = 1000, now = 2300 and 600 for one,
    // 1299 / 600 + 1 = 3 are due (1000, 1600, 2200) and next becomes 2800. One that falls exactly
    // on now waits for a later call.
    const int64_t due = (now - next - 1) / livesRecoveryTime + 1;
    // Moved on before AddLives, whose save then holds both the lives and the new time; otherwise
    // the same lives could come due again.
    next += due * livesRecoveryTime;
    AddLives(Saturated(due), true);
}

// ---- Endless

void BaseLives::AddInfiniteLives(int seconds) {
    // Brings infiniteLeft up to date first, or the seconds would be added to an old remainder.
    UpdateInfiniteLives();
    // The Record is const but its members are references, so the assignments below write into the
    // save.
    const Record saved = Saved();
    saved.infiniteLeft = std::max(SaturatedSum(saved.infiniteLeft, seconds), 0);
    saved.infiniteEnd = DateTimeUtils::GetCurrentTime() + saved.infiniteLeft;
    // SetInfiniteLivesActive saves only when the flag changes, so an extension has to be saved
    // here.
    if (isInfiniteLivesActive) Save();
    SetInfiniteLivesActive(true);
}

void BaseLives::UpdateInfiniteLives() {
    const Record saved = Saved();
    const int64_t now = DateTimeUtils::GetCurrentTime();
    // infiniteLeft is the remainder at the last update, and more than that can't be left now. With
    // 600 left and the end at 5000, a clock put back to 1000 moves the end to 1600.
    if (saved.infiniteEnd - now > saved.infiniteLeft) // the clock was set back
        saved.infiniteEnd = now + saved.infiniteLeft;
    saved.infiniteLeft = std::max(Saturated(saved.infiniteEnd - now), 0);
    SetInfiniteLivesActive(saved.infiniteLeft > 0);
}

void BaseLives::SetInfiniteLivesActive(bool active) {
    if (std::exchange(isInfiniteLivesActive, active) == active) return;
    Save();
    HudCounters::Tell(HudCounters::Energy);
}

void BaseLives::ResetInfinityLives() {
    // Both go to zero, so that the next update doesn't switch it on again.
    Saved().infiniteEnd = Saved().infiniteLeft = 0;
    SetInfiniteLivesActive(false);
}

// ---- More

Ref<BaseDialog> BaseLives::GetMoreLivesPopup() const { return Windows()->GetWindow(MoreLivesWindow()); }

void BaseLives::OpenMoreLivesPopup(PopupCallback onClose) const {
    if (const Ref<BaseDialog> window = GetMoreLivesPopup()) window->Open(std::move(onClose), {SoftBankState::Energy});
}

void BaseLives::OpenMoreLivesPopupInQueue(PopupCallback onClose) const {
    if (const Ref<BaseDialog> window = GetMoreLivesPopup())
        window->OpenInQueue(std::move(onClose), {SoftBankState::Energy});
}

// ---- Standard

StandardLives::StandardLives() {
    // First the pace and the limit, since UpdateLives reckons with both.
    UpdateLivesRecoveryData();
    UpdateLives();
}

BaseLives::Record StandardLives::Saved() const {
    ProgressData& progress = *::Save()->Progress();
    return {progress.hearts, progress.livesLimit, progress.nextHeartRecoveryTime, progress.infLeftDuration,
            progress.infEndTime};
}

bool StandardLives::IsRecovering() const {
    return ::Save()->Progress()->CheckProgressFlags(ProgressFlags::WaitingForNextHeart);
}

void StandardLives::StartRecovery() {
    ::Save()->Progress()->SetProgressFlags(ProgressFlags::WaitingForNextHeart, true);
    Saved().nextRecovery = DateTimeUtils::GetCurrentTime() + livesRecoveryTime;
}

void StandardLives::UpdateLives() {
    if (IsRecovering())
        Recover();
    else if (!IsLivesLimitReached())
        StartRecovery();
    // However it became full, the flag has to go, or the next loss would be taken for a recovery
    // already under way.
    if (IsLivesLimitReached()) ::Save()->Progress()->SetProgressFlags(ProgressFlags::WaitingForNextHeart, false);
}

void StandardLives::UpdateLivesRecoveryData() {
    // A limit that rewards have raised stays.
    const auto* today = ReadRecoveryData(LivesData::LivesType::StandardLives);
    // A limit of 0 counts as not yet set.
    if (today && MaxLivesLimit() == 0) Saved().limit = today->limit;
}

void StandardLives::SetLivesLimit(int limit) {
    Saved().limit = limit;
    // Raises the lives to the new limit but never lowers them: 8 lives stay 8 under a limit of 6.
    Set(std::max(LivesAmount(), limit), true);
}

void StandardLives::SetLivesRecoveryData(const LivesData::RecoveryLimitData& data) {
    livesRecoveryTime = data.SecondsForOne();
    RefillLives(true);
}

Ref<engine::Sprite> StandardLives::GetLoseLifeSprite() const {
    const auto art = engine::AssetStore::Get<LivesArtDatabase>("settings", "LivesArtDatabase");
    return art ? art->GetLoseLifeSprite("StandardLives") : Ref<engine::Sprite>();
}

// ---- Pink

PinkLives::PinkLives() { UpdateLivesRecoveryData(); }

BaseLives::Record PinkLives::Saved() const {
    PinkLivesSaveData& pink = *::Save()->Progress()->pinkLivesSaveData;
    return {pink.count, pink.limit, pink.nextRecoveryTime, pink.infinityLeftTime, pink.infinityFinishTime};
}

void PinkLives::StartRecovery() { Saved().nextRecovery = DateTimeUtils::GetCurrentTime() + livesRecoveryTime; }

// There is no flag to keep here, since IsRecovering follows from the amount and the limit.
void PinkLives::UpdateLives() { Recover(); }

void PinkLives::UpdateLivesRecoveryData() {
    if (const auto* today = ReadRecoveryData(LivesData::LivesType::PinkLives)) Saved().limit = today->limit;
}
