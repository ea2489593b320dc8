#pragma once
#include "match3/levels/level_data.h"

// What chance may bring onto the board: chip ids with their weights. A weight below 1 counts as 100.
namespace Match3Engine::ChipSet {

// Also forgets who listened to the generators.
void Clear();
// Clears it, and adds the level's fruits that weigh anything.
void Fill(const FieldData& level);

// The level's own colours, which no mini-logic changes.
void AddLevelChip(int num, int probability);
void AddChip(int num, int probability); // or changes its weight
void RemoveChip(int num);
bool HasChip(int num);
int GetChipProbability(int num); // -1 when it has none

// 0 from an empty table.
int GetRandomChipId();
// One of the level's colours, by their first weights.
int GetRandomLizardId();
// One of the level's colours that still falls, or else any of them.
int GetRandomColorId();

} // namespace Match3Engine::ChipSet
