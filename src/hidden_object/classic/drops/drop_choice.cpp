/*
 * Decides what a level drops: first how many things, then which. Drops fixed for this level and
 * attempt win outright; otherwise the history of recent levels limits the count, weights draw it,
 * and the selector picks the rows that lag furthest behind their ratio. The counts per row run in
 * parallel to the rows of the level's table, so both are matched by index. The helper changes only
 * its own copy of these counts; the caller stores them and then calls NoteDrops, which ages the
 * history for the next level.
 */
#include "hidden_object/classic/drops/drop_choice.h"

#include "engine/assets/asset_store.h"
#include "hidden_object/classic/config_loader.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/ho_progress.h"

template <class T> static Ref<T> DropAsset(const std::string& name) {
    return engine::AssetStore::GetBuiltIn<T>("GameConfiguration/HOCollections/" + name);
}

// ---- How many

std::vector<int> AllowedDropCounts(const CollectionRateAttempts& before) {
    // By the number of finds: how many levels ago there were so many.
    const std::vector<int>& ago = before.attemptAmountArray;
    // Nothing has been noted yet, so any number will do.
    if (std::ranges::all_of(ago, [](int levels) { return levels < 0; })) return {0, 1, 2, 3};
    // The level just before dropped something, so this one stays empty.
    if (ago[1] == 0 || ago[2] == 0 || ago[3] == 0) return {0};
    // Two and three are both long overdue, so fewer are not offered.
    if (ago[2] >= 20 && ago[3] >= 20) return {2, 3};
    std::vector<int> counts;
    // With {0, 7, 3, 9}, 0 is allowed because 3 <= 6, 1 always is, 2 fails as 3 isn't above 5, and
    // 3 fails as 9 isn't above 10: the result is {0, 1}.
    if (ago[1] <= 6 || ago[2] <= 6 || ago[3] <= 6) counts.push_back(0);
    counts.push_back(1);
    if (ago[2] < 0 || ago[2] > 5) counts.push_back(2);
    if (ago[3] < 0 || ago[3] > 10) counts.push_back(3);
    return counts;
}

// The entry for this count starts again at 0 and the others grow by one; -1 counts as 0 first, so
// it becomes 1. A count above 3 resets no entry and all four age.
void NoteDrops(CollectionRateAttempts& rates, int count, bool hasCharger) {
    for (int i = 0; i < 4; ++i) {
        int& levels = rates.attemptAmountArray[size_t(i)];
        levels = i == count ? 0 : std::max(levels, 0) + 1;
    }
    rates.atmptSinceCharger = hasCharger ? 0 : rates.atmptSinceCharger + 1;
}

// A weighted draw among the allowed counts. `weights` is indexed by the count itself, so it needs
// an entry for each. With {1, 2, 3} allowed and weights 50, 30, 15, 5 the sum is 50; a draw of 31
// leaves 1 after the first count and falls below 0 at the second, which gives 2.
static int DrawCount(const std::vector<int>& allowed, const std::vector<int>& weights) {
    if (allowed.size() == 1) return allowed.front();
    int sum = 0;
    for (const int count : allowed) sum += weights[size_t(count)];
    int drawn = sum ? Random::Range(1, sum + 1) : 1;
    for (const int count : allowed)
        if ((drawn -= weights[size_t(count)]) <= 0) return count;
    // Reached when the allowed weights add up to 0.
    return 0;
}

// ---- Which

CollectionItemSelector::CollectionItemSelector(std::vector<ItemDropRate> items, std::vector<int> droppedItemsCount) {
    for (size_t i = 0; i < items.size() && i < droppedItemsCount.size(); ++i) {
        const int dropped = droppedItemsCount[i], ratio = items[i].ratio;
        // The test for a ratio of 0 must come before the division. A row with ratio 3 is finished
        // at 3 drops and left out; at 2 it enters with a share of 0.67. Chargers are placed by
        // ChooseByChance instead.
        if (ratio == 0 || items[i].IsCharger() || dropped < 0 || dropped / ratio == 1) continue;
        candidates.push_back({items[i], float(dropped) / float(ratio)});
    }
}

std::vector<Drop> CollectionItemSelector::GetItemsToLevel(int count) {
    std::vector<Drop> chosen;
    for (; count > 0; --count) {
        float least = 1;
        for (const Candidate& each : candidates) least = std::min(least, each.share);
        std::vector<size_t> first;
        // Shares within 0.01 of the least count as equal, and chance decides between them.
        for (size_t i = 0; i < candidates.size(); ++i)
            if (candidates[i].share <= least + 0.01f) first.push_back(i);
        // Nothing is left to pick, so the level gets fewer things than were asked for.
        if (first.empty()) {
            Log::Error("ERROR IN COLLECTION ITEMS SELECTION");
            break;
        }
        const auto picked = candidates.begin() + ptrdiff_t(first[size_t(Random::Range(0, int(first.size())))]);
        chosen.push_back(picked->row);
        // Taking the row out keeps it from being picked again for this level.
        candidates.erase(picked);
    }
    return chosen;
}

CollectionChanceHelper::CollectionChanceHelper(int levelId, int attemptId, bool isStarProgress,
                                               const CollectionRateAttempts& rates, std::vector<int> dropped)
    : droppedItems(std::move(dropped)) {
    if (const auto fixed = DropAsset<PredefinedllectionItemsInHOArray>("PredefinedCollectionsHO");
        fixed && isStarProgress)
        for (const PredefinedllectionItemsInHO& each : fixed->array)
            if (each.levelId == levelId && each.attemptId == attemptId) {
                // Fixed drops leave droppedItems as it was, so they don't count towards the round.
                drops = each.itemArray;
                return;
            }

    const auto table = HOConfigLoader::LoadCollectionConfiguration(levelId);
    if (!table) return;
    // This must run before the counting below, since PrepareRound fits droppedItems to the table
    // and may begin a new round.
    ChooseByChance(*table, rates);
    for (size_t i = 0; i < table->itemsDropRate.size() && i < droppedItems.size(); ++i)
        if (std::ranges::find(drops, Drop(table->itemsDropRate[i])) != drops.end()) ++droppedItems[i];
}

// A charger is forced only if the last level dropped nothing and enough levels have passed since
// the last one: 15, unless the ChargerChance asset names another number for this charger.
static bool NeedsCharger(const HOCollectionConfig& table, const CollectionRateAttempts& rates) {
    if (!table.CanHasCharger() || rates.attemptAmountArray[0] != 0) return false;
    int spacing = 15;
    if (const auto chances = DropAsset<ChargerChanceSO>("ChargerChance"))
        for (const ChargerChanceAttempt& each : chances->array)
            if (each.charger == table.GetChargerId()) spacing = each.attempts;
    return rates.atmptSinceCharger >= spacing;
}

void CollectionChanceHelper::ChooseByChance(const HOCollectionConfig& table, const CollectionRateAttempts& rates) {
    const std::vector<int> allowed = AllowedDropCounts(rates);
    if (allowed == std::vector{0}) return;
    int count = DrawCount(allowed, table.chanceToGetItems);
    const bool needsCharger = NeedsCharger(table, rates);
    // A forced charger comes even when the draw gave 0.
    if (!count && !needsCharger) return;
    PrepareRound(table.itemsDropRate);
    if (needsCharger) {
        for (const ItemDropRate& row : table.itemsDropRate)
            if (row.IsCharger()) drops.push_back(row);
        // The charger takes one of the drawn places: 3 becomes a charger and two things, 0 becomes
        // the charger alone.
        count = std::max(count - 1, 0);
    }
    const std::vector<Drop> things = CollectionItemSelector(table.itemsDropRate, droppedItems).GetItemsToLevel(count);
    drops.insert(drops.end(), things.begin(), things.end());
}

// A round is over when each thing has turned up as often as it shall, and when a collection opens.
void CollectionChanceHelper::PrepareRound(const std::vector<ItemDropRate>& rows) {
    // Rows without a count yet begin as closed, so the loop below sees them as newly opened if
    // their collection is available.
    droppedItems.resize(rows.size(), -1);
    bool hasOpened = false;
    int dropped = 0, wanted = 0;
    for (size_t i = 0; i < rows.size(); ++i) {
        const bool isOpen = CollectionHelper::CheckAvailable(rows[i].collectionId);
        if (isOpen && droppedItems[i] < 0) {
            hasOpened = true;
            droppedItems[i] = 0;
        }
        if (!isOpen) droppedItems[i] = -1;
        // Chargers don't decide when a round is over.
        if (!isOpen || rows[i].IsCharger()) continue;
        dropped += droppedItems[i];
        wanted += rows[i].ratio;
    }
    // The minimum turns positive counts into 0 and keeps the -1 of closed rows. With ratios 2 and
    // 3 the round ends at 5 drops; a collection that opens ends it at once, so that all open rows
    // start level.
    if (hasOpened || dropped >= wanted)
        for (int& count : droppedItems) count = std::min(count, 0);
}
