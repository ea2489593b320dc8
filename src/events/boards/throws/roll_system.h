#pragma once
#include "economy/products/products_pack.h"
#include "events/boards/throws/bets.h"

// Where a throw leads. First it is chosen how far, by what lies within reach; the way follows from that, and only then
// are dice thrown that show just so much.
namespace RollSystem {

// One field of a board.
struct ICell : Watched {
    virtual float Weight() const { return weight; } // among the prizes within reach
    std::vector<Products::Product> products;        // what lies on it now; empty: nothing
    int index = 0, score = 0;                       // points for whoever passes it
    int offset = 0;                                 // a way leads on from it, up or down by so many
    float weight = 0;
    bool isStart = false, isBox = false, isFinish = false;
};
using Way = std::vector<Shared<ICell>>;

// A special field, as content describes it.
struct CellData {
    static void Describe(ClassInfo<CellData>& c) { FIELDS(c, index, offset, weight, isBox, products, productsPack); }
    // A pack that draws does so anew each time, a look for the garden first if that is wished.
    std::vector<Products::Product> Draw(bool isNextRewardDecor) const;
    int index = 0, offset = 0;
    float weight = 0;
    bool isBox = false;
    std::vector<Products::Product> products;
    Ref<Products::BaseProductsPack> productsPack; // in the place of those
};
const CellData* CellAt(const std::vector<CellData>& cells, int index); // the first one, or null

// ---- How far

class IMoveLogic : public Watched {
public:
    virtual int Select(int position, int diceCount, const Way& cells) = 0;
};

// Sorts the moves within reach by what they lead to, and picks one.
class Reach {
public:
    void AddEmpty(int moves) { empty.push_back(moves); }
    void AddReward(int moves, float weight) { rewards.push_back({moves, weight}); }
    bool HasEmpty() const { return !empty.empty(); }
    bool HasReward() const { return !rewards.empty(); }
    int Empty() const;  // any
    int Reward() const; // by weight

private:
    struct Candidate {
        int moves;
        float weight;
    };
    std::vector<int> empty;
    std::vector<Candidate> rewards;
};

class MoveLogic : public IMoveLogic {
public:
    MoveLogic(float with, float without) : withRewardWeight(with), withoutRewardWeight(without) {}
    int Select(int position, int diceCount, const Way& cells) override;
    const float withRewardWeight, withoutRewardWeight;
};

// The lesson's throw: onto a prize that isn't a look, if there is one.
class FUEMoveLogic : public IMoveLogic {
public:
    int Select(int position, int diceCount, const Way& cells) override;
};
// Onto the nearest toy.
class FUEMoveLogicAlpaca : public FUEMoveLogic {
public:
    int Select(int position, int diceCount, const Way& cells) override;
};

// For testers.
class CheatMoveLogic : public IMoveLogic {
public:
    explicit CheatMoveLogic(int value) : value(value) {}
    int Select(int, int, const Way&) override { return value; }

private:
    const int value;
};

// ---- The board

struct RollData {
    int moves;
    Way path; // in the order of the steps. It outlives the board, which may be gone before anybody has walked there
    int WayTaken() const; // up or down by so many at its end; 0: none
};

class IRollController : public Watched {
public:
    Event<const RollData&> OnRoll; // the position is the new one already
    Event<int> OnLap;              // before that: how many rounds are done
    int Position = 0, Lap = 0, DiceCount = 1;
    const Way& Cells() const { return cells; }
    int StepsInLap() const { return int(cells.size()); }
    void SetMoveLogic(Shared<IMoveLogic> logic) { moveLogic = std::move(logic); }
    const Shared<IMoveLogic>& GetMoveLogic() const { return moveLogic; }
    void Roll();

protected:
    virtual Way GetPath(int moves) const = 0;
    virtual void CountLaps(const Way& path) {}
    Way cells;

private:
    Shared<IMoveLogic> moveLogic;
};

// A ring: who comes past its first field has done a round.
class RollController : public IRollController {
public:
    RollController(const std::vector<CellData>& cellDatas, int stepsInLap, int diceCount, int scorePerCell,
                   Bets::BetsController& bets);

protected:
    Way GetPath(int moves) const override;
    void CountLaps(const Way& path) override;
};

// ---- The board with ways up and down, which has an end

// First which kind of field, then which one. Only so many ways may be met on a board.
class VorudUruzadeMoveLogic : public IMoveLogic {
public:
    struct Weights {
        float reward = 1, nonReward = 1, snake = 0, stair = 0;
    };
    VorudUruzadeMoveLogic(const Weights& weights, int snakesLeft, int stairsLeft)
        : weights(weights), snakesLeft(snakesLeft), stairsLeft(stairsLeft) {}
    int Select(int position, int diceCount, const Way& cells) override;

private:
    const Weights weights;
    const int snakesLeft, stairsLeft;
};

class VorudUruzadeRollController : public IRollController {
public:
    VorudUruzadeRollController(const std::vector<CellData>& cellDatas, int stepsInLap, int diceCount);

protected:
    Way GetPath(int moves) const override;
};

} // namespace RollSystem
