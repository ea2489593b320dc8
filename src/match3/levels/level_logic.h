#pragma once
#include "economy/booster_type.h"
#include "match3/levels/goods.h"
#include "match3/levels/level_data.h"

class Match3LevelAnalyticsCollector;

namespace Match3Engine {

class Bomb;
class Chip;
class EffectBase;
class Slot;

// One unit of a goal, as a piece hands it in.
struct CollectItemData {
    int id = 0;
    std::string mechSettingsName; // the kind whose picture flies
    Ref<SceneObject> item;        // else it is this one's
    Vector3 bornPos, punchDir;
    bool simple = false; // nothing flies
    std::string onCollectSound;
};

// The rules of the level that is played: its moves, the energy that brings rainbows, how it is lost, and its finale. It
// is reached as Logic() and ends with the session. Where there is no HUD, it counts but never ends the level.
class LevelLogic : public Component {
public:
    static constexpr int COIN_ID = 14; // the crate into which the finale pays

    // After the board is built.
    virtual void Initialize(int levelNum, const FieldData& fd);
    virtual void DeInitialize();
    int CurrLevelId() const { return currLevelId; }
    const Shared<Match3LevelAnalyticsCollector>& AnalyticsCollector() const { return analyticsCollector; }

    // The task logics set these.
    bool ConvertLeftMovesToPowerups = false;
    bool CheckLevelWasStarted = false;   // the save knows that the level has begun, and that it was won
    bool RewardForLevelComplete = false; // the finale pays coins
    bool NonSpentEnergyOnFinish = false; // no rainbow comes after the win

    // ---- Moves. One less lets the pieces have their turn; at 0 the level fails, once the board is at rest.
    int MovesCount() const { return movesCount; }
    void SetMovesCount(int value);
    void AddExtraMoves(int value);
    void ProcessFirstMove();
    bool IsFirstMoveMaked() const { return isFirstMoveMaked; }
    Event<> OnFirstMoveMaked;
    void MovementIDChanged();
    int FailsCount() const { return failsCount; } // how often they ran out
    // Lets the level go on; false for goods that it doesn't know.
    virtual bool ApplyGoods(const Goods& goods);

    // ---- Power-ups before the first move
    bool BombSelected = false, LightningSelected = false, DynamiteandLightningSelected = false,
         MegaBombSelected = false, DepthBombSelected = false;
    void AddBoostersOnField();
    // Whether the player takes one along; it is spent with the first move.
    bool CheckBoosterForAddingToField(BoosterType boosterType);

    // ---- Where a power-up may take a fruit's place
    bool ReplaceSlotCondition(const Slot& slot) const;
    bool RandomSlotForBombCondition(const Slot& slot) const;
    bool RandomSlotForRainbowCondition(const Slot& slot) const;
    Ref<Slot> GenerateRainbowSlot() const;
    // No more of that colour will fall, and a goal or a bottle wants it.
    bool IsTileNeedForCompleteTarget(int id) const { return std::ranges::count(lockReplaceIds, id) > 0; }

    // ---- What pieces hand in. True when somebody took it.
    virtual bool Collect(const CollectItemData& data) { return OnCollectItem.Ask(false, data); }
    Question<bool, const CollectItemData&> OnCollectItem; // for what no goal wants

    // ---- Energy (level_logic_energy.cpp). After the win, power-ups pay coins instead.
    virtual void CollectEnergy(int amount, Chip& chip);
    int MaxEnergyForRainbow() const { return maxEnergyForRainbow; } // 0: the level has no vase
    Event<int> OnCollectEnergy;

    // ---- The end (level_logic_finale.cpp)
    virtual bool IsComplete() const { return false; }
    bool IsFinished() const { return finished; } // the finale has begun
    void TryFinishLevel();
    // `forceFinish` is for testers: whatever the goals say, and for at most 100 coins.
    void Finish(bool forceFinish);
    virtual Routine CollapseAllPowerups();
    virtual Routine ConvertLastMovesToPowerups();

protected:
    void PromiseWin() const;
    static bool IsJudged();
    std::vector<int> lockReplaceIds;

private:
    Routine FailureRoutine();
    Routine AddBoostersRoutine();
    void PlaceBoosters();

    Routine CollectEnergyFromBombs(Vector3 from, int particles, int amount);
    Routine SpentEnergyRoutine();
    Routine BringRainbow(Ref<Slot> slot);
    void ShowEnergy() const;
    void CheckForExplosionChain(const Bomb& bomb);
    Routine ExplosionChainRoutine(int ofMove);

    Routine FinishLevelRoutine(bool forceFinish);
    Routine PayMoves();
    Routine Cheer();
    void CollectCoinsFromBombs(Vector3 from, int coinsCount);
    Routine FlyCoin(Vector3 from, bool fromBomb);
    void OnLevelFinished();

    int currLevelId = 0;
    Shared<Match3LevelAnalyticsCollector> analyticsCollector;

    int movesCount = 0, failsCount = 0;
    bool isFirstMoveMaked = false;
    RoutineHandle failure;

    int energy = 0, maxEnergyForRainbow = 10;
    bool spendingEnergy = false;
    int lastChainMove = -1, chainLength = 0;
    bool hasExplosionChain = false;

    bool finished = false;
    int rewardForLevelComplete = 50, collectedCoinsCount = 0, collectedBombsCount = 0;
    Holds coinsInFlight;
};

} // namespace Match3Engine
