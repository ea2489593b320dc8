#pragma once
#include "analytics/records/parameters.h"
#include "data/time/date_time.h"
#include "economy/booster_type.h"
#include "match3/levels/collecting_progress_data.h"
#include "match3/levels/match3_type.h"

namespace Match3Engine {
class LevelLogic;
struct LevelFinishData;
} // namespace Match3Engine

enum class LevelCompletedType { Failed, Completed, QuitToMenu, QuitGame };
using BoosterCounts = OrderedMap<BoosterType, int>;

// Names one level of one row.
struct LevelCondition {
    Match3Type match3Type = Match3Type::Default;
    std::string match3TypeKey;
    int match3Level = 0;
};

struct LevelStartAnalyticsData {
    int levelVersion = 0;
    std::string challengeId;
    int challengeResets = 0;
    BoosterCounts boostUsage;
    Match3Type match3Type = Match3Type::Default;
};

struct LevelEndAnalyticsData {
    int BoostUsage(BoosterType type) const { return boostUsage.contains(type) ? boostUsage.at(type) : 0; }
    int GetLevelType() const { return int(match3Type) + 1; }
    // None, and an error, when the settings have no id for its row.
    std::optional<int> GetBackOfficeTypeId() const;

    // ---- Which level
    Match3Type match3Type = Match3Type::Default;
    std::string match3Key, abGroup, mechString;
    int levelVersion = 0;
    std::optional<DateTime> levelDate;
    OrderedMap<int, int> ratios; // the weights of its colours
    bool isTutorial = false;
    std::optional<int> streakStep;
    std::string dailyGroupId, weeklyGroupId, monthlyGroupId;

    // ---- How it went
    LevelCompletedType completedType = LevelCompletedType::Failed;
    std::vector<Match3Engine::CollectingProgressData> collectProgress; // yogurt first
    bool isYogurtProgress = false;
    int durationSeconds = 0, tries = 0, refillCount = 0, losingStreak = 0, infinityLivesOnStart = 0;
    int movesTotal = 0, movesSpent = 0, movesLeftTotal = 0, addMovesSpent = 0, addMovesPurchased = 0;
    int energyCounter = 0, energySpeed = 0, tilesCollected = 0, bombsExploded = 0, fruitmixesUsed = 0;

    // ---- What it cost and brought
    int boostersUsed = 0, coinsSpent = 0, goldValue = 0, coinsEarned = 0, keysEarned = 0;
    BoosterCounts boostUsage, boostBought;
    int depositsCount = 0, rewardedVideoViews = 0;
    bool newDepositor = false, isDepositor = false;
    float gross = 0;
    BalanceParams balance;
};

// Notes what happens in one try at a level, for the outlets that ask for its records.
class Match3LevelAnalyticsCollector {
public:
    explicit Match3LevelAnalyticsCollector(const Ref<Match3Engine::LevelLogic>& logic);

    void OnLevelStart(); // its first move
    void OnMoveCountChanged() { fueKey.clear(); }
    void OnEnergyCollected() { ++notes.energyCounter; }
    void OnUseBooster(BoosterType type);
    void OnTilesCollected(int count);
    void OnBombsExploded(int count) { notes.bombsExploded += count; }
    void OnFruitmixesUsed(int count) { notes.fruitmixesUsed += count; }
    void OnTurnsRefill() { ++notes.tries; }
    void OnReturnLizard() { ++notes.tries; }
    void OnTutorStepSeen() { notes.isTutorial = true; }
    void OnTutorCompleted(std::string key) { fueKey = std::move(key); }
    void SetStreakStep(int step) { notes.streakStep = step; }
    void CacheMovesCount(); // it is won

    void OnLevelComplete(const Match3Engine::LevelFinishData& data);
    void OnLevelFail() { OnLevelEnd(); }
    void OnLevelQuit() { OnLevelEnd(); }

    int TotalTries() const { return notes.tries; }
    LevelStartAnalyticsData GetLevelStartAnalyticsData() const;
    // Also forgets which boosters were bought.
    LevelEndAnalyticsData GetLevelEndAnalyticsData(LevelCompletedType completedType) const;

    // How much is still missing, in about the moves that it takes.
    float CalculateIncompletedCoef() const;
    static float GetCoefByChipType(int id);
    bool IsLevelNearWin() const { return CalculateIncompletedCoef() <= STATS_NEAR_WIN_MAX_COEF; }

private:
    static constexpr float STATS_NEAR_WIN_MAX_COEF = 3;
    void OnLevelEnd();
    void NoteGoals();

    Ref<Match3Engine::LevelLogic> levelLogic;
    LevelEndAnalyticsData notes; // as far as they are known
    std::optional<double> analyticsStartTime;
    int cachedMovesCount = 0;
    std::string fueKey; // of a tutorial that ended in this move
};
