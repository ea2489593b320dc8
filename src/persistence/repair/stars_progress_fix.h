#pragma once
#include "hidden_object/player_progress_so.h"
#include "persistence/location/location_block.h"
#include "persistence/story/quest_block.h"
#include "story/quests/chapter.h"

// Counts the stars of older players anew: what the hidden-object scenes give up to the current day, and renovations,
// less what unlocking days has cost. Clocks, a booster that changed its worth, become coins.
class StarsProgressFix {
public:
    void Fix();

    // Stars of all skins that were bought or are shown.
    static int GetRennovationStars(const LocationBlock& location, const OrderedMap<int, Shared<Building>>& buildings);
    // The price in stars of all quests that are complete.
    static int GetDayUnlockStars(const QuestBlock& quests, const OrderedMap<std::string, Shared<Chapter>>& chapters);

private:
    static void CountStars(const PlayerProgressSO::GameDayProgress& day);
    static void CompensateBoosterClock();
};
