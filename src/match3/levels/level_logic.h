#pragma once
#include "match3/levels/level_data.h"

namespace Match3Engine {

class Chip;
class Slot;

// A piece that has left the board, as it is offered to the goals.
struct CollectItemData {
    int id = 0; // of the goal
    std::string mechSettingsName;
    Ref<SceneObject> item; // what is seen of it; may be none, or gone a moment later
    Vector3 bornPos, punchDir;
    bool simple = false; // it counts without a flight
    std::string onCollectSound;
};

// How far one goal has come.
struct CollectingProgressData {
    int id = 0;
    int collectedNow = 0, collected = 0; // have left the board, and have arrived
    int need = 0, priority = 0;
    bool IsTargetComplete() const { return collectedNow >= need; }
};

// The rules of the level that is played now. So far it only counts the moves.
class LevelLogic : public Component {
public:
    virtual void Initialize(int levelNum, const FieldData& fd);
    virtual void DeInitialize();
    virtual bool IsComplete() const { return false; }
    bool IsFinished() const { return false; }

    int MovesCount() const { return movesCount; }
    void SetMovesCount(int value);
    bool IsFirstMoveMaked() const { return firstMoveMaked; }
    void ProcessFirstMove() { firstMoveMaked = true; }
    void MovementIDChanged();

    // Whether anybody took it.
    virtual bool Collect(const CollectItemData& data) { return OnCollectItem.Ask(false, data); }
    virtual void CollectEnergy(int energy, Chip& chip) {}
    Question<bool, const CollectItemData&> OnCollectItem; // for what no goal takes

    bool RandomSlotForBombCondition(const Slot& slot) const;

protected:
    std::vector<int> lockReplaceIds; // colours that are wanted and don't fall any more

private:
    int movesCount = 0;
    bool firstMoveMaked = false;
};

// A level with goals. So far they count at once, and nothing ends it.
class CollectLevelLogic : public LevelLogic {
public:
    void Initialize(int levelNum, const FieldData& fd) override;
    bool IsComplete() const override;
    bool Collect(const CollectItemData& data) override;

    const std::vector<CollectingProgressData>& Collecting() const { return collecting; }
    // Null when the level has no such goal.
    CollectingProgressData* GetCollectingProgressData(int id);
    // The goals that are still open; with `lowProbability` only those of which little or nothing falls.
    std::vector<int> GetNeedCollectList(bool lowProbability) const;
    bool IsTileNeedForCompleteTarget(int id) const { return std::ranges::count(lockReplaceIds, id) > 0; }

    Event<> OnInitialized; // the goals are there

private:
    std::vector<CollectingProgressData> collecting;
};

} // namespace Match3Engine
