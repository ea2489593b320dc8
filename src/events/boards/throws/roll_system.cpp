/*
 * Decides how far a throw goes and moves the player along the board. Roll asks the move logic for
 * a number of steps, lets the controller turn it into a path, and takes the path's last field as
 * the new position. The logics look at the fields within reach and pick among them by weight, so
 * the result is not a sum of fair dice. One controller runs on a ring and starts again behind the
 * last field; the other stops at its end and follows ways up and down.
 */
#include "events/boards/throws/roll_system.h"

#include "economy/products/nested_packs.h"
#include "economy/products/product_sources.h"

namespace RollSystem {

// Null when no data names this index; the field then keeps its default values.
const CellData* CellAt(const std::vector<CellData>& cells, int index) {
    const auto found = std::ranges::find(cells, index, &CellData::index);
    return found == cells.end() ? nullptr : &*found;
}

// A constructed pack is the only one that heeds the flag. Any other pack gives its base products,
// and the field's own list counts only without a pack.
std::vector<Products::Product> CellData::Draw(bool isNextRewardDecor) const {
    if (const auto drawn = productsPack.As<Products::DiceConstructedProductsPack>())
        return drawn->GetProducts(isNextRewardDecor);
    return productsPack ? productsPack->GetBaseProducts() : products;
}

// ---- How far

static constexpr int Faces = 6;

// Needs at least one empty field in reach; each is equally likely.
int Reach::Empty() const { return empty[size_t(Random::Range(0, int(empty.size())))]; }

// Needs at least one reward. With weights 1 and 3 a draw of 2.5 leaves 1.5 after the first and
// goes below zero at the second, which is taken.
int Reach::Reward() const {
    float total = 0;
    for (const Candidate& one : rewards) total += one.weight;
    float left = Random::Range(0.f, total);
    for (const Candidate& one : rewards)
        if ((left -= one.weight) <= 0) return one.moves;
    return rewards.back().moves; // sums of fractions may miss the whole by a little
}

// On a ring it goes on behind the last field.
static const ICell& Landing(const Way& cells, int position, int moves) {
    // From field 18 of 20, 5 moves land on 23 % 20 = 3.
    return *cells[size_t(position + moves) % cells.size()];
}

int MoveLogic::Select(int position, int diceCount, const Way& cells) {
    Reach reach;
    // One die reaches 1 to 6 fields ahead, two reach 2 to 12.
    for (int moves = diceCount; moves <= Faces * diceCount; ++moves) {
        const ICell& cell = Landing(cells, position, moves);
        if (cell.products.empty())
            reach.AddEmpty(moves);
        else
            reach.AddReward(moves, cell.Weight());
    }
    if (reach.HasEmpty()) {
        // With weights 3 for a reward and 1 for none, a draw above 3 picks an empty field, a
        // quarter of the time. The draw decides only when both kinds are in reach.
        const float draw = Random::Range(0.f, withRewardWeight + withoutRewardWeight);
        if (draw > withRewardWeight || !reach.HasReward()) return reach.Empty();
    }
    return reach.Reward();
}

template <class Source> static bool Has(const ICell& cell) {
    return std::ranges::any_of(cell.products,
                               [](const auto& product) { return bool(product.Source().template As<Source>()); });
}

// Fields with a building skin are passed over. A reward is taken whenever there is one, then an
// empty field; if only skins are in reach, the shortest throw is left.
int FUEMoveLogic::Select(int position, int diceCount, const Way& cells) {
    Reach reach;
    for (int moves = diceCount; moves <= Faces * diceCount; ++moves) {
        const ICell& cell = Landing(cells, position, moves);
        if (cell.products.empty())
            reach.AddEmpty(moves);
        else if (!Has<Products::BuildingSkinSource>(cell))
            reach.AddReward(moves, cell.Weight());
    }
    return reach.HasReward() ? reach.Reward() : reach.HasEmpty() ? reach.Empty() : diceCount;
}

int FUEMoveLogicAlpaca::Select(int position, int diceCount, const Way& cells) {
    // Takes the nearest toy without any draw.
    for (int moves = diceCount; moves <= Faces * diceCount; ++moves)
        if (Has<Products::AlpacaToySource>(Landing(cells, position, moves))) return moves;
    return FUEMoveLogic::Select(position, diceCount, cells);
}

// ---- The board

int RollData::WayTaken() const {
    // When a way was taken, the path ends with its foot and the field it leads to: foot 7 with
    // offset 5, then 12, gives 5. After plain steps the last two differ by one and the foot's
    // offset is 0, so the answer is 0.
    const size_t count = path.size();
    if (count < 2) return 0;
    const ICell &foot = *path[count - 2], &end = *path[count - 1];
    return end.index == foot.index + foot.offset ? foot.offset : 0;
}

void IRollController::Roll() {
    // The path must be made before Position changes, as it is counted from there. It must also
    // hold at least one field, since its last one is read. Listeners of both events already find
    // the new position, and laps are told before the roll.
    const int moves = moveLogic->Select(Position, DiceCount, cells);
    const RollData roll{moves, GetPath(moves)};
    Position = roll.path.back()->index;
    CountLaps(roll.path);
    OnRoll.Raise(roll);
}

namespace {

// Several things on one field: the higher the stake, the harder it is to meet.
struct Cell : ICell {
    // At weight 6 and a stake of 3, a field with two products weighs 2; a field with one keeps its
    // 6.
    float Weight() const override { return products.size() > 1 ? weight / float(betMultiplier) : weight; }
    int betMultiplier = 1;
};

} // namespace

RollController::RollController(const std::vector<CellData>& cellDatas, int stepsInLap, int diceCount, int scorePerCell,
                               Bets::BetsController& bets) {
    DiceCount = diceCount;
    for (int i = 0; i < stepsInLap; ++i) {
        const auto cell = MakeShared<Cell>();
        cell->index = i;
        cell->score = scorePerCell;
        cell->isStart = i == 0;
        if (const CellData* data = CellAt(cellDatas, i)) {
            cell->weight = data->weight;
            cell->isBox = data->isBox;
        }
        // Keeps the field's stake in step with the chosen bet, for Weight to use; no bet counts as
        // 1.
        bets.OnBetChanged.Add(cell.get(), [cell = cell.get()](Bets::BetsController::Bet bet) {
            cell->betMultiplier = bet ? std::max(bet->Multiplier, 1) : 1;
        });
        cells.push_back(cell);
    }
}

// The starting field is left out and the landing field is included.
Way RollController::GetPath(int moves) const {
    Way path;
    for (int i = 1; i <= moves; ++i) path.push_back(cells[size_t(Position + i) % cells.size()]);
    return path;
}

// Passing the first field counts as much as landing on it: from 18 of 20, 5 moves visit 19, 0, 1,
// 2 and 3, which is one lap.
void RollController::CountLaps(const Way& path) {
    for (const Shared<ICell>& cell : path)
        if (cell == cells.front()) OnLap.Raise(++Lap);
}

// ---- With ways up and down

int VorudUruzadeMoveLogic::Select(int position, int diceCount, const Way& cells) {
    const int steps = int(cells.size()), farthest = Faces * diceCount;
    // Whatever is thrown leads to the end.
    if (position + diceCount >= steps) return Random::Range(diceCount, farthest + 1);

    Reach fields, snakes, stairs;
    for (int moves = diceCount; moves <= farthest && position + moves < steps; ++moves) {
        const ICell& cell = *cells[size_t(position + moves)];
        if (cell.offset > 0) {
            // Ways are kept apart from plain fields whatever lies on them, and are drawn evenly.
            // With none left of a kind, its feet are no candidates.
            if (stairsLeft > 0) stairs.AddEmpty(moves);
        } else if (cell.offset < 0) {
            if (snakesLeft > 0) snakes.AddEmpty(moves);
        } else {
            if (cell.products.empty())
                fields.AddEmpty(moves);
            else
                fields.AddReward(moves, cell.Weight());
        }
    }
    struct Kind {
        const Reach& reach;
        bool isReward;
        float weight;
    };
    // Only kinds within reach take part, so the weights of the others don't count. With reward 5,
    // nonReward 3 and snake 2, a draw of 6 leaves 1 after the rewards and falls below zero at the
    // empty fields.
    std::vector<Kind> kinds;
    if (fields.HasReward()) kinds.push_back({fields, true, weights.reward});
    if (fields.HasEmpty()) kinds.push_back({fields, false, weights.nonReward});
    if (snakes.HasEmpty()) kinds.push_back({snakes, false, weights.snake});
    if (stairs.HasEmpty()) kinds.push_back({stairs, false, weights.stair});
    if (kinds.empty()) return diceCount; // all ways that are left are such that may not be met any more
    float total = 0;
    for (const Kind& kind : kinds) total += kind.weight;
    float left = Random::Range(0.f, total);
    const auto chosen = std::ranges::find_if(kinds, [&](const Kind& kind) { return (left -= kind.weight) <= 0; });
    // Rounding may leave a little over after the last kind, which is then taken.
    const Kind& kind = chosen == kinds.end() ? kinds.back() : *chosen;
    return kind.isReward ? kind.reach.Reward() : kind.reach.Empty();
}

VorudUruzadeRollController::VorudUruzadeRollController(const std::vector<CellData>& cellDatas, int stepsInLap,
                                                       int diceCount) {
    DiceCount = diceCount;
    for (int i = 0; i < stepsInLap; ++i) {
        const auto cell = MakeShared<ICell>();
        cell->index = i;
        cell->isStart = i == 0;
        cell->isFinish = i == stepsInLap - 1;
        if (const CellData* data = CellAt(cellDatas, i)) {
            cell->weight = data->weight;
            cell->offset = data->offset;
            cell->isBox = data->isBox;
            // Drawn once, while the board is built, so the move logic can tell fields with
            // products from empty ones.
            cell->products = data->Draw(false);
        }
        cells.push_back(cell);
    }
}

Way VorudUruzadeRollController::GetPath(int moves) const {
    Way path;
    // On 30 fields, 6 moves from 27 stop at 29, with 28 and 29 as the path. At least one move is
    // made and the start is held at the last field, so the path is never empty, which the next
    // lines and Roll rely on.
    const int last = StepsInLap() - 1, to = std::min(Position + std::max(moves, 1), last);
    for (int i = std::min(Position + 1, last); i <= to; ++i) path.push_back(cells[size_t(i)]);
    // A foot at 7 with offset -4 adds field 3, where the player then stands. Only one way is
    // followed: the offset of the field it leads to is not looked at.
    if (const int offset = path.back()->offset) path.push_back(cells[size_t(std::clamp(to + offset, 0, last))]);
    return path;
}

} // namespace RollSystem
