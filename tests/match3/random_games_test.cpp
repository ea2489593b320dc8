/*
 * Plays whole games chosen by number and checks that each ends without a failure, and that a
 * number gives the same final board every time, with PoolManager::unseen on or off.
 */
#include "devtools/match3/random_games.h"
#include "match3/looks/pool_manager.h"
#include "support/board_test.h"

using Match3Engine::RandomGames::Play;

// `brookhollow --random-games 1 NUMBER` plays one of them again.
struct RandomGamesTest : BoardTest, testing::WithParamInterface<int> {
    RandomGamesTest() { Match3Engine::PoolManager::unseen = true; }
    // The flag is static, so it is put back for the tests that follow.
    ~RandomGamesTest() override { Match3Engine::PoolManager::unseen = false; }
};

TEST_P(RandomGamesTest, ComeToRestInOrder) {
    for (int number = GetParam(); number < GetParam() + 25; ++number) EXPECT_EQ(Play(number).failure, "");
}
// Eight starts from 0 to 175 with 25 games each, so numbers 0 to 199.
INSTANTIATE_TEST_SUITE_P(From, RandomGamesTest, testing::Range(0, 200, 25), testing::PrintToStringParamName());

TEST_F(RandomGamesTest, EndAlikeEveryTimeWhetherTheyAreSeenOrNot) {
    for (int number = 1000; number < 1008; ++number) {
        Match3Engine::PoolManager::unseen = true;
        const std::string unseen = Play(number).board;
        EXPECT_EQ(Play(number).board, unseen) << number;
        Match3Engine::PoolManager::unseen = false;
        EXPECT_EQ(Play(number).board, unseen) << number;
    }
}
