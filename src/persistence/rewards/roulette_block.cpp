/*
 * Keeps one entry per roulette, found by a linear search on its id, with the spins waiting and
 * used. AddFreeSpin raises the total and, for tournaments and purchases, a counter of the source;
 * UseSpin lowers them again and reports the source. Entries stay when their spins run out, so the
 * used count isn't lost.
 */
#include "persistence/rewards/roulette_block.h"

void RouletteBlock::AddFreeSpin(const std::string& id, RewardSourceType sourceType) {
    auto item = std::ranges::find(list, id, &RouletteHistoryItem::id);
    // insert may move the items, so the iterator is taken anew from its result.
    if (item == list.end()) item = list.insert(item, {.id = id});
    ++item->freeSpins;
    if (sourceType == RewardSourceType::Tournament) ++item->tournamentRewards;
    if (sourceType == RewardSourceType::Purchase) ++item->purchased;
}

bool RouletteBlock::UseSpin(const std::string& id, RewardSourceType& sourceType) {
    sourceType = RewardSourceType::Default;
    const auto item = std::ranges::find(list, id, &RouletteHistoryItem::id);
    if (item == list.end() || item->freeSpins < 1) return false;
    --item->freeSpins;
    ++item->spinsUsed;
    // With 3 spins, one from a tournament and one bought, three calls report Tournament, Purchase
    // and Default.
    if (item->tournamentRewards > 0) {
        --item->tournamentRewards;
        sourceType = RewardSourceType::Tournament;
    } else if (item->purchased > 0) {
        --item->purchased;
        sourceType = RewardSourceType::Purchase;
    }
    return true;
}

int RouletteBlock::GetFreeSpinsCount(const std::string& id) const {
    const auto item = std::ranges::find(list, id, &RouletteHistoryItem::id);
    return item == list.end() ? 0 : item->freeSpins;
}

int RouletteBlock::GetFreeSpinsCount() const {
    int count = 0;
    for (const RouletteHistoryItem& item : list) count += item.freeSpins;
    return count;
}

int RouletteBlock::SpinsUsed(const std::string& id) const {
    const auto item = std::ranges::find(list, id, &RouletteHistoryItem::id);
    return item == list.end() ? 0 : item->spinsUsed;
}

std::vector<std::string> RouletteBlock::GetRouletteIds() const {
    std::vector<std::string> ids;
    for (const RouletteHistoryItem& item : list) ids.push_back(item.id);
    return ids;
}
