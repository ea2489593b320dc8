#include "events/letter_boxes/daily_bonus_controller.h"

#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/scenes/scene_loader.h"
#include "core/startup/schedule_controller.h"
#include "data/experiments/ab_helper.h"
#include "data/time/date_time_utils.h"
#include "economy/products/product_sources.h"
#include "engine/assets/pictures.h"
#include "network/server/game_server.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/rewards/daily_bonus_block.h"
#include "persistence/storage_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/ui_constants.h"

static constexpr int LetterBoxDay = 86400;
static int64_t DateOfToday() { return DateTimeUtils::GetServerTime() / LetterBoxDay * LetterBoxDay; }

// ---- The doors

Ref<DailyBonusData> DailyBonusController::SettingsData() const {
    return AbHelper::GetAbConfigByName<DailyBonusData>("daily_bonus", "DailyBonusData");
}

int DailyBonusController::LastRewardDay() const { return Save()->DailyBonus()->lastRewardDay; }
int64_t DailyBonusController::LastUpdateDate() const { return Save()->DailyBonus()->lastDateUpdated; }

// A clock that was set back costs at most the rest of a day.
int DailyBonusController::GetDaysFromLastUpdate() const {
    int64_t& last = Save()->DailyBonus()->lastDateUpdated;
    last = std::min(last, DateOfToday());
    return (DateOfToday() - last) / LetterBoxDay;
}

int DailyBonusController::CurrentDay() const {
    const int day = Save()->DailyBonus()->daysCounter + (GetDaysFromLastUpdate() > 0);
    const Ref<DailyBonusData> settings = SettingsData();
    return settings ? std::min(day, settings->maxDayCount) : day; // the last door waits for whoever comes late
}

bool DailyBonusController::IsAvailable() const {
    const Ref<DailyBonusData> settings = SettingsData();
    // The first one greets whoever comes back, on the next date: that may be less than 24 hours away. The device's
    // clock has noted the first start.
    const auto date = [](int64_t time) { return time / LetterBoxDay; };
    const bool hasComeBack = LastRewardDay() > 0 ||
                             date(Save()->IAPHistory()->FirstLaunchUnixTime()) < date(DateTimeUtils::GetCurrentTime());
    return settings && !settings->forceSetOff && hasComeBack && LastRewardDay() < settings->maxDayCount &&
           std::ranges::all_of(settings->conditionList, [](const auto& condition) { return condition->Ask(); });
}

bool DailyBonusController::IsDoorWaiting() const {
    const int day = CurrentDay();
    return !SceneLoader::IsInBuddyScene() && day >= 1 && day != LastRewardDay() && IsAvailable();
}

// A last week that is shorter is filled up with the doors before it.
int DailyBonusController::CurrentPoolStartIndex() const {
    const Ref<DailyBonusData> settings = SettingsData();
    const int week = settings->rewardsPoolRange, start = (std::max(CurrentDay(), 1) - 1) / week * week;
    return std::max(std::min(start, settings->maxDayCount - week), 0);
}

int DailyBonusController::CurrentPoolSize() const {
    const Ref<DailyBonusData> settings = SettingsData();
    return std::min(settings->rewardsPoolRange, settings->maxDayCount - CurrentPoolStartIndex());
}

std::vector<Products::Product> DailyBonusController::Behind(int day) const {
    const size_t door = size_t(day - 1);
    const std::vector<DailyReward>& all = SettingsData()->rewards;
    const size_t place = door % all.size();
    const std::vector<Products::Product>& rewards = all[place].rewards;
    if (day > LastRewardDay()) {
        std::vector<Products::Product> presents = Products::PayForPlenty(rewards);
        // Not fewer than the day before: who comes back gets no less for it.
        if (Products::Product& first = presents.front(); place > 0 && first.Type() == RewardType::Coins)
            if (const Products::Product& before = all[place - 1].rewards.front(); before.Type() == RewardType::Coins)
                first.count = std::max(first.count, before.count);
        return presents;
    }
    const std::vector<int>& coins = Save()->DailyBonus()->coins;
    if (door < coins.size() && coins[door] > 0) return {Products::Of(RewardType::Coins, coins[door])};
    return rewards;
}

bool DailyBonusController::IsCurrentAdvancedReward() const {
    return std::ranges::any_of(GetRewardList(), [](const Products::Product& product) {
        return bool(product.Source().As<Products::CustomizationSource>());
    });
}

void DailyBonusController::ReceiveReward() {
    if (!IsDoorWaiting()) return;
    const std::vector<Products::Product> presents = GetRewardList();
    const bool isSeenInGarden = IsCurrentAdvancedReward();
    const int day = CurrentDay();
    {
        const Hold together = Save()->SaveTogether();
        DailyBonusBlock& saved = *Save()->DailyBonus();
        saved.daysCounter = saved.lastRewardDay = day;
        saved.lastDateUpdated = DateOfToday();
        saved.coins.resize(std::max(saved.coins.size(), size_t(day)));
        saved.coins[size_t(day - 1)] = presents.front().Type() == RewardType::Coins ? presents.front().Count() : 0;
        Products::UseAll(presents);
    }
    Save()->SaveAll(false);
    Game()->UINotifications()->NotifyWindows();
    if (isSeenInGarden) return; // the garden reports it
    AnalyticsUtils::TrackRewards(presents, {"DailyBonus", [day](DTOReward& record) { record.dailyRewardDay = day; }});
}

// ---- The invitation

void DailyBonusController::Schedule() {
    if (GameController::HasInstance() && Game()->ScheduleController())
        Game()->ScheduleController()->Add(Ref<ISchedule>(this));
}

void DailyBonusController::Start() {
    if (!IsDoorWaiting() || !GameServer::Instance().ReachableAndOnline()) return;
    const Action<> open(this, [this] {
        if (IsDoorWaiting()) Open(); // he may have opened it at the stall meanwhile
    });
    // Who closes them is called again at the next start or on the next day, until he opens one. No door is lost by it.
    Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::LetterBoxes, "DailyBonus", open);
}

void DailyBonusController::Open() const {
    const Ref<BaseDialog> porch = Windows()->GetWindow(UIConstants::DIALOG_DAILY_BONUS);
    engine::Pictures pictures; // the numbers shouldn't hang there before their doors
    pictures.AddShownBy(porch->Object());
    pictures.Prepare([porch, scene = LastRewardDay() < 1 ? SettingsData()->firstScene : ""] {
        if (!scene.empty()) Windows()->GetWindow("CutSceneDialog")->OpenInQueue({}, {scene});
        if (porch) porch->OpenInQueue();
    });
}

void DailyBonusController::ForceSetCurrentDay(int day) const {
    Save()->DailyBonus()->daysCounter = day - (GetDaysFromLastUpdate() > 0);
    Save()->DailyBonus()->lastRewardDay = day - 1;
}
