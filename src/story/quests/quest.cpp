/*
 * Carries one quest from Locked through Available and Building to Complete. Incoming links count
 * requiredQuests down until the quest opens; its own links fire when it starts and when it
 * completes, which is how one quest leads to the next. Building time runs beside this: endTime
 * says when it is over, duration becomes 0 once the building is ready, and Update compares the
 * clock with endTime and ties the quest to the building that shows it.
 */
#include "story/quests/quest.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/products/products_pack.h"
#include "location/buildings/building.h"
#include "location/location_controller.h"
#include "story/quests/quest_system.h"
#include "story/quests/story_analytics.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace {

void TellDevelopers(const char* what, const Quest& quest) {
    const Ref<GeneralSettings> settings = ResourceManager::GetGeneralSettings();
    if (settings && settings->DebugMode) Log::Warning(std::string("Quest ") + what + " (id: " + quest.id + ")");
}

Shared<HUDManager> HudIfAny() { return UIMainController::HasInstance() ? Windows()->HUDManager : nullptr; }

std::vector<Shared<Quest>> Linked(const std::vector<std::string>& names) {
    return QuestSystem::HasInstance() ? QuestSystem::Instance()->GetQuestsByNames(names) : std::vector<Shared<Quest>>();
}

} // namespace

int Quest::GetQuestMoneyPrice() const {
    return canBuy ? priceKeys * ResourceManager::GetGameSettings()->BuyQuestPrice : 0;
}

Ref<Products::ProductsPack> Quest::GetRewardPack() const {
    if (rewardId.empty()) return {};
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<Products::ProductsPack>("settings", rewardId, false);
}

// ---- Its way

bool Quest::Play(const std::string& scenario) {
    if (scenario.empty() || !ActionManager::HasInstance()) return false;
    if (!ActionManager::Instance()->ReadXMLListSc(scenario, shared_from_this())) return false;
    ActionManager::Instance()->Start();
    return true;
}

void Quest::MakeAvailable(bool execute) {
    // Each call counts, even for a quest that is already open. With two links the first call goes
    // from 2 to 1 and returns, the second reaches 0 and opens it. The status check keeps a running
    // or complete quest from being set back.
    if (--requiredQuests > 0 || status != QuestState::Locked) return;
    status = QuestState::Available;
    // Loading stops here: it only replays the links, so no scenario or badge may come up again.
    if (!execute) return;
    Play(actionsOnAvailable);
    if (GameController::HasInstance() && Game()->UINotifications())
        Game()->UINotifications()->SetViewedNotifier("Quests", false);
}

void Quest::Start(bool forceComplete, bool saveWhenComplete, bool skippedByCoins, bool isUnlockedByFriendies,
                  QuestType type) {
    questType = type;
    AnalyticsUtils::questAnalyticsData.Init();
    Start({forceComplete, saveWhenComplete, skippedByCoins, isUnlockedByFriendies});
}

void Quest::Start(QuestLaunchParams params) {
    launchParams = params;
    TellDevelopers("started", *this);
    status = QuestState::Building;
    Play(actionsOnStart);
    // Fired before Complete, so a quest without building time opens these ahead of its
    // questsOnFinish.
    for (const Shared<Quest>& next : Linked(questsOnStart)) next->MakeAvailable(true);
    if (params.forceComplete) duration = 0;
    if (duration == 0) Complete(params.saveWhenComplete);
    if (const auto hud = HudIfAny()) hud->ShowHideInteriorIcons(false);
}

void Quest::Complete(bool saveWhenComplete) {
    // Without a building name Update leaves the quest alone from now on.
    timedBuilding.clear();
    if (IsComplete()) return;
    TellDevelopers("completed", *this);
    timerActive = false;
    // Set before anything is played, linked or saved, so that all of it finds the quest complete.
    status = QuestState::Complete;
    if (Play(actionsOnFinish)) {
        ActionManager::Instance()->AddQuestFinishFinalActions(shared_from_this());
        ActionManager::Instance()->Start();
    }
    for (const Shared<Quest>& next : Linked(questsOnFinish)) {
        next->MakeAvailable(true);
        next->TrackQuestGetAction();
    }
    if (!QuestSystem::HasInstance()) return;
    QuestSystem::Instance()->RunZeroQuests();
    if (saveWhenComplete) QuestSystem::SaveProgress();
}

void Quest::OnQuestCompleted() {
    if (const auto hud = HudIfAny()) {
        hud->ShowHideInteriorIcons(true);
        hud->UpdateBuildingInteriorIconsWithDelay(true);
    }
    OnCompleted.RaiseOnce(shared_from_this());
}

// ---- Building time

Shared<Building> Quest::FindTimedBuilding() const {
    return Game()->Locations() ? Game()->Locations()->GetBuildingByName(timedBuilding) : nullptr;
}

void Quest::TakeSite(const Shared<Building>& building) {
    // Lets Update notice when the location has made a new object for the same building.
    site = building;
    building->StartTimedBuild(shared_from_this());
}

void Quest::StartTimer() {
    if (duration == 0) return Complete(true);
    TellDevelopers("timer started", *this);
    timerActive = true;
    const Shared<Building> building = FindTimedBuilding();
    if (!building) return;
    TakeSite(building);
    // A point in time, not a countdown, so building goes on while the game is closed.
    endTime = DateTimeUtils::GetCurrentTime() + duration;
    QuestSystem::SaveProgress();
}

void Quest::RestartTimer(int64_t newEndTime) {
    if (timedBuilding.empty()) return;
    TellDevelopers("timer restarted", *this);
    const Shared<Building> building = FindTimedBuilding();
    if (!building) return;
    ResumeTimer(timedBuilding, newEndTime);
    TakeSite(building);
}

void Quest::ResumeTimer(const std::string& building, int64_t savedEndTime) {
    timedBuilding = building;
    endTime = savedEndTime;
    timerActive = true;
    // 0 would mean ready, so an end that has already passed becomes 1 second. The next Update then
    // finds the clock past endTime and lets the building time out as usual.
    duration = std::max(1, DateTimeUtils::GetSecondsLeft(endTime));
}

// The price depends on the time left, so it is asked before duration becomes 0. Nothing changes
// when the coins don't suffice.
bool Quest::SkipTimer() {
    // The coins are saved together with what they bought.
    if (!Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(GetSkipPrice(), true, true)) return false;
    TellDevelopers("timer skipped", *this);
    duration = 0;
    timerActive = false;
    if (const Shared<Building> building = FindTimedBuilding()) building->BuildTimerTimeout(true);
    QuestSystem::SaveProgress();
    return true;
}

void Quest::Update() {
    if (timedBuilding.empty() || !Game()->GameStarted()) return;
    const Shared<Building> building = FindTimedBuilding();
    // A building made anew knows nothing of this quest. It is told again, and if the time was
    // already over, the timeout is repeated for it.
    if (building && site != building.get()) {
        TakeSite(building);
        if (duration == 0) building->BuildTimerTimeout(false);
    }
    if (!timerActive || duration == 0 || DateTimeUtils::GetCurrentTime() <= endTime) return;
    // With no building to show the result there is nothing to wait for.
    if (!building) return Complete(true);
    timerActive = false;
    duration = 0;
    building->BuildTimerTimeout(false);
}

int Quest::GetRemainingTime() const { return DateTimeUtils::GetSecondsLeft(GetEndTime()); }
int Quest::GetSkipPrice() const { return ResourceManager::GetGameSettings()->GetSpeedUpPrice(GetRemainingTime()); }

// ---- Analytics

void Quest::TrackQuestGetCall() const { StoryAnalytics::QuestGet(StoryAnalytics::RecordOf(*this)); }

void Quest::TrackQuestGetAction() {
    if (ActionManager::HasInstance())
        ActionManager::Instance()->AddTrackQuestGetActions(shared_from_this(), StoryAnalytics::RecordOf(*this));
}
