#pragma once
#include "match3/kinds/ability.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Sits on a chip, and every few moves crawls to one beside it, which it leaves in ice. A blast sends it into its shell
// for a while; one more, and it is caught.
class Snail : public Ability, public IPower {
public:
    enum class State : uint8_t { Idle, Moving, Sleeping };
    static void Describe(ClassInfo<Snail>& c);
    void SetUp(const CellData& cell) override;
    State GetState() const { return state; }
    int Power() const override { return 2; }
    void SetPower(int power) override {}
    int Layers() const override { return state == State::Sleeping ? 1 : 2; }

    // A move has passed.
    void TryMove();
    // Whether it may crawl from that slot to that side.
    bool TargetSlot(const Slot& slot, Side side) const;

    bool OnExplode() override { return state != State::Moving && OnInteract(); }
    bool OnInteract() override; // also while it crawls
    bool OnClear() override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    void PlayIdleAnimation(bool queued) override;

private:
    void ChangeState(State next, const char* clip);
    Slots Targets() const;
    void SetLocker(Chip& chip) const;
    Routine Crawl();

    float movingSpeed = 1; // units a second
    int moveFrequency = 0, sleepMoves = 0, maxIceLevel = 4;
    State state = State::Idle;
    int movesLeft = 0; // of waiting or sleeping
    RoutineHandle crawl;
};

class SnailMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override { complete = true; }
    void Process() override { Work(Move()); }

private:
    Routine Move();
};

} // namespace Match3Engine
