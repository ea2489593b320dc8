#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/board/field_assistant.h"

namespace Match3Engine {

class SlotGenerator;
struct CollectingProgressData;

// What a kind of piece does for the level as a whole: it spreads, wanders, or keeps the refill from bringing too many.
// A level has one for each kind that needs it, and it ends with the level.
class LevelMiniLogic : public Component {
public:
    // The board is built; the goals come afterwards, with the level logic's OnInitialized.
    virtual void Initialize(const FieldData& fd) {}
    // After every move but the last.
    virtual void Process() {}
    virtual bool IsComplete() const { return complete; }
    virtual bool IsFailed() const { return failed; }
    virtual void ResetAll();

    // Its step after a move is under way.
    bool IsWork() const { return work.IsRunning(); }

protected:
    // Starts that step, unless the last one still runs.
    void Work(Routine step);
    // Ends when the board is still at a look taken 0.2 s after the start, or after it last came to rest.
    static Routine WaitForStillBoard();

    bool complete = false, failed = false;

private:
    RoutineHandle work;
};

// Lets the refill bring the pieces of a goal while the board has room for them and the goal wants more.
class SpawnRestrictionMiniLogicBase : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;
    void ResetAll() override;
    void ManualSetGoal(const Match3Level::Goal& given) { goal = given; }

protected:
    // The kind's record in the level; null without one.
    virtual const Match3Level::Goal* GetGoal(const FieldData& fd) const = 0;
    // Sets `chipId`, and `spawnIds` if they differ from it.
    virtual void InitChip() = 0;
    virtual int CountOnField() const = 0;
    virtual bool IsEnoughToReachGoal() const;

    std::optional<Match3Level::Goal> goal;
    int chipId = -1;           // of the goal
    std::vector<int> spawnIds; // what the refill brings for it
    int bornChance = 0, maxOnField = 0;

private:
    void SetCollectData();
    void ChipGenerationHandler(SlotGenerator& slotGenerator);
};

template <class T> class SpawnRestrictionMiniLogic : public SpawnRestrictionMiniLogicBase {
protected:
    int CountOnField() const override { return Board()->GetCachedItemsCount<T>(); }
};

// Makes the mini-logics that a level asks for and runs them, always in the order of its table.
class MiniLogicAssistant : public MonoSingleton<MiniLogicAssistant> {
public:
    void Initialize(const FieldData& fd);
    void DeInitialize();
    // Unless there is one of that class.
    void AddMiniLogic(const engine::Class& itsClass, const FieldData& fd);

    const std::vector<Ref<LevelMiniLogic>>& GetMiniLogics() const { return miniLogics; }
    template <class T> Ref<T> GetMiniLogic() const { return Get<T>(); }
    template <class T> bool HasMiniLogic() const { return bool(Get<T>()); }

    void ProcessMiniLogic();
    bool IsAllMiniLogicsComplete() const;
    bool IsAnyWorking() const;

private:
    std::vector<Ref<LevelMiniLogic>> miniLogics;
};

} // namespace Match3Engine
