/*
 * Keeps two weighted tables of chip ids, shared by all callers: one for what may fall, which can
 * change during play, and one for the level's own colours. Fill empties both and loads them from a
 * level, and the random getters then draw from them by weight.
 */
#include "match3/board/chip_set.h"

#include "match3/board/gravity.h"
#include "match3/board/utils.h"

namespace Match3Engine::ChipSet {
namespace {

struct Probability {
    int num, probability;
};
using Table = std::vector<Probability>;
Table chipsProbability, levelsProbability;

Table::iterator Find(Table& table, int num) { return std::ranges::find(table, num, &Probability::num); }

// Updates an id in place, so a table holds it once and RemoveChip has just one entry to erase.
void Set(Table& table, int num, int probability) {
    if (probability < 1) probability = 100;
    if (const auto found = Find(table, num); found != table.end())
        found->probability = probability;
    else
        table.push_back({num, probability});
}

// A roll picks a point along the summed weights. With weights 100, 50, 50 and a roll of 0.6, rest
// starts at 120, drops to 20, then to -30, so the second entry wins.
int Draw(const Table& table) {
    double sum = 0;
    for (const Probability& entry : table) sum += entry.probability;
    double rest = sum * Chance::Value();
    for (const Probability& entry : table)
        if ((rest -= entry.probability) <= 0) return entry.num;
    // An empty table gives 0, which is also the id of Cherry, so the result alone can't tell the
    // two apart.
    return table.empty() ? 0 : table.back().num;
}

} // namespace

void Clear() {
    chipsProbability.clear();
    levelsProbability.clear();
    SlotGenerator::OnChipGenerated.Clear();
}

void Fill(const FieldData& level) {
    Clear();
    for (const Match3Level::Fruits& fruit : level.fruits) {
        // Set would turn such a weight into 100, so a fruit that must not fall has to be skipped
        // here.
        if (fruit.probability < 1) continue;
        AddLevelChip(fruit.num, fruit.probability);
        AddChip(fruit.num, fruit.probability);
    }
}

void AddLevelChip(int num, int probability) { Set(levelsProbability, num, probability); }
void AddChip(int num, int probability) { Set(chipsProbability, num, probability); }

void RemoveChip(int num) {
    if (HasChip(num)) chipsProbability.erase(Find(chipsProbability, num));
}

// Stored weights are at least 1, so -1 can only mean that the id is absent.
bool HasChip(int num) { return GetChipProbability(num) >= 0; }

int GetChipProbability(int num) {
    const auto found = Find(chipsProbability, num);
    return found == chipsProbability.end() ? -1 : found->probability;
}

int GetRandomChipId() { return Draw(chipsProbability); }
int GetRandomLizardId() { return Draw(levelsProbability); }

int GetRandomColorId() {
    Table colors = chipsProbability;
    // What remains keeps its present weights from chipsProbability; the level's first weights
    // count only when nothing remains.
    std::erase_if(colors, [](Probability p) { return Find(levelsProbability, p.num) == levelsProbability.end(); });
    return Draw(colors.empty() ? levelsProbability : colors);
}

} // namespace Match3Engine::ChipSet
