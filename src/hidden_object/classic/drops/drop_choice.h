#pragma once
#include "hidden_object/classic/drops/drop_config.h"

struct CollectionRateAttempts;

// How many drops a level may have after what the last ones had, in this order.
std::vector<int> AllowedDropCounts(const CollectionRateAttempts& before);
void NoteDrops(CollectionRateAttempts& rates, int count, bool hasCharger);

// Shares the rows of a table fairly: those that have turned up least, measured by their ratio, come first.
class CollectionItemSelector {
public:
    // `droppedItemsCount` says how often each row has turned up in this round; -1: its collection isn't open.
    CollectionItemSelector(std::vector<ItemDropRate> items, std::vector<int> droppedItemsCount);
    std::vector<Drop> GetItemsToLevel(int count); // no row twice

private:
    struct Candidate {
        ItemDropRate row;
        float share;
    };
    std::vector<Candidate> candidates;
};

// Chooses the drops of one level. Afterwards `DroppedItems` is what its progress has to remember.
class CollectionChanceHelper {
public:
    CollectionChanceHelper(int levelId, int attemptId, bool isStarProgress, const CollectionRateAttempts& rates,
                           std::vector<int> droppedItems);
    const std::vector<Drop>& Drops() const { return drops; }
    const std::vector<int>& DroppedItems() const { return droppedItems; }
    bool HasCharger() const { return std::ranges::any_of(drops, &Drop::IsCharger); }

private:
    void ChooseByChance(const HOCollectionConfig& table, const CollectionRateAttempts& rates);
    void PrepareRound(const std::vector<ItemDropRate>& rows);
    std::vector<Drop> drops;
    std::vector<int> droppedItems;
};
