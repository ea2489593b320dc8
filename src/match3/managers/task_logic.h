#pragma once
#include "events/bus/handlers.h"

namespace Match3Engine {

class LevelLogic;

// What a won level brought.
struct LevelFinishData {
    int levelNum = 0;
    int bonus1count = 0; // coins for completing it
    int bonus2count = 0; // coins beyond those
    int bonus3count = 0; // of these, what the power-ups paid
    int coins = 0;       // all together
    int tPoints = 0;
    int oldCoins = 0, oldStars = 0; // the player's coins and keys before
    int addKeys = 0;
};

// On the bus while a level runs, to hear of its course. Decisions to leave or go on reach only the first one, so that
// an event can come before the game's own.
struct IMatch3TaskLogicHandler : ITaskLogicHandler {
    virtual void PrepareField() = 0; // before the board is built
    virtual void Init(const Ref<LevelLogic>& logic) = 0;
    virtual void StartLevel() = 0;
    virtual Routine SetExtraBoosters() = 0;
    virtual void OnFirstMove() = 0;

    virtual void OnLevelWasFailed() = 0; // the moves ran out
    virtual void QuitLevel() = 0;
    // The player wants to leave; it decides what follows.
    virtual void TryExitFromLevel(const Action<>& tryAgainCallback, const Action<>& exitToMainScene) = 0;

    // Before and after the moves that are left become coins.
    virtual void OnSendRewardsBeforeConvert() = 0;
    virtual void OnSendRewardsAfterConvert(int coinsCount) = 0;
    virtual void OnLevelWasFinished(LevelFinishData& data) = 0;
    virtual void FinishLevel(const Action<>& callback) = 0; // the result was seen
};

// One that lets everything go its way.
class Match3TaskLogicHandler : public Watched, public IMatch3TaskLogicHandler {
public:
    int Prior() const override { return prior; }
    void SetPrior(int value) override { prior = value; }

    void PrepareField() override {}
    void Init(const Ref<LevelLogic>& logic) override { levelLogic = logic; }
    void StartLevel() override {}
    Routine SetExtraBoosters() override { co_return; }
    void OnFirstMove() override {}
    void OnLevelWasFailed() override {}
    void QuitLevel() override {}
    void TryExitFromLevel(const Action<>& tryAgainCallback, const Action<>&) override { tryAgainCallback(); }
    void OnSendRewardsBeforeConvert() override {}
    void OnSendRewardsAfterConvert(int coinsCount) override {}
    void OnLevelWasFinished(LevelFinishData& data) override {}
    void FinishLevel(const Action<>& callback) override { callback(); }

protected:
    Ref<LevelLogic> levelLogic;

private:
    int prior = 0;
};

// The game's own: it pays a win and saves it, and opens the windows of both outcomes.
class LevelFinishHandler : public Match3TaskLogicHandler {
public:
    static constexpr int DEFAULT_FINISH_PRIOR = 50;
    int Prior() const override { return DEFAULT_FINISH_PRIOR; }

    void Init(const Ref<LevelLogic>& logic) override;
    void OnLevelWasFinished(LevelFinishData& data) override;
    void OnLevelWasFailed() override;

    // A level is won some seconds before its finale has counted the coins. Meanwhile the save says what is certain
    // already, and if the game ends then, the next session pays that.
    static void PromiseWin(int coins);
    static void PayPromisedWin();

private:
    static void Pay(LevelFinishData& data);
    void OpenLevelCompleteWindow(const LevelFinishData& data);

    int finishedLevel = 0; // of the main ladder
};

} // namespace Match3Engine
