/*
 * Declares the saved record of roulette spins: one item per roulette id, and a block that adds,
 * spends and counts them.
 */
#pragma once
#include "economy/rewards/reward_source_type.h"
#include "prelude.h"

// freeSpins is the total; purchased and tournamentRewards are shares of it, so together they don't
// exceed it. Spins from other sources show in the total alone.
struct RouletteHistoryItem {
    std::string id; // of the roulette
    int freeSpins = 0;
    int spinsUsed = 0;
    // Where available spins came from.
    int purchased = 0, tournamentRewards = 0;

    static void Describe(ClassInfo<RouletteHistoryItem>& c) {
        c.Field("Id", &RouletteHistoryItem::id).Key("i");
        c.Field("FreeSpins", &RouletteHistoryItem::freeSpins).Key("f");
        c.Field("SpinsUsed", &RouletteHistoryItem::spinsUsed).Key("u");
        c.Field("Purchased", &RouletteHistoryItem::purchased).Key("p");
        c.Field("TournamentRewards", &RouletteHistoryItem::tournamentRewards).Key("t");
    }
};

class RouletteBlock {
public:
    void AddFreeSpin(const std::string& id, RewardSourceType sourceType);
    // Tournament spins go first, then bought ones. False when there is none.
    bool UseSpin(const std::string& id, RewardSourceType& sourceType);
    bool IsFreeSpin(const std::string& id) const { return GetFreeSpinsCount(id) > 0; }
    int GetFreeSpinsCount(const std::string& id) const;
    int GetFreeSpinsCount() const; // of all roulettes
    // 0 for a roulette that has no entry yet.
    int SpinsUsed(const std::string& id) const;
    // Also names roulettes whose spins are used up.
    std::vector<std::string> GetRouletteIds() const;
    // Drops the used counts along with the spins.
    void ClearAll() { list.clear(); }

    static void Describe(ClassInfo<RouletteBlock>& c) { c.Field("_list", &RouletteBlock::list).Key("l"); }

private:
    std::vector<RouletteHistoryItem> list;
};
