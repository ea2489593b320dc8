/*
 * Plays the levels by machine to show that each can be won within its steps, and that their number
 * is the one in the settings.
 */
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "devtools/match3/level_table.h"
#include "match3/looks/pool_manager.h"
#include "support/board_test.h"

namespace LevelTable = Match3Engine::LevelTable;

// How often they are won is told by `brookhollow --level-table 200`.
struct Ladder : BoardTest, testing::WithParamInterface<int> {
    // The levels are dealt out among six tests by stride: part 2 takes levels 2, 8, 14 and so on.
    static constexpr int Parts = 6;
    // The flag is shared by the whole program, so the destructor has to put it back.
    Ladder() { Match3Engine::PoolManager::unseen = true; }
    ~Ladder() override { Match3Engine::PoolManager::unseen = false; }
};

TEST_P(Ladder, TheMachineWinsEachLevelWithItsMoves) {
    const std::vector<Match3Level::LevelBalance> levels = LevelTable::Ladder();
    for (size_t i = size_t(GetParam()); i < levels.size(); i += Parts) {
        // Up to 25 games are tried and the first win ends the search.
        int game = 0;
        while (game < 25 && LevelTable::MovesNeeded(levels[i], game) > levels[i].steps) ++game;
        EXPECT_LT(game, 25) << levels[i].levelId;
    }
}
INSTANTIATE_TEST_SUITE_P(Part, Ladder, testing::Range(0, Ladder::Parts), testing::PrintToStringParamName());

TEST_F(Ladder, EndsWhereTheSettingsSay) {
    EXPECT_EQ(int(LevelTable::Ladder().size()), ResourceManager::GetGameSettings()->playableLevelsLimit);
}
