#include "persistence/rewards/roulette_block.h"

const RouletteHistoryItem* RouletteBlock::Find(const std::string& id) const {
    const auto found = std::find_if(list.begin(), list.end(), [&](const RouletteHistoryItem& i) { return i.id == id; });
    return found == list.end() ? nullptr : &*found;
}

void RouletteBlock::AddFreeSpin(const std::string& id, RewardSourceType sourceType) {
    auto* item = const_cast<RouletteHistoryItem*>(Find(id));
    if (!item) {
        item = &list.emplace_back();
        item->id = id;
    }
    ++item->freeSpins;
    if (sourceType == RewardSourceType::Tournament) ++item->tournamentRewards;
    if (sourceType == RewardSourceType::Purchase) ++item->purchased;
}

bool RouletteBlock::UseSpin(const std::string& id, RewardSourceType& sourceType) {
    sourceType = RewardSourceType::Default;
    auto* item = const_cast<RouletteHistoryItem*>(Find(id));
    if (!item || item->freeSpins < 1) return false;
    --item->freeSpins;
    ++item->spinsUsed;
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
    const RouletteHistoryItem* item = Find(id);
    return item ? item->freeSpins : 0;
}

int RouletteBlock::GetFreeSpinsCount() const {
    int count = 0;
    for (const RouletteHistoryItem& item : list) count += item.freeSpins;
    return count;
}

int RouletteBlock::SpinsUsed(const std::string& id) const {
    const RouletteHistoryItem* item = Find(id);
    return item ? item->spinsUsed : 0;
}

std::vector<std::string> RouletteBlock::GetRouletteIds() const {
    std::vector<std::string> ids;
    for (const RouletteHistoryItem& item : list) ids.push_back(item.id);
    return ids;
}
