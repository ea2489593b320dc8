/*
 * Checks that moves, boosters and iceboxes given as rewards reach the board as far as it can take
 * them.
 */
#include "economy/rewards/match3_rewards.h"
#include "match3/powerups/bomb.h"
#include "support/board_test.h"

using BoardRewards = BoardTest;

TEST_F(BoardRewards, GoOntoTheBoardAsFarAsThereIsRoom) {
    Match3MovesReward moves(5, RewardType::Coins);
    moves.ReceiveReward({}); // no board yet
    Deal("a b c / b c a / c a b");
    moves.ReceiveReward({});
    // Moves received before the deal are lost, not kept for later: the count rises by 5, not 10.
    EXPECT_EQ(Match3Engine::Logic()->MovesCount(), Moves + 5);

    const auto& board = *Match3Engine::Board();
    Match3BoosterReward(2, RewardType::Coins, 2).ReceiveReward({});
    Settle();
    EXPECT_EQ(board.GetChips<Match3Engine::Bomb>().size(), 2u);
    // The deal has nine slots, so the 100 asked for come down to 9 - 2 = 7.
    Match3IceboxReward(100, RewardType::Coins).ReceiveReward({});
    Settle();
    const auto rainbows = std::ranges::count_if(
        board.allSlots, [](const auto& slot) { return slot->Holds(Match3Engine::Constants::RAINBOW); });
    EXPECT_EQ(rainbows, 7); // all but the two bombs
}
