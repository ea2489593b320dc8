/*
 * Gathers the figures of one try at a level and turns them into start and end records. The
 * constructor notes what is known beforehand, OnLevelStart starts the clock, and the event methods
 * add to `notes` as play goes on. On a win CacheMovesCount must run while the logic still has the
 * moves left; then one of the end methods adds purchases and ad views. GetLevelEndAnalyticsData
 * fills a copy of the notes with the outcome. CalculateIncompletedCoef stands apart and reads the
 * live board and goals.
 */
#include "match3/statistics/level_analytics.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "economy/resources/game_resources_controller.h"
#include "engine/text/format.h"
#include "match3/board/field_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/task_logic.h"
#include "match3/statistics/mechanics_collector.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

namespace M3 = Match3Engine;

std::optional<int> LevelEndAnalyticsData::GetBackOfficeTypeId() const {
    // Missing settings and a missing id end the same way: a log entry and no value.
    if (const auto settings = ResourceManager::GetAnalyticsSettings())
        if (const std::optional<int> id = settings->TryGetTypeId(match3Type, match3Key)) return id;
    AppUtils::LogToOrbisServer("ANALYTICS TYPE ID HAS NOT BEEN FOUND " +
                               engine::PrintValue(engine::TypeOf<Match3Type>(), &match3Type));
    return {};
}

Match3LevelAnalyticsCollector::Match3LevelAnalyticsCollector(const Ref<M3::LevelLogic>& logic) : levelLogic(logic) {
    notes.match3Type = LevelLoadController::GetMatch3Type();
    notes.match3Key = LevelLoadController::PromoType;
    notes.energySpeed = logic->MaxEnergyForRainbow();
    notes.losingStreak = HasSave() ? Save()->Progress()->losingStreak : 0;
    if (const auto& balance = LevelLoadController::Instance()->currLevelBalance) {
        notes.abGroup = balance->abGroup;
        notes.levelVersion = balance->level_version;
        notes.movesTotal = balance->steps;
        // A date of 0 means none, and levelDate then stays empty.
        if (balance->levelDate) notes.levelDate = DateTimeUtils::ParseIntDate(balance->levelDate);
    }
    // Entries with the same number add up: weights of 10 and 5 give 15.
    for (const Match3Level::Fruits& fruit : M3::Board()->fieldData->fruits)
        notes.ratios[fruit.num] += fruit.probability;
}

void Match3LevelAnalyticsCollector::OnLevelStart() {
    // NoteGoals records nothing before this is set, and the duration counts from here.
    analyticsStartTime = Clock::Now();
    MechanicsCollector mechanics;
    mechanics.CollectMechanics(*M3::Board()->fieldData);
    notes.mechString = mechanics.MechanicsToString();
    if (LivesController::HasInstance())
        notes.infinityLivesOnStart =
            std::max(0, LivesController::Instance()->GetInfinityLivesTimeLeft<StandardLives>());
}

// Without an AnalyticsController the use is not counted at all. The gold value grows by the
// booster's price at each use, whether it was bought or not.
void Match3LevelAnalyticsCollector::OnUseBooster(BoosterType type) {
    if (!AnalyticsController::HasInstance()) return;
    ++notes.boostersUsed;
    ++notes.boostUsage[type];
    notes.goldValue += ResourceManager::GetGameSettings()->GetBoosterPrice(type);
}

void Match3LevelAnalyticsCollector::OnTilesCollected(int count) {
    notes.tilesCollected += count;
    DebugLog(engine::Format("Achievement Tiles Collected - {0} ( +{1} )", notes.tilesCollected, count));
}

void Match3LevelAnalyticsCollector::CacheMovesCount() {
    cachedMovesCount = levelLogic->MovesCount();
    NoteGoals();
}

// The level's logic goes before its records are asked for.
void Match3LevelAnalyticsCollector::NoteGoals() {
    // When the logic is gone, is of another kind, or no move was made, the goals noted earlier
    // stay as they are.
    const auto logic = levelLogic.As<M3::CollectLevelLogic>();
    if (!logic || !analyticsStartTime) return;
    const auto isYogurt = [](const M3::CollectingProgressData& goal) { return goal.id == M3::ChipType::Yogurt; };
    notes.collectProgress = logic->Collecting();
    // Brings yogurt to the front and keeps the order of the rest: nut, yogurt, jam becomes yogurt,
    // nut, jam.
    std::stable_partition(notes.collectProgress.begin(), notes.collectProgress.end(), isYogurt);
    notes.isYogurtProgress = std::ranges::any_of(notes.collectProgress, isYogurt);
}

void Match3LevelAnalyticsCollector::OnLevelComplete(const M3::LevelFinishData& data) {
    notes.coinsEarned = data.coins;
    notes.keysEarned = data.addKeys;
    OnLevelEnd();
}

// Meant to run once for each try: the purchase figures are copied before the history is cleared,
// and the ad views are set to 0 as they are read, so a second run would note 0 views.
void Match3LevelAnalyticsCollector::OnLevelEnd() {
    NoteGoals();
    IAPHistory& history = *Save()->IAPHistory();
    notes.depositsCount = history.depositsBeforeLevel;
    notes.newDepositor = history.newDepositOnLevel;
    notes.gross = history.grossOnLevel;
    notes.isDepositor = history.IsDepositor();
    history.ClearBeforeLevels();
    notes.rewardedVideoViews = std::exchange(Game()->Ads()->livesViewsBeforeLevel, 0);
}

LevelStartAnalyticsData Match3LevelAnalyticsCollector::GetLevelStartAnalyticsData() const {
    return {.levelVersion = notes.levelVersion, .boostUsage = notes.boostUsage, .match3Type = notes.match3Type};
}

LevelEndAnalyticsData Match3LevelAnalyticsCollector::GetLevelEndAnalyticsData(LevelCompletedType completedType) const {
    // Works on a copy, so the notes stay as they were, but the bought boosters are cleared below
    // and a second record would lack them.
    LevelEndAnalyticsData record = notes;
    record.completedType = completedType;
    // Without a first move the duration comes out as 0; fractions of a second are cut off.
    record.durationSeconds = int(Clock::Now() - analyticsStartTime.value_or(Clock::Now()));
    record.movesLeftTotal = completedType == LevelCompletedType::Completed ? cachedMovesCount : 0;
    // The cached count stays 0 unless the level was won. Of 25 moves with 7 left, a win has spent
    // 18; a loss has spent all 25.
    record.movesSpent = record.movesTotal - cachedMovesCount;
    for (const auto& [type, count] : Game()->GameResources()->GetBoughtBoosters()) record.boostBought[type] = count;
    Game()->GameResources()->ClearBoughtBoosters();
    record.balance.FillParams(*Save()->SavesData());
    return record;
}

// The weight of one missing item in moves: at 0.3, ten chips of a colour count as three moves. Ids
// not named here weigh nothing.
float Match3LevelAnalyticsCollector::GetCoefByChipType(int id) {
    using namespace M3::ChipType;
    if (M3::IsColor(id)) return 0.3f;
    return id == Jam ? 3.f : id == Nut || id == Ground || id == Ladybug || id == Lizard ? 1.f : 0.f;
}

float Match3LevelAnalyticsCollector::CalculateIncompletedCoef() const {
    float blocks = 0, sum = 0;
    for (const Ref<M3::Piece>& piece : M3::Board()->GetItems<M3::Piece>()) {
        if (piece->Is(M3::Constants::YOGURT)) sum += 1;
        // Blocks of up to four layers count, each for three at most: four layers add 3, five add
        // nothing.
        if (piece->Is(M3::Constants::COLOR_BLOCK) && piece->Layers() <= 4)
            blocks += float(std::min(piece->Layers(), 3));
    }
    // An unfinished colour block goal adds the whole sum of blocks, however many it still needs;
    // other goals add what remains times its weight. Eight missing colour chips give 2.4, which is
    // near a win; one yogurt on the board makes it 3.4, which is not.
    if (const auto logic = levelLogic.As<M3::CollectLevelLogic>())
        for (const M3::CollectingProgressData& goal : logic->Collecting())
            if (const int remaining = goal.need - goal.collected; remaining > 0)
                sum += goal.id == M3::ChipType::ColorBlock ? blocks : float(remaining) * GetCoefByChipType(goal.id);
    return sum;
}
