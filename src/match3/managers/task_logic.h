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
    int eventCoins = 0;             // that events add to them
    int oldCoins = 0, oldStars = 0; // the player's coins and keys before
    int addKeys = 0;
};

// On the bus while a level runs, to hear of its course. Decisions to leave or go on reach only the first one, so that
// an event can come before the game's own. Each cares only for what it overrides; the rest lets everything go its way.
struct IMatch3TaskLogicHandler : virtual ITaskLogicHandler {
    virtual void PrepareField() {} // before the board is built
    virtual void Init(const Ref<LevelLogic>& logic) {}
    virtual void StartLevel() {}
    virtual Routine SetExtraBoosters() { co_return; }
    virtual void OnFirstMove() {}

    virtual void OnLevelWasFailed() {} // the moves ran out
    virtual void QuitLevel() {}
    // The player wants to leave; it decides what follows.
    virtual void TryExitFromLevel(const Action<>& tryAgainCallback, const Action<>& exitToMainScene) {
        tryAgainCallback();
    }

    // Before and after the moves that are left become coins.
    virtual void OnSendRewardsBeforeConvert() {}
    virtual void OnSendRewardsAfterConvert(int coinsCount) {}
    virtual void OnLevelWasFinished(LevelFinishData& data) {}
    virtual int EventCoins(int coins) const { return 0; }              // that it adds to so many, if the level is won
    virtual void FinishLevel(const Action<>& callback) { callback(); } // the result was seen
};

// The base of those that belong to no event.
class Match3TaskLogicHandler : public Watched, public IMatch3TaskLogicHandler {
public:
    int Prior() const override { return prior; }
    void SetPrior(int value) override { prior = value; }

    void Init(const Ref<LevelLogic>& logic) override { levelLogic = logic; }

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
    void OpenLevelCompleteWindow(const LevelFinishData& data, bool isHard);

    int finishedLevel = 0; // of the main ladder
};

} // namespace Match3Engine
